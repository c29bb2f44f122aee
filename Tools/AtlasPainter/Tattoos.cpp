/*
 * Paints each tattoo of a table in white into a PNG of its own. A drawing function chains calls
 * that add curves, rings and fans, all broken down into straight lines with a width at either end.
 * The finished ink is itself a shape: asked for a point, it gives the distance to its nearest
 * line, negative inside, and the pen fills by that. The order in a chain matters for mirroring,
 * which doubles what was added before it and leaves alone what comes after.
 */
#include "Tattoos.h"

#include <numbers>

namespace
{
/// A tattoo as a needle draws it: strokes that get thinner. X and Y go from -1 to 1, Y grows downwards.
class FInk
{
public:
	/// A curve that bends towards Over. The widths are those of its half at both ends.
	FInk& Stroke(FVec From, FVec Over, FVec To, float Start, float End = 0.02f)
	{
		// The curve is a quadratic Bézier made of ten straight pieces. More would be smoother, but
		// every point of the picture is measured against every piece.
		constexpr int Pieces = 10;
		FVec Last = From;
		for (int I = 1; I <= Pieces; ++I)
		{
			const float T = float(I) / Pieces;
			// The curve doesn't reach Over. From 0, 0 over 0.5, 1 to 1, 0 it has its top at 0.5,
			// 0.5, so Over must lie twice as far out as the bend should.
			const FVec Next = From * ((1 - T) * (1 - T)) + Over * (2 * T * (1 - T)) + To * (T * T);
			// A piece starts as wide as the last one ended, which leaves no steps. From 0.08 to
			// 0.03 the first goes from 0.08 to 0.075.
			Lines.push_back({Last, Next, Start + (End - Start) * (T - 1.f / Pieces), Start + (End - Start) * T});
			Last = Next;
		}
		return *this;
	}

	// Wide is half the width here too, and the ends are round, since the distance is taken to the
	// nearest point of the line.
	FInk& Line(FVec From, FVec To, float Wide)
	{
		Lines.push_back({From, To, Wide, Wide});
		return *this;
	}

	// A line without length, which Measure turns into a disc.
	FInk& Dot(FVec Centre, float Radius) { return Line(Centre, Centre, Radius); }

	FInk& Ring(FVec Centre, float Radius, float Wide, float From = 0, float To = 360)
	{
		constexpr float Step = 15;
		// A full ring has 24 pieces. The last one is shortened to end at To: from -60 to 200 it
		// covers 195 to 200. The 1 taken off avoids a sliver when To is reached but for rounding.
		for (float Angle = From; Angle < To - 1; Angle += Step)
			Line(Centre + Way(Angle) * Radius, Centre + Way(std::min(Angle + Step, To)) * Radius, Wide);
		return *this;
	}

	/// Strokes that spread from a centre, such as feathers. Angles are degrees, 0 is to the right and -90 upwards.
	FInk& Fan(FVec Centre, float From, float To, int Count, float Inner, float Outer, float Wide, float Bend = 0,
		float LastOuter = 0)
	{
		for (int I = 0; I < Count; ++I)
		{
			// The first and the last stroke lie exactly on From and To. A full circle must
			// therefore stop one step early, such as 0 to 270 for four, or two strokes would
			// coincide. A single stroke takes From, without dividing by 0.
			const float T = Count > 1 ? float(I) / (Count - 1) : 0;
			// Aside is Ahead turned by a quarter. As Y grows downwards, a positive Bend curves the
			// strokes clockwise and a negative one against the clock.
			const FVec Ahead = Way(From + (To - From) * T), Aside{-Ahead.Y, Ahead.X};
			// With a LastOuter the strokes grow or shrink evenly from the first to the last; 0
			// leaves them all at Outer.
			const float Reach = LastOuter > 0 ? Outer + (LastOuter - Outer) * T : Outer;
			const FVec Start = Centre + Ahead * Inner, End = Centre + Ahead * Reach;
			Stroke(Start, (Start + End) * 0.5f + Aside * (Bend * Reach), End, Wide, 0.01f);
		}
		return *this;
	}

	/// The same on the other side.
	FInk& Both()
	{
		// The count is taken before the loop, which would otherwise mirror its own copies without
		// end.
		for (size_t I = 0, Count = Lines.size(); I < Count; ++I)
		{
			// A copy, not a reference, because push_back may move the lines. Gaps aren't mirrored,
			// so an ink with gaps has to mirror them before it is passed to Without.
			FLine Twin = Lines[I];
			Twin.From.X = -Twin.From.X;
			Twin.To.X = -Twin.To.X;
			Lines.push_back(Twin);
		}
		return *this;
	}

	/// Leaves the skin free where the other one has lines.
	FInk& Without(const FInk& Other)
	{
		// Takes copies, so a temporary may be passed. Gaps of the other ink are ignored.
		Gaps.insert(Gaps.end(), Other.Lines.begin(), Other.Lines.end());
		return *this;
	}

	// Inside means inside a line and outside the gaps. Without gaps the second value is -9 and
	// never decides.
	float operator()(FVec P) const { return std::max(Measure(Lines, P), -Measure(Gaps, P)); }

private:
	struct FLine
	{
		// Start is half the width at From and End is half the width at To.
		FVec From, To;
		float Start, End;
	};
	std::vector<FLine> Lines, Gaps;

	static float Measure(const std::vector<FLine>& Lines, FVec P)
	{
		// More than any distance within the picture, whose diagonal is about 2.8. An ink without
		// lines thus covers nothing.
		float Nearest = 9;
		for (const FLine& Line : Lines)
		{
			const FVec Along = Line.To - Line.From, Q = P - Line.From;
			// How far along the line its nearest point lies, from 0 to 1. The lower bound keeps a
			// dot from dividing 0 by 0.
			const float T = std::clamp(Q.Dot(Along) / std::max(Along.Dot(Along), 1e-6f), 0.f, 1.f);
			// A point 0.1 beside the middle of a line from 0.08 to 0.03 gets 0.1 - 0.055 = 0.045,
			// so it is outside.
			Nearest = std::min(Nearest, (Q - Along * T).Length() - Line.Start - (Line.End - Line.Start) * T);
		}
		return Nearest;
	}

	static FVec Way(float Degrees)
	{
		const float Angle = Degrees * std::numbers::pi_v<float> / 180;
		return {std::cos(Angle), std::sin(Angle)};
	}
};

// --- For the chest

FInk Swallows()
{
	// Only the right one is drawn. All of it stays to the right of X 0, so Both makes two separate
	// birds rather than one joined figure.
	return FInk()
		.Stroke({0.3f, 0.15f}, {0.5f, 0.05f}, {0.8f, -0.04f}, 0.08f, 0.03f)
		.Stroke({0.54f, 0.02f}, {0.45f, -0.45f}, {0.92f, -0.75f}, 0.1f)
		.Stroke({0.48f, 0.05f}, {0.32f, -0.2f}, {0.1f, -0.55f}, 0.09f)
		.Stroke({0.32f, 0.14f}, {0.2f, 0.2f}, {0.05f, 0.42f}, 0.05f)
		.Stroke({0.32f, 0.14f}, {0.28f, 0.3f}, {0.24f, 0.55f}, 0.05f)
		.Both();
}

FInk Eagle()
{
	// Eight feathers from -42 to 40 degrees, shrinking from 0.98 to 0.55. They start close to the
	// middle, under the body.
	return FInk()
		.Fan({0.06f, -0.1f}, -42, 40, 8, 0, 0.98f, 0.07f, 0.14f, 0.55f)
		.Stroke({0, -0.4f}, {0, 0}, {0, 0.4f}, 0.12f, 0.06f)
		.Fan({0, 0.3f}, 62, 90, 3, 0, 0.5f, 0.06f)
		.Stroke({0.02f, -0.44f}, {0.14f, -0.5f}, {0.18f, -0.36f}, 0.07f)
		.Both();
}

FInk FamilyCrest()
{
	// Half a shield: its outline starts and ends at X 0, so the mirrored half closes it. The five
	// strokes of the fan are 72 degrees apart and make a full star.
	return FInk()
		.Stroke({0, -0.6f}, {0.35f, -0.5f}, {0.6f, -0.66f}, 0.05f, 0.05f)
		.Stroke({0.6f, -0.66f}, {0.72f, 0.25f}, {0, 0.72f}, 0.05f, 0.05f)
		.Line({0, -0.55f}, {0, 0.65f}, 0.03f)
		.Line({0, 0}, {0.6f, 0}, 0.03f)
		.Fan({0.28f, -0.3f}, -90, 198, 5, 0, 0.17f, 0.06f)
		.Stroke({0.1f, 0.88f}, {0.5f, 0.85f}, {0.85f, 0.45f}, 0.06f)
		.Both();
}

FInk SacredHeart()
{
	// As with the shield, the outline has both ends at X 0. The rays begin at 0.66 from their
	// centre, outside the heart.
	return FInk()
		.Stroke({0, -0.08f}, {0.2f, -0.4f}, {0.46f, -0.2f}, 0.06f, 0.06f)
		.Stroke({0.46f, -0.2f}, {0.62f, 0.2f}, {0, 0.62f}, 0.06f, 0.06f)
		.Fan({0, -0.15f}, -90, -58, 3, 0.05f, 0.7f, 0.08f, 0.2f, 0.45f)
		.Fan({0, 0.1f}, -28, 70, 6, 0.66f, 0.92f, 0.04f)
		.Line({0, 0.05f}, {0, 0.36f}, 0.04f)
		.Line({0, 0.15f}, {0.1f, 0.15f}, 0.04f)
		.Both();
}

FInk CrossedGloves()
{
	// One arm goes from the upper right to the lower left and is mirrored before anything is cut.
	// The first gaps have a Both of their own and fit both gloves. The last ones don't: they run
	// along both edges of the first arm, 0.16 from its middle, and so part the other arm where the
	// two cross.
	return FInk()
		.Stroke({0.56f, -0.46f}, {0.5f, -0.32f}, {0.42f, -0.2f}, 0.31f, 0.25f)
		.Stroke({0.2f, -0.52f}, {0.1f, -0.3f}, {0.24f, -0.1f}, 0.11f, 0.1f)
		.Line({0.36f, -0.18f}, {-0.26f, 0.58f}, 0.16f)
		.Both()
		// Thumbs, cuffs and their ends
		.Without(FInk()
					 .Stroke({0.28f, -0.7f}, {0.2f, -0.3f}, {0.38f, -0.06f}, 0.03f, 0.03f)
					 .Line({-0.06f, 0.02f}, {0.32f, 0.3f}, 0.025f)
					 .Line({-0.52f, 0.52f}, {-0.14f, 0.84f}, 0.1f)
					 .Both())
		// The one in front
		.Without(FInk().Line({0.05f, -0.06f}, {-0.36f, 0.44f}, 0.03f).Line({0.27f, 0.18f}, {-0.12f, 0.66f}, 0.03f));
}

FInk LionsHead()
{
	// The two layers of the mane bend opposite ways, so their locks cross. Both grow longer
	// towards the chin. The fans stop short of 90 degrees, which keeps the outermost locks from
	// falling onto their mirrored twins.
	return FInk()
		.Fan({0, -0.05f}, -84, 84, 9, 0.5f, 0.82f, 0.13f, 0.16f, 1.0f)
		.Fan({0, 0.03f}, -72, 72, 8, 0.47f, 0.7f, 0.09f, -0.14f, 0.88f)
		.Stroke({0.28f, -0.52f}, {0.44f, -0.66f}, {0.5f, -0.46f}, 0.07f, 0.07f)
		.Stroke({0.1f, -0.2f}, {0.26f, -0.34f}, {0.42f, -0.2f}, 0.055f)
		.Stroke({0.14f, -0.1f}, {0.24f, -0.16f}, {0.34f, -0.1f}, 0.05f)
		.Stroke({0.08f, -0.16f}, {0.07f, 0}, {0.13f, 0.12f}, 0.025f, 0.03f)
		.Stroke({0, 0.2f}, {0.08f, 0.18f}, {0.13f, 0.13f}, 0.08f, 0.03f)
		.Stroke({0, 0.22f}, {0.03f, 0.4f}, {0.2f, 0.31f}, 0.03f, 0.025f)
		.Stroke({0, 0.52f}, {0.1f, 0.56f}, {0.18f, 0.46f}, 0.06f)
		.Dot({0.2f, 0.24f}, 0.02f)
		.Dot({0.28f, 0.2f}, 0.02f)
		.Both();
}

FInk CompassRose()
{
	// Whole as it is, so it isn't mirrored. The short points stand at 45 degrees between the long
	// ones.
	return FInk()
		.Fan({}, 0, 270, 4, 0, 0.95f, 0.13f)
		.Fan({}, 45, 315, 4, 0, 0.62f, 0.09f)
		.Ring({}, 0.5f, 0.03f)
		.Ring({}, 0.72f, 0.02f);
}

FInk Ribcage()
{
	FInk Ink;
	Ink.Stroke({0.1f, -0.74f}, {0.4f, -0.92f}, {0.72f, -0.78f}, 0.06f, 0.05f).Line({0, -0.7f}, {0, 0.1f}, 0.075f);
	for (int Rib = 0; Rib < 6; ++Rib)
	{
		// From the first rib to the sixth, Y goes from -0.54 to 0.31 and Wide from 0.5 to 0.8.
		const float Y = -0.54f + 0.17f * Rib, Wide = 0.5f + 0.06f * Rib;
		// The inner end moves away with the square of the number, from 0.12 to 0.42. This opens
		// the arch below the breastbone, which ends at 0.1.
		Ink.Stroke({0.12f + 0.012f * Rib * Rib, Y}, {Wide + 0.2f, Y - 0.16f}, {Wide, Y + 0.3f}, 0.045f, 0.025f);
	}
	// The spine goes on below the last rib. Each piece is half a vertebra until it is mirrored.
	for (const float Y : {0.32f, 0.5f, 0.68f, 0.86f})
		Ink.Line({0, Y}, {0.06f, Y}, 0.06f);
	return Ink.Both();
}

FInk DragonPair()
{
	// The body is three strokes, each starting where the last one ends. The first two are both
	// 0.12 wide where they meet, so the tail swells without a step.
	return FInk()
		.Stroke({0.12f, 0.75f}, {0.95f, 0.75f}, {0.6f, 0.1f}, 0.02f, 0.12f)
		.Stroke({0.6f, 0.1f}, {0.3f, -0.4f}, {0.6f, -0.6f}, 0.12f, 0.08f)
		.Stroke({0.6f, -0.6f}, {0.8f, -0.7f}, {0.92f, -0.5f}, 0.1f)
		.Fan({0.5f, 0.1f}, -40, 60, 6, 0.2f, 0.42f, 0.05f, 0.2f)
		.Stroke({0.45f, -0.1f}, {0.2f, -0.3f}, {0.12f, -0.75f}, 0.07f)
		.Stroke({0.45f, -0.1f}, {0.15f, -0.1f}, {0.05f, -0.4f}, 0.06f)
		.Both();
}

FInk GoldenCrown()
{
	// The five lines of the outline share their ends and stop at X 0, in the tip of the middle
	// point. Moving one corner means changing two lines and the dot above it.
	return FInk()
		.Stroke({0, 0.5f}, {0.4f, 0.5f}, {0.66f, 0.42f}, 0.07f, 0.07f)
		.Stroke({0, 0.32f}, {0.4f, 0.32f}, {0.7f, 0.25f}, 0.03f, 0.03f)
		.Line({0.7f, 0.3f}, {0.86f, -0.32f}, 0.04f)
		.Line({0.86f, -0.32f}, {0.46f, 0.06f}, 0.04f)
		.Line({0.46f, 0.06f}, {0.36f, -0.5f}, 0.04f)
		.Line({0.36f, -0.5f}, {0.14f, 0}, 0.04f)
		.Line({0.14f, 0}, {0, -0.6f}, 0.04f)
		.Dot({0.88f, -0.42f}, 0.07f)
		.Dot({0.36f, -0.62f}, 0.07f)
		.Dot({0, -0.72f}, 0.09f)
		.Both();
}

// --- For the back

FInk Anchor()
{
	// The shank and the ring lie on the middle and are mirrored onto themselves. That changes
	// nothing, as only the nearest line counts.
	return FInk()
		.Line({0, -0.55f}, {0, 0.72f}, 0.08f)
		.Ring({0, -0.72f}, 0.14f, 0.045f)
		.Line({0, -0.36f}, {0.34f, -0.36f}, 0.06f)
		.Stroke({0, 0.74f}, {0.55f, 0.7f}, {0.64f, 0.2f}, 0.1f, 0.06f)
		.Stroke({0.64f, 0.1f}, {0.6f, 0.3f}, {0.42f, 0.34f}, 0.04f)
		.Stroke({0.64f, 0.1f}, {0.68f, 0.3f}, {0.82f, 0.38f}, 0.04f)
		.Both();
}

FInk Wings()
{
	// Long feathers with a shorter row over their roots. The second fan gives no LastOuter, so its
	// strokes are equally long.
	return FInk()
		.Stroke({0.08f, -0.1f}, {0.35f, -0.75f}, {0.85f, -0.7f}, 0.09f, 0.05f)
		.Fan({0.16f, -0.35f}, -22, 82, 9, 0.05f, 0.9f, 0.07f, -0.12f, 0.95f)
		.Fan({0.2f, -0.42f}, -15, 70, 7, 0.02f, 0.46f, 0.07f, -0.1f)
		.Both();
}

FInk Tiger()
{
	// There is no outline. The stripes begin at 0.42 and 0.52 from the middle, and the space they
	// leave makes the face.
	return FInk()
		.Stroke({0.1f, -0.14f}, {0.24f, -0.28f}, {0.42f, -0.2f}, 0.08f)
		.Stroke({0.04f, 0.12f}, {0.1f, 0.16f}, {0.16f, 0.1f}, 0.07f)
		.Stroke({0, 0.24f}, {0.12f, 0.44f}, {0.32f, 0.3f}, 0.05f)
		.Fan({0, 0}, -78, -40, 3, 0.42f, 0.9f, 0.08f, 0.1f)
		.Fan({0, 0}, -12, 46, 5, 0.52f, 0.95f, 0.08f, -0.12f)
		.Stroke({0.36f, -0.62f}, {0.56f, -0.95f}, {0.68f, -0.5f}, 0.05f, 0.05f)
		.Stroke({0.1f, 0.5f}, {0.2f, 0.75f}, {0.05f, 0.9f}, 0.06f)
		.Line({0, -0.5f}, {0, -0.85f}, 0.05f)
		.Both();
}

FInk Skyline()
{
	// Eleven towers, 0.17 apart from -0.85 to 0.85; one more or less would need another start or
	// step. At half a width of 0.065 there is a gap of 0.04 between them.
	constexpr float Heights[] = {0.35f, 0.7f, 0.5f, 1.1f, 0.8f, 1.45f, 0.95f, 0.6f, 1.2f, 0.75f, 0.4f};
	FInk Ink;
	float X = -0.85f;
	for (const float Height : Heights)
	{
		Ink.Line({X, 0.6f}, {X, 0.6f - Height}, 0.065f);
		X += 0.17f;
	}
	// The mast stands on the sixth tower, whose top is at 0.6 - 1.45 = -0.85. It has to be moved
	// when that height changes.
	return Ink.Line({0, -0.85f}, {0, -0.97f}, 0.015f)
		.Line({-0.95f, 0.68f}, {0.95f, 0.68f}, 0.03f)
		.Stroke({-0.9f, 0.82f}, {0, 0.72f}, {0.9f, 0.84f}, 0.02f);
}

FInk Koi()
{
	// Seen from one side, so it isn't mirrored. The fins on either side of the body bend opposite
	// ways.
	return FInk()
		.Stroke({-0.35f, -0.72f}, {0.65f, -0.6f}, {0.28f, 0.2f}, 0.18f, 0.16f)
		.Stroke({0.28f, 0.2f}, {0.1f, 0.5f}, {-0.15f, 0.5f}, 0.14f, 0.05f)
		.Fan({-0.12f, 0.5f}, 120, 215, 5, 0, 0.6f, 0.07f, 0.2f)
		.Fan({0.36f, -0.3f}, -50, 30, 4, 0.1f, 0.5f, 0.06f, 0.2f)
		.Fan({0.1f, -0.1f}, 130, 190, 3, 0.1f, 0.5f, 0.06f, -0.2f)
		.Stroke({-0.5f, -0.66f}, {-0.7f, -0.6f}, {-0.72f, -0.4f}, 0.03f);
}

FInk PrayingHands()
{
	// The rays start 0.5 from their centre, which leaves a space around the fingertips 0.3 above
	// it.
	return FInk()
		.Stroke({0.05f, -0.7f}, {0.22f, -0.3f}, {0.2f, 0.2f}, 0.05f, 0.13f)
		.Stroke({0.28f, -0.25f}, {0.34f, 0}, {0.22f, 0.2f}, 0.05f, 0.07f)
		.Stroke({0.2f, 0.3f}, {0.24f, 0.5f}, {0.36f, 0.75f}, 0.13f, 0.16f)
		.Fan({0, -0.4f}, -80, -10, 5, 0.5f, 0.8f, 0.035f)
		.Both();
}

FInk BullsSkull()
{
	return FInk()
		.Stroke({0.16f, -0.32f}, {0.75f, -0.2f}, {0.9f, -0.85f}, 0.13f)
		.Stroke({0.2f, -0.3f}, {0.36f, 0.1f}, {0.13f, 0.62f}, 0.06f, 0.06f)
		.Line({0.13f, 0.64f}, {0, 0.68f}, 0.06f)
		.Stroke({0.12f, -0.02f}, {0.2f, -0.06f}, {0.22f, 0.06f}, 0.07f)
		.Stroke({0.05f, 0.4f}, {0.1f, 0.48f}, {0.05f, 0.56f}, 0.04f)
		.Line({0, -0.34f}, {0.16f, -0.32f}, 0.08f)
		.Both();
}

FInk Phoenix()
{
	// Two strokes of the tail become four. The wing's feathers shrink from 0.95 above to 0.75
	// below.
	return FInk()
		.Fan({0.08f, -0.1f}, -75, 15, 8, 0, 0.95f, 0.07f, 0.2f, 0.75f)
		.Stroke({0, -0.42f}, {0, -0.1f}, {0, 0.2f}, 0.1f, 0.08f)
		.Stroke({0.02f, 0.15f}, {0.3f, 0.5f}, {0.12f, 0.95f}, 0.07f)
		.Stroke({0.02f, 0.15f}, {0.5f, 0.4f}, {0.48f, 0.85f}, 0.06f)
		.Fan({0, -0.45f}, -90, -50, 3, 0.05f, 0.32f, 0.04f, 0.2f)
		.Both();
}

FInk Samurai()
{
	return FInk()
		.Stroke({0, -0.48f}, {0.42f, -0.46f}, {0.48f, -0.06f}, 0.1f, 0.1f)
		.Stroke({0.04f, -0.42f}, {0.3f, -0.55f}, {0.46f, -0.95f}, 0.08f)
		.Stroke({0.48f, -0.06f}, {0.62f, 0.06f}, {0.85f, 0.1f}, 0.09f, 0.04f)
		.Stroke({0.5f, 0.12f}, {0.62f, 0.28f}, {0.8f, 0.32f}, 0.06f)
		.Stroke({0.42f, 0.05f}, {0.42f, 0.5f}, {0, 0.66f}, 0.05f, 0.05f)
		.Stroke({0.08f, 0.04f}, {0.2f, 0.06f}, {0.32f, -0.04f}, 0.07f)
		.Stroke({0, 0.24f}, {0.16f, 0.24f}, {0.3f, 0.44f}, 0.07f)
		.Both();
}

FInk WorldTree()
{
	// The roots spread between 20 and 80 degrees and the branches between -86 and -12, both from
	// the trunk, which covers where they start.
	return FInk()
		.Stroke({0, 0.35f}, {0, 0}, {0, -0.3f}, 0.13f, 0.09f)
		.Fan({0, 0.3f}, 20, 80, 4, 0, 0.58f, 0.07f, 0.2f)
		.Fan({0, -0.05f}, -86, -12, 6, 0, 0.72f, 0.06f, -0.18f)
		.Fan({0.1f, -0.3f}, -80, 0, 5, 0.2f, 0.5f, 0.05f, 0.2f)
		.Ring({}, 0.92f, 0.03f)
		.Both();
}

// --- For the arms

FInk BarbedWire()
{
	FInk Ink;
	for (const float Y : {-0.45f, 0.05f, 0.55f})
	{
		// Four pieces of 0.5 fill the width from -1 to 1. The wire leaves at the height where it
		// came in, so its ends meet when the picture goes round an arm.
		for (int Twist = 0; Twist < 4; ++Twist)
		{
			const float X = -1 + 0.5f * Twist;
			// Two bows between the same ends, one above and one below, look like twisted strands.
			// The four barbs stand 90 degrees apart where the bows are furthest from each other.
			Ink.Stroke({X, Y}, {X + 0.25f, Y - 0.14f}, {X + 0.5f, Y}, 0.03f, 0.03f)
				.Stroke({X, Y}, {X + 0.25f, Y + 0.14f}, {X + 0.5f, Y}, 0.03f, 0.03f)
				.Fan({X + 0.25f, Y}, 55, 325, 4, 0, 0.2f, 0.035f);
		}
	}
	return Ink;
}

FInk Rose()
{
	// The petals are open arcs of different size and centre, so they seem to wind into each other.
	return FInk()
		.Ring({0.02f, -0.36f}, 0.1f, 0.045f, -60, 200)
		.Ring({0, -0.34f}, 0.24f, 0.05f, -20, 150)
		.Ring({0, -0.36f}, 0.26f, 0.04f, 170, 320)
		.Stroke({-0.42f, -0.5f}, {-0.5f, 0}, {0, 0.04f}, 0.04f, 0.07f)
		.Stroke({0.42f, -0.5f}, {0.5f, 0}, {0, 0.04f}, 0.04f, 0.07f)
		.Stroke({-0.42f, -0.5f}, {-0.2f, -0.8f}, {0.1f, -0.68f}, 0.04f, 0.05f)
		.Stroke({0.42f, -0.5f}, {0.3f, -0.75f}, {0.1f, -0.68f}, 0.04f, 0.05f)
		.Stroke({0, 0.05f}, {0.1f, 0.5f}, {-0.05f, 0.95f}, 0.05f, 0.03f)
		.Stroke({0.05f, 0.45f}, {0.3f, 0.2f}, {0.58f, 0.3f}, 0.11f)
		.Stroke({0.03f, 0.6f}, {-0.25f, 0.35f}, {-0.55f, 0.5f}, 0.11f);
}

FInk Snake()
{
	// The body joins end to end and swells from 0.02 at the tail to 0.12. The last two strokes
	// leave the same point and make the forked tongue.
	return FInk()
		.Stroke({0.2f, 0.95f}, {-0.75f, 0.75f}, {-0.1f, 0.4f}, 0.02f, 0.1f)
		.Stroke({-0.1f, 0.4f}, {0.85f, 0}, {0, -0.15f}, 0.1f, 0.12f)
		.Stroke({0, -0.15f}, {-0.8f, -0.3f}, {-0.15f, -0.62f}, 0.12f, 0.08f)
		.Stroke({-0.15f, -0.62f}, {0.05f, -0.75f}, {0.26f, -0.68f}, 0.1f, 0.1f)
		.Stroke({0.36f, -0.66f}, {0.5f, -0.66f}, {0.62f, -0.78f}, 0.02f)
		.Stroke({0.36f, -0.66f}, {0.5f, -0.64f}, {0.64f, -0.56f}, 0.02f);
}

FInk TribalBands()
{
	// The bands run from the middle to X 1, so mirrored they cross the whole width and can close
	// around an arm.
	return FInk()
		.Line({0, -0.3f}, {1, -0.3f}, 0.08f)
		.Line({0, 0.3f}, {1, 0.3f}, 0.08f)
		.Stroke({0.05f, 0}, {0.4f, -0.18f}, {0.95f, 0.05f}, 0.1f)
		.Stroke({0.1f, -0.38f}, {0.4f, -0.5f}, {0.35f, -0.95f}, 0.12f)
		.Stroke({0.5f, -0.38f}, {0.75f, -0.5f}, {0.8f, -0.8f}, 0.1f)
		.Stroke({0.1f, 0.38f}, {0.4f, 0.5f}, {0.35f, 0.95f}, 0.12f)
		.Stroke({0.5f, 0.38f}, {0.75f, 0.5f}, {0.8f, 0.8f}, 0.1f)
		.Both();
}

FInk PlayingCards()
{
	FInk Ink;
	// Adds to Ink by reference. The corners have to be given in turn around the card, or its sides
	// would cross.
	const auto Card = [&](FVec A, FVec B, FVec C, FVec D)
	{ Ink.Line(A, B, 0.035f).Line(B, C, 0.035f).Line(C, D, 0.035f).Line(D, A, 0.035f); };
	Card({-0.75f, -0.45f}, {-0.15f, -0.7f}, {0.2f, 0.3f}, {-0.4f, 0.55f});
	Card({0, -0.66f}, {0.66f, -0.5f}, {0.42f, 0.6f}, {0.1f, 0.52f});
	return Ink.Fan({-0.28f, -0.08f}, -90, 180, 4, 0, 0.2f, 0.09f)
		.Dot({0.3f, -0.12f}, 0.09f)
		.Dot({0.46f, -0.08f}, 0.09f)
		.Stroke({0.38f, -0.05f}, {0.36f, 0.08f}, {0.33f, 0.18f}, 0.11f)
		.Stroke({-0.6f, 0.85f}, {0, 0.7f}, {0.6f, 0.85f}, 0.05f);
}

FInk Clockwork()
{
	// The teeth start within the rim, at 0.45 where it reaches to 0.49, so no gap shows. Twelve
	// are 30 degrees apart and eight 45, each fan ending one step before the full circle.
	return FInk()
		.Ring({-0.1f, -0.25f}, 0.42f, 0.07f)
		.Fan({-0.1f, -0.25f}, 0, 330, 12, 0.45f, 0.62f, 0.07f)
		.Ring({0.4f, 0.5f}, 0.24f, 0.06f)
		.Fan({0.4f, 0.5f}, 0, 315, 8, 0.26f, 0.4f, 0.06f)
		.Line({-0.1f, -0.25f}, {-0.1f, -0.52f}, 0.04f)
		.Line({-0.1f, -0.25f}, {0.1f, -0.16f}, 0.04f)
		.Dot({0.4f, 0.5f}, 0.08f)
		.Ring({-0.5f, 0.6f}, 0.16f, 0.05f);
}

FInk Flames()
{
	// The flames taper from foot to tip, and the line along the bottom joins their feet.
	return FInk()
		.Stroke({-0.7f, 0.95f}, {-0.95f, 0.2f}, {-0.6f, -0.2f}, 0.14f)
		.Stroke({-0.4f, 0.95f}, {-0.05f, 0.3f}, {-0.4f, -0.55f}, 0.17f)
		.Stroke({0, 0.95f}, {-0.2f, 0}, {0.15f, -0.9f}, 0.18f)
		.Stroke({0.35f, 0.95f}, {0.6f, 0.3f}, {0.4f, -0.4f}, 0.16f)
		.Stroke({0.7f, 0.95f}, {0.6f, 0.3f}, {0.88f, -0.1f}, 0.13f)
		.Line({-0.8f, 0.92f}, {0.8f, 0.92f}, 0.07f);
}

FInk OceanSleeve()
{
	FInk Ink;
	for (int Row = 0; Row < 4; ++Row)
	{
		for (int Wave = 0; Wave < 3; ++Wave)
		{
			// Odd rows are moved by 0.3, about half the distance of two waves, so that crests
			// stand above troughs. Their last wave runs over the right edge and is cut there.
			const FVec Crest{-0.66f + 0.66f * Wave + (Row % 2 ? 0.3f : 0), -0.65f + 0.45f * Row};
			Ink.Stroke(
				   Crest + FVec{-0.36f, 0.18f}, Crest + FVec{-0.1f, -0.28f}, Crest + FVec{0.16f, 0.02f}, 0.08f, 0.05f)
				.Ring(Crest + FVec{0.07f, 0.06f}, 0.09f, 0.03f, -30, 200);
		}
	}
	return Ink;
}

FInk DragonSleeve()
{
	return FInk()
		.Stroke({-0.3f, 0.95f}, {0.9f, 0.8f}, {0.3f, 0.25f}, 0.03f, 0.13f)
		.Stroke({0.3f, 0.25f}, {-0.9f, -0.1f}, {-0.05f, -0.45f}, 0.13f, 0.13f)
		.Stroke({-0.05f, -0.45f}, {0.2f, -0.6f}, {0.5f, -0.5f}, 0.14f, 0.07f)
		.Fan({0.05f, -0.5f}, 195, 270, 4, 0.1f, 0.45f, 0.05f, 0.2f)
		.Fan({-0.1f, 0}, 140, 230, 5, 0.32f, 0.55f, 0.05f, 0.2f)
		.Fan({0.4f, 0.6f}, -50, 40, 4, 0.2f, 0.42f, 0.05f, 0.2f)
		.Stroke({0, 0.1f}, {0.35f, 0}, {0.7f, -0.15f}, 0.06f);
}

FInk GladiatorSleeve()
{
	// Both sides are written out instead of mirrored. The thirteen strokes of the plume are 12.5
	// degrees apart, with the seventh straight up. The ring from 180 to 360 is its upper half.
	return FInk()
		.Fan({0, -0.1f}, -165, -15, 13, 0.55f, 0.92f, 0.07f)
		.Ring({0, -0.1f}, 0.48f, 0.08f, 180, 360)
		.Line({-0.62f, -0.08f}, {0.62f, -0.08f}, 0.06f)
		.Line({0, -0.1f}, {0, 0.5f}, 0.06f)
		.Stroke({-0.48f, 0}, {-0.5f, 0.5f}, {-0.14f, 0.75f}, 0.09f, 0.07f)
		.Stroke({0.48f, 0}, {0.5f, 0.5f}, {0.14f, 0.75f}, 0.09f, 0.07f)
		.Stroke({-0.32f, 0.14f}, {-0.2f, 0.04f}, {-0.1f, 0.16f}, 0.05f)
		.Stroke({0.32f, 0.14f}, {0.2f, 0.04f}, {0.1f, 0.16f}, 0.05f);
}

// The name becomes part of the file's name, so changing it renames the picture. It needn't be that
// of the function, as the skyline shows. The functions are called when their picture is painted,
// not when the table is made.
constexpr std::pair<const char*, FInk (*)()> Tattoos[] = {{"Swallows", Swallows}, {"Eagle", Eagle},
	{"FamilyCrest", FamilyCrest}, {"SacredHeart", SacredHeart}, {"CrossedGloves", CrossedGloves},
	{"LionsHead", LionsHead}, {"CompassRose", CompassRose}, {"Ribcage", Ribcage}, {"DragonPair", DragonPair},
	{"GoldenCrown", GoldenCrown}, {"Anchor", Anchor}, {"Wings", Wings}, {"Tiger", Tiger}, {"CitySkyline", Skyline},
	{"Koi", Koi}, {"PrayingHands", PrayingHands}, {"BullsSkull", BullsSkull}, {"Phoenix", Phoenix},
	{"Samurai", Samurai}, {"WorldTree", WorldTree}, {"BarbedWire", BarbedWire}, {"Rose", Rose}, {"Snake", Snake},
	{"TribalBands", TribalBands}, {"PlayingCards", PlayingCards}, {"Clockwork", Clockwork}, {"Flames", Flames},
	{"OceanSleeve", OceanSleeve}, {"DragonSleeve", DragonSleeve}, {"GladiatorSleeve", GladiatorSleeve}};
}

void PaintTattoos(const std::filesystem::path& Folder)
{
	constexpr int Size = 160;
	// Also makes the folders above it. One that exists is no error; a failure throws before
	// anything is painted.
	std::filesystem::create_directories(Folder);
	for (const auto& [Name, Draw] : Tattoos)
	{
		// A new picture for each tattoo, so nothing of the last one shows through. It is square,
		// which lets both X and Y run from -1 to 1.
		FPicture Picture(Size, Size);
		FPen(Picture, {0, 0, Size, Size}).Flat(Draw(), Colour::White);
		// The eagle, for example, goes to T_Eagle.png in the folder.
		Picture.SavePng(Folder / (std::string("T_") + Name + ".png"));
	}
}
