/*
 * Turns a boxer's pose into bone rotations. Solve works outward from the hips: the trunk yields
 * Chest, on which head and arms build, and arms and legs then go through Reach, which bends two
 * bones so that the third one ends at a target. Rotations are worked out as seen from the mesh and
 * SetRotation makes them relative to the parent, so a parent has to be solved before its children.
 * The hips are moved from where they already are, so the bones must come in at rest.
 */
#include "Boxer/BoxerRig.h"

#include "Animation/BonePose.h"

namespace
{
const FName HipBone(TEXT("b_pelvis")), NeckBone(TEXT("b_neck")), HeadBone(TEXT("b_head"));
const FName SpineBones[] = {TEXT("b_spine01"), TEXT("b_spine02"), TEXT("b_spine03")};

/** From the wrist to the middle of the glove. */
constexpr float GloveLength = 9.0f;
constexpr float FootHeight = 8.5f;

/** The mesh has X to the left and Y forward. */
FVector ToMesh(const FVector& Place)
{
	return {Place.Y, Place.X, Place.Z};
}

/** Forward, to the left, clockwise. */
FQuat ToRotation(const FVector& Turn)
{
	const FQuat Forward(FVector::ForwardVector, -FMath::DegreesToRadians(Turn.X));
	const FQuat Left(FVector::RightVector, FMath::DegreesToRadians(Turn.Y));
	const FQuat Clockwise(FVector::UpVector, FMath::DegreesToRadians(Turn.Z));
	// The lean to the left is applied first and the clockwise turn last, so a leaning body turns
	// as a whole and leans towards where it then faces.
	return Clockwise * Forward * Left;
}

/** Pitch up, yaw to the right, roll clockwise, for somebody who looks along the mesh's Y axis. */
FQuat ToRotation(const FRotator& Turn)
{
	return ToRotation(FVector(-Turn.Pitch, -Turn.Roll, Turn.Yaw));
}

/** The rotation that brings one pair of directions to another. The second ones may be off the right angle. */
FQuat Align(const FVector& FromAxis, const FVector& FromSide, const FVector& ToAxis, const FVector& ToSide)
{
	const auto Square = [](const FVector& Axis, const FVector& Side)
	{ return (Side - Axis * (Side | Axis)).GetSafeNormal(); };
	const FVector Side = Square(ToAxis, ToSide);
	const FQuat First = FindTurn(FromAxis, ToAxis);
	const FVector Now = First.RotateVector(Square(FromAxis, FromSide));
	// The first turn has laid the axes on each other; this is the signed angle about the axis that
	// still parts the sides. With the axis up, Now along X and Side along Y, it is Atan2(1, 0), a
	// quarter turn.
	const float Angle = FMath::Atan2((Now ^ Side) | ToAxis, Now | Side);
	return FQuat(ToAxis, Angle) * First;
}
}

FBoxerRig::FBoxerRig(FBonePose& InBones, const FBoxerPose& InPose, const FBoxerRigInput& InInput)
	: Bones(InBones), Pose(InPose), Input(InInput)
{
}

void FBoxerRig::Solve()
{
	if (!Bones.Find(HipBone))
		return;
	Chest = SolveTrunk();
	SolveHead();
	for (const bool bLeft : {true, false})
	{
		SolveArm(bLeft);
		SolveLeg(bLeft);
	}
}

FQuat FBoxerRig::SolveTrunk()
{
	FTransform& Hips = *Bones.Find(HipBone);
	Hips.SetLocation(Hips.GetLocation() + ToMesh(Pose.Hips));
	const FQuat HipTurn = ToRotation(Pose.HipTurn);
	Hips.SetRotation(HipTurn);

	FQuat Parent = HipTurn;
	for (int32 Index = 0; Index < 3; ++Index)
	{
		// Each bone adds a third of the bend to that of the one below: a Spine of 12 0 0 is 4
		// degrees a bone and, without hits, 12 from hips to chest.
		const FQuat Rotation = Parent * ToRotation(Pose.Spine / 3.0f) * ToRotation(Input.SpineHits[Index]);
		SetRotation(SpineBones[Index], Rotation, Parent);
		Parent = Rotation;
	}
	return Parent;
}

void FBoxerRig::SolveHead()
{
	// A boxer keeps looking at the other one whatever the body does, unless he lies on the floor.
	const FQuat Head =
		FQuat::Slerp(FQuat::Identity, Chest, Pose.Aim.Z) * ToRotation(Pose.Head) * ToRotation(Input.HeadHit);
	// Halfway between chest and head, so that the two joints share the bend.
	const FQuat Neck = FQuat::Slerp(Chest, Head, 0.5f);
	SetRotation(NeckBone, Neck, Chest);
	SetRotation(HeadBone, Head, Neck);
}

void FBoxerRig::SolveArm(bool bLeft)
{
	static const FName Clavicles[] = {TEXT("b_r_clavicle"), TEXT("b_l_clavicle")};
	// The right side comes first because bLeft is the index; Input.AimPoints has the left one
	// first.
	static const FLimb Limbs[] = {
		{TEXT("b_r_upperarm"), TEXT("b_r_forearm"), TEXT("b_r_hand"), {0.0f, -1.0f, 0.0f}},
		{TEXT("b_l_upperarm"), TEXT("b_l_forearm"), TEXT("b_l_hand"), {0.0f, -1.0f, 0.0f}},
	};
	const FLimb& Limb = Limbs[bLeft];
	const float Side = bLeft ? 1.0f : -1.0f;
	const FVector Arm = bLeft ? Pose.LeftArm : Pose.RightArm;

	const FQuat Frame = FQuat::Slerp(FQuat::Identity, Chest, Pose.Aim.Z);
	FVector Target = GetPlace(NeckBone) + Frame.RotateVector(ToMesh(bLeft ? Pose.LeftHand : Pose.RightHand));
	const FVector Aim = Input.AimPoints[bLeft ? 0 : 1];
	const float AimShare = Aim.IsZero() ? 0.0f : bLeft ? Pose.Aim.X : Pose.Aim.Y;
	const FVector Shoulder = GetPlace(Limb.Upper);
	// The wrist stops a glove's length short of the aim point. With the point 70 cm from the
	// shoulder and a share of 1, the wrist goes to 61 cm.
	Target = FMath::Lerp(Target, Aim - (Aim - Shoulder).GetSafeNormal() * GloveLength, AimShare);

	// The shoulder goes a little way with the hand.
	const FVector ToTarget = Chest.UnrotateVector(Target - Shoulder) / 55.0f;
	// A target 55 cm in front turns the clavicle by 0.3 radians, about 17 degrees, and the clamp
	// allows no more. This moves the shoulder, so Reach asks for its place again.
	const FQuat Clavicle = Chest * FQuat(FVector::UpVector, Side * 0.3f * FMath::Clamp(ToTarget.Y, -0.5f, 1.0f))
		* FQuat(FVector::RightVector, -Side * 0.25f * FMath::Clamp(ToTarget.Z, -0.3f, 1.0f));
	SetRotation(Clavicles[bLeft], Clavicle, Chest);

	const float Lift = FMath::DegreesToRadians(Arm.X);
	// Without lift the elbow points down, a little out and back; at 90 degrees it points out to
	// the side.
	const FVector Joint = Frame.RotateVector({Side * (FMath::Sin(Lift) + 0.15f), -0.25f, -FMath::Cos(Lift)});
	const FQuat Forearm = Reach(Limb, Target, Joint, Clavicle);
	const FVector Along = (Bones.Find(Limb.End)->GetLocation()).GetSafeNormal();
	SetRotation(Limb.End, Forearm * FQuat(Along, Side * FMath::DegreesToRadians(Arm.Y)), Forearm);
}

void FBoxerRig::SolveLeg(bool bLeft)
{
	static const FLimb Limbs[] = {
		{TEXT("b_r_thigh"), TEXT("b_r_calf"), TEXT("b_r_foot"), {0.0f, 1.0f, 0.0f}},
		{TEXT("b_l_thigh"), TEXT("b_l_calf"), TEXT("b_l_foot"), {0.0f, 1.0f, 0.0f}},
	};
	const FLimb& Limb = Limbs[bLeft];
	const FVector Toes = bLeft ? Pose.LeftToes : Pose.RightToes;
	const FQuat Hips = Bones.Find(HipBone)->GetRotation();
	const FQuat Foot = ToRotation(Toes);

	// Feet are placed from the mesh's origin and not from the hips, so lowering the hips bends the
	// knees and leaves the feet where they are.
	const FVector Target = ToMesh(bLeft ? Pose.LeftFoot : Pose.RightFoot) + FVector(0.0f, 0.0f, FootHeight);
	const FVector Outward(bLeft ? 0.25f : -0.25f, 0.0f, 0.0f);
	const FVector Knee = Hips.RotateVector(FVector::RightVector + Outward) + Foot.RotateVector(FVector::RightVector);
	SetRotation(Limb.End, Foot, Reach(Limb, Target, Knee, Hips));
}

FQuat FBoxerRig::Reach(const FLimb& Limb, const FVector& Target, const FVector& Joint, const FQuat& Parent)
{
	const FVector Start = GetPlace(Limb.Upper);
	const FVector RestUpper = Bones.Find(Limb.Lower)->GetLocation(), RestLower = Bones.Find(Limb.End)->GetLocation();
	const float Upper = RestUpper.Size(), Lower = RestLower.Size();
	// Kept a little above fully folded and below fully stretched, so that the triangle below
	// exists. Bones of 30 and 25 cm allow 6 to 54.89 cm; a target further away is pointed at but
	// not reached.
	const float Distance =
		FMath::Clamp((Target - Start).Size(), FMath::Abs(Upper - Lower) + 1.0f, (Upper + Lower) * 0.998f);

	const FVector Axis = (Target - Start).GetSafeNormal();
	const FVector Side = (Joint - Axis * (Joint | Axis)).GetSafeNormal();
	// By the law of cosines, how far along the line to the target the joint lies. With bones of 30
	// and 25 and a distance of 50 that is 27.75, and Out becomes about 11.4.
	const float Along = (Upper * Upper - Lower * Lower + Distance * Distance) / (2.0f * Distance);
	const float Out = FMath::Sqrt(FMath::Max(Upper * Upper - Along * Along, 0.0f));
	const FVector Middle = Axis * Along + Side * Out;

	const FQuat UpperTurn = Align(RestUpper.GetSafeNormal(), Limb.RestJoint, Middle.GetSafeNormal(), Side);
	const FQuat LowerTurn =
		Align(RestLower.GetSafeNormal(), Limb.RestJoint, (Axis * Distance - Middle).GetSafeNormal(), Side);
	SetRotation(Limb.Upper, UpperTurn, Parent);
	SetRotation(Limb.Lower, LowerTurn, UpperTurn);
	return LowerTurn;
}

// Parent must be the parent's rotation as seen from the mesh, as it was just set. A bone that the
// mesh lacks is skipped.
void FBoxerRig::SetRotation(const FName& Bone, const FQuat& Rotation, const FQuat& Parent)
{
	if (FTransform* Found = Bones.Find(Bone))
		Found->SetRotation(Parent.Inverse() * Rotation);
}

FVector FBoxerRig::GetPlace(const FName& Bone) const
{
	return Bones.GetMeshLocation(Bone);
}
