#include "Effects.h"

#include <numbers>

namespace
{
constexpr FColour Ice = FColour::Hex(0xbfe6ff), Spark = FColour::Hex(0x9fd8ff), Light = FColour::Hex(0xffe9a8);

FVec Way(float Degrees)
{
	const float Angle = Degrees * std::numbers::pi_v<float> / 180;
	return {std::cos(Angle), std::sin(Angle)};
}

/// Brightest in the middle, nothing at the edge.
void Haze(const FPen& Pen, FColour C, float Strength)
{
	Pen.Each(
		[&](FVec P)
		{
			const float Left = std::clamp(1 - P.Length(), 0.f, 1.f);
			return C.Faded(Strength * Left * Left * (3 - 2 * Left));
		});
}

void Twinkle(const FPen& Pen, FVec Centre, float Size, FColour C)
{
	Pen.Glow(Shape::Disc(Centre, 0), C.Faded(0.6f), Size * 0.6f);
	Pen.Flat(Shape::Star(Centre, Size, 4, 0.12f), C);
}

void Snowflake(const FPen& Pen, FVec Centre, float Size, float Wide, float Alpha = 1)
{
	for (int Arm = 0; Arm < 6; ++Arm)
	{
		const FVec Ahead = Way(30 + 60.f * Arm);
		Pen.Flat(Shape::Line(Centre, Centre + Ahead * Size, Wide), Ice.Faded(Alpha));
		for (const float Side : {-50.f, 50.f})
		{
			for (const float Share : {0.45f, 0.7f})
			{
				const FVec Start = Centre + Ahead * (Size * Share);
				Pen.Flat(Shape::Line(Start, Start + Way(30 + 60.f * Arm + Side) * (Size * 0.25f), Wide * 0.8f),
					Ice.Faded(Alpha));
			}
		}
	}
}

void Bolt(const FPen& Pen, const std::vector<FVec>& Corners, float Wide)
{
	for (const bool bGlow : {true, false})
	{
		for (size_t I = 1; I < Corners.size(); ++I)
		{
			const float Thin = Wide * (1 - 0.8f * float(I - 1) / Corners.size());
			if (bGlow)
				Pen.Glow(Shape::Line(Corners[I - 1], Corners[I], Thin), Spark.Faded(0.35f), 0.12f);
			else
				Pen.Flat(Shape::Line(Corners[I - 1], Corners[I], Thin), Colour::White);
		}
	}
}

void SplendorBack(const FPen& Pen)
{
	Pen.Each(
		[](FVec P)
		{
			const float Ray = 0.5f + 0.5f * std::cos(std::atan2(P.Y, P.X) * 14);
			const float Left = std::clamp(1 - P.Length(), 0.f, 1.f);
			return Light.Mix(Colour::Gold, P.Length()).Faded(Left * (0.35f + 0.65f * Ray * Ray));
		});
}

void SplendorFront(const FPen& Pen)
{
	Twinkle(Pen, {-0.52f, -0.5f}, 0.2f, Light);
	Twinkle(Pen, {0.58f, -0.28f}, 0.14f, Light);
	Twinkle(Pen, {0.3f, 0.62f}, 0.17f, Light);
	Twinkle(Pen, {-0.62f, 0.36f}, 0.1f, Light);
}

void FrostBack(const FPen& Pen)
{
	Haze(Pen, Ice, 0.55f);
	Snowflake(Pen, {}, 0.92f, 0.022f, 0.45f);
}

void FrostFront(const FPen& Pen)
{
	Snowflake(Pen, {-0.6f, -0.45f}, 0.16f, 0.014f);
	Snowflake(Pen, {0.62f, -0.6f}, 0.11f, 0.012f);
	Snowflake(Pen, {0.52f, 0.5f}, 0.18f, 0.014f);
	Snowflake(Pen, {-0.45f, 0.66f}, 0.1f, 0.012f);
}

void ThunderBack(const FPen& Pen)
{
	Haze(Pen, FColour::Hex(0x3a5fd0), 0.75f);
	Bolt(Pen, {{-0.25f, -0.98f}, {-0.45f, -0.5f}, {-0.28f, -0.4f}, {-0.66f, 0.2f}, {-0.5f, 0.28f}, {-0.8f, 0.8f}}, 0.035f);
	Bolt(Pen, {{0.35f, -0.95f}, {0.55f, -0.45f}, {0.42f, -0.36f}, {0.72f, 0.25f}, {0.58f, 0.32f}, {0.7f, 0.86f}}, 0.035f);
}

void ThunderFront(const FPen& Pen)
{
	Bolt(Pen, {{0.9f, -0.1f}, {0.66f, 0.02f}, {0.7f, 0.12f}, {0.4f, 0.24f}}, 0.02f);
	Bolt(Pen, {{-0.9f, 0.3f}, {-0.7f, 0.36f}, {-0.72f, 0.48f}, {-0.5f, 0.56f}}, 0.02f);
	Twinkle(Pen, {0.38f, 0.25f}, 0.1f, Spark);
	Twinkle(Pen, {-0.48f, 0.57f}, 0.08f, Spark);
}

struct FEffect
{
	const char* File;
	void (*Draw)(const FPen&);
};
constexpr FEffect Effects[] = {{"Splendor_Back", SplendorBack}, {"Splendor_Front", SplendorFront},
	{"Frost_Back", FrostBack}, {"Frost_Front", FrostFront}, {"Thunder_Back", ThunderBack},
	{"Thunder_Front", ThunderFront}};
}

void PaintEffects(const std::filesystem::path& Folder)
{
	constexpr int Size = 256;
	std::filesystem::create_directories(Folder);
	for (const FEffect& Effect : Effects)
	{
		FPicture Picture(Size, Size);
		Effect.Draw(FPen(Picture, {0, 0, Size, Size}));
		Picture.SavePng(Folder / (std::string(Effect.File) + ".png"));
	}
}
