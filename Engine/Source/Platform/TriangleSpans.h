#pragma once

#include "Core/Vector.h"

/** Something that changes evenly over a triangle, or several such things. */
template <typename T>
struct TPlane
{
	T PerX;
	T PerY;
	T AtOrigin;

	/** Of one place in a row, or of several at once. */
	template <typename TPlaces>
	TPlaces At(const TPlaces& X, float Y) const
	{
		return AtOrigin + PerX * X + PerY * Y;
	}
	TPlane operator*(float Scale) const { return {PerX * Scale, PerY * Scale, AtOrigin * Scale}; }
	TPlane operator+(const TPlane& Other) const
	{
		return {PerX + Other.PerX, PerY + Other.PerY, AtOrigin + Other.AtOrigin};
	}
	TPlane operator-(const TPlane& Other) const { return *this + Other * -1.0f; }
};
using FPlane = TPlane<float>;

/** The rows and the parts of them that a triangle covers. */
class FTriangleSpans : FNoncopyable
{
public:
	FTriangleSpans(const FVector2D& InA, const FVector2D& InB, const FVector2D& InC)
		: A(InA), B(InB), C(InC), Corners{&A, &B, &C}, Area((B.X - A.X) * (C.Y - A.Y) - (C.X - A.X) * (B.Y - A.Y)),
		  PerArea(1.0f / Area)
	{
		// Sorted from the top: both triangles of an edge must find the very same places on it.
		if (Corners[0]->Y > Corners[1]->Y)
			Swap(Corners[0], Corners[1]);
		if (Corners[1]->Y > Corners[2]->Y)
			Swap(Corners[1], Corners[2]);
		if (Corners[0]->Y > Corners[1]->Y)
			Swap(Corners[0], Corners[1]);
		Slopes[0] = GetSlope(*Corners[0], *Corners[2]);
		Slopes[1] = GetSlope(*Corners[0], *Corners[1]);
		Slopes[2] = GetSlope(*Corners[1], *Corners[2]);
	}

	/** Rounds up. Edges are never below -1. */
	static int32 GetFirstCentre(float Edge)
	{
		const float Shifted = Edge + 1.5f;
		const int32 Whole = static_cast<int32>(Shifted);
		return Whole - 2 + (Shifted > static_cast<float>(Whole));
	}
	int32 GetTop() const { return GetFirstCentre(FMath::Max(Corners[0]->Y, -1.0f)); }
	int32 GetBottom(int32 End) const { return GetFirstCentre(FMath::Min(Corners[2]->Y, static_cast<float>(End) + 1)); }

	/** Where the centres of a row, or of several at once, enter the triangle and leave it, from left to right. */
	template <typename TRows>
	void GetEdges(const TRows& Centres, TRows& Left, TRows& Right) const
	{
		const TRows Long = Corners[0]->X + Slopes[0] * (Centres - Corners[0]->Y);
		const TRows Upper = Corners[0]->X + Slopes[1] * (Centres - Corners[0]->Y);
		const TRows Lower = Corners[1]->X + Slopes[2] * (Centres - Corners[1]->Y);
		const TRows Short = Centres < Corners[1]->Y ? Upper : Lower;
		Left = Long < Short ? Long : Short;
		Right = Long < Short ? Short : Long;
	}
	/** The columns of a row, the second one excluded. */
	void GetColumns(int32 Row, int32 Width, int32& First, int32& End) const
	{
		float Left, Right;
		GetEdges(Row + 0.5f, Left, Right);
		GetColumnsBetween(Left, Right, Width, First, End);
	}
	static void GetColumnsBetween(float OneSide, float OtherSide, int32 Width, int32& First, int32& End)
	{
		const float Limit = static_cast<float>(Width);
		First = GetFirstCentre(FMath::Clamp(FMath::Min(OneSide, OtherSide), 0.0f, Limit));
		End = FMath::Min(GetFirstCentre(FMath::Clamp(FMath::Max(OneSide, OtherSide), 0.0f, Limit)), Width);
	}

	/** Twice as large as the triangle's, and negative if that is seen from behind. */
	float GetArea() const { return Area; }

	/** Of something that has these values in the three corners. */
	template <typename T>
	TPlane<T> GetPlane(const T& ValueA, const T& ValueB, const T& ValueC) const
	{
		TPlane<T> Plane;
		Plane.PerX = ((ValueB - ValueA) * (C.Y - A.Y) - (ValueC - ValueA) * (B.Y - A.Y)) * PerArea;
		Plane.PerY = ((ValueC - ValueA) * (B.X - A.X) - (ValueB - ValueA) * (C.X - A.X)) * PerArea;
		Plane.AtOrigin = ValueA - Plane.PerX * A.X - Plane.PerY * A.Y;
		return Plane;
	}

private:
	const FVector2D A, B, C;
	/** From the top. */
	const FVector2D* Corners[3];
	float Area;
	float PerArea;
	/** Of the long edge, the upper and the lower one. */
	float Slopes[3];

	static float GetSlope(const FVector2D& Upper, const FVector2D& Lower)
	{
		return (Lower.X - Upper.X) / FMath::Max(Lower.Y - Upper.Y, 1e-6f);
	}
};
