/*
 * Paints a town as a backdrop, chosen by a name of four or five characters. IsTown() tells whether
 * a name has that form; Motif::Town() relies on it and does not check again. Town() looks up the
 * continent and stage, mixes the colours for day or night, and paints from back to front: sky,
 * hills, ground, then a smaller sight on one side and the landmark on the other. The sights are
 * plain functions that share one FSight with the pen and the colours of the place. Nothing is
 * random, so a name gives the same picture each time.
 */
#include "Motifs.h"

#include <array>
#include <cctype>

using namespace Shape;

namespace
{
/// A landmark stands on the ground at (0, 0) and is at most 1.5 high and as wide to either side.
struct FSight
{
	// Town() fills these fields by position, so their order matters. The pen is already moved and
	// scaled to the spot where the sight stands.
	FPen Pen;
	FColour Wall, Lamp;
	// Scales how much of its own colour a part shows over Wall. Town() gives 0.55 at night, so the
	// usual share of 0.6 falls to 0.33 and the sights sink towards silhouettes.
	float Daylight = 1;

	template <class S>
	void Part(const S& Shape, FColour Own, float Share = 0.6f) const
	{
		Pen.Solid(Shape, Wall.Mix(Own, Share * Daylight), 0.05f);
	}
	template <class S>
	void Part(const S& Shape) const
	{
		// A part without a colour of its own is a bare silhouette, which Daylight does not change.
		Pen.Solid(Shape, Wall, 0.05f);
	}

	/// Some are dark. The same ones each time.
	void Windows(FVec Centre, FVec Half, int Columns, int Rows) const
	{
		for (int I = 0; I < Columns * Rows; ++I)
		{
			// Gives the centre of the cell on a scale from -1 to 1: three columns yield -0.67, 0
			// and 0.67. Columns must not be 0, while 0 rows simply paint nothing.
			const FVec Cell{(2.f * (I % Columns) + 1) / Columns - 1, (2.f * (I / Columns) + 1) / Rows - 1};
			const FVec Place{Centre.X + Half.X * Cell.X, Centre.Y + Half.Y * Cell.Y};
			// Mixes the index with the size of the grid to choose the lit windows. In a grid of 3
			// by 2 the remainders are 1, 3, 0, 2, 4, 1, so the second and the fifth window are
			// dark.
			const float Share = (I * 7 + Columns * 3 + Rows) % 5 < 3 ? 1.f : 0.18f;
			Pen.Flat(Box(Place, {0.55f * Half.X / Columns, 0.5f * Half.Y / Rows}), Lamp.Faded(Share));
		}
	}

	void House(FVec Foot, float HalfWidth, float Height, float Roof) const
	{
		// Foot is the middle of the lower edge, and Y grows downwards, so heights are subtracted.
		// A house at Y 0 with Height 0.62 and Roof 0.3 has its ridge at -0.92.
		Part(Box({Foot.X, Foot.Y - Height / 2}, {HalfWidth, Height / 2}));
		Part(Polygon({{Foot.X - HalfWidth * 1.12f, Foot.Y - Height}, {Foot.X, Foot.Y - Height - Roof},
				 {Foot.X + HalfWidth * 1.12f, Foot.Y - Height}}),
			FColour::Hex(0x7a3428));
		Windows({Foot.X, Foot.Y - Height * 0.52f}, {HalfWidth * 0.8f, Height * 0.34f}, 3, Height > 0.5f ? 3 : 2);
	}
};

const FColour Crimson = FColour::Hex(0xb02c26), Rust = FColour::Hex(0xb4552c), Leaf = FColour::Hex(0x2c6a3c),
			  Stone = FColour::Hex(0xb7a27e), Brick = FColour::Hex(0x8a4a36);

void Cranes(const FSight& S)
{
	for (const FVec Foot : {FVec{-0.3f, 0}, {0.45f, 0}})
	{
		S.Part(Line(Foot, Foot + FVec{0, -1.05f}, 0.05f), Colour::Orange);
		S.Part(Line(Foot + FVec{-0.4f, -0.9f}, Foot + FVec{0.5f, -1.3f}, 0.03f), Colour::Orange);
		S.Part(Line(Foot + FVec{0, -1.3f}, Foot + FVec{0.5f, -1.3f}, 0.012f));
		S.Pen.Flat(Line(Foot + FVec{0.42f, -1.28f}, Foot + FVec{0.42f, -0.55f}, 0.008f), S.Wall);
		S.Part(Box(Foot + FVec{-0.36f, -0.86f}, {0.09f, 0.09f}));
	}
	const FColour Crates[] = {Colour::Red, Colour::Blue, Colour::Green, Colour::Orange, Colour::Steel};
	// Four crates stand in a row and the fifth starts a second layer: I = 4 gives column 0 and
	// layer 1, which is (-0.55, -0.27).
	for (int I = 0; I < 5; ++I)
		S.Part(Box({-0.55f + 0.36f * (I % 4), -0.09f - 0.18f * (I / 4)}, {0.17f, 0.085f}), Crates[I]);
}

void Ship(const FSight& S)
{
	S.Part(Polygon({{-0.95f, -0.42f}, {-0.2f, -0.36f}, {0.95f, -0.5f}, {0.7f, 0.05f}, {-0.8f, 0.05f}}), Crimson);
	S.Part(Box({-0.5f, -0.6f}, {0.26f, 0.2f}), Colour::White);
	S.Windows({-0.5f, -0.62f}, {0.22f, 0.12f}, 5, 2);
	S.Part(Box({-0.56f, -0.92f}, {0.08f, 0.13f}), Crimson);
	S.Part(Line({0.35f, -0.4f}, {0.35f, -1.15f}, 0.02f));
	// Both cables start at the top of the mast at (0.35, -1.15), so they have to move with it.
	S.Pen.Flat(Line({0.35f, -1.15f}, {0.9f, -0.5f}, 0.007f), S.Wall);
	S.Pen.Flat(Line({0.35f, -1.15f}, {-0.24f, -0.8f}, 0.007f), S.Wall);
}

void Church(const FSight& S)
{
	S.House({0, 0}, 0.3f, 0.62f, 0.3f);
	for (float X : {-0.42f, 0.42f})
	{
		// The towers overlap the nave by 0.02 on either side, from 0.28 against its 0.3, and are
		// painted after it so that no gap shows.
		S.Part(Box({X, -0.5f}, {0.14f, 0.5f}), Stone, 0.35f);
		S.Part(Polygon({{X - 0.17f, -1}, {X, -1.42f}, {X + 0.17f, -1}}), Brick);
		S.Pen.Glow(Box({X, -0.8f}, {0.035f, 0.08f}), S.Lamp, 0.05f);
	}
	S.Pen.Glow(Disc({0, -0.7f}, 0.06f), S.Lamp, 0.06f);
}

void Mine(const FSight& S)
{
	S.Part(Polygon({{-1.3f, 0.05f}, {-0.7f, -0.65f}, {-0.35f, -0.5f}, {0.2f, -0.95f}, {1.2f, 0.05f}}), Rust, 0.4f);
	// The legs lean in until they almost meet under the wheel. At -0.4 they are about 0.2 from the
	// middle and at -0.75 about 0.12, which is where the two crossbars end.
	for (float X : {-0.3f, 0.3f})
		S.Part(Line({X, 0}, {0.06f * X, -1.15f}, 0.03f));
	S.Part(Line({-0.2f, -0.4f}, {0.2f, -0.4f}, 0.02f));
	S.Part(Line({-0.12f, -0.75f}, {0.12f, -0.75f}, 0.02f));
	S.Part(Rim(Disc({0, -1.2f}, 0.16f), 0.025f), Colour::Steel);
	S.House({0.6f, 0}, 0.24f, 0.26f, 0.14f);
}

void FairWheel(const FSight& S)
{
	const FVec Hub{0, -0.76f};
	S.Part(Line({-0.35f, 0}, Hub, 0.03f), Colour::Steel);
	S.Part(Line({0.35f, 0}, Hub, 0.03f), Colour::Steel);
	S.Pen.Flat(Rim(Disc(Hub, 0.62f), 0.02f), Colour::Silver.Mix(S.Wall, 0.3f));
	const FColour Cabins[] = {Colour::Red, Colour::Gold, Colour::Cyan, Colour::Green};
	for (int I = 0; I < 12; ++I)
	{
		// 0.5236 is a twelfth of a full turn in radians, so the twelve cabins go round exactly
		// once. Changing their number means changing this step.
		const float Angle = I * 0.5236f;
		const FVec Place = Hub + FVec{std::cos(Angle), std::sin(Angle)} * 0.62f;
		S.Pen.Flat(Line(Hub, Place, 0.006f), Colour::Silver.Mix(S.Wall, 0.4f));
		S.Pen.Glow(Disc(Place, 0.05f), Cabins[I % 4], 0.08f);
	}
}

void Lighthouse(const FSight& S)
{
	S.Part(Polygon({{-0.8f, 0.06f}, {-0.45f, -0.16f}, {0.5f, -0.2f}, {0.85f, 0.06f}}));
	// The tower is kept as a shape because the red bands are cut to it: the boxes are wider than
	// the tower, and Both() makes them follow its taper.
	const auto Tower = Polygon({{-0.17f, -0.15f}, {-0.1f, -1.08f}, {0.1f, -1.08f}, {0.17f, -0.15f}});
	S.Part(Tower, Colour::White, 0.8f);
	for (float Y : {-0.32f, -0.64f, -0.96f})
		S.Part(Both(Tower, Box({0, Y}, {1, 0.08f})), Colour::Red, 0.8f);
	S.Part(Box({0, -1.1f}, {0.15f, 0.025f}));
	// The beam is faint and goes on before the lamp, so the glow covers the point where it starts.
	S.Pen.Flat(Polygon({{0, -1.2f}, {-1.5f, -1.42f}, {-1.5f, -0.98f}}), S.Lamp.Faded(0.16f));
	S.Pen.Glow(Box({0, -1.19f}, {0.06f, 0.06f}), S.Lamp, 0.22f);
	S.Part(Polygon({{-0.1f, -1.26f}, {0, -1.4f}, {0.1f, -1.26f}}), Colour::Red);
}

void Street(const FSight& S)
{
	S.House({-0.72f, 0}, 0.22f, 0.62f, 0.26f);
	S.House({-0.26f, 0}, 0.2f, 0.86f, 0.3f);
	S.House({0.2f, 0}, 0.22f, 0.56f, 0.3f);
	S.House({0.66f, 0}, 0.2f, 0.74f, 0.24f);
	// The lamp posts come last and reach down to 0.1, below the feet of the houses, so they seem
	// to stand in front of them.
	for (float X : {-0.48f, 0.43f})
	{
		S.Pen.Flat(Line({X, 0.1f}, {X, -0.42f}, 0.014f), Colour::Black);
		S.Pen.Glow(Disc({X, -0.45f}, 0.035f), Colour::Gold, 0.2f);
	}
}

void StepPyramid(const FSight& S)
{
	// Each step is 0.18 high and 0.14 narrower on either side than the one below. Six of them end
	// at -1.08, where the stairs stop and the temple begins.
	for (int Step = 0; Step < 6; ++Step)
		S.Part(Box({0, -0.09f - 0.18f * Step}, {0.95f - 0.14f * Step, 0.09f}), Stone);
	S.Part(Polygon({{-0.17f, 0}, {-0.09f, -1.08f}, {0.09f, -1.08f}, {0.17f, 0}}), Stone.Lighter(0.3f));
	S.Part(Box({0, -1.2f}, {0.2f, 0.13f}), Stone);
	S.Pen.Glow(Box({0, -1.16f}, {0.05f, 0.08f}), S.Lamp, 0.1f);
}

void RedRock(const FSight& S)
{
	const auto Rock = Polygon({{-1.35f, 0.05f}, {-1.1f, -0.48f}, {-0.7f, -0.7f}, {0.1f, -0.76f}, {0.8f, -0.66f},
								  {1.1f, -0.4f}, {1.35f, 0.05f}},
		0.04f);
	S.Part(Rock, FColour::Hex(0xd0542a), 0.75f);
	for (int I = 0; I < 9; ++I)
	{
		const float X = -1 + 0.24f * I;
		// The grooves are longer than the rock is high in places, so Both() cuts them off at its
		// outline.
		S.Pen.Flat(Both(Rock, Line({X, -0.7f}, {X - 0.12f, 0}, 0.018f)), S.Wall.Faded(0.5f));
	}
}

void Palms(const FSight& S)
{
	S.Part(Oval({0, 0.08f}, {1, 0.14f}), FColour::Hex(0xe2c58a));
	for (const auto& [Foot, Top] : {std::pair{FVec{-0.35f, 0}, FVec{-0.6f, -1}}, {FVec{0.1f, 0}, FVec{0.35f, -1.1f}},
			 {FVec{0.5f, 0}, FVec{0.8f, -0.7f}}})
	{
		// The trunk is two strokes that meet 0.05 to the right of the midpoint, which gives it a
		// slight bend. Both must use the same meeting point or the trunk breaks.
		S.Part(Line(Foot, (Foot + Top) * 0.5f + FVec{0.05f, 0}, 0.035f), Colour::Leather);
		S.Part(Line((Foot + Top) * 0.5f + FVec{0.05f, 0}, Top, 0.028f), Colour::Leather);
		// Seven fronds fan out from the top, turned from -0.35 to -2.81 radians. Each is an oval
		// with a second one cut out of its side, which leaves a curved blade.
		for (int Frond = 0; Frond < 7; ++Frond)
			S.Pen.At(Top, 0.4f, -0.35f + Frond * -0.41f)
				.Solid(Without(Oval({0.5f, 0}, {0.55f, 0.13f}), Oval({0.5f, 0.13f}, {0.5f, 0.1f})),
					S.Wall.Mix(Leaf, 0.7f));
	}
}

void WindPump(const FSight& S)
{
	S.House({0.5f, 0}, 0.42f, 0.36f, 0.26f);
	const FVec Hub{-0.35f, -1.1f};
	for (float X : {-0.56f, -0.14f})
		S.Part(Line({X, 0}, Hub, 0.02f), Colour::Steel);
	// The ends of the braces follow the legs inwards: at -0.3 they run from -0.466 to -0.234, at
	// -0.6 from -0.412 to -0.288.
	for (float Y : {-0.3f, -0.6f})
		S.Part(Line({-0.52f - 0.18f * Y, Y}, {-0.18f + 0.18f * Y, Y}, 0.012f), Colour::Steel);
	S.Part(Polygon({Hub, Hub + FVec{0.45f, -0.1f}, Hub + FVec{0.45f, 0.1f}}), Colour::Steel);
	for (int Sail = 0; Sail < 12; ++Sail)
		S.Pen.At(Hub, 0.3f, Sail * 0.5236f).Solid(Polygon({{0.1f, 0}, {1, -0.16f}, {1, 0.1f}}), Colour::Silver);
}

void ArchBridge(const FSight& S)
{
	const FVec Foot{0, -0.1f};
	// This box ends at -0.08, about the height of the ovals' centre, so Both() leaves only the
	// upper arcs.
	const auto Above = Box({0, -0.8f}, {2, 0.72f});
	S.Part(Both(Rim(Oval(Foot, {1.2f, 0.95f}), 0.035f), Above), Colour::Steel);
	S.Part(Both(Rim(Oval(Foot, {1.2f, 0.78f}), 0.02f), Above), Colour::Steel);
	// The upper ends follow an arc between the two steel ones. 0.0278 is about (0.2 / 1.2)
	// squared, the spacing over the half width, so the root gives the height of an ellipse. Rope
	// must stay within -5 to 5: at 6 the value under the root is -0.0008, and the result is not a
	// number.
	for (int Rope = -5; Rope <= 5; ++Rope)
		S.Pen.Flat(Line({0.2f * Rope, -0.32f}, {0.2f * Rope, -0.1f - 0.9f * std::sqrt(1 - 0.0278f * Rope * Rope)}, 0.009f),
			Colour::Steel.Mix(S.Wall, 0.5f));
	// The deck covers the lower ends of the ropes, so it has to come after them.
	S.Part(Box({0, -0.32f}, {1.5f, 0.04f}), Colour::Steel);
	for (float X : {-1.2f, 1.2f})
		S.Part(Box({X, -0.4f}, {0.13f, 0.42f}), Stone);
	for (int Lamp = -6; Lamp <= 6; ++Lamp)
		S.Pen.Glow(Disc({0.22f * Lamp, -0.38f}, 0.012f), S.Lamp, 0.06f);
}

void Pagoda(const FSight& S)
{
	// Floors go from the ground up, 0.24 apart, so each wall stands in front of the roof below it.
	// Width shrinks from 0.55 to 0.25, and walls, windows and roofs all scale with it.
	for (int Floor = 0; Floor < 5; ++Floor)
	{
		const float Width = 0.55f - 0.075f * Floor, Y = -0.24f * Floor;
		S.Part(Box({0, Y - 0.1f}, {Width * 0.62f, 0.11f}), Crimson);
		S.Windows({0, Y - 0.09f}, {Width * 0.5f, 0.06f}, 4, 1);
		S.Part(Polygon({{-Width * 1.25f, Y - 0.18f}, {-Width * 0.7f, Y - 0.27f}, {-Width * 0.45f, Y - 0.34f},
				 {Width * 0.45f, Y - 0.34f}, {Width * 0.7f, Y - 0.27f}, {Width * 1.25f, Y - 0.18f},
				 {Width * 0.9f, Y - 0.17f}, {-Width * 0.9f, Y - 0.17f}}),
			FColour::Hex(0x24584a), 0.7f);
	}
	S.Part(Line({0, -1.28f}, {0, -1.48f}, 0.02f), Colour::Gold);
}

void StiltHouses(const FSight& S)
{
	for (const float X : {-0.65f, 0.05f, 0.7f})
	{
		for (float Leg : {-0.2f, 0.f, 0.2f})
			S.Part(Line({X + Leg, 0.1f}, {X + Leg, -0.3f}, 0.018f), Colour::Leather);
		// The height depends on X so that the three houses differ: 0.208, 0.264 and 0.316. The
		// floor at -0.28 hides the tops of the stilts, which reach -0.3.
		S.House({X, -0.28f}, 0.27f, 0.26f + 0.08f * X, 0.26f);
	}
	for (const float X : {-0.3f, 0.4f})
	{
		S.Part(Polygon({{X - 0.3f, 0.06f}, {X + 0.3f, 0.06f}, {X + 0.2f, 0.16f}, {X - 0.2f, 0.16f}}), Colour::Leather);
		S.Pen.Glow(Disc({X, 0}, 0.03f), Colour::Orange, 0.12f);
	}
}

void Skyline(const FSight& S)
{
	constexpr float Heights[] = {0.6f, 0.95f, 0.75f, 1.3f, 0.85f, 1.05f, 0.5f};
	for (int I = 0; I < 7; ++I)
	{
		const float X = -0.87f + 0.29f * I, Height = Heights[I];
		S.Part(Box({X, -Height / 2}, {0.135f, Height / 2}), FColour::Hex(0x5a6c8c), 0.3f + 0.1f * (I % 3));
		// Rows grow with the building, and int() rounds down: 0.6 gives 6 rows and 1.3 gives 14.
		// Towers are 0.27 wide and 0.29 apart, which leaves a narrow gap between them.
		S.Windows({X, -Height / 2}, {0.105f, Height / 2 - 0.04f}, 3, int(Height * 11));
	}
	// The mast stands on the fourth tower, which is at X = 0 and 1.3 high, so it has to follow any
	// change to that height.
	S.Part(Line({0, -1.3f}, {0, -1.5f}, 0.014f), Colour::Steel);
	S.Pen.Glow(Disc({0, -1.5f}, 0.015f), Colour::Red, 0.08f);
}

void NeonStreet(const FSight& S)
{
	Skyline(S);
	const FColour Signs[] = {FColour::Hex(0xff3f8e), Colour::Cyan, Colour::Orange, FColour::Hex(0x8dff5a)};
	for (int I = 0; I < 6; ++I)
	{
		// The remainder scatters the heights without chance: I * 2 % 5 runs 0, 2, 4, 1, 3, 0, so
		// neighbouring signs never hang level. In X they lie over the gaps between the towers of
		// Skyline().
		const FVec Place{-0.72f + 0.29f * I, -0.22f - 0.13f * (I * 2 % 5)};
		S.Pen.Glow(Box(Place, {0.04f, 0.15f}), Signs[I % 4], 0.09f);
		S.Pen.Flat(Box(Place, {0.018f, 0.12f}), Colour::White);
	}
}

void WaterGate(const FSight& S)
{
	// The posts lean inwards, from 0.55 at the foot to 0.5 at the top, and stand 0.1 below the
	// ground line.
	for (float X : {-0.5f, 0.5f})
		S.Part(Line({X * 1.1f, 0.1f}, {X, -1}, 0.055f), Colour::Red, 0.8f);
	S.Part(Box({0, -0.78f}, {0.68f, 0.045f}), Colour::Red, 0.8f);
	S.Part(Polygon({{-0.95f, -1.2f}, {-0.6f, -1.1f}, {0.6f, -1.1f}, {0.95f, -1.2f}, {0.85f, -1.02f}, {0.6f, -0.98f},
			   {-0.6f, -0.98f}, {-0.85f, -1.02f}}),
		Colour::Red, 0.8f);
	S.Part(Box({0, -0.89f}, {0.05f, 0.09f}), Colour::Gold);
}

void Lanterns(const FSight& S)
{
	Street(S);
	for (int Row = 0; Row < 3; ++Row)
		for (int I = 0; I <= 8; ++I)
		{
			// Sag is added to Y, which grows downwards, so the string hangs lowest in the middle:
			// 0.14 at X = 0 and almost nothing at 1.1.
			const float X = -1.1f + 0.275f * I, Sag = 0.14f * (1 - X * X * 0.8f);
			S.Pen.Glow(Oval({X, -1.36f + 0.3f * Row + Sag}, {0.05f, 0.06f}), Row % 2 ? Colour::Gold : Colour::Red, 0.1f);
		}
}

void Blossom(const FSight& S)
{
	for (const FVec Place : {FVec{-0.6f, -0.75f}, {0.1f, -0.95f}, {0.72f, -0.7f}})
	{
		S.Part(Line({Place.X + 0.05f, 0}, Place, 0.05f), Colour::Leather);
		for (int I = 0; I < 9; ++I)
		{
			const FVec Tuft = Place + FVec{std::cos(I * 2.4f), 0.7f * std::sin(I * 2.4f)} * (0.1f * std::sqrt(float(I)) + 0.02f);
			S.Part(Disc(Tuft, 0.17f), FColour::Hex(0xf5a8c4), 0.7f + 0.03f * (I % 4));
		}
	}
}

void Peaks(const FSight& S)
{
	for (const auto& [Top, Half] :
		{std::pair{FVec{-0.65f, -0.95f}, 0.75f}, {FVec{0.6f, -1.1f}, 0.8f}, {FVec{0, -1.4f}, 0.9f}})
	{
		const auto Hill = Polygon({{Top.X - Half, 0.05f}, Top, {Top.X + Half, 0.05f}});
		S.Part(Hill, FColour::Hex(0x6d7fa0));
		// The snow starts 0.1 above the summit and is wider than it, so that cutting it to the
		// hill leaves a white tip with clean slopes and a ragged lower edge.
		S.Pen.Flat(Both(Hill, Polygon({Top + FVec{-0.5f, 0.45f}, Top + FVec{0, -0.1f}, Top + FVec{0.5f, 0.45f},
								  Top + FVec{0.22f, 0.4f}, Top + FVec{0.05f, 0.58f}, Top + FVec{-0.15f, 0.38f}})),
			Colour::White.Mix(S.Wall, 0.12f));
	}
	S.House({-0.3f, 0}, 0.2f, 0.2f, 0.16f);
}

void CircusTent(const FSight& S)
{
	for (int I = 0; I < 8; ++I)
	{
		const float X = -0.8f + 0.2f * I;
		const FColour Stripe = I % 2 ? Colour::White : Colour::Red;
		// Neighbouring stripes share the edge at X + 0.2, so the roof has no gaps. At the top the
		// same X is scaled by 0.05, which draws all eight together at the mast.
		S.Part(Polygon({{X, -0.45f}, {X * 0.05f, -1.15f}, {(X + 0.2f) * 0.05f, -1.15f}, {X + 0.2f, -0.45f}}), Stripe, 0.8f);
		S.Part(Box({X + 0.1f, -0.22f}, {0.1f, 0.23f}), Stripe, 0.65f);
		S.Pen.Glow(Disc({X + 0.1f, -0.44f}, 0.02f), Colour::Gold, 0.07f);
	}
	S.Pen.Glow(Box({0, -0.14f}, {0.1f, 0.15f}), S.Lamp, 0.08f);
	S.Pen.Flat(Line({0, -1.15f}, {0, -1.42f}, 0.012f), Colour::Silver);
	S.Part(Polygon({{0, -1.42f}, {0.26f, -1.35f}, {0, -1.28f}}), Colour::Gold, 0.9f);
}

void OnionDomes(const FSight& S)
{
	S.Part(Box({0, -0.26f}, {0.85f, 0.27f}), FColour::Hex(0xc9d8ec), 0.5f);
	S.Windows({0, -0.25f}, {0.8f, 0.18f}, 9, 2);
	const FColour Domes[] = {Colour::Green, Colour::Gold, Colour::Blue};
	constexpr float Places[] = {-0.6f, 0, 0.6f}, Heights[] = {0.72f, 0.95f, 0.72f};
	for (int I = 0; I < 3; ++I)
	{
		const FVec Top{Places[I], -Heights[I]};
		// Top.Y is negative, so half of the tower's height is -Top.Y / 2, while the centre stays
		// at Top.Y / 2.
		S.Part(Box({Top.X, Top.Y / 2}, {0.13f, -Top.Y / 2}), FColour::Hex(0xdfe8f4), 0.55f);
		S.Part(Either(Oval(Top + FVec{0, -0.1f}, {0.2f, 0.16f}),
				   Polygon({Top + FVec{-0.11f, -0.2f}, Top + FVec{0, -0.45f}, Top + FVec{0.11f, -0.2f}})),
			Domes[I], 0.75f);
	}
}

void Castle(const FSight& S)
{
	S.Part(Polygon({{-1.1f, 0.05f}, {-0.8f, -0.25f}, {0.8f, -0.25f}, {1.1f, 0.05f}}), Leaf, 0.4f);
	// Height counts from -0.22, just inside the hill that ends at -0.25, so the walls have no gap
	// below. The battlements sit 0.005 into the top of the wall for the same reason.
	const auto Wall = [&S](float X, float Half, float Height)
	{
		S.Part(Box({X, -0.22f - Height / 2}, {Half, Height / 2}), Stone, 0.5f);
		for (float Tooth : {-0.8f, 0.f, 0.8f})
			S.Part(Box({X + Tooth * Half, -0.26f - Height}, {Half * 0.2f, 0.045f}), Stone, 0.5f);
		S.Windows({X, -0.25f - Height * 0.55f}, {Half * 0.6f, Height * 0.25f}, 2, 2);
	};
	Wall(0, 0.62f, 0.4f);
	// The keep and the corner towers follow the long wall because they stand in front of it. The
	// keep ends near -1.18, where the flagpole begins.
	Wall(0, 0.2f, 0.92f);
	Wall(-0.64f, 0.14f, 0.66f);
	Wall(0.64f, 0.14f, 0.66f);
	S.Part(Polygon({{0, -1.5f}, {0.3f, -1.42f}, {0, -1.34f}}), Colour::Red, 0.9f);
	S.Pen.Flat(Line({0, -1.2f}, {0, -1.5f}, 0.012f), Colour::Silver);
}

void Colosseum(const FSight& S)
{
	const auto Body = Polygon({{-1.05f, 0.04f}, {-1, -0.98f}, {0.35f, -0.98f}, {0.6f, -0.7f}, {1, -0.62f}, {1.05f, 0.04f}});
	S.Part(Body, Stone, 0.75f);
	for (int Floor = 0; Floor < 3; ++Floor)
	{
		const float Y = -0.12f - 0.3f * Floor;
		S.Pen.Flat(Both(Body, Box({0, Y - 0.17f}, {2, 0.012f})), Stone.Lighter(0.4f).Faded(0.6f));
		// The top floor has arches only up to 1, as the outline breaks off to the right of 0.35
		// there. On the floors below they run the full width.
		for (int Arch = -5; Arch <= (Floor < 2 ? 5 : 1); ++Arch)
			S.Pen.Flat(Either(Box({0.18f * Arch, Y}, {0.05f, 0.07f}), Disc({0.18f * Arch, Y - 0.07f}, 0.05f)),
				(Arch + Floor) % 3 ? S.Lamp.Darker(0.25f) : S.Wall.Darker(0.4f));
	}
}

void Firs(const FSight& S)
{
	for (int I = 0; I < 7; ++I)
	{
		// The sizes vary but stay the same each time: I * 3 % 5 runs 0, 3, 1, 4, 2, 0, 3, which
		// gives 0.7, 1.09, 0.83, 1.22, 0.96, 0.7 and 1.09.
		const float X = -1 + 0.33f * I, Size = 0.7f + 0.13f * (I * 3 % 5);
		S.Part(Line({X, 0.04f}, {X, -0.2f}, 0.03f), Colour::Leather);
		for (int Layer = 0; Layer < 4; ++Layer)
		{
			const float Y = -0.12f - 0.24f * Size * Layer, Half = (0.3f - 0.055f * Layer) * Size;
			S.Part(Polygon({{X - Half, Y}, {X, Y - 0.46f * Size}, {X + Half, Y}}), Leaf, 0.35f + 0.15f * (I % 3));
		}
	}
}

void Chimneys(const FSight& S)
{
	for (const float X : {-0.55f, -0.15f, 0.25f})
	{
		// Each puff is further right, higher, larger and fainter than the last, from 0.3 down to
		// 0.14. They come before the chimney so that its top covers the start of the smoke.
		for (int Puff = 0; Puff < 5; ++Puff)
			S.Pen.Glow(Disc({X + 0.1f * Puff, -1.12f - 0.07f * Puff}, 0.03f + 0.02f * Puff),
				Colour::Steel.Faded(0.3f - 0.04f * Puff), 0.12f);
		S.Part(Polygon({{X - 0.075f, 0}, {X - 0.05f, -1.08f}, {X + 0.05f, -1.08f}, {X + 0.075f, 0}}), Brick);
		S.Part(Box({X, -0.98f}, {0.056f, 0.03f}), Colour::White);
	}
	for (int Roof = 0; Roof < 5; ++Roof)
		S.Part(Polygon({{-0.9f + 0.36f * Roof, -0.3f}, {-0.9f + 0.36f * Roof, -0.52f}, {-0.54f + 0.36f * Roof, -0.3f}}), Brick);
	S.Part(Box({0, -0.15f}, {0.92f, 0.17f}), Brick);
	S.Windows({0, -0.15f}, {0.85f, 0.1f}, 12, 1);
}

void WaterTower(const FSight& S)
{
	for (float X : {-0.62f, -0.4f, -0.18f})
		S.Part(Line({X, 0}, {-0.4f + (X + 0.4f) * 0.8f, -0.8f}, 0.02f));
	S.Part(Box({-0.4f, -0.97f}, {0.26f, 0.2f}, 0.03f), Colour::Leather);
	S.Part(Polygon({{-0.7f, -1.16f}, {-0.4f, -1.4f}, {-0.1f, -1.16f}}), Colour::Steel);
	const auto Barn = Polygon(
		{{0, 0.03f}, {0, -0.42f}, {0.14f, -0.64f}, {0.45f, -0.78f}, {0.76f, -0.64f}, {0.9f, -0.42f}, {0.9f, 0.03f}});
	S.Part(Barn, Crimson, 0.75f);
	S.Pen.Glow(Box({0.45f, -0.14f}, {0.14f, 0.16f}), S.Lamp, 0.04f);
	S.Pen.Flat(Rim(Box({0.45f, -0.14f}, {0.15f, 0.17f}), 0.014f), Colour::White);
}

void Cypresses(const FSight& S)
{
	for (const auto& [X, Height] : {std::pair{-0.65f, 0.95f}, {0.1f, 1.2f}, {0.75f, 0.85f}})
	{
		S.Part(Polygon({{X - 0.17f, 0.1f}, {X - 0.05f, -0.3f}, {X - 0.04f, -Height}, {X + 0.04f, -Height},
				   {X + 0.05f, -0.3f}, {X + 0.17f, 0.1f}}),
			Colour::Leather, 0.4f);
		for (int I = -2; I <= 2; ++I)
		{
			// The crown droops by 0.05 for each step away from the middle. The strands below hang
			// from the tufts, so they take their places from Tuft.
			const FVec Tuft{X + 0.13f * I, -Height + 0.05f * std::abs(I)};
			S.Part(Oval(Tuft, {0.17f, 0.12f}), Leaf);
			S.Part(Polygon({Tuft + FVec{-0.05f, 0.05f}, Tuft + FVec{0.05f, 0.05f}, Tuft + FVec{0, 0.4f}}), Leaf, 0.35f);
		}
	}
	S.House({0.42f, 0}, 0.2f, 0.2f, 0.14f);
}

void NeonDesert(const FSight& S)
{
	S.Part(Polygon({{0, 0.05f}, {0.2f, -0.5f}, {0.28f, -0.9f}, {0.85f, -0.9f}, {0.95f, -0.5f}, {1.25f, 0.05f}}),
		FColour::Hex(0xc86a3a), 0.75f);
	S.Part(Line({-0.5f, 0}, {-0.5f, -1.3f}, 0.03f));
	S.Pen.Glow(Box({-0.5f, -0.85f}, {0.3f, 0.28f}), FColour::Hex(0xff3f8e), 0.12f);
	S.Pen.Flat(Box({-0.5f, -0.85f}, {0.26f, 0.24f}), FColour::Hex(0x2a1038));
	// The sign borrows the boxing glove from the other motifs, on a pen scaled down to 0.2 so that
	// it fits the dark panel of 0.26 by 0.24.
	Motif::Glove(S.Pen.At({-0.5f, -0.85f}, 0.2f), Colour::Gold, "");
	S.Pen.Glow(Star({-0.5f, -1.32f}, 0.14f), Colour::Gold, 0.08f);
	for (float X : {-0.95f, 0.08f})
	{
		S.Part(Line({X, 0.05f}, {X, -0.42f}, 0.04f), Leaf);
		S.Part(Line({X, -0.16f}, {X + 0.13f, -0.3f}, 0.03f), Leaf);
		S.Part(Line({X, -0.1f}, {X - 0.12f, -0.24f}, 0.03f), Leaf);
	}
}

void Tipis(const FSight& S)
{
	// The large tent in the middle comes last and stands in front of the other two.
	for (const auto& [X, Size] : {std::pair{-0.68f, 0.75f}, {0.72f, 0.8f}, {0.02f, 1.1f}})
	{
		// The poles start below the tip of the cone, which is painted afterwards, so only their
		// upper ends stick out.
		for (float Pole : {-0.12f, 0.f, 0.12f})
			S.Part(Line({X, -Size * 0.9f}, {X + Pole * Size, -Size * 1.18f}, 0.013f), Colour::Leather);
		const auto Cone = Polygon({{X - 0.42f * Size, 0.03f}, {X, -Size}, {X + 0.42f * Size, 0.03f}});
		S.Part(Cone, FColour::Hex(0xe5d3ac), 0.75f);
		S.Part(Both(Cone, Box({X, -0.3f * Size}, {1, 0.06f})), Crimson, 0.8f);
		S.Pen.Glow(Polygon({{X - 0.08f, 0.02f}, {X, -0.34f * Size}, {X + 0.08f, 0.02f}}), S.Lamp, 0.04f);
	}
}

struct FTown
{
	// Landmark is the large sight on the side the name asks for, Other the smaller and hazier one
	// opposite. Both get the same ground colours, so any sight can serve in either role.
	void (*Landmark)(const FSight&);
	void (*Other)(const FSight&);
	// Plain hex numbers for the top of the sky, the sky at the horizon and the ground by day.
	// Town() turns them into colours and darkens them for the night.
	uint32_t Above, Horizon, Ground;
	// Gives the ground ripples. Left out in the tables, it is false.
	bool bWater = false;
};

// In the order of the career's stages. The last one of each continent is the land of its premium boxer.
constexpr std::array<FTown, 8> SouthAmerica = {{{Cranes, Ship, 0x24578c, 0xf6b26a, 0x1c4a6b, true},
	{Church, Street, 0x3f86c6, 0xf7dca0, 0x9a7650}, {Mine, Church, 0x5d74a8, 0xf0a878, 0x8a4c2e},
	{Ship, Cranes, 0x49799c, 0xd9d2b4, 0x25505f, true}, {FairWheel, Lanterns, 0x5a3c90, 0xf58c6a, 0x6a3a4c},
	{Lighthouse, Palms, 0x2f86c9, 0xffe2a6, 0x1f6f8c, true}, {Street, Lanterns, 0x2b2d66, 0xd4606c, 0x43304a},
	{StepPyramid, Palms, 0x2d7f78, 0xd6e6a0, 0x2c5c32}}};
constexpr std::array<FTown, 8> Australia = {{{RedRock, WindPump, 0x3f7fc0, 0xffc380, 0xb5532b},
	{Palms, Ship, 0x1f8fd0, 0xc8f0e6, 0x1f8ca0, true}, {WindPump, Firs, 0x5f9bd0, 0xf5e2a8, 0xa98c48},
	{ArchBridge, Skyline, 0x3a78b8, 0xf3cfa8, 0x23587c, true}, {Lighthouse, Cranes, 0x303c52, 0x8c9cab, 0x2b4252, true},
	{RedRock, RedRock, 0x583c86, 0xff9a55, 0x8e3c22}, {Palms, Lighthouse, 0x2a7cbc, 0xffd49a, 0x187c90, true},
	{RedRock, Firs, 0x2f6c94, 0xf2b060, 0x9c4a28}}};
// Sights are shared between towns and roles: Pagoda is the landmark of the first entry here and
// the smaller sight of three later ones.
constexpr std::array<FTown, 8> Asia = {{{Pagoda, Blossom, 0x5f8fb8, 0xf6dcae, 0x6d7a50},
	{StiltHouses, Palms, 0x4f94a8, 0xf0e0a8, 0x3c6a58, true}, {NeonStreet, Skyline, 0x2a2258, 0x9c4a90, 0x2c2344},
	{Blossom, Pagoda, 0x7fb4dc, 0xfde0e4, 0x7c9a5c}, {Skyline, NeonStreet, 0x4c6fa6, 0xf2b48c, 0x3a4258},
	{WaterGate, Pagoda, 0x3a74a4, 0xffb98a, 0x285a78, true}, {Lanterns, Pagoda, 0x30285e, 0xd86a58, 0x44304a},
	{Peaks, Firs, 0x3c78ba, 0xdcecf8, 0xc8d6e6}}};
constexpr std::array<FTown, 8> Europe = {{{Cranes, Ship, 0x5c7288, 0xd4cdb8, 0x3a5260, true},
	{Street, Church, 0x4d86b4, 0xf3d8a0, 0x7c7054}, {Mine, Chimneys, 0x6c7c90, 0xd8c8b0, 0x6a625c},
	{CircusTent, FairWheel, 0x3c5aa0, 0xf6a884, 0x5c7a44}, {OnionDomes, Firs, 0x6f9cc8, 0xf0e6ec, 0xdce6f0},
	{Castle, Castle, 0x3f6ea8, 0xf5c890, 0x4c6c3c}, {Colosseum, Church, 0x4480bc, 0xffd090, 0x8c7450},
	{Firs, Firs, 0x3a6c64, 0xc2d6a4, 0x2e4c30}}};
constexpr std::array<FTown, 8> NorthAmerica = {{{Chimneys, Skyline, 0x56708c, 0xe8b888, 0x4a4c50},
	{WaterTower, WindPump, 0x4a90cc, 0xf8e0a0, 0x94803e}, {Cypresses, Cypresses, 0x4c6c5c, 0xe0c078, 0x34503c, true},
	{Chimneys, Cranes, 0x4c4658, 0xe07a48, 0x40383c}, {Skyline, FairWheel, 0x4688c4, 0xf5dcb0, 0x4a7a48},
	{Skyline, ArchBridge, 0x2c4c8c, 0xffa66c, 0x284868, true}, {NeonDesert, NeonDesert, 0x4a2c74, 0xff8a5c, 0xa05a38},
	{Tipis, Firs, 0x4a8cc4, 0xffd890, 0xa8924a}}};

const std::array<FTown, 8>* FindContinent(std::string_view Name)
{
	// The comparison is by content, since Name is a string_view. All tables need the same number
	// of towns, or the pointers would not fit into one list.
	for (const auto& [Letters, Towns] : {std::pair{"sa", &SouthAmerica}, {"au", &Australia}, {"as", &Asia},
			 {"eu", &Europe}, {"na", &NorthAmerica}})
		if (Name == Letters)
			return Towns;
	// An unknown continent gives null. IsTown() uses that as its answer, while Town() uses the
	// pointer at once, so names have to pass IsTown() first.
	return nullptr;
}

void PaintSky(const FPen& Pen, FColour Above, FColour Horizon, bool bNight, float SunSide)
{
	// The blend reaches the horizon colour at Y = 0.5, where PaintGround() puts the shore. The
	// power keeps the upper colour longer: halfway down only 0.38 of the horizon is mixed in.
	// Clamping first keeps pow() away from negative numbers.
	Pen.Each([&](FVec P) { return Above.Mix(Horizon, std::pow(std::clamp((P.Y + 1) / 1.5f, 0.f, 1.f), 1.4f)); });
	if (bNight)
		for (int I = 0; I < 90; ++I)
			Pen.At({std::fmod(I * 0.7548f, 4.f) - 2, std::fmod(I * 0.3719f, 1.3f) - 1}, 0.01f)
				.Flat(Disc({}, 0.4f + 0.2f * (I % 3)), Colour::White.Faded(0.35f + 0.2f * (I % 3)));
	// The moon stands high and the sun low near the horizon.
	const FVec Sun{0.55f * SunSide, bNight ? -0.68f : -0.1f};
	Pen.Glow(Disc(Sun, 0.1f), (bNight ? Colour::White : Horizon.Lighter(0.5f)).Faded(0.5f), bNight ? 0.3f : 0.9f);
	Pen.Flat(Disc(Sun, bNight ? 0.09f : 0.13f), Colour::White.Mix(Horizon, 0.2f));
	if (bNight)
		return;
	for (int Cloud = 0; Cloud < 7; ++Cloud)
	{
		// The remainder staggers the heights: Cloud * 3 % 5 runs 0, 3, 1, 4, 2, 0, 3.
		const FVec Place{-1.9f + 0.63f * Cloud, -0.75f + 0.11f * (Cloud * 3 % 5)};
		Pen.Glow(Oval(Place, {0.22f, 0.02f}), Colour::White.Mix(Horizon, 0.4f).Faded(0.45f), 0.08f);
	}
}

void PaintGround(const FPen& Pen, const FTown& Town, FColour Ground, FColour Horizon, int Seed)
{
	constexpr float Shore = 0.5f;
	// Two rows of hills in the haze
	for (int Row = 0; Row < 2; ++Row)
		Pen.Each(
			[&](FVec P)
			{
				// Seed shifts the waves sideways, so each stage of a continent gets other hills.
				// The second row is shifted by 9 more and squeezed, so that it does not repeat the
				// first.
				const float X = P.X * (1.6f + Row) + Seed * 1.7f + Row * 9;
				const float Hill = 0.12f * std::sin(X) + 0.07f * std::sin(2.3f * X) + 0.02f * std::sin(7.1f * X);
				// The second row lies 0.1 lower, is flatter by 0.4 and, below, takes more of the
				// ground colour, so it looks nearer. Subtracting Hill raises the crest, as Y grows
				// downwards.
				const float Top = Shore - 0.22f + 0.1f * Row - (1 - 0.4f * Row) * Hill;
				// Turns the crest into a soft edge: the hill goes from clear to full within 1/120
				// of a unit below Top.
				const float Share = std::clamp((P.Y - Top) * 120, 0.f, 1.f);
				return Horizon.Mix(Ground.Darker(0.25f), 0.35f + 0.25f * Row).Faded(Share);
			});
	Pen.Each(
		[&](FVec P)
		{
			// Depth is 0 at the shore and 1 at the lower edge. It fades the haze out and the shade
			// in, and is negative above the shore, hence the clamps.
			const float Depth = (P.Y - Shore) / (1 - Shore);
			FColour C = Ground.Mix(Horizon, 0.3f * (1 - std::clamp(Depth, 0.f, 1.f)));
			if (Town.bWater)
				C = C.Mix(Horizon,
					0.35f * std::max(0.f, std::sin(P.Y * 130 / (0.6f + Depth) + 2.5f * std::sin(P.X * 7 + P.Y * 31))));
			return C.Darker(0.35f * std::clamp(Depth, 0.f, 1.f)).Faded(std::clamp((P.Y - Shore) * 120, 0.f, 1.f));
		});
}
}

bool IsTown(const std::string& Name)
{
	// The length is tested first, as the positions counted from the end need at least four
	// characters. The cast is needed because isdigit() is undefined for negative values of char.
	return (Name.size() == 4 || (Name.size() == 5 && Name[0] == 'n')) && FindContinent(Name.substr(Name.size() - 4, 2))
		&& std::isdigit(static_cast<unsigned char>(Name[Name.size() - 2]));
}

/// Called by the continent, the stage and the side that must stay in sight: "eu6r". A leading "n" is for the night.
void Motif::Town(const FPen& Pen, FColour, const std::string& Name)
{
	// The length tells night from day, not the letter: "na0r" is a day in North America, and its
	// night is "nna0r".
	const bool bNight = Name.size() == 5;
	const int Stage = Name[Name.size() - 2] - '0';
	// Stages count from 0, so '0' to '7' have an entry; at() throws std::out_of_range for anything
	// higher.
	const FTown& Town = FindContinent(Name.substr(Name.size() - 4, 2))->at(Stage);
	const FColour Dark = FColour::Hex(0x0b0f2a);
	const FColour Above = FColour::Hex(Town.Above).Mix(Dark, bNight ? 0.82f : 0.f);
	const FColour Horizon = FColour::Hex(Town.Horizon).Mix(FColour::Hex(0x3c2f78), bNight ? 0.72f : 0.f);
	const FColour Ground = FColour::Hex(Town.Ground).Mix(Dark, bNight ? 0.68f : 0.f);
	// Any last letter other than "r" puts the landmark on the left.
	const float Side = Name.back() == 'r' ? 1.f : -1.f;

	// The sun goes to the side away from the landmark. The sky fills the whole picture, so it has
	// to be first.
	PaintSky(Pen, Above, Horizon, bNight, -Side);
	// The seed leaves out the night and the side, so a town keeps its hills in all its pictures.
	// For "eu6r" it is 6 + 8 * 117 = 942, from the code of "u".
	PaintGround(Pen, Town, Ground, Horizon, Stage + 8 * Name[Name.size() - 3]);
	const FColour Lamp = FColour::Hex(0xffd67a).Faded(bNight ? 0.95f : 0.55f);
	// A darkened ground colour with a little of the horizon ties the buildings to the land they
	// stand on.
	const FColour Wall = Ground.Darker(0.45f).Mix(Horizon, 0.12f);
	const float Daylight = bNight ? 0.55f : 1;
	// The fights stand before the middle.
	Town.Other({Pen.At({-1.38f * Side, 0.56f}, 0.62f), Wall.Mix(Horizon, 0.25f), Lamp, Daylight});
	// For "eu6r" the Colosseum stands here on the right and the church on the left. Its foot at
	// 0.62 is below the shore at 0.5, and 1.5 units at a scale of 0.82 reach up to about -0.61.
	Town.Landmark({Pen.At({1.36f * Side, 0.62f}, 0.82f), Wall, Lamp, Daylight});
}
