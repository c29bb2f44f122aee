#include "Motifs.h"

#include <numbers>

using namespace Shape;

namespace
{
constexpr float Pi = std::numbers::pi_v<float>;
}

void Motif::Padlock(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Either(Rim(Disc({0, -0.3f}, 0.4f), 0.1f), Rim(Box({0, 0}, {0.4f, 0.35f}), 0.1f)), Tint.Lighter(0.3f));
	Pen.Solid(Box({0, 0.36f}, {0.66f, 0.5f}, 0.1f), Tint);
	Pen.Flat(Either(Disc({0, 0.26f}, 0.12f), Line({0, 0.3f}, {0, 0.56f}, 0.05f)), Colour::Black);
}

void Motif::Check(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto Body = Either(Line({-0.7f, 0.05f}, {-0.2f, 0.55f}, 0.15f), Line({-0.2f, 0.55f}, {0.72f, -0.55f}, 0.15f));
	Pen.Flat(Rim(Body, 0.07f), Colour::Black.Faded(0.6f));
	Pen.Solid(Body, Tint, 0.12f);
}

void Motif::Cross(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto Body = Either(Line({-0.6f, -0.6f}, {0.6f, 0.6f}, 0.15f), Line({-0.6f, 0.6f}, {0.6f, -0.6f}, 0.15f));
	Pen.Flat(Rim(Body, 0.06f), Colour::Black.Faded(0.6f));
	Pen.Solid(Body, Tint, 0.12f);
}

void Motif::Plus(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({}, {0.92f, 0.92f}, 0.25f), Tint.Darker(0.1f));
	Pen.Flat(Either(Box({}, {0.6f, 0.15f}, 0.05f), Box({}, {0.15f, 0.6f}, 0.05f)), Colour::White);
}

void Motif::Arrow(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const float Turn = HasWord(Name, "left|back")					? Pi
		: HasWord(Name, "up|gray|white|menu_tutorial|^boost_arrow") ? -Pi / 2
		: HasWord(Name, "down|icon_kd")								? Pi / 2
																	: 0;
	const FPen Part = Pen.At({}, 1, Turn);
	const auto Body =
		Either(Polygon({{0, -0.78f}, {0.88f, 0}, {0, 0.78f}}, 0.04f), Box({-0.38f, 0}, {0.46f, 0.3f}, 0.05f));
	Part.Solid(Body, Tint, 0.15f);
	Part.Flat(Rim(Body, 0.03f), Tint.Lighter(0.4f));
}

/// Points down at something, or to the side to which somebody pulls.
void Motif::Triangle(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half() * 0.9f;
	if (HasWord(Name, "clinch"))
		return Pen.Solid(Polygon({{Half.X, -Half.Y}, {Half.X, Half.Y}, {-Half.X, 0}}), Tint, 0.1f);
	Pen.Solid(Polygon({{-Half.X, -Half.Y}, {Half.X, -Half.Y}, {0, Half.Y}}), Tint, 0.1f);
}

/// The slim arrows at the ends of lists.
void Motif::Chevron(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const bool Sideways = HasWord(Name, "_h|vertical");
	const FVec Tip = Sideways ? FVec{Half.X * 0.8f, 0} : FVec{0, Half.Y * 0.75f};
	const FVec A = Sideways ? FVec{-Half.X * 0.6f, -Half.Y * 0.9f} : FVec{-Half.X * 0.88f, -Half.Y * 0.6f};
	const FVec B = Sideways ? FVec{-Half.X * 0.6f, Half.Y * 0.9f} : FVec{Half.X * 0.88f, -Half.Y * 0.6f};
	Pen.Solid(Either(Line(A, Tip, 0.16f), Line(Tip, B, 0.16f)), Tint, 0.1f);
}

void Motif::Clock(const FPen& Pen, FColour Tint, const std::string& Name)
{
	if (HasWord(Name, "pointer|indicator"))
		return Pen.Solid(
			Polygon({{0, -Pen.Half().Y * 0.95f}, {0.5f, Pen.Half().Y * 0.9f}, {-0.5f, Pen.Half().Y * 0.9f}}),
			Colour::Red);
	Pen.Solid(Disc({}, 0.9f), Colour::Charcoal, 0.2f);
	Pen.Solid(Rim(Disc({}, 0.82f), 0.09f), Tint, 0.08f);
	Pen.Flat(Either(Line({}, {0, -0.52f}, 0.07f), Line({}, {0.36f, 0.16f}, 0.07f)), Colour::White);
}

void Motif::Camera(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({-0.18f, 0.05f}, {0.62f, 0.46f}, 0.1f), Tint);
	Pen.Solid(Polygon({{0.48f, 0}, {0.92f, -0.32f}, {0.92f, 0.42f}}, 0.03f), Tint);
	Pen.Solid(Disc({-0.2f, 0.05f}, 0.26f), Colour::Charcoal);
	Pen.Flat(Disc({-0.2f, 0.05f}, 0.12f), Colour::Red);
}

void Motif::Gear(const FPen& Pen, FColour Tint, const std::string&)
{
	auto Teeth = Polygon(StarPoints(8, 0.98f, 0.62f), 0.02f);
	Pen.Solid(Without(Either(Both(Teeth, Disc({}, 0.88f)), Disc({}, 0.66f)), Disc({}, 0.28f)), Tint, 0.15f);
}

void Motif::Podium(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({-0.58f, 0.5f}, {0.27f, 0.36f}, 0.03f), Tint.Darker(0.2f));
	Pen.Solid(Box({0, 0.28f}, {0.27f, 0.58f}, 0.03f), Tint);
	Pen.Solid(Box({0.58f, 0.6f}, {0.27f, 0.26f}, 0.03f), Tint.Darker(0.35f));
	Pen.Solid(Star({0, -0.6f}, 0.32f), Colour::Gold, 0.08f);
}

void Motif::People(const FPen& Pen, FColour Tint, const std::string&)
{
	for (const auto& [X, C] : {std::pair{0.4f, Tint.Darker(0.3f)}, std::pair{-0.28f, Tint}})
	{
		Pen.Solid(Both(Oval({X, 0.8f}, {0.52f, 0.72f}), Box({X, 0.4f}, {1, 0.42f})), C);
		Pen.Solid(Disc({X, -0.35f}, 0.34f), C);
	}
}

void Motif::Speaker(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(
		Polygon({{-0.8f, -0.28f}, {-0.45f, -0.28f}, {0, -0.7f}, {0, 0.7f}, {-0.45f, 0.28f}, {-0.8f, 0.28f}}, 0.03f),
		Tint);
	for (float R : {0.3f, 0.55f, 0.8f})
		Pen.Flat(Both(Rim(Disc({0.05f, 0}, R), 0.05f), Polygon({{0.05f, 0}, {1.2f, -0.9f}, {1.2f, 0.9f}})), Tint);
}

void Motif::Gamepad(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(
		Either(Box({}, {0.9f, 0.46f}, 0.4f), Either(Disc({-0.66f, 0.3f}, 0.3f), Disc({0.66f, 0.3f}, 0.3f))), Tint);
	Pen.Flat(Either(Box({-0.45f, -0.05f}, {0.24f, 0.07f}), Box({-0.45f, -0.05f}, {0.07f, 0.24f})), Colour::Black);
	Pen.Flat(Either(Disc({0.35f, 0.05f}, 0.1f), Disc({0.6f, -0.14f}, 0.1f)), Colour::Red);
}

void Motif::Shield(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto Body =
		Polygon({{0, -0.9f}, {0.72f, -0.62f}, {0.66f, 0.2f}, {0, 0.92f}, {-0.66f, 0.2f}, {-0.72f, -0.62f}}, 0.04f);
	Pen.Solid(Body, Tint);
	Pen.Flat(Rim(Body, 0.05f), Tint.Darker(0.45f));
	Pen.Flat(Both(Body, Box({0.5f, 0}, {0.5f, 1})), Colour::Black.Faded(0.15f));
}

void Motif::Dot(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Disc({}, 0.82f), Tint, 0.4f);
	Pen.Flat(Rim(Disc({}, 0.84f), 0.09f), Tint.Lighter(0.5f));
}

/// What is left out.
void Motif::Dots(const FPen& Pen, FColour Tint, const std::string& Name)
{
	for (float X : {-2.f, 0.f, 2.f})
		Dot(Pen.At({X, 0}, 1), Tint, Name);
}

/// The thumb of a slider.
void Motif::Knob(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({}, Pen.Half() - FVec{0.1f, 0.1f}, 0.35f), Tint, 0.3f);
	for (float Y : {-0.3f, 0.f, 0.3f})
		Pen.Flat(Line({-0.4f, Y}, {0.4f, Y}, 0.05f), Tint.Darker(0.5f));
}

void Motif::Brand(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FColour Tile = HasWord(Name, "google") ? Colour::Green : HasWord(Name, "discord") ? Colour::Purple : Tint;
	const bool Light = Tile.R + Tile.G + Tile.B > 2.4f;
	Pen.Solid(Box({}, {0.9f, 0.9f}, 0.25f), Tile);
	const char* Letter = HasWord(Name, "google") ? "G"
		: HasWord(Name, "apple")				 ? "A"
		: HasWord(Name, "discord")				 ? "D"
		: HasWord(Name, "info")					 ? "i"
												 : "f";
	Pen.Text(Letter, {}, 1.35f, 1.6f, Light ? Colour::Charcoal : Colour::White);
}

void Motif::TaskList(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const bool Done = HasWord(Name, "complete|done|all") && !HasWord(Name, "incomplete");
	Pen.Solid(Box({0, 0.08f}, {0.66f, 0.82f}, 0.08f), FColour::Hex(0xe9e2cf), 0.08f);
	Pen.Solid(Box({0, -0.76f}, {0.3f, 0.13f}, 0.05f), Tint);
	for (float Y : {-0.38f, 0.02f, 0.42f})
	{
		Pen.Flat(Line({-0.1f, Y}, {0.46f, Y}, 0.05f), Colour::Charcoal.Faded(0.8f));
		Pen.Flat(Disc({-0.38f, Y}, 0.11f), Done || Y < 0 ? Colour::Green : Colour::Steel);
	}
	if (Done)
		Check(Pen.At({0.4f, 0.5f}, 0.5f), Colour::Green, Name);
}

/// Where a download arrives.
void Motif::Tray(const FPen& Pen, FColour Tint, const std::string&)
{
	const auto Walls = Either(Line({-0.8f, 0.15f}, {-0.8f, 0.75f}, 0.1f), Line({0.8f, 0.15f}, {0.8f, 0.75f}, 0.1f));
	Pen.Flat(Either(Walls, Line({-0.8f, 0.75f}, {0.8f, 0.75f}, 0.1f)), Tint);
}

/// A paper with a name below it, and a seal.
void Motif::Contract(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Box({}, {0.7f, 0.92f}, 0.08f), FColour::Hex(0xe9e2cf), 0.08f);
	for (float Y : {-0.6f, -0.34f, -0.08f})
		Pen.Flat(Line({-0.46f, Y}, {0.46f, Y}, 0.045f), Colour::Charcoal.Faded(0.7f));
	const FVec Signed[] = {{-0.48f, 0.6f}, {-0.34f, 0.36f}, {-0.26f, 0.62f}, {-0.12f, 0.42f}, {0.02f, 0.6f}};
	for (int I = 0; I < 4; ++I)
		Pen.Flat(Line(Signed[I], Signed[I + 1], 0.04f), Colour::Blue.Darker(0.3f));
	Pen.Solid(Polygon(StarPoints(10, 0.32f, 0.26f, {0.4f, 0.5f})), Tint, 0.1f);
}

/// Takes some percent off, and is torn at a row of holes.
void Motif::Coupon(const FPen& Pen, FColour Tint, const std::string&)
{
	const float Half = std::min(Pen.Half().X, 1.3f) - 0.06f, Tear = Half * 0.5f;
	const auto Notches = Either(Disc({Tear, -0.64f}, 0.14f), Disc({Tear, 0.64f}, 0.14f));
	Pen.Solid(Without(Box({}, {Half, 0.64f}, 0.08f), Notches), Tint, 0.08f);
	for (const float Y : {-0.3f, 0.0f, 0.3f})
		Pen.Flat(Disc({Tear, Y}, 0.05f), Colour::White);
	Pen.Text("%", {(Tear - Half) * 0.5f, 0}, 0.9f, Half, Colour::White);
}

void Motif::Keyboard(const FPen& Pen, FColour Tint, const std::string&)
{
	const float Half = std::min(Pen.Half().X, 1.55f) - 0.04f;
	constexpr int Rows = 3, Keys = 10;
	const float Step = 2 * (Half - 0.12f) / Keys;
	Pen.Solid(Box({}, {Half, 0.8f}, 0.1f), Colour::Charcoal, 0.08f);
	const auto Key = [&](FVec Centre, float Width) { Pen.Solid(Box(Centre, {Width, 0.13f}, 0.04f), Tint, 0.05f); };
	for (int Row = 0; Row < Rows; ++Row)
		for (int I = 0; I < Keys - Row; ++I)
			Key({(I - (Keys - 1 - Row) * 0.5f) * Step, -0.52f + Row * 0.34f}, Step * 0.42f);
	Key({0, 0.52f}, Step * 2.5f);
}

void Motif::Alert(const FPen& Pen, FColour, const std::string&)
{
	// A tall place is for the mark alone.
	if (const float Tall = Pen.Half().Y; Tall > 1.3f)
	{
		const auto Mark = Either(
			Polygon({{-0.5f, -Tall * 0.85f}, {0.5f, -Tall * 0.85f}, {0.24f, Tall * 0.3f}, {-0.24f, Tall * 0.3f}}, 0.1f),
			Disc({0, Tall * 0.66f}, 0.42f));
		Pen.Solid(Mark, Colour::Red, 0.25f);
		return Pen.Flat(Rim(Mark, 0.08f), Colour::White);
	}
	Pen.Solid(Disc({}, 0.9f), Colour::Red);
	Pen.Flat(Rim(Disc({}, 0.86f), 0.07f), Colour::White);
	Pen.Flat(Either(Line({0, -0.45f}, {0, 0.08f}, 0.11f), Disc({0, 0.42f}, 0.12f)), Colour::White);
}

void Motif::Film(const FPen& Pen, FColour Tint, const std::string&)
{
	const FVec Half = Pen.Half();
	const auto Body = Box({}, Half - FVec{0.08f, 0.08f}, 0.06f);
	Pen.Solid(Body, Tint.Darker(0.5f));
	for (float Y = -Half.Y + 0.25f; Y < Half.Y - 0.1f; Y += 0.36f)
		for (float Side : {-1.f, 1.f})
			Pen.Flat(Box({Side * (Half.X - 0.24f), Y}, {0.08f, 0.09f}, 0.02f), Tint.Lighter(0.4f));
	Pen.Solid(Box({}, {Half.X - 0.42f, Half.Y * 0.62f}, 0.03f), Tint);
}

void Motif::Finger(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Line({-0.1f, -0.75f}, {-0.1f, 0.2f}, 0.16f), Tint);
	for (int I = 0; I < 3; ++I)
		Pen.Solid(Line({0.16f + I * 0.22f, -0.05f + I * 0.08f}, {0.12f + I * 0.2f, 0.4f}, 0.14f), Tint);
	Pen.Solid(Line({-0.55f, 0.05f}, {-0.2f, 0.45f}, 0.14f), Tint);
	Pen.Solid(Box({0.16f, 0.56f}, {0.44f, 0.3f}, 0.2f), Tint);
}

/// A fist from the side, with a sleeve.
void Motif::ThumbUp(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Line({-0.08f, -0.08f}, {0.14f, -0.7f}, 0.17f), Tint);
	Pen.Solid(Box({-0.02f, 0.28f}, {0.36f, 0.46f}, 0.16f), Tint);
	for (int I = 0; I < 4; ++I)
		Pen.Solid(Line({0.1f, -0.06f + I * 0.23f}, {0.54f - I * 0.05f, -0.06f + I * 0.23f}, 0.115f), Tint);
	Pen.Solid(Box({-0.62f, 0.3f}, {0.2f, 0.5f}, 0.06f), Colour::Red);
}

void Motif::Cart(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Flat(
		Either(Line({-0.9f, -0.62f}, {-0.62f, -0.62f}, 0.07f), Line({-0.62f, -0.62f}, {-0.36f, 0.4f}, 0.07f)), Tint);
	Pen.Solid(Polygon({{-0.5f, -0.42f}, {0.85f, -0.42f}, {0.62f, 0.22f}, {-0.36f, 0.22f}}, 0.04f), Tint);
	Pen.Flat(Line({-0.36f, 0.4f}, {0.66f, 0.4f}, 0.06f), Tint);
	Pen.Solid(Either(Disc({-0.2f, 0.68f}, 0.15f), Disc({0.52f, 0.68f}, 0.15f)), Tint);
}

void Motif::House(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Polygon({{0, -0.85f}, {0.9f, 0}, {-0.9f, 0}}, 0.03f), Tint);
	Pen.Solid(Without(Box({0, 0.4f}, {0.62f, 0.44f}), Box({0, 0.56f}, {0.17f, 0.3f})), Tint.Darker(0.12f));
}

void Motif::Pause(const FPen& Pen, FColour Tint, const std::string&)
{
	for (float Side : {-1.f, 1.f})
		Pen.Solid(Box({Side * 0.42f, 0}, {0.24f, 0.85f}, 0.06f), Tint);
}

void Motif::Reload(const FPen& Pen, FColour Tint, const std::string&)
{
	Pen.Solid(Without(Rim(Disc({}, 0.62f), 0.12f), Polygon({{0, 0}, {1.2f, -0.9f}, {1.2f, 0.05f}})), Tint, 0.1f);
	Pen.Solid(Polygon({{0.28f, -0.28f}, {0.96f, -0.36f}, {0.74f, 0.3f}}, 0.03f), Tint);
}

void Motif::Spinner(const FPen& Pen, FColour Tint, const std::string&)
{
	for (int I = 0; I < 12; ++I)
		Pen.At({}, 1, I * Pi / 6).Flat(Line({0, -0.85f}, {0, -0.5f}, 0.08f), Tint.Faded(0.15f + I * 0.07f));
}

void Motif::Eye(const FPen& Pen, FColour Tint, const std::string& Name)
{
	if (HasWord(Name, "middle"))
	{
		Pen.Flat(Disc({}, 0.85f), Colour::Black);
		return Pen.Flat(Disc({-0.25f, -0.3f}, 0.22f), Colour::White);
	}
	Pen.Solid(Disc({}, 0.95f), Colour::White);
	Pen.Solid(Disc({}, 0.62f), Tint, 0.3f);
}

void Motif::Face(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FColour Faint = Tint.Faded(0.35f), Strong = Colour::Red.Lighter(0.2f);
	const auto Ink = [&](const char* Words) { return HasWord(Name, Words) ? Strong : Faint; };
	Pen.Flat(Rim(Oval({}, {0.66f, 0.88f}), 0.06f), Ink("head"));
	Pen.Flat(Both(Rim(Oval({}, {0.66f, 0.88f}), 0.07f), Box({0, 0.7f}, {1, 0.4f})), Ink("jaw|head"));
	for (float Side : {-1.f, 1.f})
	{
		Pen.Flat(Oval({Side * 0.27f, -0.15f}, {0.15f, 0.08f}), Ink("eyes"));
		Pen.Flat(Rim(Oval({Side * 0.74f, 0}, {0.1f, 0.2f}), 0.05f), Ink("ear"));
	}
	Pen.Flat(Either(Line({0, -0.05f}, {0.1f, 0.25f}, 0.05f), Line({0.1f, 0.25f}, {-0.05f, 0.27f}, 0.05f)), Ink("nose"));
	Pen.Flat(Line({-0.22f, 0.52f}, {0.22f, 0.52f}, 0.06f), Ink("mouth"));
}

void Motif::Hair(const FPen& Pen, FColour Tint, const std::string& Name)
{
	Pen.Flat(Rim(Oval({}, {0.62f, 0.85f}), 0.05f), Tint.Faded(0.45f));
	if (HasWord(Name, "mustache"))
		return Pen.Solid(
			Either(Line({0, 0.26f}, {-0.4f, 0.4f}, 0.13f), Line({0, 0.26f}, {0.4f, 0.4f}, 0.13f)), Colour::Leather);
	if (HasWord(Name, "beard"))
		return Pen.Solid(
			Without(Both(Oval({}, {0.66f, 0.9f}), Box({0, 0.6f}, {1, 0.5f})), Oval({0, 0.3f}, {0.26f, 0.16f})),
			Colour::Leather);
	Pen.Solid(Both(Oval({0, -0.1f}, {0.7f, 0.88f}), Box({0, -0.75f}, {1, 0.4f})), Colour::Leather);
}

/// On the chest, between the shoulder blades or on an arm.
void Motif::Tattoo(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FColour Skin = FColour::Hex(0xd59c73);
	if (HasWord(Name, "arm|side"))
	{
		Pen.Solid(Line({0, -0.6f}, {0, 0.6f}, 0.34f), Skin, 0.3f);
		for (const float Y : {-0.4f, 0.0f, 0.4f})
			Pen.Flat(Rim(Star({0, Y}, 0.26f, 4, 0.3f), 0.035f), Tint.Darker(0.7f));
		return;
	}
	Pen.Solid(Polygon({{-0.5f, -0.8f}, {0.5f, -0.8f}, {0.62f, 0}, {0.4f, 0.85f}, {-0.4f, 0.85f}, {-0.62f, 0}}, 0.1f),
		Skin, 0.3f);
	if (HasWord(Name, "back_reward"))
		Pen.Flat(Either(Line({-0.42f, -0.55f}, {-0.24f, 0.1f}, 0.04f), Line({0.42f, -0.55f}, {0.24f, 0.1f}, 0.04f)),
			Skin.Darker(0.4f));
	for (int I = 0; I < 3; ++I)
		Pen.Flat(Rim(Star({0, 0}, 0.62f - I * 0.18f, 4, 0.3f), 0.035f), Tint.Darker(0.7f));
}
