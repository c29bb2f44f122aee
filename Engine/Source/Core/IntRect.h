/*
 * Pixel areas given by two corners, with tests for size and membership and two ways to combine
 * them. Since Max lies just outside, Max - Min is the number of pixels, and a side of zero or less
 * makes the area empty.
 */
#pragma once

#include "Core/Vector.h"

/** Whole pixels: Min belongs to the rectangle, Max doesn't. */
struct FIntRect
{
	FIntPoint Min;
	FIntPoint Max;

	constexpr FIntRect() = default;
	constexpr FIntRect(const FIntPoint& InMin, const FIntPoint& InMax) : Min(InMin), Max(InMax) {}
	constexpr FIntRect(int32 X0, int32 Y0, int32 X1, int32 Y1) : Min(X0, Y0), Max(X1, Y1) {}

	constexpr int32 Width() const { return Max.X - Min.X; }
	constexpr int32 Height() const { return Max.Y - Min.Y; }
	constexpr FIntPoint Size() const { return Max - Min; }
	constexpr bool IsEmpty() const { return Width() <= 0 || Height() <= 0; }
	constexpr bool Contains(const FIntPoint& P) const
	{
		return P.X >= Min.X && P.Y >= Min.Y && P.X < Max.X && P.Y < Max.Y;
	}
	constexpr bool operator==(const FIntRect&) const = default;

	/** The part that both share; empty when there is none. */
	constexpr FIntRect Intersect(const FIntRect& Other) const
	{
		const FIntPoint From{FMath::Max(Min.X, Other.Min.X), FMath::Max(Min.Y, Other.Min.Y)};
		/* The outer Max keeps sizes from going negative: X from 0 to 2 and X from 5 to 8 start at
		   5 and end at Max(5, Min(2, 8)) = 5, a width of 0. */
		return {From,
			{FMath::Max(From.X, FMath::Min(Max.X, Other.Max.X)), FMath::Max(From.Y, FMath::Min(Max.Y, Other.Max.Y))}};
	}
	/** The smallest one that has both. */
	constexpr FIntRect Unite(const FIntRect& Other) const
	{
		/* An empty area has no pixels, but its corners would still stretch the result. */
		if (IsEmpty() || Other.IsEmpty())
			return IsEmpty() ? Other : *this;
		return {FMath::Min(Min.X, Other.Min.X), FMath::Min(Min.Y, Other.Min.Y), FMath::Max(Max.X, Other.Max.X),
			FMath::Max(Max.Y, Other.Max.Y)};
	}
};
