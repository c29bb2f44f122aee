#include "Motifs.h"

#include <cstring>
#include <sstream>

namespace
{
struct FFlag
{
	const char* Country;
	const char* Drawing;
};

// Positions run from -1 to 1 across the flag, sizes are in half heights.
//   h, v     stripes from the top, from the left      x  cross: centre, half width, colour
//   b        box: x y, half width, half height        d  disc: x y, radius
//   s        star: x y, radius                        c  crescent: x y, radius, colour, colour behind it
//   m        upper half of a disc: x y, radius        t  triangle at the mast
//   u        the British union in the upper corner, U over all
constexpr FFlag Flags[] = {
	{"united_states|_usa",
		"h b22234 ffffff b22234 ffffff b22234 ffffff b22234 ffffff b22234 ffffff b22234 ffffff b22234;"
		"b -.6 -.46 .4 .54 3c3b6e;s -.85 -.75 .1 ffffff;s -.6 -.75 .1 ffffff;s -.35 -.75 .1 ffffff;"
		"s -.72 -.46 .1 ffffff;s -.47 -.46 .1 ffffff;s -.85 -.17 .1 ffffff;s -.6 -.17 .1 ffffff;"
		"s -.35 -.17 .1 ffffff"},
	{"united_kingdom", "U"},
	{"china",
		"h de2910;s -.66 -.45 .34 ffde00;s -.32 -.8 .1 ffde00;s -.2 -.58 .1 ffde00;s -.2 -.3 .1 ffde00;"
		"s -.32 -.06 .1 ffde00"},
	{"russia", "h ffffff 0039a6 d52b1e"},
	{"french|france", "v 0055a4 ffffff ef4135"},
	{"japan", "h ffffff;d 0 0 .6 bc002d"},
	{"australia",
		"h 00247d;u;s -.5 .5 .26 ffffff;s .5 -.65 .14 ffffff;s .25 -.05 .14 ffffff;s .75 -.15 .14 ffffff;"
		"s .5 .65 .14 ffffff"},
	{"turkey", "h e30a17;c -.25 0 .5 ffffff e30a17;s .18 0 .2 ffffff"},
	{"italy", "v 009246 ffffff ce2b37"},
	{"germany", "h 000000 dd0000 ffce00"},
	{"canada", "h ffffff;b -.78 0 .22 1 d52b1e;b .78 0 .22 1 d52b1e;l d52b1e"},
	{"south_korea",
		"h ffffff;d 0 0 .5 0047a0;m 0 0 .5 cd2e3a;d -.19 0 .25 cd2e3a;d .19 0 .25 0047a0;"
		"b -0.66 -0.74 .1 .03 111111;b -0.66 -0.62 .1 .03 111111;b -0.66 -0.5 .1 .03 111111;"
		"b -0.66 0.5 .1 .03 111111;b -0.66 0.62 .1 .03 111111;b -0.66 0.74 .1 .03 111111;"
		"b 0.66 -0.74 .1 .03 111111;b 0.66 -0.62 .1 .03 111111;b 0.66 -0.5 .1 .03 111111;"
		"b 0.66 0.5 .1 .03 111111;b 0.66 0.62 .1 .03 111111;b 0.66 0.74 .1 .03 111111;"
		"b -.66 .62 .02 .05 ffffff;b .66 -.74 .02 .05 ffffff;b .66 -.5 .02 .05 ffffff;b .66 .62 .02 .17 ffffff"},
	{"brasil|brazil", "h 009b3a;r .86 .82 fedf00;d 0 0 .42 002776;b 0 -.03 .27 .05 ffffff"},
	{"mexico", "v 006847 ffffff ce1126;d 0 0 .22 8c6a3c;d 0 .08 .1 006847"},
	{"switzerland", "h d52b1e;b 0 0 .4 .17 ffffff;b 0 0 .12 .58 ffffff"},
	{"thailand", "h a51931 f4f5f8 2d2a4a 2d2a4a f4f5f8 a51931"},
	{"indonesia", "h ce1126 ffffff"},
	{"spain", "h aa151b f1bf00 f1bf00 aa151b;b -.4 0 .1 .22 aa151b"},
	{"malaysia",
		"h cc0001 ffffff cc0001 ffffff cc0001 ffffff cc0001 ffffff;b -.5 -.5 .5 .5 010066;"
		"c -.62 -.5 .32 ffcc00 010066;s -.36 -.5 .24 ffcc00"},
	{"denmark", "h c60c30;x -.28 .14 ffffff"},
	{"newzealand|new_zealand",
		"h 00247d;u;s .5 -.6 .23 ffffff;s .25 -.1 .23 ffffff;s .75 -.2 .23 ffffff;s .5 .6 .23 ffffff;"
		"s .5 -.6 .16 cc142b;s .25 -.1 .16 cc142b;s .75 -.2 .16 cc142b;s .5 .6 .16 cc142b"},
	{"norway", "h ef2b2d;x -.28 .25 ffffff;x -.28 .12 002868"},
	{"sweden", "h 006aa7;x -.28 .14 fecc00"},
	{"belgium", "v 000000 fae042 ed2939"},
	{"singapore",
		"h ed2939 ffffff;c -.66 -.5 .36 ffffff ed2939;s -.4 -.7 .09 ffffff;s -.52 -.56 .09 ffffff;"
		"s -.28 -.56 .09 ffffff;s -.47 -.34 .09 ffffff;s -.33 -.34 .09 ffffff"},
	{"south_africa", "h de3831 de3831 ffffff 007a4d 007a4d ffffff 002395 002395;t ffb612 1.15;t 007a4d 1;t 000000 .62"},
	{"azerbaijan", "h 0092bc e4002b 00ae65;c -.05 0 .26 ffffff e4002b;s .18 0 .14 ffffff"},
	{"india", "h ff9933 ffffff 138808;o 0 0 .26 000080"},
	{"philippines",
		"h 0038a8 ce1126;t ffffff 1.1;s -.66 0 .24 fcd116;s -.87 -.74 .1 fcd116;s -.87 .74 .1 fcd116;s -.28 0 .1 "
		"fcd116"},
	{"kazakhstan", "h 00afca;d .05 -.1 .36 fec50c;b -.9 0 .05 .9 fec50c;b .05 .42 .35 .06 fec50c"},
	{"chile", "h ffffff d52b1e;b -.66 -.5 .34 .5 0039a6;s -.66 -.5 .28 ffffff"},
	{"austria", "h ed2939 ffffff ed2939"},
	{"netherlands", "h ae1c28 ffffff 21468b"},
	{"israel", "h ffffff;b 0 -.68 1 .12 0038b8;b 0 .68 1 .12 0038b8;y 0 0 .36 0038b8"},
	{"united_arab", "h 00732f ffffff 000000;b -.76 0 .24 1 ff0000"},
	{"ireland", "v 169b62 ffffff ff883e"},
	{"taiwan", "h fe0000;b -.5 -.5 .5 .5 000095;d -.5 -.5 .3 ffffff"},
	{"hongkong",
		"h de2910;d 0 -.32 .2 ffffff;d -.22 -.1 .2 ffffff;d .22 -.1 .2 ffffff;d -.14 .26 .2 ffffff;d .14 .26 .2 "
		"ffffff"},
	{"argentina", "h 74acdf ffffff 74acdf;d 0 0 .2 f6b40e"},
	{"portugal", "h ff0000;b -.6 0 .4 1 006600;d -.2 0 .36 ffcc00;b -.2 0 .12 .2 ff0000"},
	{"poland", "h ffffff dc143c"},
	{"ukraine", "h 005bbb ffd500"},
	{"kuwait", "h 007a3d ffffff ce1126;t 000000 .97;b -.3 0 .2 .333 ffffff"},
	{"saudiarabia",
		"h 006c35;b -.4 -.2 .05 .2 ffffff;b -.26 -.12 .1 .05 ffffff;b -.2 -.3 .04 .12 ffffff;b -.06 -.2 .04 .2 ffffff;"
		"b .06 -.06 .1 .05 ffffff;b .12 -.28 .04 .14 ffffff;b .28 -.2 .04 .2 ffffff;b .4 -.1 .09 .05 ffffff;"
		"b .42 -.3 .04 .12 ffffff;b 0 .34 .4 .03 ffffff;b .34 .34 .03 .1 ffffff"},
	{"nigeria", "v 008751 ffffff 008751"},
	{"greece",
		"h 0d5eaf ffffff 0d5eaf ffffff 0d5eaf ffffff 0d5eaf ffffff 0d5eaf;b -.62 -.45 .38 .55 0d5eaf;"
		"b -.62 -.45 .38 .11 ffffff;b -.62 -.45 .08 .55 ffffff"},
	{"colombia", "h fcd116 fcd116 003893 ce1126"},
	{"romania", "v 002b7f fcd116 ce1126"},
};

void PaintUnion(const FPen& Pen, FVec C, FVec Half)
{
	const FColour Blue = FColour::Hex(0x012169), Red = FColour::Hex(0xc8102e), White = FColour::Hex(0xffffff);
	const auto Inside = Shape::Box(C, Half);
	const FVec A = C - Half, B = C + Half, E{A.X, B.Y}, F{B.X, A.Y};
	const auto Diagonals = [&](float Width)
	{ return Shape::Either(Shape::Line(A, B, Width), Shape::Line(E, F, Width)); };
	const auto Cross = [&](float Width) {
		return Shape::Either(Shape::Box(C, {Half.X, Width}), Shape::Box(C, {Width, Half.Y}));
	};
	Pen.Flat(Inside, Blue);
	Pen.Flat(Shape::Both(Inside, Diagonals(Half.Y * 0.16f)), White);
	Pen.Flat(Shape::Both(Inside, Diagonals(Half.Y * 0.06f)), Red);
	Pen.Flat(Shape::Both(Inside, Cross(Half.Y * 0.32f)), White);
	Pen.Flat(Shape::Both(Inside, Cross(Half.Y * 0.19f)), Red);
}

void PaintStep(const FPen& Pen, float W, const std::string& Step)
{
	std::istringstream In(Step);
	char Kind = 0;
	In >> Kind;
	const auto Number = [&]
	{
		std::string Word;
		In >> Word;
		return std::strtof(Word.c_str(), nullptr);
	};
	const auto NextColour = [&]
	{
		std::string Word;
		In >> Word;
		return FColour::Hex(uint32_t(std::strtoul(Word.c_str(), nullptr, 16)));
	};
	const auto Point = [&]
	{
		const float X = Number();
		return FVec{X * W, Number()};
	};

	if (Kind == 'h' || Kind == 'v')
	{
		std::vector<FColour> Stripes;
		for (std::string Word; In >> Word;)
			Stripes.push_back(FColour::Hex(uint32_t(std::strtoul(Word.c_str(), nullptr, 16))));
		Pen.Each(
			[&](FVec P)
			{
				const float Part = Kind == 'h' ? (P.Y + 1) / 2 : (P.X + W) / (2 * W);
				return Stripes[size_t(std::clamp(int(Part * Stripes.size()), 0, int(Stripes.size()) - 1))];
			});
		return;
	}
	if (Kind == 'U')
		return PaintUnion(Pen, {}, {W, 1});
	if (Kind == 'u')
		return PaintUnion(Pen, {-W / 2, -0.5f}, {W / 2, 0.5f});
	if (Kind == 'l')
		return Pen.Flat(Shape::Either(Shape::Star({0, -0.05f}, 0.62f, 7, 0.5f), Shape::Box({0, 0.5f}, {0.04f, 0.2f})),
			NextColour());
	if (Kind == 'x')
	{
		const float X = Number() * W, Half = Number();
		return Pen.Flat(Shape::Either(Shape::Box({X, 0}, {Half, 1}), Shape::Box({}, {W, Half})), NextColour());
	}
	if (Kind == 't')
	{
		const FColour C = NextColour();
		const float Depth = Number();
		return Pen.Flat(Shape::Polygon({{-W, -Depth}, {-W + Depth * 1.1f, 0}, {-W, Depth}}), C);
	}
	if (Kind == 'r')
	{
		const float X = Number() * W, Y = Number();
		return Pen.Flat(Shape::Polygon({{-X, 0}, {0, -Y}, {X, 0}, {0, Y}}), NextColour());
	}

	const FVec At = Point();
	const float Size = Number();
	if (Kind == 'b')
	{
		const float Height = Number();
		return Pen.Flat(Shape::Box(At, {Size * W, Height}), NextColour());
	}
	const FColour C = NextColour();
	if (Kind == 'd')
		Pen.Flat(Shape::Disc(At, Size), C);
	else if (Kind == 'm')
		Pen.Flat(Shape::Both(Shape::Disc(At, Size), Shape::Box({At.X, At.Y - Size}, {Size, Size})), C);
	else if (Kind == 's')
		Pen.Flat(Shape::Star(At, Size), C);
	else if (Kind == 'o')
		Pen.Flat(Shape::Either(Shape::Rim(Shape::Disc(At, Size), 0.03f), Shape::Star(At, Size, 12, 0.1f)), C);
	else if (Kind == 'y')
		Pen.Flat(Shape::Either(Shape::Rim(Shape::Polygon(Shape::StarPoints(3, Size, Size / 2, At)), 0.03f),
					 Shape::Rim(Shape::Polygon(Shape::StarPoints(3, -Size, -Size / 2, At)), 0.03f)),
			C);
	else if (Kind == 'c')
	{
		Pen.Flat(Shape::Disc(At, Size), C);
		Pen.Flat(Shape::Disc(At + FVec{Size * 0.28f, 0}, Size * 0.82f), NextColour());
	}
}
}

bool PaintFlag(const FPen& Pen, const std::string& Name)
{
	for (const FFlag& Flag : Flags)
	{
		if (!HasWord(Name, Flag.Country))
			continue;

		// The tall flags of the career hang down from a pole, with their upper side on the left.
		const FVec Half = Pen.Half();
		const bool Hangs = Half.Y > Half.X;
		const FPen Cloth = Hangs ? Pen.Hanging() : Pen;
		std::istringstream Steps(Flag.Drawing);
		for (std::string Step; std::getline(Steps, Step, ';');)
			PaintStep(Cloth, Hangs ? Half.Y : Half.X, Step);

		Pen.Each(
			[&](FVec P)
			{
				const float Fold = std::sin((P.X + P.Y * 0.25f) * 5);
				return Fold > 0 ? FColour{1, 1, 1, Fold * 0.10f} : FColour{0, 0, 0, -Fold * 0.16f};
			});
		Pen.Flat(Shape::Rim(Shape::Box({}, Half), 0.03f), Colour::Black.Faded(0.6f));
		return true;
	}
	return false;
}
