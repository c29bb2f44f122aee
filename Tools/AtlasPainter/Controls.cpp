#include "Motifs.h"

#include <numbers>

using namespace Shape;

namespace
{
constexpr float Pi = std::numbers::pi_v<float>;

/// What becomes stronger: a hand, or a way to punch.
void PunchIcon(const FPen& Pen, FColour Tint, const std::string& Name)
{
	if (HasWord(Name, "righty|lefty"))
	{
		const bool Left = HasWord(Name, "lefty");
		Pen.Text(Left ? "L" : "R", {Left ? -0.85f : 0.85f, -0.1f}, 1.1f, 1, Colour::Gold);
		return Motif::Glove(Pen.At({Left ? 0.45f : -0.45f, 0}, 0.85f), Tint, Name);
	}
	Motif::Glove(Pen.At({-0.5f, 0}, 0.85f), Tint, Name);
	const FPen Gesture = Pen.At({0.75f, 0}, 0.6f);
	if (HasWord(Name, "_j_"))
		return Motif::Dot(Gesture, Colour::Gold, Name);
	Motif::Arrow(Gesture, Colour::Gold, HasWord(Name, "_u_") ? "up" : HasWord(Name, "_b_") ? "down" : "left");
}

void SeenStars(const FPen& Pen, FColour Tint, const std::string& Name)
{
	for (float Side : {-1.f, 0.f, 1.f})
		Motif::Stars(Pen.At({Side * 0.8f, std::fabs(Side) * 0.5f - 0.3f}, 0.5f), Tint, Name);
}

void BrokenShield(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Motif::Shield(Pen, Tint, Name);
	Pen.Flat(Either(Line({0.1f, -1}, {-0.2f, -0.3f}, 0.09f),
				 Either(Line({-0.2f, -0.3f}, {0.2f, 0.1f}, 0.09f), Line({0.2f, 0.1f}, {-0.1f, 1}, 0.09f))),
		Colour::Red);
}
}

void Motif::Stick(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Disc({}, 0.92f), Colour::Charcoal.Lighter(0.12f).Faded(0.92f), 0.35f);
	Pen.Flat(Rim(Disc({}, 0.9f), 0.04f), Tint.Lighter(0.2f));
	for (int I = 0; I < 4; ++I)
		Pen.At({}, 1, I * Pi / 2)
			.Flat(Polygon({{0, -0.74f}, {0.14f, -0.54f}, {-0.14f, -0.54f}}), Colour::White.Faded(0.85f));
}

void Motif::Ring(const FPen& Pen, FColour Tint, const std::string& Name)
{
	if (HasWord(Name, "background"))
		return Pen.Flat(Disc({}, 0.97f), Colour::Black.Faded(0.42f));
	if (HasWord(Name, "infinit|unlimited"))
		return Pen.Solid(
			Either(Rim(Disc({-0.48f, 0}, 0.42f), 0.13f), Rim(Disc({0.48f, 0}, 0.42f), 0.13f)), Tint, 0.12f);
	Pen.Glow(Rim(Disc({}, 0.88f), 0.01f), Tint.Faded(0.5f), 0.12f);
	Pen.Solid(Rim(Disc({}, 0.88f), 0.05f), Tint, 0.05f);
}

void Motif::BlockFrame(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const auto Body = Box({}, Half - FVec{0.06f, 0.06f}, 0.9f);
	if (!HasWord(Name, "indicators"))
		Pen.Flat(Body, Colour::Black.Faded(0.42f));
	Pen.Flat(Rim(Body, 0.035f), Tint.Faded(0.9f));
	// It can't be moved to the sides.
	if (HasWord(Name, "only_frame"))
		return;
	for (float Side : {-1.f, 1.f})
		Pen.Flat(Polygon({{Side * (Half.X - 0.16f), 0}, {Side * (Half.X - 0.36f), -0.18f},
					 {Side * (Half.X - 0.36f), 0.18f}}),
			Colour::White.Faded(0.85f));
}

void Motif::ControlButton(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Pen.Solid(Disc({}, 0.92f), Tint.Mix(Colour::Black, 0.25f), 0.3f);
	Pen.Flat(Rim(Disc({}, 0.88f), 0.045f), Colour::White);
	const FPen Inner = Pen.At({}, 0.56f);
	if (HasWord(Name, "block"))
		return Shield(Inner, Colour::White, Name);
	if (HasWord(Name, "clinch"))
		return People(Inner, Colour::White, Name);
	if (HasWord(Name, "haymakers"))
		return Flame(Inner, Colour::Orange, Name);
	if (HasWord(Name, "special"))
		return Stars(Inner, Colour::Gold, Name);
	// The button for focus goes by the name of boosts.
	if (HasWord(Name, "boost|focus"))
		return Target(Inner, Colour::White, Name);
	// Someone who leans away
	const FPen Leaning = Inner.At({0.15f, 0.1f}, 0.95f, 0.5f);
	Leaning.Solid(Disc({0, -0.52f}, 0.33f), Colour::White);
	Leaning.Solid(Both(Oval({0, 0.75f}, {0.6f, 0.88f}), Box({0, 0.3f}, {1, 0.46f})), Colour::White);
	for (float Y : {-0.5f, -0.1f, 0.3f})
		Inner.Flat(Line({-1.1f, Y}, {-0.62f - Y * 0.3f, Y}, 0.06f), Colour::White.Faded(0.7f));
}

/// A third of the ring around a special move. The menus stretch each to its place, which starts so far from the middle.
void Motif::LevelMark(const FPen& Pen, FColour Tint, const std::string& Name)
{
	constexpr float Radius = 116, Thick = 11, Gap = 4, Third = 120;
	struct FPlace
	{
		FVec Corner, Size;
		float Start;
	};
	const FPlace Place = HasWord(Name, "gold") ? FPlace{{-135, -152}, {155, 212}, 150}
		: HasWord(Name, "basic_2")			   ? FPlace{{-118, 58}, {225, 75}, 30}
											   : FPlace{{1, -127}, {130, 206}, -90};
	const FVec Half = Pen.Half();
	Pen.Each(
		[&](FVec P)
		{
			const FVec Point{Place.Corner.X + (P.X / Half.X + 1) * 0.5f * Place.Size.X,
				Place.Corner.Y + (P.Y / Half.Y + 1) * 0.5f * Place.Size.Y};
			float Degrees = std::atan2(Point.Y, Point.X) * 180 / std::numbers::pi_v<float> - Place.Start;
			if (Degrees < -Third)
				Degrees += 360;
			const float Across = Thick - std::fabs(Point.Length() - Radius);
			const float Along = (Third / 2 - Gap - std::fabs(Degrees - Third / 2)) * Radius * 0.0175f;
			return Tint.Faded(std::clamp(std::min(Across, Along) / 1.5f, 0.f, 1.f));
		});
}

void Motif::BoostIcon(const FPen& Pen, FColour Tint, const std::string& Name)
{
	struct FBoost
	{
		const char* Words;
		FMotif Draw;
		FColour Back, Front;
	};
	const FBoost Boosts[] = {
		{"energy_drink", Can, Colour::Blue, Colour::Cyan},
		// Special moves
		{"move_minigun", Glove, Colour::Purple, Colour::Gold},
		{"move_berserk", Flame, Colour::Purple, Colour::Red},
		{"move_stoner", Dumbbell, Colour::Purple, Colour::Silver},
		{"move_lighting", Bolt, Colour::Purple, Colour::Cyan},
		{"move_stamina_eater", Lungs, Colour::Purple, Colour::Orange},
		{"move_corner_evader", Reload, Colour::Purple, Colour::Green},
		{"move_boost_crasher", Cross, Colour::Purple, Colour::Red},
		{"move_clinch", People, Colour::Purple, Colour::White},
		{"vampirism", Bat, Colour::Red, Colour::Black},
		{"new_boost_1$", Heart, Colour::White, Colour::Red},
		{"health", Plus, Colour::White, Colour::Red},
		{"consciou", Eye, Colour::Blue, Colour::Blue},
		{"firestarter", Flame, Colour::Red, Colour::Gold},
		{"focus_time", Clock, Colour::Orange, Colour::White},
		{"focus", Target, Colour::Orange, Colour::White},
		{"need_to_run|stamina", Lungs, Colour::Orange, Colour::Gold},
		{"adrenaline", Bolt, Colour::Orange, Colour::Gold},
		{"stun", SeenStars, Colour::Purple, Colour::Gold},
		{"special_dmg", Flame, Colour::Purple, Colour::Gold},
		{"special", Stars, Colour::Purple, Colour::Gold},
		{"wallbreaker", BrokenShield, Colour::Steel, Colour::White},
		{"body_dodge|corner", Shield, Colour::Steel, Colour::White},
		{"clinch", People, Colour::Bronze, Colour::White},
		{"xp", Stars, Colour::Blue, Colour::White},
		{"speed", Shoe, Colour::Blue, Colour::White},
		{"lighting", Bolt, Colour::Blue, Colour::White},
		{"coin", Coins, Colour::Green, Colour::Gold},
		{"timer|time", Clock, Colour::Blue, Colour::White},
		{"condition", Heart, Colour::Green, Colour::White},
		{"discount", Gift, Colour::Green, Colour::White},
		{"perk_x", Plus, Colour::Steel, Colour::White},
		{"_up_icon|righty|lefty", PunchIcon, Colour::Red, Colour::White},
		{"", Glove, Colour::Red, Colour::White},
	};
	for (const FBoost& Boost : Boosts)
		if (!*Boost.Words || HasWord(Name, Boost.Words))
		{
			Pen.Solid(Polygon(StarPoints(4, 0.98f, 0.93f * 0.72f), 0.02f), Boost.Back.Darker(0.25f), 0.3f);
			Pen.Flat(Rim(Polygon(StarPoints(4, 0.9f, 0.9f * 0.7f)), 0.035f), Tint);
			return Boost.Draw(Pen.At({}, 0.5f), Boost.Front, Name);
		}
}

void Motif::MoveTile(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	Panel(Pen, Tint, Name);
	const float Side = HasWord(Name, "left") ? -1 : 1;
	const FPen Part = Pen.At({-Side * Half.X * 0.4f, -0.12f}, 0.62f);
	if (HasWord(Name, "sidestep|dash"))
		Shoe(Part, Tint, Name);
	else if (HasWord(Name, "block"))
		Shield(Part, Colour::Silver, Name);
	else
		Glove(Part, Tint, Name);
	// What the finger does: a tap, or a way. A hook goes inwards.
	const float Inwards = Name.ends_with("_inwards") ? Side * (HasWord(Name, "body") ? 0.6f : -0.6f) : 0;
	const FPen Gesture = Pen.At({Side * Half.X * 0.42f, -0.12f}, 0.5f, Inwards);
	if (HasWord(Name, "jab"))
		Dot(Gesture, Colour::Gold, Name);
	else if (HasWord(Name, "uppercut|forward"))
		Arrow(Gesture, Colour::Gold, "up");
	else if (HasWord(Name, "body|dash_back"))
		Arrow(Gesture, Colour::Gold, "down");
	else
		Arrow(Gesture, Colour::Gold, (Side < 0) == HasWord(Name, "hook") ? "right" : "left");
	// In the list of moves, their names stand beside them.
	if (Name.ends_with("_ml"))
		return;
	std::string Move = Name.substr(Name.find('_') + 1);
	for (const char* End : {"_classic", "_inwards"})
		if (Move.ends_with(End))
			Move.resize(Move.rfind('_'));
	Pen.Text(GetWords(Move), {0, 0.76f}, 0.34f, Half.X * 1.8f, Colour::White.Faded(0.9f));
}
