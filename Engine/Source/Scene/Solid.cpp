/*
 * Measures how far a point is from the surface of a ball, a limb or a box. For a mirrored solid
 * the point is mirrored instead of the solid. Balls and boxes are then measured around their own
 * centre without their turn, limbs directly between their ends.
 */
#include "Scene/Solid.h"

static FVector Mirror(const FVector& Point)
{
	return {-Point.X, Point.Y, Point.Z};
}

float FSolid::GetDistance(FVector Point) const
{
	if (bMirrored)
		Point = Mirror(Point);
	if (Kind == EKind::Limb)
		return GetLimbDistance(Point);
	Point = Turn.UnrotateVector(Point - From);
	return Kind == EKind::Ball ? GetBallDistance(Point) : GetBoxDistance(Point);
}

float FSolid::GetReach() const
{
	if (Kind == EKind::Limb)
		return FVector::Dist(From, To) * 0.5f + FMath::Max(Size.X, Size.Y);
	return Kind == EKind::Ball ? FMath::Max3(Size.X, Size.Y, Size.Z) : Size.Size();
}

FVector FSolid::GetCentre() const
{
	const FVector Centre = Kind == EKind::Limb ? (From + To) * 0.5f : From;
	return bMirrored ? Mirror(Centre) : Centre;
}

float FSolid::GetBallDistance(const FVector& Point) const
{
	// No closed form exists for uneven radii. This one is exact on the surface and good near it.
	const FVector Scaled(Point.X / Size.X, Point.Y / Size.Y, Point.Z / Size.Z);
	const float Slope = FVector(Scaled.X / Size.X, Scaled.Y / Size.Y, Scaled.Z / Size.Z).Size();
	const float Length = Scaled.Size();
	// With all radii 2, a point 3 from the centre has Length 1.5 and Slope 0.75, which gives 1. At
	// the centre both are 0, so the smallest radius answers.
	return Slope < KINDA_SMALL_NUMBER ? -FMath::Min3(Size.X, Size.Y, Size.Z) : Length * (Length - 1.0f) / Slope;
}

float FSolid::GetLimbDistance(const FVector& Point) const
{
	const FVector Axis = To - From;
	const float Length = FMath::Max(Axis.SizeSquared(), KINDA_SMALL_NUMBER);
	const float Along = FMath::Clamp((Point - From | Axis) / Length, 0.0f, 1.0f);
	return (Point - From - Axis * Along).Size() - FMath::Lerp(Size.X, Size.Y, Along);
}

float FSolid::GetBoxDistance(const FVector& Point) const
{
	// The box is measured smaller by Rounding, which is taken off the distance again at the end;
	// that rounds its edges.
	const FVector Out(FMath::Abs(Point.X) - Size.X + Rounding, FMath::Abs(Point.Y) - Size.Y + Rounding,
		FMath::Abs(Point.Z) - Size.Z + Rounding);
	const FVector Outside(FMath::Max(Out.X, 0.0f), FMath::Max(Out.Y, 0.0f), FMath::Max(Out.Z, 0.0f));
	return Outside.Size() + FMath::Min(FMath::Max3(Out.X, Out.Y, Out.Z), 0.0f) - Rounding;
}
