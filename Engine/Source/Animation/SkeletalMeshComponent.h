#pragma once

#include "Animation/SkeletalMesh.h"
#include "World/MeshComponent.h"
#include "SkeletalMeshComponent.generated.h"

class UAnimInstance;
class UPhysicsAsset;

/**
 * Shows a mesh as its animation instance moves it. Physics is numbers that others set and read: bones go where the
 * animation says.
 */
UCLASS()
class USkeletalMeshComponent : public UMeshComponent
{
	GENERATED_BODY()

public:
	USkeletalMeshComponent();

	UPROPERTY()
	USkeletalMesh* SkeletalMesh;
	/** In place of the mesh's own. */
	UPROPERTY()
	TSubclassOf<UAnimInstance> AnimClass;
	/** Its bones keep moving while it is hidden, for those who ask where they are. */
	bool bMovesHidden = true;

	void SetSkeletalMesh(USkeletalMesh* NewMesh, bool bReinitPose = true);
	void SetAnimInstanceClass(UClass* NewClass);
	/** Null without a mesh, and before the component is initialised. */
	UAnimInstance* GetAnimInstance() const { return AnimInstance; }
	/** Takes the bones from another component, as clothes do from the body. */
	void SetMasterPoseComponent(USkeletalMeshComponent* NewMaster) { MasterPoseComponent = NewMaster; }
	const USkeletalMeshComponent* GetMasterPoseComponent() const { return MasterPoseComponent; }

	/** Sockets and bones. */
	virtual FTransform GetSocketTransform(const FName& SocketName) const override;
	virtual bool DoesSocketExist(const FName& SocketName) const override;
	int32 GetBoneIndex(const FName& BoneName) const;
	FVector GetBoneLocation(const FName& BoneName) const { return GetSocketLocation(BoneName); }
	FQuat GetBoneQuaternion(const FName& BoneName) const { return GetSocketTransform(BoneName).GetRotation(); }
	/** Seen from the component, in the order of the mesh's bones. */
	const TArray<FTransform>& GetBoneTransforms() const;

	/** A weight of 0 takes it away, unless it shall stay listed. */
	void SetMorphTarget(const FName& MorphName, float Weight, bool bRemoveZeroWeight = true);
	float GetMorphTarget(const FName& MorphName) const { return MorphTargets.FindRef(MorphName); }
	const TMap<FName, float>& GetMorphTargets() const { return MorphTargets; }
	void ClearMorphTargets() { MorphTargets.Empty(); }

	/** Null brings the mesh's own back. */
	void SetPhysicsAsset(UPhysicsAsset* NewAsset, bool bForceReInit = false) { PhysicsAsset = NewAsset; }
	UPhysicsAsset* GetPhysicsAsset() const;
	void SetAllBodiesBelowPhysicsBlendWeight(const FName& BoneName, float Weight);
	void SetAllBodiesBelowSimulatePhysics(const FName& BoneName, bool bSimulate);
	/** 0 for a bone that only the animation moves. */
	float GetPhysicsBlendWeight(const FName& BoneName) const { return FindAlongBones(PhysicsBlendWeights, BoneName); }
	bool IsSimulatingPhysics(const FName& BoneName) const { return FindAlongBones(SimulatedBones, BoneName) > 0.0f; }
	void AddImpulse(const FVector& Impulse, const FName& BoneName = NAME_None, bool bVelocityChange = false)
	{
		LastImpulse = Impulse;
	}
	FVector GetLastImpulse() const { return LastImpulse; }

	virtual void InitializeComponent() override;
	virtual void TickComponent(float DeltaTime) override;
	virtual void EndPlay(const EEndPlayReason::Type Reason) override;

protected:
	virtual const TArray<UMaterialInterface*>& GetMeshMaterials() const override
	{
		return SkeletalMesh ? SkeletalMesh->Materials : Super::GetMeshMaterials();
	}

private:
	UPROPERTY()
	UAnimInstance* AnimInstance;
	UPROPERTY()
	USkeletalMeshComponent* MasterPoseComponent;
	UPROPERTY()
	UPhysicsAsset* PhysicsAsset;

	bool bCanAnimate = false;
	TArray<FTransform> BoneTransforms;
	TMap<FName, float> MorphTargets;
	/** Each holds for its bone and those below, until one of them has its own. */
	TMap<FName, float> PhysicsBlendWeights;
	TMap<FName, float> SimulatedBones;
	FVector LastImpulse;

	void UpdateAnimInstance();
	void UpdatePose();
	void SetBelow(TMap<FName, float>& Values, const FName& BoneName, float Value) const;
	float FindAlongBones(const TMap<FName, float>& Values, const FName& BoneName) const;
};
