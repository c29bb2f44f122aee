#include "Motifs.h"

#include <numbers>

using namespace Shape;

namespace
{
constexpr float Pi = std::numbers::pi_v<float>;
}

void Motif::Snowflake(const FPen& Pen, FColour Tint, const std::string& Name)
{
	if (HasWord(Name, "blur"))
		return Halo(Pen, Tint, Name);
	for (int I = 0; I < 6; ++I)
	{
		const FPen Arm = Pen.At({}, 1, I * Pi / 3);
		Arm.Flat(Line({}, {0, -0.88f}, 0.06f), Tint);
		Arm.Flat(Either(Line({0, -0.5f}, {0.22f, -0.72f}, 0.045f), Line({0, -0.5f}, {-0.22f, -0.72f}, 0.045f)), Tint);
	}
}

void Motif::Pumpkin(const FPen& Pen, FColour, const std::string&)
{
	const FVec Half = Pen.Half();
	for (float Place : {-0.64f, 0.64f, 0.02f})
	{
		const FPen Part = Pen.At({Place * Half.X, Half.Y - 0.72f}, 0.68f);
		for (float X : {-0.6f, 0.6f, -0.3f, 0.3f, 0.f})
			Part.Solid(Oval({X, 0.1f}, {0.42f, 0.8f}), Colour::Orange, 0.35f);
		Part.Solid(Line({0, -0.7f}, {0.12f, -1.0f}, 0.1f), Colour::Green);
		for (float Side : {-1.f, 1.f})
			Part.Flat(Polygon({{Side * 0.15f, -0.02f}, {Side * 0.55f, -0.02f}, {Side * 0.35f, -0.35f}}), Colour::Gold);
		Part.Flat(Polygon({{-0.5f, 0.25f}, {0.5f, 0.25f}, {0.2f, 0.55f}, {0, 0.4f}, {-0.2f, 0.55f}}), Colour::Gold);
	}
}

void Motif::Web(const FPen& Pen, FColour, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const FColour Thread = Colour::White.Faded(0.6f);
	if (!HasWord(Name, "web"))
	{
		Pen.Flat(Line({0, -Half.Y}, {0, 0.2f}, 0.02f), Thread);
		for (int I = 0; I < 8; ++I)
			Pen.At({0, 0.4f}, 1, (I < 4 ? 0.6f : -2.55f) + I % 4 * 0.42f)
				.Flat(Line({0.1f, 0}, {0.8f, 0}, 0.04f), Colour::Black.Lighter(0.2f));
		return Pen.Solid(Disc({0, 0.4f}, 0.34f), Colour::Black.Lighter(0.2f));
	}
	const FVec Corner{-Half.X, -Half.Y};
	for (int I = 0; I <= 6; ++I)
		Pen.Flat(
			Line(Corner, Corner + FVec{std::cos(I * Pi / 12), std::sin(I * Pi / 12)} * (Half.X * 2), 0.008f), Thread);
	for (float R = 0.3f; R < Half.X * 1.8f; R += 0.3f)
		Pen.Flat(Rim(Disc(Corner, R), 0.007f), Thread);
}

void Motif::Bat(const FPen& Pen, FColour, const std::string&)
{
	const FPen Part = Pen.At({}, std::min(1.f, Pen.Half().X));
	Part.Flat(
		Polygon({{0, -0.2f}, {0.16f, -0.36f}, {0.3f, -0.1f}, {0.95f, -0.45f}, {0.75f, 0.3f}, {0.45f, 0.1f}, {0, 0.5f},
					{-0.45f, 0.1f}, {-0.75f, 0.3f}, {-0.95f, -0.45f}, {-0.3f, -0.1f}, {-0.16f, -0.36f}},
			0.02f),
		FColour::Hex(0x7a58b0));
}

void Motif::Rocket(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Flat(Line({0, 0}, {0, Half.Y * 0.95f}, 0.06f), Colour::Leather);
	Pen.Solid(Box({0, -Half.Y * 0.2f}, {0.4f, Half.Y * 0.4f}, 0.05f), Tint);
	Pen.Solid(Polygon({{-0.55f, -Half.Y * 0.58f}, {0.55f, -Half.Y * 0.58f}, {0, -Half.Y * 0.95f}}), Colour::Gold);
}

/// A string of coloured lights along the longer side.
void Motif::Bulb(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({0, -0.9f}, {0.4f, 0.4f}, 0.08f), FColour::Hex(0x1f3a28));
	Pen.Solid(Oval({0, 0.3f}, {0.72f, 0.95f}), Tint.Lighter(0.15f), 0.3f);
	Pen.Glow(Oval({-0.2f, 0}, {0.1f, 0.25f}), Colour::White.Faded(0.9f), 0.25f);
}

void Motif::Lights(const FPen& Pen, FColour, const std::string&)
{
	const FVec Half = Pen.Half();
	const bool Upright = Half.Y > Half.X;
	const float Length = Upright ? Half.Y : Half.X;
	const FColour Bulbs[] = {Colour::Red, Colour::Green, Colour::Gold, Colour::Blue, Colour::Purple};
	const auto At = [&](float Along)
	{
		const float Swing = 0.3f * std::sin(Along * 1.6f);
		return Upright ? FVec{Swing, Along} : FVec{Along, Swing};
	};
	int I = 0;
	for (float Along = -Length + 0.3f; Along < Length - 0.3f; Along += 0.75f, ++I)
	{
		Pen.Flat(Line(At(Along), At(Along + 0.75f), 0.035f), FColour::Hex(0x1f3a28));
		Pen.At(At(Along), 0.3f).Glow(Oval({}, {0.4f, 0.6f}), Bulbs[I % 5], 0.8f);
	}
}

void Motif::Branch(const FPen& Pen, FColour, const std::string&)
{
	const FVec Half = Pen.Half();
	for (float Y = -Half.Y + 0.12f; Y < Half.Y; Y += 0.14f)
		Pen.Solid(
			Polygon({{-Half.X, Y - 0.1f}, {-Half.X + 0.34f + 0.1f * std::sin(Y * 9), Y + 0.1f}, {-Half.X, Y + 0.12f}},
				0.03f),
			Colour::Green.Darker(0.4f), 0.08f);
	for (float X = -Half.X + 0.1f; X < Half.X; X += 0.14f)
		for (float Side : {-1.f, 1.f})
			Pen.Solid(Polygon({{X - 0.1f, Side * Half.Y}, {X, Side * (Half.Y - 0.26f - 0.08f * std::sin(X * 9))},
								  {X + 0.12f, Side * Half.Y}},
						  0.03f),
				Colour::Green.Darker(0.4f), 0.08f);
	for (float Y = -Half.Y + 0.3f; Y < Half.Y; Y += 0.7f)
		Pen.Solid(Disc({-Half.X + 0.2f, Y}, 0.08f), Colour::Red, 0.08f);
}

FPicture PaintFirework()
{
	constexpr int Rows = 6, Side = 256, Rays = 18;
	FPicture Picture(Rows * Side, Rows * Side);
	for (int Frame = 0; Frame < Rows * Rows; ++Frame)
	{
		const FPen Pen(Picture, {Frame % Rows * Side, Frame / Rows * Side, Side, Side});
		const float Time = (Frame + 1.f) / (Rows * Rows);
		// Sparks are fast at first, and fall in the end.
		const auto Reach = [](float T) { return 1 - std::pow(1 - std::max(T, 0.f), 3.f); };
		Pen.Glow(Disc({}, 0.02f), Colour::White.Faded(std::max(1 - Time * 5, 0.f)), 0.5f);
		for (int Ray = 0; Ray < 2 * Rays; ++Ray)
		{
			const bool Inner = Ray % 2;
			const float Angle = Ray * Pi / Rays, Length = (Inner ? 0.5f : 0.82f) + 0.06f * std::sin(Ray * 7.f);
			const auto At = [&](float T) {
				return FVec{std::cos(Angle), std::sin(Angle)} * (Length * Reach(T))
					+ FVec{0, 0.14f * std::max(T, 0.f) * T};
			};
			const FVec Head = At(Time);
			Pen.Glow(Line(At(Time - 0.14f), Head, 0.002f), Colour::White.Faded(0.55f), 0.03f);
			Pen.Glow(Disc(Head, 0.012f), Colour::White, 0.05f);
		}
	}
	return Picture;
}
