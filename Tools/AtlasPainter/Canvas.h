#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <vector>

struct FVec
{
	float X = 0, Y = 0;

	FVec operator+(FVec O) const { return {X + O.X, Y + O.Y}; }
	FVec operator-(FVec O) const { return {X - O.X, Y - O.Y}; }
	FVec operator*(float S) const { return {X * S, Y * S}; }
	float Dot(FVec O) const { return X * O.X + Y * O.Y; }
	float Length() const { return std::sqrt(Dot(*this)); }
};

struct FColour
{
	float R = 1, G = 1, B = 1, A = 1;

	static constexpr FColour Hex(uint32_t Rgb)
	{
		return {(Rgb >> 16 & 255) / 255.f, (Rgb >> 8 & 255) / 255.f, (Rgb & 255) / 255.f, 1};
	}

	constexpr FColour Mix(FColour O, float T) const
	{
		return {R + (O.R - R) * T, G + (O.G - G) * T, B + (O.B - B) * T, A + (O.A - A) * T};
	}
	constexpr FColour Lighter(float T) const { return Mix({1, 1, 1, A}, T); }
	constexpr FColour Darker(float T) const { return Mix({0, 0, 0, A}, T); }
	constexpr FColour Faded(float Alpha) const { return {R, G, B, A * Alpha}; }
};

namespace Colour
{
constexpr FColour Navy = FColour::Hex(0x141b2d), Charcoal = FColour::Hex(0x232a3a), Steel = FColour::Hex(0x8a94a8),
				  White = FColour::Hex(0xf4f6fa), Black = FColour::Hex(0x07090f), Red = FColour::Hex(0xd8232f),
				  Gold = FColour::Hex(0xf2b632), Silver = FColour::Hex(0xc3ccd9), Bronze = FColour::Hex(0xc27a42),
				  Green = FColour::Hex(0x3fb65a), Blue = FColour::Hex(0x2f7fe0), Purple = FColour::Hex(0x8646c8),
				  Orange = FColour::Hex(0xf07d22), Cyan = FColour::Hex(0x4fd0ec), Leather = FColour::Hex(0x7a4426);
}

/// Shapes are functions from a point to its signed distance: negative inside, 0 on the edge.
namespace Shape
{
inline auto Disc(FVec C, float R)
{
	return [=](FVec P) { return (P - C).Length() - R; };
}

inline auto Oval(FVec C, FVec Half)
{
	return [=](FVec P)
	{
		const FVec Q{(P.X - C.X) / Half.X, (P.Y - C.Y) / Half.Y};
		return (Q.Length() - 1) * std::min(Half.X, Half.Y);
	};
}

inline auto Box(FVec C, FVec Half, float Round = 0)
{
	return [=](FVec P)
	{
		const FVec Q{std::fabs(P.X - C.X) - Half.X + Round, std::fabs(P.Y - C.Y) - Half.Y + Round};
		const FVec Outside{std::max(Q.X, 0.f), std::max(Q.Y, 0.f)};
		return Outside.Length() + std::min(std::max(Q.X, Q.Y), 0.f) - Round;
	};
}

inline auto Line(FVec From, FVec To, float Half)
{
	return [=](FVec P)
	{
		const FVec Along = To - From, Q = P - From;
		const float T = std::clamp(Q.Dot(Along) / std::max(Along.Dot(Along), 1e-6f), 0.f, 1.f);
		return (Q - Along * T).Length() - Half;
	};
}

inline auto Polygon(std::vector<FVec> Points, float Round = 0)
{
	return [Points = std::move(Points), Round](FVec P)
	{
		float Nearest = 1e9f, Sign = 1;
		for (size_t I = 0, J = Points.size() - 1; I < Points.size(); J = I++)
		{
			const FVec A = Points[I], E = Points[J] - A, W = P - A;
			const FVec Q = W - E * std::clamp(W.Dot(E) / std::max(E.Dot(E), 1e-9f), 0.f, 1.f);
			Nearest = std::min(Nearest, Q.Dot(Q));
			if ((A.Y > P.Y) != (Points[J].Y > P.Y) && P.X < E.X * W.Y / E.Y + A.X)
				Sign = -Sign;
		}
		return Sign * std::sqrt(Nearest) - Round;
	};
}

std::vector<FVec> StarPoints(int Rays, float Outer, float Inner, FVec Centre = {});

inline auto Star(FVec C, float R, int Rays = 5, float Inner = 0.45f)
{
	return Polygon(StarPoints(Rays, R, R * Inner, C));
}

template <class A, class B>
auto Either(A First, B Second)
{
	return [=](FVec P) { return std::min(First(P), Second(P)); };
}

template <class A, class B>
auto Both(A First, B Second)
{
	return [=](FVec P) { return std::max(First(P), Second(P)); };
}

template <class A, class B>
auto Without(A First, B Second)
{
	return [=](FVec P) { return std::max(First(P), -Second(P)); };
}

template <class A>
auto Rim(A Of, float Half)
{
	return [=](FVec P) { return std::fabs(Of(P)) - Half; };
}
}

class FPicture
{
public:
	FPicture(int Width, int Height) : Width(Width), Height(Height), Pixels(size_t(Width) * Height * 4) {}

	void Blend(int X, int Y, FColour C);
	FPicture Halved() const;
	void SavePng(const std::string& Path) const;

	const int Width, Height;

private:
	std::vector<uint8_t> Pixels;
};

struct FRect
{
	int X = 0, Y = 0, W = 0, H = 0;
};

/// Draws inside one rectangle of a picture. The short side runs from -1 to 1, Y grows downwards.
class FPen
{
public:
	FPen(FPicture& Picture, FRect Area);

	/// A pen for a part of the drawing. What it draws must lie within 1.6 of its own centre.
	FPen At(FVec Centre, float Scale, float Turn = 0) const;
	/// X runs down, and Y to the right.
	FPen Hanging() const;

	/// Half the width and height of the whole rectangle, in this pen's units.
	FVec Half() const { return {Area.W * 0.5f / Scale, Area.H * 0.5f / Scale}; }
	float PixelSize() const { return 1 / Scale; }

	template <class S>
	void Flat(const S& Shape, FColour C) const
	{
		Near(Shape, PixelSize(), [&](FVec, float D) { return C.Faded(Cover(D)); });
	}

	/// A body with light from above and a darker edge.
	template <class S>
	void Solid(const S& Shape, FColour C, float Edge = 0.16f) const
	{
		Near(Shape, PixelSize(),
			[&](FVec P, float D)
			{
				const float Light = 0.28f * std::clamp(-P.Y, -1.f, 1.f);
				const FColour Lit = Light > 0 ? C.Lighter(Light) : C.Darker(-Light);
				return Lit.Darker(0.42f * std::clamp(1 + D / Edge, 0.f, 1.f)).Faded(Cover(D));
			});
	}

	/// Full inside, fading out over Reach around the shape.
	template <class S>
	void Glow(const S& Shape, FColour C, float Reach) const
	{
		Near(Shape, Reach,
			[&](FVec, float D)
			{
				const float Left = std::clamp(1 - D / Reach, 0.f, 1.f);
				return C.Faded(Left * Left);
			});
	}

	/// Calls Colour(point) for every pixel and blends what it returns.
	template <class F>
	void Each(const F& Colour) const
	{
		for (int Y = Clip.Y; Y < Clip.Y + Clip.H; ++Y)
			for (int X = Clip.X; X < Clip.X + Clip.W; ++X)
				Blend(X, Y, Colour(ToLocal(X + 0.5f, Y + 0.5f)));
	}

	/// Text centred on a point, shrunk until it fits the width.
	void Text(const std::string& Words, FVec Centre, float Height, float Width, FColour C) const;

	static void SetFont(const std::string& File) { FontFile = File; }

private:
	/// Calls Colour(point, distance) for every pixel within Reach of the shape. Whatever lies further away is passed
	/// over: as far as the distance says, there is nothing.
	template <class S, class F>
	void Near(const S& Shape, float Reach, const F& Colour) const
	{
		for (int Y = Clip.Y; Y < Clip.Y + Clip.H; ++Y)
			for (int X = Clip.X; X < Clip.X + Clip.W; ++X)
			{
				const FVec P = ToLocal(X + 0.5f, Y + 0.5f);
				const float D = Shape(P);
				if (D > Reach)
					X += int(std::min((D - Reach) * Scale, float(Clip.W)));
				else
					Blend(X, Y, Colour(P, D));
			}
	}

	void Blend(int X, int Y, FColour C) const
	{
		if (C.A > 0.002f)
			Picture->Blend(X, Y, C);
	}

	float Cover(float Distance) const { return std::clamp(0.5f - Distance * Scale, 0.f, 1.f); }

	FVec ToLocal(float X, float Y) const
	{
		const FVec D{(X - Origin.X) * Side, Y - Origin.Y};
		return FVec{D.X * Cos + D.Y * Sin, D.Y * Cos - D.X * Sin} * (1 / Scale);
	}

	FPicture* Picture;
	FRect Area, Clip;
	FVec Origin;
	float Scale, Cos = 1, Sin = 0;
	/// -1 in a mirror.
	float Side = 1;

	static inline std::string FontFile;
};
