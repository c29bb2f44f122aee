#pragma once

#include "Core/Name.h"
#include "Core/Rotator.h"

/** A simple body. Everything in a scene is made of them. */
struct FSolid
{
	enum class EKind : uint8
	{
		Ball,
		/** Round, from one point to another. */
		Limb,
		Box
	};

	EKind Kind = EKind::Ball;
	/** The centre, or where a limb begins. */
	FVector From;
	FVector To;
	/** Half of its extent. For a limb, the radius at both ends. */
	FVector Size{1.0f};
	FQuat Turn;
	/** Of a box's edges. */
	float Rounding = 0.0f;
	/** How softly it goes over into its neighbours. */
	float Blend = 2.0f;
	/** Taken away from what is there. */
	bool bCarves = false;
	/** Only gives its element to what lies in it. */
	bool bDyes = false;
	/** It is the twin on the other side of the mesh; its numbers are those of the first one. */
	bool bMirrored = false;
	uint8 Bone = 0;
	uint8 Element = 0;

	bool HasSkin() const { return !bCarves && !bDyes; }
	/** To its surface; below 0 inside. */
	float GetDistance(FVector Point) const;
	/** All of it lies closer to this centre. */
	float GetReach() const;
	FVector GetCentre() const;

private:
	float GetBallDistance(const FVector& Point) const;
	float GetLimbDistance(const FVector& Point) const;
	float GetBoxDistance(const FVector& Point) const;
};
