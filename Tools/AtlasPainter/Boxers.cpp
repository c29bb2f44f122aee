#include "Motifs.h"

#include <numbers>

namespace
{
enum class EHead
{
	Hair,
	Bald,
	Hat,
	Horns,
	Antlers,
	Wig,
	Feathers,
	Skull,
	Hood,
	Flames,
	Crown
};

struct FLook
{
	const char* Names;
	uint32_t Skin, Hair, Gear;
	EHead Head = EHead::Hair;
};

constexpr FLook Looks[] = {
	{"golem", 0x8b8f96, 0x5d626b, 0x4f7a3a, EHead::Bald},
	{"metal", 0xb9c4d2, 0x6d7b8c, 0x2f7fe0, EHead::Bald},
	{"iceberg", 0xa6dcf2, 0xe9fbff, 0x3aa4dc, EHead::Wig},
	{"djinn", 0x4b86d8, 0x162a55, 0xf2b632, EHead::Bald},
	{"husk", 0x86a35c, 0x4b5a2c, 0x7a4426, EHead::Hair},
	{"skeleton|sceleton|deathshroud", 0xe9e4d3, 0xe9e4d3, 0x3b3f4c, EHead::Skull},
	{"clown", 0xf6ece2, 0xf04a2a, 0x8646c8, EHead::Wig},
	{"santa", 0xe7b48f, 0xd8232f, 0xd8232f, EHead::Hat},
	{"rudolph", 0xa8713f, 0x5a3a1d, 0xd8232f, EHead::Antlers},
	{"caveman", 0xb98057, 0x3a2414, 0xb07b3a, EHead::Wig},
	{"chief", 0xb1693f, 0x1c1410, 0xf07d22, EHead::Feathers},
	{"devil|d_evil", 0xc5352b, 0x2a0a0a, 0x16181f, EHead::Horns},
	{"scorch", 0xd27b45, 0xffb020, 0xf04a1a, EHead::Flames},
	{"butcher", 0xe0a683, 0x7a1c1c, 0xb3242c, EHead::Bald},
	{"lord", 0xd9a27c, 0xf2b632, 0x6b3fb0, EHead::Crown},
	{"godslayer", 0x8c5a3c, 0xd9dfe8, 0xf2b632, EHead::Hood},
	{"soulguardian", 0x7fb6b0, 0x1d4a52, 0x36c2a4, EHead::Hood},
	{"masaru", 0xe2b38c, 0x14141a, 0xe8e8ee, EHead::Hair},
	{"marlo", 0x6b432c, 0x120d0a, 0x3fb65a, EHead::Hair},
	{"jax", 0x7d4f33, 0x161210, 0x2f7fe0, EHead::Bald},
	{"kostrov", 0xedc3a4, 0xcaa66a, 0xb3242c, EHead::Hair},
	{"elloco", 0xb57a50, 0x3fb65a, 0xf07d22, EHead::Wig},
	{"irish|luckyset|tollander", 0xf1c9ae, 0xc4561e, 0x2e9a4c, EHead::Hair},
	{"halvard", 0xeec5a5, 0xd9b36a, 0x2d4f86, EHead::Hair},
	{"ragetyron", 0x5b3825, 0x0e0b0a, 0xd8232f, EHead::Bald},
	{"markrouser", 0xd8a27e, 0x26201c, 0x16181f, EHead::Hair},
	{"jayhawk", 0xc98f66, 0x5b3a1e, 0xf2b632, EHead::Hair},
	{"_jj_", 0x71472f, 0x17110e, 0x4fd0ec, EHead::Hair},
	{"fighter_002", 0xc78f69, 0x1d1613, 0xf2b632, EHead::Hood},
	{"landon", 0xe8ba98, 0x6a4526, 0xd8232f, EHead::Hair},
};

FLook LookOf(const std::string& Name)
{
	for (const FLook& Look : Looks)
		if (HasWord("_" + Name + "_", Look.Names))
			return Look;

	// Nobody in particular: one of a few people, always the same for a name.
	constexpr uint32_t Skins[] = {0xf0c8a8, 0xd59c73, 0xb1754c, 0x8a5a3a, 0x643f2a};
	constexpr uint32_t Hairs[] = {0x1a1412, 0x4a2e1a, 0x8a5a2b, 0xd9b36a, 0x2b2b33};
	constexpr uint32_t Gears[] = {0xd8232f, 0x2f7fe0, 0x3fb65a, 0xf2b632, 0x8646c8, 0xf07d22, 0xe8e8ee};
	uint32_t Mark = 2166136261u;
	for (char C : Name)
		Mark = (Mark ^ uint8_t(C)) * 16777619u;
	Mark ^= Mark >> 15;
	return {"", Skins[Mark % 5], Hairs[Mark / 5 % 5], Gears[Mark / 25 % 7], Mark / 175 % 4 ? EHead::Hair : EHead::Bald};
}

void PaintHeadDress(const FPen& Pen, const FLook& Look)
{
	using namespace Shape;
	const FColour Hair = FColour::Hex(Look.Hair);
	const auto Cap = Both(Oval({0, -0.08f}, {0.84f, 1.0f}),
		Polygon({{-1, -1.3f}, {1, -1.3f}, {1, -0.42f}, {0.5f, -0.62f}, {-0.5f, -0.62f}, {-1, -0.42f}}));
	switch (Look.Head)
	{
	case EHead::Bald:
	case EHead::Skull:
		break;
	case EHead::Hair:
		Pen.Solid(Cap, Hair);
		break;
	case EHead::Wig:
		for (const FVec At : {FVec{-0.75f, -0.35f}, {0.75f, -0.35f}, {-0.5f, -0.8f}, {0.5f, -0.8f}, {0, -0.98f}})
			Pen.Solid(Disc(At, 0.4f), Hair, 0.3f);
		break;
	case EHead::Hat:
		Pen.Solid(Polygon({{-0.8f, -0.55f}, {0.1f, -1.5f}, {0.95f, -1.05f}, {0.8f, -0.55f}}, 0.08f), Hair);
		Pen.Solid(Box({0, -0.55f}, {0.92f, 0.17f}, 0.16f), Colour::White);
		Pen.Solid(Disc({1.02f, -0.95f}, 0.2f), Colour::White);
		Pen.Solid(Both(Oval({0, 0.45f}, {0.78f, 0.72f}), Box({0, 0.75f}, {1, 0.55f})), Colour::White, 0.3f);
		break;
	case EHead::Horns:
		for (float Side : {-1.f, 1.f})
			Pen.Solid(Polygon({{Side * 0.35f, -0.75f}, {Side * 0.72f, -0.55f}, {Side * 1.05f, -1.35f}}, 0.04f),
				Hair.Lighter(0.2f));
		break;
	case EHead::Antlers:
		for (float Side : {-1.f, 1.f})
		{
			Pen.Solid(Line({Side * 0.4f, -0.8f}, {Side * 0.95f, -1.4f}, 0.08f), Hair);
			Pen.Solid(Line({Side * 0.66f, -1.08f}, {Side * 1.12f, -1.05f}, 0.07f), Hair);
		}
		Pen.Solid(Disc({0, 0.12f}, 0.2f), Colour::Red);
		break;
	case EHead::Feathers:
		for (int I = -3; I <= 3; ++I)
			Pen.At({I * 0.24f, -0.95f + std::fabs(float(I)) * 0.07f}, 0.5f, I * 0.22f)
				.Solid(Oval({0, -0.2f}, {0.2f, 0.8f}), I % 2 ? Colour::Red : Colour::White);
		Pen.Solid(Box({0, -0.58f}, {0.82f, 0.12f}, 0.08f), Colour::Gold);
		break;
	case EHead::Hood:
		Pen.Solid(Without(Oval({0, -0.1f}, {1.08f, 1.22f}), Oval({0, 0.12f}, {0.72f, 0.9f})),
			FColour::Hex(Look.Gear).Darker(0.25f));
		break;
	case EHead::Flames:
		for (int I = -2; I <= 2; ++I)
			Pen.Solid(Polygon({{I * 0.32f - 0.26f, -0.5f}, {I * 0.36f, -1.5f + std::fabs(float(I)) * 0.18f},
								  {I * 0.32f + 0.26f, -0.5f}},
						  0.04f),
				I % 2 ? Colour::Gold : Colour::Orange);
		break;
	case EHead::Crown:
		Pen.Solid(Polygon({{-0.75f, -0.55f}, {-0.85f, -1.3f}, {-0.4f, -0.95f}, {0, -1.45f}, {0.4f, -0.95f},
					  {0.85f, -1.3f}, {0.75f, -0.55f}}),
			Colour::Gold);
		break;
	}
}

void PaintHead(const FPen& Pen, const FLook& Look)
{
	using namespace Shape;
	const FColour Skin = FColour::Hex(Look.Skin);
	for (float Side : {-1.f, 1.f})
		Pen.Solid(Oval({Side * 0.8f, 0.02f}, {0.14f, 0.24f}), Skin.Darker(0.1f));
	Pen.Solid(Either(Oval({0, -0.1f}, {0.8f, 0.92f}), Box({0, 0.42f}, {0.52f, 0.48f}, 0.3f)), Skin, 0.35f);
	if (Look.Head == EHead::Skull)
	{
		for (float Side : {-1.f, 1.f})
			Pen.Flat(Oval({Side * 0.32f, -0.02f}, {0.21f, 0.25f}), Colour::Black);
		Pen.Flat(Polygon({{0, 0.2f}, {-0.1f, 0.42f}, {0.1f, 0.42f}}), Colour::Black);
		for (int I = -2; I <= 2; ++I)
			Pen.Flat(Box({I * 0.15f, 0.66f}, {0.02f, 0.14f}), Colour::Black);
		return;
	}
	for (float Side : {-1.f, 1.f})
	{
		Pen.Flat(Line({Side * 0.14f, -0.14f}, {Side * 0.5f, -0.24f}, 0.06f), Skin.Darker(0.75f));
		Pen.Flat(Oval({Side * 0.32f, 0.0f}, {0.13f, 0.07f}), Colour::White);
		Pen.Flat(Disc({Side * 0.3f, 0.0f}, 0.065f), Colour::Black);
	}
	Pen.Flat(Line({0, 0.05f}, {0.07f, 0.28f}, 0.045f), Skin.Darker(0.3f));
	Pen.Flat(Line({-0.22f, 0.52f}, {0.2f, 0.5f}, 0.04f), Skin.Darker(0.55f));
	PaintHeadDress(Pen, Look);
}

void PaintGlove(const FPen& Pen, FVec At, FColour C)
{
	using namespace Shape;
	Pen.Solid(Disc(At, 0.235f), C, 0.12f);
	Pen.Flat(Line(At + FVec{-0.13f, -0.06f}, At + FVec{-0.03f, -0.15f}, 0.02f), C.Lighter(0.6f));
}

/// From the head down to the thighs, guard up.
void PaintBody(const FPen& Pen, const FLook& Look)
{
	using namespace Shape;
	const FColour Skin = FColour::Hex(Look.Skin), Gear = FColour::Hex(Look.Gear);

	for (float Side : {-1.f, 1.f})
		Pen.Solid(Line({Side * 0.24f, 0.85f}, {Side * 0.34f, 1.6f}, 0.2f), Skin);
	Pen.Solid(Box({0, -0.52f}, {0.16f, 0.2f}, 0.08f), Skin.Darker(0.2f));
	Pen.Solid(Polygon({{-0.48f, -0.38f}, {0.48f, -0.38f}, {0.46f, 0.02f}, {0.3f, 0.5f}, {-0.3f, 0.5f}, {-0.46f, 0.02f}},
				  0.1f),
		Skin, 0.3f);
	const FColour Line1 = Skin.Darker(0.4f).Faded(0.7f);
	Pen.Flat(Line({0, -0.3f}, {0, 0.42f}, 0.012f), Line1);
	for (float Side : {-1.f, 1.f})
	{
		Pen.Flat(Line({Side * 0.05f, -0.04f}, {Side * 0.4f, -0.1f}, 0.014f), Line1);
		for (float Y : {0.1f, 0.23f, 0.36f})
			Pen.Flat(Line({Side * 0.03f, Y}, {Side * 0.17f, Y - 0.02f}, 0.01f), Line1);
	}
	Pen.Solid(Polygon({{-0.36f, 0.46f}, {0.36f, 0.46f}, {0.58f, 1.12f}, {0.08f, 1.14f}, {0, 0.92f}, {-0.08f, 1.14f},
						  {-0.58f, 1.12f}},
				  0.03f),
		Gear, 0.2f);
	Pen.Solid(Box({0, 0.5f}, {0.4f, 0.07f}, 0.03f), Gear.Lighter(0.75f));

	for (float Side : {-1.f, 1.f})
	{
		Pen.Solid(Disc({Side * 0.56f, -0.34f}, 0.19f), Skin);
		Pen.Solid(Line({Side * 0.6f, -0.3f}, {Side * 0.68f, 0.1f}, 0.14f), Skin);
		Pen.Solid(Line({Side * 0.67f, 0.1f}, {Side * 0.38f, -0.24f}, 0.12f), Skin.Darker(0.06f));
	}
	PaintHead(Pen.At({0, -0.88f}, 0.3f), Look);
	PaintGlove(Pen, {-0.32f, -0.4f}, Gear);
	PaintGlove(Pen, {0.36f, -0.32f}, Gear);
}
}

void Motif::Boxer(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const float Tall = std::min(Half.Y / 1.28f, Half.X / 0.92f);
	const FPen Figure = Pen.At({0, 0}, Tall);
	// It ends before the picture does.
	Figure.Glow(Shape::Oval({0, 0}, {0.35f, 0.55f}), Tint.Faded(0.35f), 0.4f);

	// Two who stand together: a pair, a fight.
	if (HasWord(Name, "two_|fighters|double|versus|devil_chief"))
	{
		PaintBody(Pen.At({-Half.X * 0.36f, Half.Y * 0.05f}, Tall * 0.92f), LookOf(Name + "left"));
		PaintBody(Pen.At({Half.X * 0.36f, Half.Y * 0.05f}, Tall * 0.92f), LookOf(Name + "right"));
		return;
	}
	PaintBody(Figure, LookOf(Name));
}

void Motif::Portrait(const FPen& Pen, FColour Tint, const std::string& Name)
{
	const FVec Half = Pen.Half();
	const FLook Look = LookOf(Name);
	const FColour Back = FColour::Hex(Look.Gear).Mix(Colour::Navy, 0.55f);
	Pen.Each(
		[&](FVec P)
		{
			return Back.Lighter(0.18f * std::clamp(1 - (P + FVec{0, 0.2f}).Length(), 0.f, 1.f))
				.Darker(0.3f * std::clamp(P.Y, 0.f, 1.f));
		});
	PaintBody(Pen.At({0, 1.0f}, 1.28f), Look);
	Pen.Solid(Shape::Rim(Shape::Box({}, Half), 0.06f), Tint);
}
