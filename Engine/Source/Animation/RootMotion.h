/*
 * Names the root motion modes and gathers movement from several sources into one transform. Clear
 * starts a new collection.
 */
#pragma once

#include "Core/Rotator.h"
#include "Object/ObjectMacros.h"
#include "RootMotion.generated.h"

/** Which animations may move the actor. */
namespace ERootMotionMode
{
enum Type : uint8
{
	NoRootMotionExtraction,
	IgnoreRootMotion,
	RootMotionFromEverything,
	RootMotionFromMontagesOnly
};
}

/** How far animations want to move their actor; seen from the mesh. */
USTRUCT()
struct FRootMotionMovementParams
{
	GENERATED_BODY()

	UPROPERTY()
	bool bHasRootMotion = false;
	UPROPERTY()
	float BlendWeight = 0.0f;

	const FTransform& GetRootMotionTransform() const { return RootMotionTransform; }
	void Accumulate(const FTransform& Transform)
	{
		/* The new movement goes on the left, so it is seen from where the earlier ones ended. The
		   first is taken as it is. */
		RootMotionTransform = bHasRootMotion ? Transform * RootMotionTransform : Transform;
		bHasRootMotion = true;
		BlendWeight = 1.0f;
	}
	void Accumulate(const FRootMotionMovementParams& Other)
	{
		/* An empty source must not set bHasRootMotion or the weight. */
		if (Other.bHasRootMotion)
			Accumulate(Other.RootMotionTransform);
	}
	void Clear() { *this = FRootMotionMovementParams(); }

private:
	FTransform RootMotionTransform;
};
