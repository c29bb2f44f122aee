/*
 * Paints the flat parts of the menus: grounds, frames, buttons, ribbons, glows and lettered
 * plates. Each method gets a pen, a tint and the picture's name, and works in the pen's units,
 * with Y growing downwards and Half() giving the distance from the middle to the edges. Soft
 * surfaces compute a colour for each point through Pen.Each, while outlines are shapes handed to
 * Flat, Solid or Glow. Later calls lie over earlier ones, so their order is the order of the
 * layers. Words in the name choose variants, and nothing is kept between two calls.
 */
#include "Motifs.h"

#include <cstring>
#include <numbers>

using namespace Shape;

namespace
{
constexpr float Pi = std::numbers::pi_v<float>;
}

// Looks for a fixed sign first and otherwise makes the words out of the name itself. The first row
// that fits wins, so a narrower word has to stand before a wider one that it contains.
std::string GetWords(std::string Name)
{
	constexpr std::pair<const char*, const char*> Signs[] = {{"rec_text", "REC"}, {"off_text", "OFF"},
		{"50percent", "BONUS"}, {"indi_diso", "DAZED"}, {"indi_stun", "STUNNED"}, {"offer_vs", "VS"},
		{"deathshroud", "DEATH SHROUD"}, {"sale_tape", "SALE"}, {"best_offer", "BEST OFFER"},
		{"best_deal", "BEST DEAL"}, {"most_popular", "MOST POPULAR"}, {"international", "INTERNATIONAL"},
		{"northamerica", "NORTH AMERICA"}, {"southamerica", "SOUTH AMERICA"}, {"australia", "AUSTRALIA"},
		{"europe", "EUROPE"}, {"asia", "ASIA"}, {"boost_x", "X"}, {"boost_2", "2"}, {"boost_3", "3"}, {"boost_4", "4"},
		{"boost_5", "5"}, {"diamonds_x2", "x2"}, {"doge", "DODGE"}, {"list_haymakers", "HAYMAKERS"}};
	for (const auto& [Words, Sign] : Signs)
		if (HasWord(Name, Words))
			return Sign;
	// Name is a copy, so it can be changed in place: "blue_panel" becomes "BLUE PANEL". The cast
	// keeps letters beyond ASCII from reaching toupper as negative numbers, for which it is
	// undefined.
	for (char& C : Name)
		C = C == '_' ? ' ' : char(std::toupper(uint8_t(C)));
	return Name;
}

void Motif::Arena(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	const FColour Top = Colour::Black.Mix(Tint, 0.12f), Bottom = Colour::Navy.Mix(Tint, 0.22f);
	Pen.Each(
		[&](FVec P)
		{
			// 0 at the upper edge and 1 at the lower one.
			const float Height = (P.Y + Half.Y) / (2 * Half.Y);
			FColour C = Top.Mix(Bottom, Height);
			for (float Lamp : {-0.62f, -0.2f, 0.2f, 0.62f})
			{
				// The beams lean inwards on their way down. With a half width of 1, the lamp at
				// 0.62 has its middle at 0.62 above and at 0.62 * 0.45 = 0.279 below.
				const float Middle = Lamp * Half.X + Lamp * Half.X * -0.55f * Height;
				// The distance from the middle of the beam, counted in its own half width, which
				// grows from 0.05 above to 0.47 below. From 1 on, the lamp adds nothing.
				const float Off = std::fabs(P.X - Middle) / (0.05f + 0.42f * Height);
				C = C.Lighter(0.13f * std::max(0.f, 1 - Off) * (1 - Height * 0.6f));
			}
			// Scaled by both halves, so the darkening follows the picture's shape. It starts at
			// 0.75 from the middle and reaches about 0.3 * 0.66 = 0.2 in the corners.
			const FVec Corner{P.X / Half.X, P.Y / Half.Y};
			return C.Darker(0.3f * std::clamp(Corner.Length() - 0.75f, 0.f, 1.f));
		});
	// The ropes of the ring in the distance
	for (float Y : {0.42f, 0.56f, 0.70f})
		Pen.Flat(Line({-Half.X, Half.Y * (Y + 0.04f)}, {Half.X, Half.Y * (Y + 0.04f)}, 0.008f),
			Tint.Lighter(0.2f).Faded(0.4f));
	// The floor darkens from 0.76 of the half height on, just below the lowest rope at 0.74, and
	// comes to 0.5 * 0.96 = 0.48 at the edge.
	Pen.Each([&](FVec P) { return Colour::Black.Faded(0.5f * std::clamp((P.Y / Half.Y - 0.76f) * 4, 0.f, 1.f)); });
}

/// A tile that leads somewhere, with a sign of what waits there.
void Motif::Window(const FPen& Pen, FColour Tint, const std::string& Name)
{
	// Tried from the top, and one sign at most is drawn: a name with both "career" and "rare" gets
	// the globe. A row without a word fits any name, so such a row must come last.
	constexpr std::pair<const char*, FMotif> Signs[] = {{"boxing_night", BoxingRing}, {"career", Globe},
		{"common", Stars}, {"legendary", Crown}, {"rare", Stars}, {"halloween", Pumpkin}, {"xmas", Snowflake},
		{"tutorial", Glove}, {"", Cup}};
	// The ground comes first and the frame last, so that the border lies over whatever reaches the
	// edge. A store frame gets just these two.
	Arena(Pen, Tint, Name);
	if (!HasWord(Name, "store_frame"))
		for (const auto& [Words, Sign] : Signs)
			if (!*Words || HasWord(Name, Words))
			{
				// The rays go before the sign to shine from behind it. They share its centre but
				// have a larger pen, 0.9 against 0.5, so they show around it.
				Rays(Pen.At({0, -0.05f}, 0.9f), Tint.Faded(0.5f), Name);
				Sign(Pen.At({0, -0.05f}, 0.5f), Tint, Name);
				break;
			}
	Frame(Pen, Tint, Name);
}

void Motif::Panel(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// The last value is 0.05, or a tenth of the half height where that is less. A low bar with a
	// half height of 0.2 gets 0.02.
	const auto Body = Box({}, Half, std::min(0.05f, Half.Y * 0.1f));
	Pen.Each(
		[&](FVec P)
		{
			// The share of black grows evenly from 0 at the top to 0.55 at the bottom.
			const FColour C =
				Colour::Charcoal.Mix(Tint, 0.10f).Mix(Colour::Black, 0.55f * (P.Y / Half.Y * 0.5f + 0.5f));
			// Body gives a distance that is negative inside. Times 200 it makes a narrow soft
			// edge: half covered on the outline, nothing from 0.0025 outside. The cap of 0.94
			// leaves the panel slightly transparent.
			return C.Faded(std::clamp(0.5f - Body(P) * 200, 0.f, 0.94f));
		});
	// Both keeps what lies in the two shapes, so the rim can't reach beyond the panel.
	Pen.Flat(Both(Body, Rim(Body, 0.014f)), Tint.Faded(0.75f));
}

void Motif::Frame(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const auto Outer = Box({}, Pen.Half() - FVec{0.03f, 0.03f}, 0.05f);
	Pen.Solid(Rim(Outer, 0.05f), Tint, 0.05f);
	Pen.Flat(Rim(Outer, 0.012f), Tint.Lighter(0.5f));
	// The higher ranks have a stone in each corner.
	if (!HasWord(Name, "avatar_frame_golden|avatar_frame_platinum"))
		return;
	// Each stone has a pen of its own, 0.17 large and 0.17 away from both edges. It therefore just
	// touches the border of the picture, and the disc of 0.95 stays within it.
	for (const FVec Corner : {FVec{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
		Pen.At({Corner.X * (Pen.Half().X - 0.17f), Corner.Y * (Pen.Half().Y - 0.17f)}, 0.17f)
			.Solid(Disc({}, 0.95f), Colour::Red, 0.3f);
}

void Motif::Button(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// Only wide buttons are slanted. At a half width of 2 the upper side goes from -1.64 to 1.94
	// and the lower one from -1.94 to 1.64.
	const float Skew = Half.X > 1.4f ? 0.3f : 0;
	const auto Body = Polygon({{-Half.X + 0.06f + Skew, -0.92f}, {Half.X - 0.06f, -0.92f},
								  {Half.X - 0.06f - Skew, 0.92f}, {-Half.X + 0.06f, 0.92f}},
		0.04f);
	Pen.Solid(Body, Tint, 0.12f);
	// The gloss covers Y from -0.92 to -0.08, the upper half, and is cut to the slanted body.
	Pen.Flat(Both(Body, Box({0, -0.5f}, {Half.X, 0.42f})), Colour::White.Faded(0.14f));
	Pen.Flat(Rim(Body, 0.03f), Tint.Lighter(0.45f));
}

/// A middle or end piece that is stretched or set side by side: it fills its rectangle to the edges.
void Motif::ButtonPiece(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	// Only the end pieces are cut aslant. For the others this is 0, which puts Edge at the right
	// side for every height.
	const float Slope = HasWord(Name, "_end|_start|connector|begin") ? Half.X * 1.4f : 0;
	Pen.Each(
		[&](FVec P)
		{
			const float Height = P.Y / Half.Y;
			// With a half width of 1, an end piece reaches to 1 at the top and to -0.4 at the
			// bottom.
			const float Edge = Half.X - Slope * (Height + 1) / 2;
			// A middle piece has a rim above and below but none at its sides, where it would show
			// as a seam between neighbours. An end piece also has one along its slant.
			const bool Rimmed = std::fabs(Height) > 0.95f || (Slope > 0 && P.X > Edge - 0.08f);
			const FColour C = Rimmed ? Tint.Lighter(0.45f)
				: Height < 0		 ? Tint.Lighter(-Height * 0.22f)
									 : Tint.Darker(Height * 0.35f);
			return C.Faded(P.X <= Edge ? 1 : 0);
		});
}

/// A ribbon that points on: its start is notched as its end is pointed, so that one fits behind the other.
void Motif::ArrowPiece(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const bool bStart = HasWord(Name, "_start");
	const bool bEnd = HasWord(Name, "_end");
	Pen.Each(
		[&](FVec P)
		{
			const float Height = P.Y / Half.Y;
			// The point: at the right edge in the middle of the height, at the left edge above and
			// below.
			const float Tip = Half.X * (1 - 2 * std::fabs(Height));
			// A start keeps what is to the right of that line and an end what is to the left of
			// it, which is why the two fit. Any other piece gets a constant that fills it.
			const float Inside = bStart ? P.X - Tip : bEnd ? Tip - P.X : Half.X;
			return Tint.Darker(0.12f * (Height + 1)).Faded(std::clamp(0.5f + Inside * 40, 0.f, 1.f));
		});
}

void Motif::TopBar(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			const float Height = P.Y / Half.Y;
			const FColour C = FColour::Hex(0x2a3347).Mix(FColour::Hex(0x0c111d), Height * 0.5f + 0.5f);
			return (Height > 0.93f ? Tint : Height < -0.9f ? C.Lighter(0.18f) : C).Faded(0.97f);
		});
}

/// A thin line that fades out at both ends.
void Motif::Strip(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// Along follows the longer side. A square one counts as lying.
	const bool Upright = Half.Y > Half.X;
	Pen.Each(
		[&](FVec P)
		{
			const float Along = std::fabs(Upright ? P.Y / Half.Y : P.X / Half.X);
			const float Across = std::fabs(Upright ? P.X / Half.X : P.Y / Half.Y);
			// Full up to three quarters of the way and gone at the end; brightest along its
			// middle.
			return Tint.Lighter(0.3f * (1 - Across)).Faded(std::clamp((1 - Along) * 4, 0.f, 1.f));
		});
}

/// Joins a line above on the left and one below on the right.
void Motif::Slope(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// Measured upright, not across the line. With a half height of 1 it covers -1 to -0.77 at the
	// left edge and 0.77 to 1 at the right one.
	const float Thick = Half.Y * 0.23f;
	Pen.Flat(
		Polygon({{-Half.X, -Half.Y}, {-Half.X, -Half.Y + Thick}, {Half.X, Half.Y}, {Half.X, Half.Y - Thick}}), Tint);
}

/// The slanted lines between the buttons of the top bar.
void Motif::Separator(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	const auto Body = Line({Half.X * 0.55f, -Half.Y}, {-Half.X * 0.55f, Half.Y}, 0.07f);
	// Before the line itself, so that the dark glow stays beneath it.
	Pen.Glow(Body, Colour::Black.Faded(0.7f), 0.3f);
	Pen.Flat(Body, Tint);
}

/// Where a slanted line meets one that goes on to the right.
void Motif::FrameCorner(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	const float Thick = Half.Y * 0.036f;
	// Pulled in by Thick from both edges. Both lines use this point, so they meet without a gap.
	// The second one runs on beyond the right edge, where its end doesn't show.
	const FVec Foot{-Half.X + Thick, Half.Y - Thick};
	Pen.Flat(Line({Half.X * 0.1f, -Half.Y}, Foot, Thick), Tint);
	Pen.Flat(Line(Foot, {Half.X * 2, Foot.Y}, Thick), Tint);
}

/// The left half of the steps on which the buttons of the bottom menu stand.
void Motif::HudLine(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// From left to right. X is scaled by the half width, Y is in the pen's units. The same points
	// make the dark area and the bright line above it.
	const FVec Steps[] = {{-Half.X, 0.5f}, {-Half.X * 0.45f, 0.5f}, {-Half.X * 0.35f, 0.12f}, {Half.X * 0.15f, 0.12f},
		{Half.X * 0.25f, -0.3f}, {Half.X, -0.3f}};
	std::vector<FVec> Below(std::begin(Steps), std::end(Steps));
	// Closes the outline along the bottom, from right to left. The other way round its sides would
	// cross.
	Below.push_back({Half.X, 1});
	Below.push_back({-Half.X, 1});
	Pen.Flat(Polygon(Below), Colour::Black.Faded(0.45f));
	// Six points make five lines, so this count has to follow the table.
	for (int I = 0; I < 5; ++I)
		Pen.Flat(Line(Steps[I], Steps[I + 1], 0.012f), Tint.Faded(0.8f));
}

void Motif::Blank(const FPen& Pen, FColour, const std::string&)
{
	Pen.Each([](FVec) { return FColour{}; });
}

/// The left half of a tile; the menus mirror it for the right one.
void Motif::HalfTile(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// Hides the function of the same name within this method.
	const float Rim = 0.035f;
	Pen.Each(
		[&](FVec P)
		{
			const float Inward = (P.X + Half.X) / (2 * Half.X), Down = (P.Y + Half.Y) / (2 * Half.Y);
			// No rim at the right, where the mirrored half joins. The light further down is
			// strongest at that same side, so it runs through both halves.
			if (P.X < -Half.X + Rim || std::fabs(P.Y) > Half.Y - Rim)
				return Tint.Darker(0.35f * Down);
			return FColour::Hex(0x1c2740)
				.Lighter(0.16f * Inward * (1 - Down))
				.Mix(Colour::Black, 0.55f * Down)
				.Faded(0.95f);
		});
}

/// The left half again.
void Motif::HalfDisc(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	const float Rim = 0.06f;
	Pen.Each(
		[&](FVec P)
		{
			// A circle around the middle of the right edge. X is divided by the full width, so the
			// left edge lies at exactly 1.
			const float Out = FVec{(P.X - Half.X) / (2 * Half.X), P.Y / Half.Y}.Length();
			if (Out > 1)
				return Tint.Faded(0);
			return Out > 1 - Rim ? Tint.Faded(0.7f) : FColour::Hex(0x26344f).Mix(Colour::Black, 0.6f * Out).Faded(0.9f);
		});
}

void Motif::Fill(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	// Both branches change nothing at Y 0, so there is no seam between them.
	Pen.Each([&](FVec P) { return P.Y < 0 ? Tint.Lighter(-P.Y / Half.Y * 0.2f) : Tint.Darker(P.Y / Half.Y * 0.25f); });
}

/// Mown in soft patches. Its edges fit each other.
void Motif::Grass(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			// The picture spans one full turn both ways. X and Y are multiplied by whole numbers
			// in all the waves below, so opposite edges get equal values; a factor such as 41.5
			// would show a seam.
			const float X = P.X / Half.X * Pi, Y = P.Y / Half.Y * Pi;
			const float Blades = std::sin(41 * X + 3 * std::sin(5 * Y)) * std::sin(23 * Y + 2 * std::sin(7 * X));
			const float Patches = std::sin(X + std::sin(2 * Y)) * std::sin(Y + std::sin(X));
			return Tint.Darker(0.72f - 0.05f * Blades - 0.05f * Patches);
		});
}

/// A beam with its grain along it. Its sides fit each other.
void Motif::Wood(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			// Only X becomes an angle, so the left and right sides fit but not the upper and lower
			// ones.
			const float X = P.X / Half.X * Pi, Y = P.Y / Half.Y;
			const float Grain = std::sin(38 * Y + 2.5f * std::sin(X + 2 * Y) + std::sin(3 * X));
			// 0 until 0.93 of the half height, then up to 0.98 at the edge: a light one above and
			// a dark one below.
			const float Edge = std::clamp((std::fabs(Y) - 0.93f) * 14, 0.f, 1.f);
			const FColour C = Tint.Darker(0.35f - 0.07f * Grain);
			return Y < 0 ? C.Lighter(0.25f * Edge) : C.Darker(0.5f * Edge);
		});
}

void Motif::Shadow(const FPen& Pen, FColour, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			// Full up to 0.15 and gone at 1.15. In the middle of a side 0.75 * 0.15 = 0.11 is
			// left, in the corners nothing.
			const float D = FVec{P.X / Half.X, P.Y / Half.Y}.Length();
			return Colour::Black.Faded(0.75f * std::clamp(1.15f - D, 0.f, 1.f));
		});
}

/// From nothing above to everything below.
void Motif::Fade(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Each([&](FVec P) { return Tint.Faded(std::clamp(0.5f + 0.5f * P.Y / Pen.Half().Y, 0.f, 1.f)); });
}

/// One quarter of the darkness around the map: the lower left one.
void Motif::Vignette(const FPen& Pen, FColour, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const bool Whole = HasWord(Name, "reverse");
	Pen.Each(
		[&](FVec P)
		{
			const FVec Q{P.X / Half.X, P.Y / Half.Y};
			// A quarter measures from its upper right corner and halves the result, because it is
			// two units wide. That gives the values of the lower left part of a whole one.
			const float D = Whole ? Q.Length() : (Q - FVec{1, -1}).Length() / 2;
			return Colour::Black.Faded(0.8f * std::clamp((D - 0.72f) * 2.2f, 0.f, 1.f));
		});
}

void Motif::Halo(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			const float Left = std::clamp(1 - FVec{P.X / Half.X, P.Y / Half.Y}.Length(), 0.f, 1.f);
			return Tint.Lighter(0.4f * Left).Faded(Left * Left * 0.9f + Left * 0.1f);
		});
}

/// The pieces of a glow along the edges of something.
void Motif::EdgeGlow(const FPen& Pen, FColour Tint, const std::string& Name)
{
	// Where the thing lies that glows.
	const bool bCorner = HasWord(Name, "corner");
	// The glow comes from below unless the name says otherwise. For a corner this isn't used; its
	// source is always at the lower right.
	FVec Source{0, 1};
	if (HasWord(Name, "glow_y|in_y_r"))
		Source = {1, 0};
	else if (HasWord(Name, "in_l_y"))
		Source = {-1, 0};
	else if (HasWord(Name, "in_l_x"))
		Source = {0, -1};
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			const FVec Q{P.X / Half.X, P.Y / Half.Y};
			const float Left = bCorner ? 1 - (Q - FVec{1, 1}).Length() / 2 : (Q.Dot(Source) + 1) / 2;
			// Clamped before it is squared. The far corner has 1 - 1.41 = -0.41, which would turn
			// into a glow of 0.17.
			return Tint.Faded(std::clamp(Left, 0.f, 1.f) * std::clamp(Left, 0.f, 1.f));
		});
}

void Motif::Rays(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	// Round in a place of any shape; what doesn't fit fades out at its edge. A VIP's are quarters that stand around
	// him.
	const bool bQuarter = HasWord(Name, "vip_splendor");
	const FVec Middle = bQuarter ? FVec{-Half.X, Half.Y} : FVec{0, 0};
	const float Radius = std::max(Half.X, Half.Y) * (bQuarter ? 2 : 1);
	Pen.Each(
		[&](FVec P)
		{
			const FVec Q{(P.X - Middle.X) / Radius, (P.Y - Middle.Y) / Radius};
			const float Side = Half.X - std::fabs(P.X);
			// A quarter has its centre at the lower edge and must not fade there, so only the
			// distance from the upper one counts.
			const float Height = bQuarter ? P.Y + Half.Y : Half.Y - std::fabs(P.Y);
			const float Inside = std::min(Side, Height) / std::min(Half.X, Half.Y);
			const float Left = std::clamp(1 - Q.Length(), 0.f, 1.f) * std::clamp(Inside * 3, 0.f, 1.f);
			// Fourteen rays. The number has to be whole, or a break would show where atan2 jumps
			// from Pi to -Pi.
			const float Ray = 0.5f + 0.5f * std::sin(std::atan2(Q.Y, Q.X) * 14);
			return Tint.Lighter(0.5f * Left).Faded(Left * (0.25f + 0.6f * Ray * Ray) * 0.85f);
		});
}

/// The right half; turned, it is the left one.
void Motif::HalfHalo(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			// Full up to the middle, then fading: halfway to the right edge Right is 0.25 and 0.5
			// is left.
			const float Right = 0.5f * (1 - P.X / Half.X), Middle = 1 - std::fabs(P.Y / Half.Y);
			return Tint.Lighter(0.3f).Faded(std::clamp(2 * Right, 0.f, 1.f) * Middle);
		});
}

void Motif::Beam(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const float Lean = HasWord(Name, "angle") ? 0.45f : 0;
	Pen.Each(
		[&](FVec P)
		{
			const float Height = (P.Y / Half.Y + 1) / 2;
			// A leaning beam moves from 0.45 above to -0.45 below, while its half width grows from
			// 0.14 to 0.64.
			const float Off = std::fabs(P.X / Half.X - Lean * (1 - 2 * Height)) / (0.14f + 0.5f * Height);
			return Tint.Lighter(0.5f).Faded(0.75f * std::clamp(1 - Off, 0.f, 1.f) * (1 - Height));
		});
}

void Motif::Ribbon(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	// How deep the ends are notched: a fifth of the half width, but 0.5 at most.
	const float End = std::min(0.5f, Half.X * 0.2f);
	const auto Body = Polygon(
		{{-Half.X, -0.8f}, {Half.X, -0.8f}, {Half.X - End, 0}, {Half.X, 0.8f}, {-Half.X, 0.8f}, {-Half.X + End, 0}});
	Pen.Solid(Body, Tint, 0.15f);
	for (float Y : {-0.66f, 0.66f})
		Pen.Flat(Both(Body, Box({0, Y}, {Half.X, 0.04f})), Tint.Lighter(0.6f));
	// Asked first, as its words don't come from GetWords. A name that fits neither gives a plain
	// ribbon.
	if (HasWord(Name, "no_ads"))
		Pen.Text("NO ADS", {}, 0.6f, Half.X * 1.45f, Colour::White);
	else if (HasWord(Name, "best|popular|sale_tape|_x2$"))
		Caption(Pen, Colour::White, Name);
}

/// Across the upper left corner of something special.
void Motif::CornerRibbon(const FPen& Pen, FColour Tint, const std::string&)
{
	constexpr float Inner = 0.2f, Outer = 0.85f, Seam = 0.09f;
	const auto Body = Polygon({{-1, Inner}, {-1, Outer}, {Outer, -1}, {Inner, -1}});
	Pen.Solid(Body, Tint, 0.15f);
	for (const float Place : {Inner + Seam, Outer - Seam})
		Pen.Flat(Both(Body, Line({-1, Place}, {Place, -1}, 0.02f)), Tint.Lighter(0.6f));
	// The star sits on the diagonal, where X and Y are equal: (0.525 - 1) / 2 = -0.2375, halfway
	// between the two sides of the band.
	constexpr float Middle = ((Inner + Outer) / 2 - 1) / 2;
	Pen.Flat(Star({Middle, Middle}, 0.17f), Colour::Gold);
}

/// What has no drawing of its own: a plain plate with its name.
void Motif::Label(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	Pen.Flat(Box({}, Half, 0.12f), Colour::Charcoal.Mix(Tint, 0.2f).Faded(0.9f));
	Pen.Flat(Rim(Box({}, Half - FVec{0.03f, 0.03f}, 0.12f), 0.025f), Tint.Faded(0.8f));
	Pen.Text(GetWords(Name), {}, 0.42f, Half.X * 1.85f, Colour::White);
}

/// Only words, for signs and lettered pictures.
void Motif::Caption(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const std::string Words = GetWords(Name);
	// The black copy, slightly to the lower right, must come first to be the shadow.
	Pen.Text(Words, {0.04f, 0.05f}, Half.Y * 1.25f, Half.X * 1.9f, Colour::Black);
	Pen.Text(Words, {}, Half.Y * 1.25f, Half.X * 1.9f, Tint);
}

void Motif::GameLogo(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	Pen.Text("PUGNAR 2", {0.04f, 0.05f}, Half.Y * 1.7f, Half.X * 1.9f, Colour::Black);
	Pen.Text("PUGNAR 2", {}, Half.Y * 1.7f, Half.X * 1.9f, Tint);
}

void Motif::Palette(const FPen& Pen, FColour, const std::string& Name)
{
	const FVec Half = Pen.Half();
	// Red, green and blue are the same wave, shifted. A Turn of 1 gives 1, 0, 0, and a third more
	// gives 0, 1, 0. Turn must not be negative, as fmod would keep the sign; hence the 1 added to
	// the angle below.
	const auto Rainbow = [](float Turn)
	{
		const auto Wave = [&](float Shift)
		{ return std::clamp(std::fabs(std::fmod(Turn * 6 + Shift, 6.f) - 3) - 1, 0.f, 1.f); };
		return FColour{Wave(0), Wave(4), Wave(2), 1};
	};
	if (HasWord(Name, "brightness"))
		return Pen.Each([&](FVec P) { return Colour::Black.Mix(Colour::White, (P.X / Half.X + 1) / 2); });
	// Where the game looks for them.
	constexpr float Strongest = 0.9f;
	Pen.Each(
		[&](FVec P)
		{
			// Red at the right, then against the clock; white in the middle.
			return Rainbow(std::atan2(-P.Y, P.X) / (2 * Pi) + 1)
				.Mix({1, 1, 1, 1}, std::clamp(1 - P.Length() / Strongest, 0.f, 1.f))
				.Faded(P.Length() < Strongest ? 1 : 0);
		});
	Pen.Flat(Rim(Disc({}, Strongest), 0.05f), Colour::White);
}
