/*
 * Paints icons for a boxing game, from coins and gems to clothes, gym gear, frames and medals, as
 * shapes laid one over another. A motif gets a pen, a tint and a name; later calls cover earlier
 * ones, so the code works from back to front. Shapes sit around the pen's origin, mostly within -1
 * to 1, with Y growing downwards. Pen.At() gives a shifted, scaled or turned pen, on which one
 * motif can paint another, and Pen.Half() tells the room there is in pictures that are not square.
 * Words in the name choose variants and the number of pieces.
 */
#include "Motifs.h"

using namespace Shape;

namespace
{
/// How much there is of something, from the size or the number in its name. A heap has full rows: 1, 3, 6, 10.
int Amount(const std::string& Name)
{
	// Without an underscore rfind() gives npos, and npos + 1 wraps round to 0, so the whole name
	// is compared.
	const std::string_view End = std::string_view(Name).substr(Name.rfind('_') + 1);
	// The last part has to match as a whole: "15" gives 10 pieces, while "5" gives 3. All counts
	// here are triangular numbers; any other count would leave Heap() with a short front row.
	for (const auto& [Word, Count] : std::initializer_list<std::pair<std::string_view, int>>{{"xs", 1}, {"s", 3},
			 {"m", 6}, {"l", 10}, {"xl", 15}, {"xxl", 21}, {"1", 1}, {"5", 3}, {"15", 10}, {"pack", 10}, {"big", 10}})
		if (End == Word)
			return Count;
	// Names that carry the number elsewhere are sorted out here. The larger numbers are tried
	// first, so a name that matches several gets the larger heap, and one that matches none is a
	// single piece.
	if (HasWord(Name, "1000"))
		return 10;
	if (HasWord(Name, "500"))
		return 6;
	return HasWord(Name, "100|150") ? 3 : 1;
}

/// Calls Draw(pen) for every piece of a heap, the back row first.
template <class F>
void Heap(const FPen& Pen, int Count, const F& Draw)
{
	// One piece needs no rows and is simply centred.
	if (Count == 1)
		return Draw(Pen.At({}, 0.86f), 0);
	const FVec Half = Pen.Half();
	// Finds the fewest rows that hold Count, as n rows hold n * (n + 1) / 2 pieces: 6 gives 3
	// rows, while 7 needs 4 and leaves a single piece in the front row.
	int Row = 1;
	while (Row * (Row + 1) / 2 < Count)
		++Row;
	// Width and height each set a limit and the smaller one wins, so the heap fits both ways.
	// Three rows on a pen with halves of 1 get min(1 / 2.31, 1 / 2.1), about 0.43, and the front
	// row then reaches 0.93 to either side.
	const float Size = std::min(Half.X / (Row * 0.62f + 0.45f), Half.Y / (Row * 0.5f + 0.6f));
	int Left = Count;
	for (int Line = 0; Line < Row && Left > 0; ++Line)
	{
		// A row holds one piece more than the row behind it, or what is left, centred on X. Rows
		// are only 0.95 * Size apart while the pen of a piece reaches 0.9 * Size up and down, so
		// each row overlaps the one behind.
		const int Here = std::min(Left, Line + 1);
		for (int I = 0; I < Here; ++I, --Left)
			Draw(Pen.At({(I - (Here - 1) * 0.5f) * Size * 1.25f, Half.Y - Size * (1.05f + (Row - 1 - Line) * 0.95f)},
					 Size * 0.9f),
				I + Line * 3);
	}
}
}

void Motif::Globe(const FPen& Pen, FColour Tint, const std::string&)
{
	// Ball also serves as the clip for the grid: the ovals and bars are cut to it by Both(), and
	// the rim at the end covers their cut ends.
	const auto Ball = Disc({}, 0.9f);
	Pen.Solid(Ball, Colour::Blue.Darker(0.35f), 0.5f);
	// The 0.01 keeps the middle meridian from being an oval without any width; its rim then shows
	// as a thin upright line.
	for (float Width : {0.0f, 0.35f, 0.7f})
		Pen.Flat(Both(Ball, Rim(Oval({}, {Width + 0.01f, 0.9f}), 0.02f)), Tint.Faded(0.8f));
	for (float Y : {-0.45f, 0.f, 0.45f})
		Pen.Flat(Both(Ball, Box({0, Y}, {1, 0.02f})), Tint.Faded(0.8f));
	Pen.Flat(Rim(Ball, 0.05f), Tint);
}

void Motif::Coins(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Heap(Pen, Amount(Name),
		[&](const FPen& Coin, int)
		{
			// The darker disc lies 0.1 lower, so only its lower edge stays visible and gives the
			// coin its thickness.
			Coin.Solid(Disc({0, 0.1f}, 0.95f), Tint.Darker(0.45f));
			Coin.Solid(Disc({}, 0.95f), Tint, 0.25f);
			Coin.Flat(Rim(Disc({}, 0.72f), 0.05f), Tint.Darker(0.35f));
			Coin.Solid(Star({}, 0.55f), Tint.Lighter(0.35f), 0.1f);
		});
}

void Motif::Gems(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Heap(Pen, Amount(Name),
		[&](const FPen& Gem, int)
		{
			// The facets below reuse these corners and split the widest line at -0.4 and 0.4.
			// Where no facet lies, as at the lower right, the plain tint shows. A corner moved
			// here has to move in the facets too.
			const std::vector<FVec> Outline{
				{-0.55f, -0.72f}, {0.55f, -0.72f}, {0.95f, -0.25f}, {0, 0.9f}, {-0.95f, -0.25f}};
			Gem.Solid(Polygon(Outline, 0.03f), Tint, 0.2f);
			Gem.Flat(Polygon({{-0.95f, -0.25f}, {-0.4f, -0.25f}, {0, 0.9f}}), Tint.Darker(0.3f).Faded(0.6f));
			Gem.Flat(Polygon({{-0.4f, -0.25f}, {0.4f, -0.25f}, {0, 0.9f}}), Tint.Lighter(0.3f).Faded(0.7f));
			Gem.Flat(Polygon({{-0.55f, -0.72f}, {0, -0.72f}, {-0.4f, -0.25f}}), Colour::White.Faded(0.65f));
			Gem.Flat(Polygon({{0, -0.72f}, {0.55f, -0.72f}, {0.4f, -0.25f}}), Tint.Lighter(0.45f).Faded(0.7f));
			Gem.Flat(Rim(Polygon(Outline), 0.035f), Colour::White.Faded(0.85f));
		});
}

void Motif::Heart(const FPen& Pen, FColour Tint, const std::string&)
{
	// The side corners of the polygon are 0.465 from the centre of the nearest disc, just past its
	// radius of 0.46, so the straight flanks run on from the round lobes without a step.
	const auto Body = Either(Either(Disc({-0.4f, -0.3f}, 0.46f), Disc({0.4f, -0.3f}, 0.46f)),
		Polygon({{-0.81f, -0.08f}, {0, -0.28f}, {0.81f, -0.08f}, {0, 0.85f}}, 0.03f));
	Pen.Solid(Body, Tint, 0.25f);
	const FVec Beat[] = {{-0.6f, 0}, {-0.22f, 0}, {-0.08f, -0.34f}, {0.12f, 0.32f}, {0.25f, 0}, {0.6f, 0}};
	// A white pulse would vanish on a nearly white heart, so a tint whose channels add up to more
	// than 2.4 gets a red one. Pure white adds up to 3.
	const FColour Ink = Tint.R + Tint.G + Tint.B > 2.4f ? Colour::Red : Colour::White;
	for (int I = 0; I < 5; ++I)
		Pen.Flat(Line(Beat[I], Beat[I + 1], 0.05f), Ink);
}

void Motif::Bolt(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto Body = Polygon(
		{{0.25f, -0.95f}, {-0.55f, 0.12f}, {-0.05f, 0.12f}, {-0.25f, 0.95f}, {0.55f, -0.2f}, {0.05f, -0.2f}}, 0.03f);
	// The glow goes first, so that the body covers its middle and only the light around the edge
	// is left.
	Pen.Glow(Body, Tint.Faded(0.4f), 0.25f);
	Pen.Solid(Body, Tint);
}

void Motif::Lungs(const FPen& Pen, FColour Tint, const std::string&)
{
	const FColour Pipe = Tint.Lighter(0.45f);
	Pen.Solid(Line({0, -0.9f}, {0, -0.3f}, 0.1f), Pipe, 0.06f);
	for (float Side : {-1.f, 1.f})
	{
		// Side mirrors the points, which also reverses the direction they run in, so Polygon() has
		// to take corners either way round.
		Pen.Solid(Polygon({{Side * 0.2f, -0.3f}, {Side * 0.36f, -0.66f}, {Side * 0.6f, -0.5f}, {Side * 0.84f, 0.1f},
							  {Side * 0.88f, 0.7f}, {Side * 0.64f, 0.82f}, {Side * 0.24f, 0.56f}, {Side * 0.2f, 0.1f}},
					  0.06f),
			Tint, 0.22f);
		// This branch ends inside the lobe, at 0.42, and would be hidden if it were painted before
		// it.
		Pen.Solid(Line({0, -0.34f}, {Side * 0.42f, 0}, 0.07f), Pipe, 0.05f);
	}
}

void Motif::Target(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Rim(Disc({}, 0.66f), 0.1f), Tint, 0.08f);
	// The first element names FVec so that the others can be bare braces. The bars run from 0.44
	// to 0.9 and so cross the ring at 0.66.
	for (const FVec Way : {FVec{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
		Pen.Solid(Line(Way * 0.44f, Way * 0.9f, 0.07f), Tint.Lighter(0.4f), 0.05f);
	// The centre is red unless red and blue are both above 0.9, as in white, where it keeps the
	// tint. A yellow tint has too little blue and still gets the red centre.
	Pen.Solid(Disc({}, 0.2f), Tint.R > 0.9f && Tint.B > 0.9f ? Tint : Colour::Red, 0.12f);
}

void Motif::Flame(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto PaintTongue = [Tint](const FPen& Part)
	{
		Part.Solid(Polygon({{-0.1f, -0.95f}, {0.35f, -0.3f}, {0.5f, -0.55f}, {0.72f, 0.3f}, {0.4f, 0.9f}, {-0.4f, 0.9f},
							   {-0.7f, 0.3f}, {-0.45f, -0.3f}, {-0.25f, -0.15f}},
					   0.04f),
			Tint, 0.3f);
		Part.Solid(Polygon({{0, -0.2f}, {0.38f, 0.4f}, {0.2f, 0.85f}, {-0.2f, 0.85f}, {-0.36f, 0.4f}}, 0.04f),
			Tint.Lighter(0.6f), 0.2f);
	};
	// A pen made smaller by At() has more room around it in its own units, so a shorter half above
	// 1.01 marks a flame on top of another motif. The 0.01 leaves room for rounding.
	const FVec Half = Pen.Half();
	// On top of something else it burns in the middle, and alone.
	if (std::min(Half.X, Half.Y) > 1.01f)
		return PaintTongue(Pen);
	const float Size = std::min(1.f, Half.Y);
	// A wide pen gets a row of tongues standing on its lower edge. With Half.X at 3 there are
	// int(3.9) = 3 of them, at -1.6, 0 and 1.6; the factor 0.8 draws them inwards so that the
	// outer ones stay in the picture.
	const int Tongues = std::max(1, int(Half.X * 1.3f));
	for (int I = 0; I < Tongues; ++I)
		PaintTongue(Pen.At({(I + 0.5f - Tongues * 0.5f) * 2 * Half.X / Tongues * 0.8f, Half.Y - Size}, Size));
}

void Motif::Stars(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto Body = Star({0, 0.05f}, 0.94f, 5, 0.48f);
	Pen.Solid(Body, Tint, 0.22f);
	Pen.Flat(Rim(Body, 0.045f), Tint.Lighter(0.5f));
}

void Motif::Experience(const FPen& Pen, FColour Tint, const std::string& Name)
{
	// Stars() serves as the single piece here, so a change to it also changes the heaps.
	Heap(Pen, Amount(Name), [&](const FPen& One, int) { Stars(One, Tint, Name); });
}

void Motif::Crown(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(
		Polygon(
			{{-0.7f, 0.6f}, {-0.9f, -0.45f}, {-0.4f, 0}, {0, -0.75f}, {0.4f, 0}, {0.9f, -0.45f}, {0.7f, 0.6f}}, 0.03f),
		Tint);
	Pen.Solid(Box({0, 0.62f}, {0.74f, 0.12f}, 0.05f), Tint.Lighter(0.3f));
	// Each ball sits 0.05 above a point of the crown, so these places have to follow the corners
	// above.
	for (const FVec At : {FVec{-0.9f, -0.5f}, {0, -0.8f}, {0.9f, -0.5f}})
		Pen.Solid(Disc(At, 0.1f), Colour::Red);
}

void Motif::Cup(const FPen& Pen, FColour Tint, const std::string&)
{
	// Both handles are one ring behind the cup: the bowl is painted over its middle and leaves the
	// arcs at either side.
	Pen.Solid(Rim(Oval({0, -0.4f}, {0.8f, 0.34f}), 0.07f), Tint.Darker(0.15f));
	Pen.Solid(
		Polygon(
			{{-0.55f, -0.85f}, {0.55f, -0.85f}, {0.42f, 0.05f}, {0.12f, 0.3f}, {-0.12f, 0.3f}, {-0.42f, 0.05f}}, 0.03f),
		Tint);
	Pen.Solid(Box({0, 0.45f}, {0.1f, 0.2f}), Tint.Darker(0.1f));
	Pen.Solid(Box({0, 0.76f}, {0.46f, 0.14f}, 0.04f), Colour::Charcoal.Lighter(0.15f));
	Pen.Solid(Star({0, -0.42f}, 0.27f), Tint.Lighter(0.5f), 0.06f);
}

void Motif::Belt(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	// The plates scale with Size and the strap reaches out with Half.X, so beyond 1.9 * Half.Y
	// more width only makes the strap longer. On halves of 1 Size is 0.53, and the side plates end
	// at 1.57 * Size, about 0.83.
	const float Size = std::min(Half.Y, Half.X / 1.9f);
	const FPen Part = Pen.At({}, Size);
	// The first match decides, so "premium" wins over "_2_". The underscores on both sides keep
	// "_2_" apart from a longer number such as "_12_".
	const FColour Strap = HasWord(Name, "premium|_5_|_6_") ? Colour::Red.Darker(0.35f)
		: HasWord(Name, "_4_")							   ? Colour::Blue.Darker(0.35f)
		: HasWord(Name, "_3_")							   ? Colour::Green.Darker(0.45f)
		: HasWord(Name, "_2_")							   ? Colour::Leather
														   : FColour::Hex(0x20242f);
	for (float Side : {-1.f, 1.f})
	{
		Pen.Solid(Polygon({{0, -0.36f * Size}, {Side * Half.X * 0.94f, -0.5f * Size},
							  {Side * Half.X * 0.94f, 0.16f * Size}, {0, 0.4f * Size}},
					  0.03f),
			Strap, 0.1f);
		Pen.At({Side * Size * 1.25f, -0.08f * Size}, Size * 0.36f).Solid(Disc({}, 0.9f), Tint.Darker(0.12f), 0.4f);
	}
	Part.Solid(Polygon(StarPoints(8, 0.95f, 0.86f)), Tint, 0.2f);
	Part.Flat(Rim(Disc({}, 0.68f), 0.04f), Tint.Darker(0.4f));
	Glove(Part.At({}, 0.48f), Colour::Red, Name);
}

void Motif::Glove(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({0.05f, 0.68f}, {0.42f, 0.24f}, 0.08f), Tint.Lighter(0.75f));
	Pen.Solid(Either(Either(Disc({0.1f, -0.28f}, 0.62f), Box({0.05f, 0.2f}, {0.5f, 0.36f}, 0.2f)),
				  Disc({0.25f, -0.1f}, 0.5f)),
		Tint, 0.35f);
	Pen.Solid(Line({-0.48f, 0.12f}, {-0.4f, -0.32f}, 0.22f), Tint.Darker(0.08f), 0.2f);
	Pen.Flat(Line({-0.12f, -0.68f}, {0.3f, -0.72f}, 0.04f), Colour::White.Faded(0.5f));
}

void Motif::Shoe(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(
		Polygon({{-0.5f, -0.85f}, {0.1f, -0.85f}, {0.14f, 0.1f}, {0.7f, 0.35f}, {0.8f, 0.66f}, {-0.55f, 0.66f}}, 0.06f),
		Tint, 0.25f);
	Pen.Solid(Box({0.12f, 0.76f}, {0.74f, 0.1f}, 0.08f), Colour::White);
	for (float Y : {-0.6f, -0.35f, -0.1f})
		Pen.Flat(Line({-0.1f, Y}, {0.12f, Y + 0.06f}, 0.035f), Colour::White);
}

void Motif::Shorts(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Polygon({{-0.62f, -0.7f}, {0.62f, -0.7f}, {0.84f, 0.76f}, {0.1f, 0.8f}, {0, 0.2f}, {-0.1f, 0.8f},
						  {-0.84f, 0.76f}},
				  0.04f),
		Tint, 0.25f);
	Pen.Solid(Box({0, -0.72f}, {0.68f, 0.14f}, 0.05f), Tint.Lighter(0.7f));
	for (float Side : {-1.f, 1.f})
		Pen.Flat(Line({Side * 0.64f, -0.5f}, {Side * 0.76f, 0.7f}, 0.035f), Colour::White.Faded(0.85f));
}

namespace
{
/// What precious clothes have of gold or silver.
void PaintMetal(const FPen& Pen, const std::string& Name)
{
	const FColour White{1, 1, 1, 1};
	if (HasWord(Name, "gloves"))
	{
		// The thumb repeats the points of the cloth layer in Cloth(), so that the metal lies right
		// over it when the layers are stacked. What moves there has to move here.
		Pen.Solid(Line({-0.48f, 0.12f}, {-0.4f, -0.32f}, 0.22f), White.Darker(0.06f), 0.2f);
		Pen.Solid(Box({0.05f, 0.5f}, {0.44f, 0.05f}, 0.03f), White);
		return Pen.Solid(Star({0.2f, -0.26f}, 0.36f), White, 0.1f);
	}
	if (HasWord(Name, "pants"))
	{
		Pen.Solid(Oval({0, -0.72f}, {0.2f, 0.13f}), White, 0.1f);
		for (float Side : {-1.f, 1.f})
			Pen.Solid(Star({Side * 0.44f, 0.28f}, 0.22f), White, 0.08f);
		return;
	}
	// Any name without gloves or pants ends up here and gets the band and the star of a shoe.
	Pen.Solid(Box({-0.2f, -0.82f}, {0.34f, 0.08f}, 0.04f), White);
	Pen.Solid(Star({-0.26f, -0.2f}, 0.2f), White, 0.08f);
}

void PaintRobe(const FPen& Pen, bool bTrim, const FColour& Tint = {1, 1, 1, 1})
{
	// Cloth and trim come from separate calls but share their measures: the sleeves end at (0.74,
	// 0.24), just where the trim puts its cuffs. The body follows the sleeves to cover their upper
	// ends.
	if (!bTrim)
	{
		for (float Side : {-1.f, 1.f})
			Pen.Solid(Line({Side * 0.44f, -0.5f}, {Side * 0.74f, 0.24f}, 0.2f), Tint.Darker(0.06f), 0.25f);
		return Pen.Solid(Polygon({{-0.5f, -0.74f}, {0.5f, -0.74f}, {0.6f, 0.86f}, {-0.6f, 0.86f}}, 0.08f), Tint, 0.25f);
	}
	for (float Side : {-1.f, 1.f})
	{
		Pen.Solid(Line({Side * 0.3f, -0.76f}, {Side * 0.08f, 0.84f}, 0.08f), Tint, 0.06f);
		Pen.Solid(Line({Side * 0.62f, 0.26f}, {Side * 0.88f, 0.2f}, 0.09f), Tint, 0.06f);
	}
	Pen.Solid(Box({0, 0.08f}, {0.54f, 0.09f}, 0.04f), Tint);
}
}

/// Clothes in layers, for the game to colour: the cloth itself, what is sewn onto it, and what shines.
void Motif::Cloth(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const bool Trim = HasWord(Name, "trim");
	const FColour White{1, 1, 1, 1};
	// Metal is asked before the garments because PaintMetal() tells those apart itself. A name
	// with none of the words below falls through to the shoes at the end.
	if (HasWord(Name, "metal"))
		return PaintMetal(Pen, Name);
	if (HasWord(Name, "reward"))
	{
		// The reward is a finished picture rather than a layer, so both layers of the robe are
		// painted at once and in their own colours.
		PaintRobe(Pen, false, Colour::Red);
		return PaintRobe(Pen, true, Colour::Gold);
	}
	if (HasWord(Name, "cloak"))
		return PaintRobe(Pen, Trim);
	if (HasWord(Name, "gloves"))
	{
		if (Trim)
		{
			Pen.Solid(Box({0.05f, 0.68f}, {0.42f, 0.24f}, 0.08f), White);
			return Pen.Solid(Line({-0.12f, -0.68f}, {0.34f, -0.7f}, 0.07f), White, 0.05f);
		}
		// The cuff is missing on purpose of the layering: it belongs to the trim above, and the
		// same outline of hand and thumb must stay under it.
		Pen.Solid(Either(Either(Disc({0.1f, -0.28f}, 0.62f), Box({0.05f, 0.2f}, {0.5f, 0.36f}, 0.2f)),
					  Disc({0.25f, -0.1f}, 0.5f)),
			White, 0.35f);
		return Pen.Solid(Line({-0.48f, 0.12f}, {-0.4f, -0.32f}, 0.22f), White.Darker(0.06f), 0.2f);
	}
	if (HasWord(Name, "pants"))
	{
		if (!Trim)
			return Pen.Solid(Polygon({{-0.62f, -0.7f}, {0.62f, -0.7f}, {0.84f, 0.76f}, {0.1f, 0.8f}, {0, 0.2f},
										 {-0.1f, 0.8f}, {-0.84f, 0.76f}},
								 0.04f),
				White, 0.25f);
		Pen.Solid(Box({0, -0.72f}, {0.68f, 0.14f}, 0.05f), White);
		for (float Side : {-1.f, 1.f})
			Pen.Solid(Line({Side * 0.63f, -0.5f}, {Side * 0.75f, 0.68f}, 0.07f), White, 0.06f);
		return;
	}
	if (!Trim)
		return Pen.Solid(
			Polygon(
				{{-0.5f, -0.85f}, {0.1f, -0.85f}, {0.14f, 0.1f}, {0.7f, 0.35f}, {0.8f, 0.66f}, {-0.55f, 0.66f}}, 0.06f),
			White, 0.25f);
	Pen.Solid(Box({0.12f, 0.76f}, {0.74f, 0.1f}, 0.08f), White);
	for (float Y : {-0.6f, -0.35f, -0.1f})
		Pen.Flat(Line({-0.12f, Y}, {0.12f, Y + 0.06f}, 0.045f), White);
}

/// Gloves, shorts and shoes together, as offers give them away.
void Motif::Kit(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const float Size = std::min(Half.Y * 0.62f, Half.X * 0.36f);
	Halo(Pen, Tint.Faded(0.5f), Name);
	// The shorts come first, so the glove and the shoe overlap their sides. On halves of 1 Size is
	// 0.36, and the shorts are 1.15 times that.
	Shorts(Pen.At({0, -Half.Y * 0.12f}, Size * 1.15f), Tint, Name);
	Glove(Pen.At({-Half.X * 0.6f, Half.Y * 0.12f}, Size), Tint, Name);
	Shoe(Pen.At({Half.X * 0.6f, Half.Y * 0.12f}, Size), Tint, Name);
}

void Motif::Card(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	// W is at most 1.3 * 0.72 = 0.936 of Half.X, so the card fits both ways. On halves of 1 it
	// measures 0.94 by 0.68 from the centre.
	const float H = std::min(Half.Y * 0.94f, Half.X * 1.3f), W = H * 0.72f;
	const auto Paint = [&](const FPen& Part)
	{
		const auto Body = Box({}, {W, H}, 0.12f);
		Part.Solid(Body, Tint.Darker(0.35f), 0.1f);
		Part.Flat(Rim(Box({}, {W * 0.86f, H * 0.9f}, 0.08f), 0.025f), Tint.Lighter(0.4f));
		Stars(Part.At({0, -H * 0.06f}, W * 0.55f), Tint, Name);
		Part.Flat(Line({-W * 0.5f, H * 0.62f}, {W * 0.5f, H * 0.62f}, 0.03f), Tint.Lighter(0.3f));
	};
	if (HasWord(Name, "cards|pack|lottery_daily"))
	{
		const float Small = 0.78f;
		// The two outer cards are turned away from each other and painted first, so that the
		// upright one lies on top.
		Paint(Pen.At({-W * 0.4f, 0.05f}, Small, -0.22f));
		Paint(Pen.At({W * 0.4f, 0.05f}, Small, 0.22f));
		return Paint(Pen.At({}, Small));
	}
	Paint(Pen);
}

void Motif::HeavyBag(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Flat(Line({0, -Half.Y}, {0, -Half.Y * 0.5f}, 0.05f), Colour::Silver);
	// The bag spans -0.56 to 0.92 of Half.Y and so covers the end of the chain at -0.5. The bands
	// below repeat the expression for its width in order to end flush with it.
	Pen.Solid(Box({0, Half.Y * 0.18f}, {std::min(0.5f * Half.Y, 0.9f), Half.Y * 0.74f}, 0.2f), Tint, 0.3f);
	for (float Y : {-0.3f, 0.62f})
		Pen.Flat(Box({0, Half.Y * Y}, {std::min(0.5f * Half.Y, 0.9f), 0.05f}), Colour::White.Faded(0.8f));
}

/// Below its platform.
void Motif::SpeedBall(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	const float Size = std::min(Half.Y * 0.42f, 0.85f);
	Pen.Solid(Box({0, -Half.Y * 0.72f}, {std::min(Half.Y * 0.8f, 0.98f), Half.Y * 0.08f}, 0.05f), Colour::Leather);
	Pen.Flat(Line({0, -Half.Y * 0.65f}, {0, -Half.Y * 0.3f}, 0.05f), Colour::Silver);
	// Disc and wedge merge into a drop. Its tip at -0.42 lies above the end of the cord at -0.3,
	// so no gap shows between them.
	Pen.Solid(
		Either(Disc({0, Half.Y * 0.25f}, Size),
			Polygon({{-Size * 0.85f, Half.Y * 0.08f}, {0, -Half.Y * 0.42f}, {Size * 0.85f, Half.Y * 0.08f}}, 0.05f)),
		Tint, 0.3f);
	Pen.Flat(Box({0, Half.Y * 0.25f}, {Size * 0.9f, 0.04f}), Colour::White.Faded(0.7f));
}

void Motif::Rope(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// The box keeps only what lies below the oval's centre, which leaves a U. Its ends are at 0.66
	// to either side, the same X as the handles.
	Pen.Solid(Both(Rim(Oval({0, -Half.Y * 0.3f}, {0.66f, Half.Y * 1.1f}), 0.06f),
				  Box({0, Half.Y * 0.3f}, {1, Half.Y * 0.6f})),
		Tint.Lighter(0.3f));
	for (float Side : {-1.f, 1.f})
		Pen.Solid(Line({Side * 0.66f, -Half.Y * 0.35f}, {Side * 0.66f, -Half.Y * 0.8f}, 0.13f), Tint);
}

void Motif::Dumbbell(const FPen& Pen, FColour Tint, const std::string&)
{
	const FPen Part = Pen.At({}, 1, -0.6f);
	Part.Solid(Box({}, {0.6f, 0.09f}), Colour::Silver);
	for (float Side : {-1.f, 1.f})
	{
		Part.Solid(Box({Side * 0.52f, 0}, {0.13f, 0.5f}, 0.06f), Tint);
		Part.Solid(Box({Side * 0.8f, 0}, {0.1f, 0.34f}, 0.06f), Tint.Darker(0.2f));
	}
}

void Motif::BoxingRing(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Polygon({{-0.6f, 0}, {0.6f, 0}, {0.95f, 0.7f}, {-0.95f, 0.7f}}, 0.02f), Tint.Darker(0.3f));
	for (float Y : {-0.5f, -0.25f})
	{
		Pen.Flat(Line({-0.62f, Y}, {0.62f, Y}, 0.03f), Tint.Lighter(0.4f));
		// Each side rope drops by 0.5 on its way from the far post at 0.62 to the near one at
		// 0.92, which gives the ring its depth. The posts are painted last and cover the rope
		// ends.
		for (float Side : {-1.f, 1.f})
			Pen.Flat(Line({Side * 0.62f, Y}, {Side * 0.92f, Y + 0.5f}, 0.035f), Colour::Red);
	}
	for (float Side : {-1.f, 1.f})
	{
		Pen.Solid(Line({Side * 0.62f, -0.68f}, {Side * 0.62f, 0}, 0.06f), Tint);
		Pen.Solid(Line({Side * 0.92f, -0.22f}, {Side * 0.92f, 0.66f}, 0.07f), Tint);
	}
}

/// Half a wreath: the right one, unless the name says left.
void Motif::Laurel(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const float Side = HasWord(Name, "left") ? 1 : -1;
	for (int I = 0; I < 8; ++I)
	{
		// Turn runs from 0.25 to 2.35 radians. On the left half X starts at 0.42 of Half.X, swings
		// out to about -0.59 and comes back, while the cosine lifts Y from 0.83 to -0.60 of
		// Half.Y.
		const float Turn = 0.25f + I * 0.3f; // from the foot upwards
		const FVec At{Side * Half.X * (0.75f - 1.35f * std::sin(Turn)), Half.Y * 0.86f * std::cos(Turn)};
		Pen.At(At, 0.34f, Side * (Turn * 0.75f - 0.9f)).Solid(Oval({0, -0.5f}, {0.3f, 0.75f}), Tint, 0.3f);
		Pen.At(At, 0.3f, Side * (Turn * 0.75f + 0.5f))
			.Solid(Oval({0, -0.5f}, {0.27f, 0.65f}), Tint.Darker(0.15f), 0.3f);
	}
}

void Motif::Can(const FPen& Pen, FColour Tint, const std::string&)
{
	const float Tall = std::min(Pen.Half().Y, 1.2f);
	Pen.Solid(Box({}, {0.48f, Tall * 0.9f}, 0.12f), Tint.Darker(0.3f), 0.3f);
	Pen.Flat(Box({0, -Tall * 0.84f}, {0.4f, 0.05f}, 0.03f), Colour::Silver);
	Bolt(Pen.At({0, 0.05f}, 0.52f), Colour::Gold, "");
}

/// A large one at the edge of the screen, leaning towards what is said in the middle.
void Motif::SideCan(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const float Side = HasWord(Name, "left") ? -1.f : 1.f;
	// A small disc with a wide glow makes a soft light behind the can instead of an outline around
	// it.
	Pen.Glow(Disc({Side * 0.45f, 0}, 0.1f), Tint.Lighter(0.3f).Faded(0.7f), 0.42f);
	Can(Pen.At({Side * 0.45f, 0}, 0.62f, Side * -0.2f), Tint, Name);
}

void Motif::Gift(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({0, 0.3f}, {0.72f, 0.52f}, 0.05f), Tint);
	Pen.Solid(Box({0, -0.26f}, {0.82f, 0.18f}, 0.05f), Tint.Lighter(0.2f));
	Pen.Flat(Box({0, 0.18f}, {0.12f, 0.64f}), Colour::Gold);
	for (float Side : {-1.f, 1.f})
		Pen.Solid(Rim(Oval({Side * 0.28f, -0.6f}, {0.26f, 0.18f}), 0.07f), Colour::Gold);
}

void Motif::Chain(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// Links are 1.24 wide but 1.1 apart, so neighbours overlap. With Half.X at 2 they stand at
	// -1.5, -0.4, 0.7 and 1.8, and the last one runs over the edge.
	for (float X = -Half.X + 0.5f; X < Half.X; X += 1.1f)
		Pen.Solid(Rim(Oval({X, 0}, {0.62f, 0.42f}), 0.14f), Tint, 0.12f);
}

/// The round frame of a stage on the career map, with what the stage holds.
void Motif::StageFrame(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Pen.Solid(Disc({}, 0.94f), Colour::Charcoal.Darker(0.2f), 0.3f);
	Pen.Solid(Rim(Disc({}, 0.82f), 0.12f), Tint, 0.1f);
	Pen.Flat(Rim(Disc({}, 0.93f), 0.02f), Tint.Lighter(0.6f));
	const FPen Inner = Pen.At({}, 0.5f);
	// The first group that matches decides, so a name with both "ring" and "cup" shows the ring.
	// Names that match nothing get the glove.
	if (HasWord(Name, "ring|boxing_night"))
		BoxingRing(Inner, Tint, Name);
	else if (HasWord(Name, "gym"))
		Dumbbell(Inner, Tint, Name);
	else if (HasWord(Name, "tutorial"))
		Glove(Inner, Tint, Name);
	else if (HasWord(Name, "revard|cup"))
		Cup(Inner, Tint, Name);
	else if (HasWord(Name, "boxer|pvp|uniqueboss"))
		People(Inner, Tint, Name);
	else
		Glove(Inner, Tint, Name);
}

/// The way to the other career. Its lower half is for two lines of text.
void Motif::CareerSwitch(const FPen& Pen, FColour Tint, const std::string& Name)
{
	StageFrame(Pen.At({0, -0.36f}, 0.62f), Tint, Name);
	// The sign runs from 0.08 to 0.92 and is painted after the frame, whose lower edge it covers.
	const auto Sign = Box({0, 0.5f}, {Pen.Half().X * 0.96f, 0.42f}, 0.08f);
	Pen.Flat(Sign, Colour::Black.Faded(0.85f));
	Pen.Flat(Rim(Sign, 0.02f), Tint);
}

void Motif::Medal(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Pen.Solid(Polygon(StarPoints(12, 0.95f, 0.84f)), Tint.Darker(0.15f), 0.1f);
	Pen.Solid(Disc({}, 0.66f), Tint, 0.15f);
	// These medals carry a struck-out sign instead of a star. The red line goes last to cross the
	// text, and the return keeps the star off.
	if (HasWord(Name, "no_ads|no_offers"))
	{
		Pen.Text(HasWord(Name, "ads") ? "ADS" : "%", {}, 0.6f, 1.1f, Colour::Black);
		return Pen.Flat(Line({-0.62f, 0.62f}, {0.62f, -0.62f}, 0.07f), Colour::Red);
	}
	Stars(Pen.At({}, 0.45f), Tint.Lighter(0.5f), Name);
}
