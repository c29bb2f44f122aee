#pragma once

#include "Boxer/BoxerPose.h"

class FBonePose;

/** What moves a boxer besides the pose. All of it is seen from the mesh, whose Y axis is forward. */
struct FBoxerRigInput
{
	/** What the gloves aim at: left, right. */
	FVector AimPoints[2];
	/** Turns on top, from hits: head, and the three bones of the spine from below. */
	FRotator HeadHit;
	FRotator SpineHits[3];
};

/** Bends the bones of a boxer so that hands and feet are where the pose wants them. */
class FBoxerRig
{
public:
	FBoxerRig(FBonePose& InBones, const FBoxerPose& InPose, const FBoxerRigInput& InInput);
	void Solve();

private:
	FBonePose& Bones;
	const FBoxerPose& Pose;
	const FBoxerRigInput& Input;
	FQuat Chest;

	/** What a limb is made of, and how it hangs at rest. */
	struct FLimb
	{
		FName Upper;
		FName Lower;
		FName End;
		/** Where its joint points to at rest. */
		FVector RestJoint;
	};

	FQuat SolveTrunk();
	void SolveHead();
	void SolveArm(bool bLeft);
	void SolveLeg(bool bLeft);
	/** The joint points towards the given direction. Returns the lower bone's rotation. */
	FQuat Reach(const FLimb& Limb, const FVector& Target, const FVector& Joint, const FQuat& Parent);
	/** Turns a bone so that it has this rotation as seen from the mesh. */
	void SetRotation(const FName& Bone, const FQuat& Rotation, const FQuat& Parent);
	FVector GetPlace(const FName& Bone) const;
};
