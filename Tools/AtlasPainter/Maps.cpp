#include "Motifs.h"

#include <algorithm>
#include <numbers>

namespace
{
struct FLand
{
	const char* Name;
	std::vector<FVec> Coast; // longitude, latitude
};

const std::vector<FLand>& Lands()
{
	static const std::vector<FLand> All = {
		{"n_america|north_america",
			{{-168, 66}, {-156, 71}, {-130, 70}, {-110, 73}, {-95, 72}, {-82, 68}, {-86, 64}, {-94, 60}, {-92, 56},
				{-82, 55}, {-80, 51}, {-78, 58}, {-77, 62}, {-68, 60}, {-62, 58}, {-56, 52}, {-65, 49}, {-60, 46},
				{-70, 43}, {-74, 40}, {-76, 35}, {-81, 31}, {-80, 25}, {-83, 29}, {-90, 30}, {-97, 27}, {-97, 21},
				{-91, 18}, {-87, 21}, {-88, 16}, {-83, 14}, {-83, 9}, {-78, 8}, {-85, 11}, {-95, 15}, {-105, 20},
				{-110, 24}, {-114, 30}, {-117, 33}, {-122, 37}, {-124, 42}, {-124, 48}, {-131, 54}, {-140, 59},
				{-152, 60}, {-160, 56}, {-165, 61}}},
		{"s_america|south_america",
			{{-78, 8}, {-72, 12}, {-62, 10}, {-51, 5}, {-50, 0}, {-35, -6}, {-39, -15}, {-41, -22}, {-48, -27},
				{-54, -34}, {-58, -38}, {-65, -42}, {-68, -50}, {-68, -55}, {-74, -50}, {-73, -40}, {-71, -30},
				{-70, -18}, {-76, -14}, {-81, -5}, {-80, 1}}},
		{"europe",
			{{-9, 37}, {-9, 43}, {-1, 44}, {-4, 48}, {2, 51}, {8, 54}, {9, 57}, {11, 54}, {19, 54}, {24, 58}, {30, 60},
				{22, 61}, {25, 65}, {18, 61}, {16, 56}, {12, 56}, {10, 59}, {5, 60}, {12, 66}, {20, 70}, {28, 71},
				{41, 67}, {44, 68}, {60, 69}, {60, 52}, {50, 45}, {48, 41}, {40, 43}, {37, 46}, {30, 46}, {28, 41},
				{23, 37}, {19, 42}, {13, 45}, {18, 40}, {16, 38}, {10, 44}, {3, 42}, {0, 39}, {-5, 36}}},
		{"asia",
			{{59, 69}, {68, 73}, {80, 73}, {104, 78}, {113, 74}, {130, 71}, {150, 71}, {170, 70}, {180, 68}, {178, 63},
				{163, 60}, {157, 52}, {155, 59}, {143, 59}, {135, 54}, {140, 48}, {131, 43}, {128, 38}, {129, 35},
				{126, 35}, {125, 40}, {121, 39}, {119, 36}, {122, 31}, {119, 25}, {110, 20}, {108, 16}, {109, 11},
				{105, 9}, {101, 13}, {103, 2}, {99, 8}, {97, 17}, {91, 22}, {87, 21}, {80, 15}, {80, 9}, {77, 8},
				{73, 17}, {72, 21}, {67, 25}, {57, 26}, {50, 30}, {52, 25}, {59, 22}, {52, 17}, {44, 13}, {39, 21},
				{35, 28}, {35, 36}, {28, 37}, {27, 41}, {40, 41}, {48, 42}, {51, 46}, {59, 52}}},
		{"africa",
			{{-6, 35}, {10, 37}, {11, 33}, {20, 32}, {32, 31}, {37, 20}, {43, 11}, {51, 12}, {47, 4}, {40, -4},
				{40, -15}, {35, -22}, {32, -28}, {26, -34}, {18, -34}, {14, -22}, {12, -14}, {13, -6}, {9, 1}, {8, 4},
				{-4, 5}, {-8, 4}, {-13, 9}, {-17, 14}, {-16, 21}, {-10, 29}}},
		{"australia",
			{{114, -22}, {122, -18}, {130, -12}, {137, -12}, {139, -17}, {142, -11}, {146, -19}, {153, -27}, {150, -37},
				{144, -38}, {138, -34}, {131, -31}, {118, -35}, {115, -33}}},
		{"greenland",
			{{-73, 78}, {-55, 82}, {-30, 83}, {-20, 75}, {-25, 70}, {-40, 65}, {-45, 60}, {-52, 65}, {-54, 70},
				{-68, 76}}},
		{"britain", {{-5, 50}, {1, 51}, {1, 53}, {-2, 56}, {-3, 58}, {-6, 57}, {-3, 54}, {-5, 52}}},
		{"iceland", {{-24, 65}, {-18, 67}, {-14, 65}, {-18, 63}}},
		{"japan", {{130, 31}, {135, 34}, {140, 35}, {142, 40}, {145, 44}, {141, 45}, {139, 39}, {133, 35}}},
		{"madagascar", {{44, -17}, {49, -13}, {50, -16}, {47, -25}, {44, -24}}},
		{"sumatra", {{95, 5}, {104, -3}, {115, -9}, {105, -7}, {100, -1}}},
		{"borneo", {{109, 1}, {117, 7}, {118, 1}, {115, -4}, {110, -2}}},
		{"new guinea", {{131, -1}, {141, -3}, {150, -10}, {141, -9}, {135, -4}}},
		{"new zealand", {{173, -35}, {178, -38}, {174, -42}, {167, -46}, {172, -41}}},
	};
	return All;
}

struct FCoast
{
	FVec Low{1e9f, 1e9f}, High{-1e9f, -1e9f};
	decltype(Shape::Polygon({})) Edge;

	explicit FCoast(const std::vector<FVec>& Points) : Edge(Shape::Polygon(Points, 0.4f))
	{
		for (FVec P : Points)
		{
			Low = {std::min(Low.X, P.X), std::min(Low.Y, P.Y)};
			High = {std::max(High.X, P.X), std::max(High.Y, P.Y)};
		}
	}

	/// Exact near the coast; far away the distance to the surrounding box is enough and much faster.
	float Distance(FVec P) const
	{
		const FVec Out{std::max({Low.X - P.X, P.X - High.X, 0.f}), std::max({Low.Y - P.Y, P.Y - High.Y, 0.f})};
		const float Away = Out.Length();
		return Away > 5 ? Away : Edge(P);
	}
};

const FLand& FindLand(const std::string& Name)
{
	return *std::find_if(Lands().begin(), Lands().end(), [&](const FLand& One) { return One.Name == Name; });
}

/// As wide as it is on a globe, and cut off in the east.
std::vector<FVec> Flatten(const std::vector<FVec>& Coast, float Latitude, float East)
{
	std::vector<FVec> Flat;
	for (size_t I = 0; I < Coast.size(); ++I)
	{
		const auto IsBeyond = [&](size_t Place) { return Coast[Place % Coast.size()].X > East; };
		if (!IsBeyond(I) || !IsBeyond(I + 1) || !IsBeyond(I + Coast.size() - 1))
			Flat.push_back(
				{std::min(Coast[I].X, East) * std::cos(Latitude * std::numbers::pi_v<float> / 180), Coast[I].Y});
	}
	return Flat;
}

float Hash(int X, int Y)
{
	uint32_t H = uint32_t(X) * 0x9e3779b1u ^ uint32_t(Y) * 0x85ebca77u;
	H = (H ^ H >> 15) * 0x2c1b3c6du;
	H = (H ^ H >> 12) * 0x297a2d39u;
	return float((H ^ H >> 15) & 0xffffff) / float(0x1000000);
}

/// Soft hills between -1 and 1, one a unit.
float Noise(FVec P)
{
	const float X = std::floor(P.X), Y = std::floor(P.Y);
	const int I = int(X), J = int(Y);
	const auto Ease = [](float T) { return T * T * (3 - 2 * T); };
	const float U = Ease(P.X - X), V = Ease(P.Y - Y);
	const float Upper = Hash(I, J) + (Hash(I + 1, J) - Hash(I, J)) * U;
	const float Lower = Hash(I, J + 1) + (Hash(I + 1, J + 1) - Hash(I, J + 1)) * U;
	return 2 * (Upper + (Lower - Upper) * V) - 1;
}

/// Hills with smaller hills on them.
float Rough(FVec P, int Layers)
{
	float Sum = 0, Size = 0.5f;
	for (int I = 0; I < Layers; ++I, Size *= 0.5f, P = P * 2.03f + FVec{17.3f, 9.1f})
		Sum += Size * Noise(P);
	return Sum;
}

/// Towns at night: bright ones with a suburb, many small ones, most of them near the coast.
float TownLight(FVec Place, float Inland)
{
	constexpr float Grid = 1.1f;
	const FVec Scaled = Place * (1 / Grid);
	float Light = 0;
	for (int J = -1; J <= 1; ++J)
		for (int I = -1; I <= 1; ++I)
		{
			const int X = int(std::floor(Scaled.X)) + I, Y = int(std::floor(Scaled.Y)) + J;
			const float Chance = Hash(X + 311, Y - 97) + 0.35f * Noise({X * 0.11f, Y * 0.11f}) - 0.2f * Inland
				- 0.004f * std::max(0.f, std::fabs(Place.Y) - 45) * 3;
			if (Chance < 0.62f)
				continue;
			const FVec Town{(float(X) + Hash(X, Y + 7)) * Grid, (float(Y) + Hash(X + 5, Y)) * Grid};
			const float Size = 0.06f + 0.55f * (Chance - 0.62f);
			const float Far = (Place - Town).Length() / Size;
			Light += std::max(0.f, 1 - Far) + 0.22f * std::max(0.f, 1 - Far / 4);
		}
	return std::min(Light, 1.f);
}
}

/// The world is two square pictures side by side; the second one's name ends in 2.
void Motif::WorldMap(const FPen& Pen, FColour, const std::string& Name)
{
	const bool Night = HasWord(Name, "night"), East = Name.back() == '2';
	const FColour Deep = Night ? FColour::Hex(0x08071a) : FColour::Hex(0x0a1427);
	const FColour Shore = Night ? FColour::Hex(0x3b2a6b) : FColour::Hex(0x2a5584);
	const FColour Low = Night ? FColour::Hex(0x2b2050) : FColour::Hex(0x2c3d56);
	const FColour High = Night ? FColour::Hex(0x53408a) : FColour::Hex(0x71859e);
	const FColour Coast = Night ? FColour::Hex(0xd9b3ff) : FColour::Hex(0xbcd6f2);

	std::vector<FCoast> Coasts;
	for (const FLand& One : Lands())
		Coasts.emplace_back(One.Coast);

	Pen.Each(
		[&](FVec P)
		{
			const FVec Place{((East ? 2044 : 0) + (P.X + 1) * 1022 - 1950) / 10.5f, (1310 - (P.Y + 1) * 1022) / 11.5f};
			// Bays and headlands come from pushing every place a little aside.
			const FVec Push{Rough(Place * 0.23f, 5), Rough(Place * 0.23f + FVec{57, 31}, 5)};
			const FVec Moved = Place + Push * 3.4f;
			float D = 1e9f;
			for (const FCoast& One : Coasts)
				D = std::min(D, One.Distance(Moved));

			const FVec Cell{Place.X / 10 - std::floor(Place.X / 10), Place.Y / 10 - std::floor(Place.Y / 10)};
			const float Grid = Cell.X < 0.010f || Cell.Y < 0.010f ? 1.f : 0.f;
			if (D > 0)
			{
				const float Shallow = std::clamp(1 - D / 5, 0.f, 1.f);
				// Lines of equal depth, as on a sea chart.
				const float Depth = D * 1.1f - std::floor(D * 1.1f);
				const float Line = D < 4 && Depth < 0.12f ? 0.05f * Shallow : 0;
				const FColour Sea = Deep.Mix(Shore, 0.75f * Shallow * Shallow + 0.10f * (0.5f + Push.X));
				return Sea.Mix(Coast, Line + 0.06f * Grid + 0.35f * std::clamp(1 - D / 0.35f, 0.f, 1.f));
			}
			const float Inland = std::clamp(-D / 7, 0.f, 1.f);
			const auto Height = [&](FVec At) { return 1 - 2 * std::fabs(Rough(At * 0.17f + FVec{5, 77}, 5)); };
			const float Here = Height(Place);
			// Some regions are flat.
			const float Wild = std::clamp(0.45f + 1.5f * Noise(Place * 0.06f + FVec{3, 8}), 0.12f, 1.f);
			// The light comes from the upper left.
			const float Slope = (Here - Height(Place + FVec{0.22f, -0.22f})) * 2.1f * Wild;
			FColour Ground = Low.Mix(High, std::clamp((Here - 0.3f) * Wild * (0.4f + 0.6f * Inland), 0.f, 1.f));
			Ground = Slope > 0 ? Ground.Lighter(std::min(0.35f * Slope, 0.3f))
							   : Ground.Darker(std::min(-0.6f * Slope, 0.5f));
			Ground = Ground.Mix(Coast, 0.8f * std::clamp(1 + D / 0.22f, 0.f, 1.f) + 0.05f * Grid);
			return Ground.Mix(FColour::Hex(0xffd27a), (Night ? 1.f : 0.8f) * TownLight(Place, Inland));
		});
}

void Motif::Continent(const FPen& Pen, FColour Tint, const std::string& Name)
{
	for (const FLand& One : Lands())
	{
		if (!HasWord(Name, One.Name))
			continue;
		const bool Europe = HasWord(One.Name, "europe");
		const FCoast Round(One.Coast);
		const float Latitude = (Round.Low.Y + Round.High.Y) / 2, East = Europe ? 41 : 180;
		const FCoast Coast(Flatten(One.Coast, Latitude, East));
		const FVec Size = Coast.High - Coast.Low, Middle = (Coast.High + Coast.Low) * 0.5f, Half = Pen.Half();
		const float Scale = std::min(Half.X * 1.8f / Size.X, Half.Y * 1.8f / Size.Y);
		const auto Islands =
			Shape::Polygon(Flatten(Europe ? FindLand("britain").Coast : One.Coast, Latitude, East), 0.4f);
		const auto Body = [&](FVec P)
		{
			const FVec Place{P.X / Scale + Middle.X, Middle.Y - P.Y / Scale};
			return std::min(Coast.Edge(Place), Islands(Place)) * Scale;
		};
		Pen.Glow(Body, Colour::Black.Faded(0.6f), 0.12f);
		Pen.Solid(Body, Tint, 0.2f);
		Pen.Flat(Shape::Rim(Body, 0.018f), Tint.Lighter(0.55f));
		return;
	}
	Halo(Pen, Tint, Name);
}
