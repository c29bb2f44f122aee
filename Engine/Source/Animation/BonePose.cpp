/*
 * Holds one transform per bone, relative to its parent, and turns them into mesh space by going up
 * or down the hierarchy. Changes are made to the relative transforms, so whatever hangs below a
 * changed bone follows when mesh space is next asked for. Reach builds on this: it bends a joint,
 * measures again and then turns the whole limb.
 */
#include "Animation/BonePose.h"

#include "Animation/SkeletalMesh.h"

FTransform Blend(const FTransform& From, const FTransform& To, float Alpha)
{
	return FTransform(FQuat::Slerp(From.GetRotation(), To.GetRotation(), Alpha),
		FMath::Lerp(From.GetLocation(), To.GetLocation(), Alpha),
		FMath::Lerp(From.GetScale3D(), To.GetScale3D(), Alpha));
}

FQuat FindTurn(const FVector& From, const FVector& To)
{
	const FVector Start = From.GetSafeNormal(), End = To.GetSafeNormal();
	const FVector Axis = (Start ^ End).GetSafeNormal();
	// Equal directions or a zero vector leave no axis, and then nothing turns.
	return Axis.IsZero() ? FQuat::Identity : FQuat(Axis, FMath::Acos(Start | End));
}

FBonePose::FBonePose(const USkeletalMesh& InMesh) : Mesh(InMesh), Bones(InMesh.GetRestPose()) {}

FTransform* FBonePose::Find(const FName& BoneName)
{
	const int32 Index = Mesh.FindBoneIndex(BoneName);
	return Index == INDEX_NONE ? nullptr : &Bones[Index];
}

void FBonePose::BlendTo(const FBonePose& Other, float Alpha)
{
	for (int32 Index = 0; Index < Bones.Num(); ++Index)
		Bones[Index] = Blend(Bones[Index], Other.Bones[Index], Alpha);
}

TArray<FTransform> FBonePose::ToMeshSpace() const
{
	const TArray<int32>& Parents = Mesh.GetParents();
	TArray<FTransform> Result;
	Result.Reserve(Bones.Num());
	// Parents stand before their children in the list, so Result[Parent] is already there.
	for (int32 Index = 0; Index < Bones.Num(); ++Index)
	{
		const int32 Parent = Parents[Index];
		Result.Add(Parent == INDEX_NONE ? Bones[Index] : Bones[Index] * Result[Parent]);
	}
	return Result;
}

FTransform FBonePose::GetMeshTransform(const FName& BoneName) const
{
	const TArray<int32>& Parents = Mesh.GetParents();
	FTransform Result;
	// Goes from the bone up to the root, with the child on the left of each product. An unknown
	// bone skips the loop and leaves the default transform.
	for (int32 Index = Mesh.FindBoneIndex(BoneName); Index != INDEX_NONE; Index = Parents[Index])
		Result = Result * Bones[Index];
	return Result;
}

FVector FBonePose::GetMeshLocation(const FName& BoneName) const
{
	const TArray<int32>& Parents = Mesh.GetParents();
	FVector Result;
	for (int32 Index = Mesh.FindBoneIndex(BoneName); Index != INDEX_NONE; Index = Parents[Index])
		Result = Bones[Index].TransformPosition(Result);
	return Result;
}

void FBonePose::Turn(const FName& BoneName, const FQuat& Rotation)
{
	FTransform* Bone = Find(BoneName);
	if (!Bone)
		return;
	const FQuat Own = Bone->GetRotation();
	const FQuat InMesh = GetMeshTransform(BoneName).GetRotation();
	// The parent's rotation is what the bone's own one adds up to the whole with.
	const FQuat Parent = InMesh * Own.Inverse();
	// The parent's rotation times this one gives Rotation * InMesh, which is the old rotation in
	// the mesh with the turn put on top.
	Bone->SetRotation(Parent.Inverse() * Rotation * InMesh);
}

void FBonePose::Reach(
	const FName& UpperBone, const FName& LowerBone, const FName& EndBone, const FVector& Target, float Alpha)
{
	const FVector Shoulder = GetMeshLocation(UpperBone);
	const FVector Elbow = GetMeshLocation(LowerBone);
	const FVector Hand = GetMeshLocation(EndBone);
	const float Upper = (Elbow - Shoulder).Size(), Lower = (Hand - Elbow).Size();
	if (Alpha <= 0.0f || Upper <= 0.0f || Lower <= 0.0f)
		return;

	// Alpha moves the goal, not the angles: at 0.5 the hand aims halfway between where it is and
	// the target.
	const FVector Goal = FMath::Lerp(Hand, Target, Alpha);
	// The three lengths must form a triangle, or the Acos below has no answer. With bones of 30
	// and 30, a goal 100 away counts as 59.94, so the arm stays slightly bent.
	const float Distance =
		FMath::Clamp((Goal - Shoulder).Size(), FMath::Abs(Upper - Lower) + 0.1f, (Upper + Lower) * 0.999f);

	// First the joint opens or closes until the hand is as far away as the goal, then the whole arm turns to it.
	const FVector ToShoulder = (Shoulder - Elbow).GetSafeNormal(), ToHand = (Hand - Elbow).GetSafeNormal();
	FVector Hinge = (ToShoulder ^ ToHand).GetSafeNormal();
	// A straight arm spans no plane to bend in, so another axis has to stand in.
	if (Hinge.IsZero())
		Hinge = FVector::UpVector;
	// The law of cosines gives the angle at the joint: bones of 30 and 30 with a distance of 30
	// need 60 degrees. The lower bone turns by the difference to the present angle.
	const float Wanted = FMath::Acos((Upper * Upper + Lower * Lower - Distance * Distance) / (2.0f * Upper * Lower));
	Turn(LowerBone, FQuat(Hinge, Wanted - FMath::Acos(ToShoulder | ToHand)));
	// The hand's location is asked for again, as the turn above has moved it.
	Turn(UpperBone, FindTurn(GetMeshLocation(EndBone) - Shoulder, Goal - Shoulder));
}
