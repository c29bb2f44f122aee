#pragma once

#include "Core/Array.h"
#include "Core/Name.h"
#include "Core/Rotator.h"

class USkeletalMesh;

/** Where the bones of a mesh are, each seen from its parent. */
class FBonePose
{
public:
	/** At rest. */
	explicit FBonePose(const USkeletalMesh& InMesh);

	const USkeletalMesh& GetMesh() const { return Mesh; }
	/** Null for an unknown bone. */
	FTransform* Find(const FName& BoneName);
	/** Goes a part of the way to another pose of the same mesh. */
	void BlendTo(const FBonePose& Other, float Alpha);
	/** Seen from the mesh. */
	TArray<FTransform> ToMeshSpace() const;
	FTransform GetMeshTransform(const FName& BoneName) const;
	FVector GetMeshLocation(const FName& BoneName) const;

	/**
	 * Bends two bones and their joint so that the end of the lower one comes as near to the target as it can. The
	 * target is seen from the mesh. The joint stays on its side.
	 */
	void Reach(
		const FName& UpperBone, const FName& LowerBone, const FName& EndBone, const FVector& Target, float Alpha);

private:
	const USkeletalMesh& Mesh;
	TArray<FTransform> Bones;

	/** Turns a bone where it is; the turn is seen from the mesh. */
	void Turn(const FName& BoneName, const FQuat& Rotation);
};

FTransform Blend(const FTransform& From, const FTransform& To, float Alpha);
/** The shortest turn that brings one direction to the other. */
FQuat FindTurn(const FVector& From, const FVector& To);
