#include "Motifs.h"

namespace
{
using namespace Shape;

/// Sides are fractions of the picture, as everything here: a person stands in a rectangle and is cut off at its foot.
FRect Part(const FPicture& Picture, float X, float Y, float W, float H)
{
	return {int(X * Picture.Width), int(Y * Picture.Height), int(W * Picture.Width), int(H * Picture.Height)};
}

/// A hall in the dark: lamps above, people below, a ring before them. The picture's rows below Floor are canvas.
void PaintHall(FPicture& Picture, FRect Area, float Horizon)
{
	const FPen Pen(Picture, Area);
	const FVec Half = Pen.Half();
	const float HorizonY = (2 * Horizon - 1) * Half.Y;
	Pen.Each(
		[&](FVec P)
		{
			const float Height = (P.Y + Half.Y) / (2 * Half.Y);
			return Colour::Black.Mix(FColour::Hex(0x1c2a4c), std::clamp(Height * 1.3f, 0.f, 1.f));
		});

	// The crowd: rows of heads, darker towards the back.
	uint32_t Seed = 7;
	const auto Random = [&]
	{
		Seed = Seed * 1664525u + 1013904223u;
		return float(Seed >> 8) / float(1 << 24);
	};
	for (int Row = 0; Row < 6; ++Row)
	{
		const float Y = HorizonY - 0.36f + 0.07f * Row;
		const FColour Back = FColour::Hex(0x121a30).Mix(FColour::Hex(0x26365c), Row / 6.f);
		for (float X = -Half.X; X < Half.X; X += 0.085f)
		{
			const FPen Head = Pen.At({X + 0.05f * Random(), Y + 0.03f * Random()}, 0.05f);
			Head.Flat(Either(Disc({0, -0.2f}, 0.5f), Oval({0, 1.1f}, {0.9f, 0.8f})), Back.Lighter(0.08f * Random()));
		}
	}

	Pen.Each(
		[&](FVec P)
		{
			const float Depth = (P.Y - HorizonY) / (Half.Y - HorizonY);
			const FColour Canvas = FColour::Hex(0x31405f).Mix(FColour::Hex(0x141c30), std::clamp(Depth, 0.f, 1.f));
			return Canvas.Faded(std::clamp((P.Y - HorizonY) * 60, 0.f, 1.f));
		});
	const FColour Ropes[] = {Colour::Red, Colour::White, Colour::Red};
	for (int Rope = 0; Rope < 3; ++Rope)
	{
		const float Y = HorizonY - 0.06f - 0.15f * Rope;
		Pen.Solid(Line({-Half.X, Y - 0.03f}, {Half.X, Y - 0.03f}, 0.012f), Ropes[Rope].Darker(0.25f), 0.012f);
	}

	// Light falls in cones, brightest at the lamps.
	Pen.Each(
		[&](FVec P)
		{
			const float Height = (P.Y + Half.Y) / (2 * Half.Y);
			float Light = 0;
			for (float Lamp : {-0.7f, -0.25f, 0.25f, 0.7f})
			{
				const float Middle = Lamp * Half.X * (1 - 0.45f * Height);
				const float Off = std::fabs(P.X - Middle) / (0.04f + 0.4f * Height);
				Light += std::max(0.f, 1 - Off) * (1 - 0.75f * Height);
			}
			return FColour{0.75f, 0.85f, 1, std::min(0.3f * Light, 0.5f)};
		});
	Pen.Each(
		[&](FVec P)
		{
			const float Corner = FVec{P.X / Half.X, P.Y / Half.Y}.Length();
			return Colour::Black.Faded(0.65f * std::clamp(Corner - 0.6f, 0.f, 1.f));
		});
}
}

FPicture PaintLoadingScreen()
{
	// Only the upper three quarters are shown.
	FPicture Picture(2048, 2048);
	PaintHall(Picture, {0, 0, 2048, 1536}, 0.68f);
	Motif::Boxer(FPen(Picture, Part(Picture, 0.30f, 0.20f, 0.36f, 0.59f)), Colour::Red, "champion_in_red");
	Motif::Boxer(FPen(Picture, Part(Picture, 0.62f, 0.20f, 0.36f, 0.59f)), Colour::Blue, "kostrov");
	return Picture;
}

FPicture PaintMenuBackground()
{
	FPicture Picture(2048, 1536);
	PaintHall(Picture, {0, 0, 2048, 1536}, 0.66f);
	return Picture;
}

FPicture PaintMenuBoxer()
{
	FPicture Picture(800, 1000);
	Motif::Boxer(FPen(Picture, {0, 0, 800, 1000}), Colour::Gold, "ragetyron");
	return Picture;
}
