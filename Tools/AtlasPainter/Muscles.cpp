#include "Muscles.h"

#include <numbers>

namespace
{
/// A half of the picture goes from -1 to 1 across and down, over 40 by 56 centimetres of the body.
struct FMuscle
{
	FVec Centre, Half;
	float Height;
	/// In degrees; the outer end is lower.
	float Turn = 0;
};

/// How much there is of what.
struct FBuild
{
	const char* Name;
	float Chest, Belly, Sides, Shoulders;
};
constexpr FBuild Builds[] = {{"Strenght", 1.25f, 0.8f, 0.7f, 1.3f}, {"Stamina", 0.7f, 1, 1.3f, 0.7f},
	{"Speed", 0.85f, 1.35f, 1, 0.9f}, {"Health", 1.1f, 0.6f, 0.5f, 1.1f}};

struct FDefinition
{
	const char* Name;
	float Depth;
	/// Soft muscles flow into each other.
	float Softness;
};
constexpr FDefinition Definitions[] = {{"Mass", 0.55f, 1.25f}, {"Sculpt", 1.15f, 1}};

std::vector<FMuscle> GetFront(const FBuild& Build)
{
	std::vector<FMuscle> Muscles = {{{0.38f, -0.36f}, {0.4f, 0.25f}, Build.Chest, -8}};
	for (int Row = 0; Row < 4; ++Row)
		Muscles.push_back({{0.15f, 0.0f + 0.18f * Row}, {0.15f, 0.1f}, 0.6f * Build.Belly});
	for (int Rib = 0; Rib < 4; ++Rib)
		Muscles.push_back({{0.5f - 0.02f * Rib, -0.04f + 0.13f * Rib}, {0.16f, 0.07f}, 0.5f * Build.Sides, -32});
	Muscles.push_back({{0.4f, 0.62f}, {0.2f, 0.14f}, 0.45f * Build.Sides, -40});
	return Muscles;
}

std::vector<FMuscle> GetBack(const FBuild& Build)
{
	return {{{0.2f, -0.66f}, {0.22f, 0.3f}, 0.8f * Build.Shoulders, 20},
		{{0.52f, -0.46f}, {0.28f, 0.17f}, 0.9f * Build.Shoulders, 14},
		{{0.42f, -0.18f}, {0.26f, 0.14f}, 0.6f * Build.Shoulders, 24},
		{{0.46f, 0.14f}, {0.3f, 0.34f}, 0.7f * Build.Sides, -14}, {{0.13f, 0.36f}, {0.11f, 0.5f}, 0.7f * Build.Belly}};
}

float GetHeight(const std::vector<FMuscle>& Muscles, const FDefinition& Definition, FVec P)
{
	// Both sides are alike.
	P.X = std::fabs(P.X);
	float Height = 0;
	for (const FMuscle& Muscle : Muscles)
	{
		const float Angle = Muscle.Turn * std::numbers::pi_v<float> / 180;
		const FVec D = P - Muscle.Centre;
		const FVec Q{(D.X * std::cos(Angle) + D.Y * std::sin(Angle)) / (Muscle.Half.X * Definition.Softness),
			(D.Y * std::cos(Angle) - D.X * std::sin(Angle)) / (Muscle.Half.Y * Definition.Softness)};
		const float Left = std::max(1 - Q.Dot(Q), 0.f);
		Height = std::max(Height, Muscle.Height * Definition.Depth * std::sqrt(Left) * 0.12f);
	}
	return Height;
}

void PaintSide(const FPen& Pen, const std::vector<FMuscle>& Muscles, const FDefinition& Definition)
{
	const float Scale = Pen.Half().X;
	Pen.Each(
		[&](FVec Place)
		{
			const FVec P{Place.X / Scale, Place.Y / Pen.Half().Y};
			constexpr float Step = 0.02f;
			const auto At = [&](float X, float Y) { return GetHeight(Muscles, Definition, P + FVec{X, Y}); };
			// The body itself is no board, so the inclination is limited.
			const float Right = std::clamp((At(-Step, 0) - At(Step, 0)) / (2 * Step), -0.7f, 0.7f);
			const float Up = std::clamp((At(0, Step) - At(0, -Step)) / (2 * Step), -0.7f, 0.7f);
			const float Ahead = 1 / std::sqrt(1 + Right * Right + Up * Up);
			const float Lit = (Up * 0.75f + 0.65f) * Ahead / 0.65f;
			// Nothing at the edges, where the other side of the body begins.
			const float Edge = std::clamp((1 - std::max(std::fabs(P.X), std::fabs(P.Y))) / 0.15f, 0.f, 1.f);
			const float Shade = std::clamp(1 - Lit, 0.f, 1.f) * 0.62f * Edge;
			return FColour{0.5f + 0.5f * Right * Ahead, 0.5f + 0.5f * Up * Ahead, 0.5f + 0.5f * Ahead, Shade};
		});
}
}

void PaintMuscles(const std::filesystem::path& Folder)
{
	constexpr int Width = 200, Height = 280;
	std::filesystem::create_directories(Folder);
	for (const FBuild& Build : Builds)
	{
		for (const FDefinition& Definition : Definitions)
		{
			FPicture Picture(Width * 2, Height);
			PaintSide(FPen(Picture, {0, 0, Width, Height}), GetFront(Build), Definition);
			PaintSide(FPen(Picture, {Width, 0, Width, Height}), GetBack(Build), Definition);
			Picture.SavePng(Folder / (std::string("T_BODY_") + Build.Name + Definition.Name + "_00_N.png"));
		}
	}
}
