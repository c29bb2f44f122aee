/*
 * Drives a mesh from its animation instance: each tick advances the instance, then builds a pose
 * from rest and keeps it in mesh space for sockets and bones. Nothing is animated before
 * InitializeComponent; until then setters only store what they get or show the rest pose. With a
 * master component, bone transforms and sockets come from there and the own tick does no
 * animation. Physics values are kept by bone name and looked up along the hierarchy.
 */
#include "Animation/SkeletalMeshComponent.h"

#include "Animation/AnimInstance.h"
#include "Animation/BonePose.h"
#include "World/Actor.h"

USkeletalMeshComponent::USkeletalMeshComponent()
{
	PrimaryComponentTick.bCanEverTick = true;
	PrimaryComponentTick.TickGroup = TG_Animation;
}

void USkeletalMeshComponent::SetSkeletalMesh(USkeletalMesh* NewMesh, bool bReinitPose)
{
	if (SkeletalMesh == NewMesh)
		return;
	SkeletalMesh = NewMesh;
	// The instance comes first, since UpdatePose asks it for the pose.
	UpdateAnimInstance();
	UpdatePose();
}

void USkeletalMeshComponent::SetAnimInstanceClass(UClass* NewClass)
{
	AnimClass = NewClass;
	UpdateAnimInstance();
}

FTransform USkeletalMeshComponent::GetSocketTransform(const FName& SocketName) const
{
	if (MasterPoseComponent)
		return MasterPoseComponent->GetSocketTransform(SocketName);
	const FMeshSocket* Socket = SkeletalMesh ? SkeletalMesh->FindSocket(SocketName) : nullptr;
	// A name that is no socket is tried as a bone.
	const int32 Bone = GetBoneIndex(Socket ? Socket->Bone : SocketName);
	// Also catches a pose that hasn't been built yet; the component's own place is the answer
	// then.
	if (!BoneTransforms.IsValidIndex(Bone))
		return GetComponentTransform();
	const FTransform BoneTransform = BoneTransforms[Bone] * GetComponentTransform();
	// Read from left to right: socket in bone, bone in mesh, mesh in world.
	return Socket ? FTransform(Socket->Rotation, Socket->Location) * BoneTransform : BoneTransform;
}

bool USkeletalMeshComponent::DoesSocketExist(const FName& SocketName) const
{
	return SkeletalMesh && (SkeletalMesh->FindSocket(SocketName) || GetBoneIndex(SocketName) != INDEX_NONE);
}

int32 USkeletalMeshComponent::GetBoneIndex(const FName& BoneName) const
{
	return SkeletalMesh ? SkeletalMesh->FindBoneIndex(BoneName) : INDEX_NONE;
}

const TArray<FTransform>& USkeletalMeshComponent::GetBoneTransforms() const
{
	return MasterPoseComponent ? MasterPoseComponent->GetBoneTransforms() : BoneTransforms;
}

void USkeletalMeshComponent::SetMorphTarget(const FName& MorphName, float Weight, bool bRemoveZeroWeight)
{
	if (Weight == 0.0f && bRemoveZeroWeight)
		MorphTargets.Remove(MorphName);
	else
		MorphTargets.Add(MorphName, Weight);
}

UPhysicsAsset* USkeletalMeshComponent::GetPhysicsAsset() const
{
	return PhysicsAsset || !SkeletalMesh ? PhysicsAsset : SkeletalMesh->PhysicsAsset;
}

void USkeletalMeshComponent::SetAllBodiesBelowPhysicsBlendWeight(const FName& BoneName, float Weight)
{
	SetBelow(PhysicsBlendWeights, BoneName, Weight);
}

void USkeletalMeshComponent::SetAllBodiesBelowSimulatePhysics(const FName& BoneName, bool bSimulate)
{
	SetBelow(SimulatedBones, BoneName, bSimulate ? 1.0f : 0.0f);
}

void USkeletalMeshComponent::SetBelow(TMap<FName, float>& Values, const FName& BoneName, float Value) const
{
	// Values further down would hide the new one from their bones, so they go. If the pelvis has 1
	// and the hand 0.5, setting the arm to 0 removes the hand's entry and keeps the pelvis's.
	for (auto It = Values.begin(); It; ++It)
	{
		if (It.Key() != BoneName && SkeletalMesh && SkeletalMesh->IsBoneBelow(It.Key(), BoneName))
			It.RemoveCurrent();
	}
	// A 0 is stored, too: it shields this branch from a value higher up.
	Values.Add(BoneName, Value);
}

float USkeletalMeshComponent::FindAlongBones(const TMap<FName, float>& Values, const FName& BoneName) const
{
	int32 Bone = GetBoneIndex(BoneName);
	while (Bone != INDEX_NONE)
	{
		// The nearest entry on the way to the root wins, even if it is 0. SkeletalMesh can't be
		// null here, as GetBoneIndex gives INDEX_NONE without one.
		if (const float* Value = Values.Find(SkeletalMesh->GetBones()[Bone].Name))
			return *Value;
		Bone = SkeletalMesh->GetParents()[Bone];
	}
	return 0.0f;
}

void USkeletalMeshComponent::InitializeComponent()
{
	Super::InitializeComponent();
	bCanAnimate = true;
	UpdateAnimInstance();
	UpdatePose();
}

void USkeletalMeshComponent::TickComponent(float DeltaTime)
{
	Super::TickComponent(DeltaTime);
	if (MasterPoseComponent || !AnimInstance)
		return;
	// Runs for hidden meshes, too, so their animation time goes on; only the work on the pose may
	// be skipped.
	AnimInstance->UpdateAnimation(DeltaTime);
	if (bMovesHidden || IsVisible())
		UpdatePose();
}

void USkeletalMeshComponent::EndPlay(const EEndPlayReason::Type Reason)
{
	if (AnimInstance)
		AnimInstance->UninitializeAnimation();
	Super::EndPlay(Reason);
}

void USkeletalMeshComponent::UpdateAnimInstance()
{
	// The component's class goes before the mesh's, and the plain UAnimInstance is the last
	// resort.
	UClass* Wanted = AnimClass					  ? *AnimClass
		: SkeletalMesh && SkeletalMesh->AnimClass ? *SkeletalMesh->AnimClass
												  : nullptr;
	if (!Wanted)
		Wanted = UAnimInstance::StaticClass();
	// An instance of the right class survives a change of mesh, with its state. Without a mesh the
	// code goes on, so that the old instance is let go.
	if (!bCanAnimate || (AnimInstance && SkeletalMesh && AnimInstance->GetClass() == Wanted))
		return;

	// The old instance is shut down while it is still the current one.
	if (AnimInstance)
		AnimInstance->UninitializeAnimation();
	AnimInstance = SkeletalMesh ? NewObject<UAnimInstance>(this, Wanted) : nullptr;
	if (AnimInstance)
		AnimInstance->NativeInitializeAnimation();
}

void USkeletalMeshComponent::UpdatePose()
{
	if (!SkeletalMesh)
	{
		BoneTransforms.Empty();
		return;
	}
	FBonePose Pose(*SkeletalMesh);
	if (AnimInstance)
	{
		AnimInstance->EvaluatePose(Pose);
		// Montages go over the evaluated pose, so they have to come second.
		AnimInstance->ApplyMontages(Pose);
	}
	BoneTransforms = Pose.ToMeshSpace();
}
