#pragma once

#include "Core/Vector.h"

/** Moves, turns, scales and shears points of the plane. `A * B` does A first. */
class FTransform2D
{
public:
	constexpr FTransform2D() = default;
	/** The images of the two axes and of the origin. */
	constexpr FTransform2D(const FVector2D& InX, const FVector2D& InY, const FVector2D& InOrigin)
		: X(InX), Y(InY), Origin(InOrigin)
	{
	}

	static constexpr FTransform2D Translation(const FVector2D& Offset) { return {{1.0f, 0.0f}, {0.0f, 1.0f}, Offset}; }
	static constexpr FTransform2D Scale(const FVector2D& Factor) { return {{Factor.X, 0.0f}, {0.0f, Factor.Y}, {}}; }
	/** Clockwise on the screen, where Y points down. */
	static FTransform2D Rotation(float Degrees)
	{
		const float Sine = FMath::Sin(FMath::DegreesToRadians(Degrees));
		const float Cosine = FMath::Cos(FMath::DegreesToRadians(Degrees));
		return {{Cosine, Sine}, {-Sine, Cosine}, {}};
	}
	/** X grows with Y by the tangent of the first angle, Y with X by that of the second. */
	static FTransform2D Shear(const FVector2D& Degrees)
	{
		return {{1.0f, FMath::Tan(FMath::DegreesToRadians(Degrees.Y))},
			{FMath::Tan(FMath::DegreesToRadians(Degrees.X)), 1.0f}, {}};
	}
	/** The same change, but about a point that stays where it is. */
	constexpr FTransform2D About(const FVector2D& Pivot) const
	{
		return Translation(-Pivot) * *this * Translation(Pivot);
	}

	constexpr FVector2D TransformVector(const FVector2D& V) const { return X * V.X + Y * V.Y; }
	constexpr FVector2D TransformPoint(const FVector2D& P) const { return TransformVector(P) + Origin; }
	friend constexpr FTransform2D operator*(const FTransform2D& A, const FTransform2D& B)
	{
		return {B.TransformVector(A.X), B.TransformVector(A.Y), B.TransformPoint(A.Origin)};
	}
	constexpr bool operator==(const FTransform2D&) const = default;

	constexpr float Determinant() const { return FVector2D::CrossProduct(X, Y); }
	/** Leads back. What was squeezed flat stays at the origin. */
	constexpr FTransform2D Inverse() const
	{
		const float Area = Determinant();
		if (Area == 0.0f)
			return {{}, {}, {}};
		const FTransform2D Back({Y.Y / Area, -X.Y / Area}, {-Y.X / Area, X.X / Area}, {});
		return {Back.X, Back.Y, -Back.TransformVector(Origin)};
	}

private:
	FVector2D X{1.0f, 0.0f};
	FVector2D Y{0.0f, 1.0f};
	FVector2D Origin;
};
