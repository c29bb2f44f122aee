#include "Motifs.h"
#include "Photographs.h"

namespace
{
/// He has no feet, and many stand where nothing hides it: from the belt on, or from that height, he fades.
void PaintFigure(const FPen& Pen, const FPhotograph& Photograph, bool bMirrored = false, float Belt = 0.95f)
{
	Pen.Each(
		[&](FVec P)
		{
			const float Share = std::clamp((FPhotograph::Half.Y - P.Y) / (FPhotograph::Half.Y - Belt), 0.f, 1.f);
			return Photograph.At({bMirrored ? -P.X : P.X, P.Y}, Pen.PixelSize()).Faded(Share);
		});
}
}

void Motif::Boxer(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const float Tall = std::min(Half.Y / FPhotograph::Half.Y, Half.X / FPhotograph::Half.X);
	const FPen Figure = Pen.At({0, 0}, Tall);
	// It ends before the picture does.
	Figure.Glow(Shape::Oval({0, 0}, {0.35f, 0.55f}), Tint.Faded(0.35f), 0.4f);

	// Two who stand together: a pair, a fight.
	if (HasWord(Name, "two_|fighters|double|versus|devil_chief"))
	{
		PaintFigure(Pen.At({-Half.X * 0.36f, Half.Y * 0.05f}, Tall * 0.92f), FPhotograph::Of(Name + "left"), true);
		PaintFigure(Pen.At({Half.X * 0.36f, Half.Y * 0.05f}, Tall * 0.92f), FPhotograph::Of(Name + "other"));
		return;
	}
	// The trainer talks in the middle of the screen.
	PaintFigure(Figure, FPhotograph::Of(Name), false, HasWord(Name, "trainer") ? 0.6f : 0.95f);
}

void Motif::Portrait(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	constexpr FColour Grounds[] = {
		Colour::Red, Colour::Blue, Colour::Green, Colour::Purple, Colour::Orange, Colour::Cyan};
	const FColour Back = Grounds[(Name.size() + uint8_t(Name.back())) % std::size(Grounds)].Mix(Colour::Navy, 0.6f);
	Pen.Each(
		[&](FVec P)
		{
			return Back.Lighter(0.18f * std::clamp(1 - (P + FVec{0, 0.2f}).Length(), 0.f, 1.f))
				.Darker(0.3f * std::clamp(P.Y, 0.f, 1.f));
		});
	// His face, and the gloves before it.
	constexpr float Scale = 2.5f;
	const FPhotograph& Photograph = FPhotograph::Of(Name);
	constexpr FVec Face{0, -0.52f};
	Pen.Each([&](FVec P) { return Photograph.At(P * (1 / Scale) + Face, Pen.PixelSize() / Scale); });
	Pen.Solid(Shape::Rim(Shape::Box({}, Half), 0.06f), Tint);
}

void Motif::Anybody(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Flat(Shape::Box({}, Pen.Half()), Colour::Charcoal);
	const FColour Shade = Colour::Steel.Darker(0.25f);
	Pen.Flat(
		Shape::Either(Shape::Oval({0, -0.28f}, {0.34f, 0.42f}), Shape::Box({0, 0.2f}, {0.25f, 0.25f}, 0.05f)), Shade);
	Pen.Flat(Shape::Box({0, 0.95f}, {0.82f, 0.6f}, 0.45f), Shade);
	Pen.Solid(Shape::Rim(Shape::Box({}, Pen.Half()), 0.06f), Tint);
}
