#pragma once

#include "Core/Rotator.h"
#include "Object/Object.h"
#include "Object/SubclassOf.h"
#include "SkeletalMesh.generated.h"

class UAnimInstance;
class UMaterialInterface;
class UPhysicsAsset;

USTRUCT()
struct FMeshBone
{
	GENERATED_BODY()

	UPROPERTY()
	FName Name;
	/** Comes earlier in the list. None for the root. */
	UPROPERTY()
	FName Parent;
	/** Its place at rest, seen from the parent. */
	UPROPERTY()
	FVector Location;
	UPROPERTY()
	FRotator Rotation;
};

/** A place that a bone carries: for effects, cameras, and things in a hand. */
USTRUCT()
struct FMeshSocket
{
	GENERATED_BODY()

	UPROPERTY()
	FName Name;
	UPROPERTY()
	FName Bone;
	UPROPERTY()
	FVector Location;
	UPROPERTY()
	FRotator Rotation;
};

/**
 * A body that animations move. Comes from `Name.mesh.json`, which has these properties:
 *
 *     { "Bones": [{ "Name": "b_root" }, { "Name": "b_pelvis", "Parent": "b_root", "Location": [0, 0, 95] }],
 *       "PhysicsAsset": "/Game/Characters/Boxer/Body", "AnimClass": "AnimInstance" }
 *
 * What somebody wears names the body as its `Skeleton`. What they look like stands in `Name.body` (see FSolidsFile).
 */
UCLASS()
class USkeletalMesh : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	USkeletalMesh* Skeleton;
	UPROPERTY()
	TArray<FMeshBone> Bones;
	UPROPERTY()
	TArray<FMeshSocket> Sockets;
	UPROPERTY()
	TArray<UMaterialInterface*> Materials;
	UPROPERTY()
	UPhysicsAsset* PhysicsAsset;
	/** Moves those components that don't say otherwise. */
	UPROPERTY()
	TSubclassOf<UAnimInstance> AnimClass;

	const TArray<FMeshBone>& GetBones() const { return Skeleton ? Skeleton->GetBones() : Bones; }
	/** INDEX_NONE for an unknown one. */
	int32 FindBoneIndex(const FName& BoneName) const;
	/** The index of each bone's parent. */
	const TArray<int32>& GetParents() const { return GetSkeleton().Parents; }
	/** Each bone seen from its parent. */
	const TArray<FTransform>& GetRestPose() const { return GetSkeleton().RestPose; }
	const FMeshSocket* FindSocket(const FName& SocketName) const;
	/** Whether the bone is the other one, or moves with it. */
	bool IsBoneBelow(const FName& BoneName, const FName& TopBone) const;

private:
	/** The bones as animations ask for them; made when somebody first does. */
	struct FSkeleton
	{
		TMap<FName, int32> Indices;
		TArray<int32> Parents;
		TArray<FTransform> RestPose;
	};
	mutable FSkeleton Known;

	const FSkeleton& GetSkeleton() const;
};
