#pragma once

#include "Core/Rotator.h"

/** A transform made ready for many points: three rows of a matrix. */
struct FAffine
{
	FVector Rows[3] = {{1.0f, 0.0f, 0.0f}, {0.0f, 1.0f, 0.0f}, {0.0f, 0.0f, 1.0f}};
	FVector Place;

	FAffine() = default;
	explicit FAffine(const FTransform& Transform) : Place(Transform.Translation)
	{
		const FVector X = Transform.TransformVector(FVector::ForwardVector);
		const FVector Y = Transform.TransformVector(FVector::RightVector);
		const FVector Z = Transform.TransformVector(FVector::UpVector);
		Rows[0] = {X.X, Y.X, Z.X};
		Rows[1] = {X.Y, Y.Y, Z.Y};
		Rows[2] = {X.Z, Y.Z, Z.Z};
	}

	bool operator==(const FAffine&) const = default;
	FVector TransformDirection(const FVector& V) const { return {Rows[0] | V, Rows[1] | V, Rows[2] | V}; }
	FVector TransformPosition(const FVector& V) const { return TransformDirection(V) + Place; }
};
