#include "Motifs.h"

using namespace Shape;

namespace
{
/// From dusk above to the city's light at the horizon.
void Sky(const FPen& Pen, FColour Above, FColour Below)
{
	const FVec Half = Pen.Half();
	Pen.Each([&](FVec P) { return Above.Mix(Below, std::clamp((P.Y + Half.Y) / (1.5f * Half.Y), 0.f, 1.f)); });
}

void Airport(const FPen& Pen)
{
	Sky(Pen, FColour::Hex(0x0d1730), FColour::Hex(0xc86a3c));
	const FColour Ground = FColour::Hex(0x1a2030);
	Pen.Flat(Box({0, 0.95f}, {2, 0.4f}), Ground);
	// The tower
	Pen.Flat(Polygon({{-0.72f, 0.6f}, {-0.66f, -0.3f}, {-0.5f, -0.3f}, {-0.44f, 0.6f}}), Ground.Lighter(0.08f));
	Pen.Flat(Polygon({{-0.8f, -0.52f}, {-0.36f, -0.52f}, {-0.44f, -0.28f}, {-0.72f, -0.28f}}), Ground.Lighter(0.16f));
	Pen.Flat(Box({-0.58f, -0.42f}, {0.16f, 0.05f}), Colour::Gold);
	Pen.Flat(Line({-0.58f, -0.52f}, {-0.58f, -0.72f}, 0.012f), Ground.Lighter(0.16f));
	Pen.Glow(Disc({-0.58f, -0.74f}, 0.02f), Colour::Red, 0.12f);
	// An airliner that has just left the ground
	const FPen Plane = Pen.At({0.3f, -0.1f}, 0.5f, -0.3f);
	const FColour Metal = FColour::Hex(0xdfe6f2);
	Plane.Flat(Polygon({{-0.95f, -0.06f}, {-1.15f, -0.5f}, {-0.92f, -0.5f}, {-0.6f, -0.06f}}), Colour::Red);
	Plane.Solid(Oval({0, 0}, {1.1f, 0.16f}), Metal);
	Plane.Flat(Polygon({{0.2f, 0.02f}, {-0.3f, 0.5f}, {-0.5f, 0.5f}, {-0.2f, 0.02f}}), Metal.Darker(0.35f));
	for (int Window = 0; Window < 8; ++Window)
		Plane.Flat(Disc({-0.55f + 0.16f * Window, -0.04f}, 0.028f), Colour::Navy);
	// The runway's lamps come towards us.
	for (int Lamp = 0; Lamp < 5; ++Lamp)
		for (float Side : {-1.f, 1.f})
			Pen.Glow(Disc({Side * (0.12f + 0.17f * Lamp), 0.6f + 0.08f * Lamp}, 0.008f + 0.004f * Lamp), Colour::Gold,
				0.04f + 0.012f * Lamp);
}

void Chinatown(const FPen& Pen)
{
	Sky(Pen, FColour::Hex(0x1a0c1e), FColour::Hex(0x9c2a30));
	// A gate of three roofs
	const FColour Wood = FColour::Hex(0x5a1420), Roof = FColour::Hex(0x1d4a3e);
	for (float X : {-0.62f, -0.28f, 0.28f, 0.62f})
		Pen.Solid(Box({X, 0.5f}, {0.045f, 0.52f}), Wood);
	Pen.Solid(Box({0, 0.1f}, {0.7f, 0.09f}), Wood.Lighter(0.1f));
	const auto PaintRoof = [&](FVec Centre, float Width)
	{
		const FPen Part = Pen.At(Centre, Width);
		Part.Flat(Polygon({{-1.1f, 0.06f}, {-0.8f, 0.02f}, {-0.55f, -0.3f}, {0.55f, -0.3f}, {0.8f, 0.02f},
					  {1.1f, 0.06f}, {0.85f, 0.16f}, {-0.85f, 0.16f}}),
			Roof);
		Part.Flat(Line({-0.85f, 0.15f}, {0.85f, 0.15f}, 0.025f), Colour::Gold);
	};
	PaintRoof({-0.6f, 0.0f}, 0.34f);
	PaintRoof({0.6f, 0.0f}, 0.34f);
	Pen.Solid(Box({0, -0.2f}, {0.3f, 0.14f}), Wood);
	PaintRoof({0, -0.36f}, 0.5f);
	// Lanterns over the street
	for (const FVec Place : {FVec{-0.45f, 0.4f}, {0.0f, 0.36f}, {0.45f, 0.4f}, {-0.72f, -0.5f}, {0.72f, -0.5f}})
	{
		const FPen Lantern = Pen.At(Place, 0.13f);
		Pen.Glow(Disc(Place, 0.06f), Colour::Orange.Faded(0.6f), 0.3f);
		Lantern.Flat(Line({0, -1.5f}, {0, -0.7f}, 0.05f), Colour::Gold);
		Lantern.Solid(Oval({}, {1, 0.8f}), Colour::Red.Lighter(0.1f));
		Lantern.Flat(Box({0, -0.78f}, {0.4f, 0.1f}), Colour::Gold);
		Lantern.Flat(Box({0, 0.78f}, {0.4f, 0.1f}), Colour::Gold);
	}
}

void Stadium(const FPen& Pen)
{
	Sky(Pen, FColour::Hex(0x0b1430), FColour::Hex(0x3a5fa8));
	const FVec Foot{0, 0.5f};
	const auto Dome = Both(Oval(Foot, {0.86f, 0.8f}), Box({0, -0.5f}, {2, 1}));
	Pen.Glow(Dome, Colour::Cyan.Faded(0.35f), 0.4f);
	Pen.Solid(Dome, FColour::Hex(0xb9c6de));
	for (float Rib : {0.05f, 0.35f, 0.65f})
		Pen.Flat(Both(Dome, Rim(Oval(Foot, {0.86f * Rib + 0.02f, 0.8f}), 0.012f)), FColour::Hex(0x5a6a8c));
	for (float Height : {0.3f, 0.55f})
		Pen.Flat(Both(Dome, Box({0, Foot.Y - 0.8f * Height}, {2, 0.01f})), FColour::Hex(0x5a6a8c));
	Pen.Solid(Box({0, 0.62f}, {0.9f, 0.13f}), FColour::Hex(0x26365c));
	for (int Gate = -4; Gate <= 4; ++Gate)
		Pen.Glow(Box({0.19f * Gate, 0.63f}, {0.05f, 0.05f}), Colour::Gold, 0.03f);
	Pen.Flat(Box({0, 0.95f}, {2, 0.2f}), FColour::Hex(0x101829));
	for (float Side : {-1.f, 1.f})
	{
		Pen.Flat(Line({Side * 0.78f, 0.75f}, {Side * 0.78f, -0.5f}, 0.016f), FColour::Hex(0x101829));
		Pen.Glow(Box({Side * 0.78f, -0.56f}, {0.08f, 0.04f}), Colour::White, 0.1f);
	}
}
}

/// Where a fight can take place, seen from outside.
void Motif::Place(const FPen& Pen, FColour Tint, const std::string& Name)
{
	if (HasWord(Name, "airport"))
		Airport(Pen);
	else if (HasWord(Name, "chinatown"))
		Chinatown(Pen);
	else
		Stadium(Pen);
	Frame(Pen, Tint, Name);
}
