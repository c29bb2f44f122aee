#include "Animation/SkeletalMesh.h"

#include "Animation/AnimInstance.h"
#include "Animation/PhysicsAsset.h"
#include "Object/AssetLoading.h"
#include "Object/ObjectFile.h"

static const FAssetKind SkeletalMeshes(TEXT("mesh.json"), ObjectFileLoader<USkeletalMesh>());

int32 USkeletalMesh::FindBoneIndex(const FName& BoneName) const
{
	const FBonePlace* Place = GetBonePlaces().Find(BoneName);
	return Place ? Place->Index : INDEX_NONE;
}

int32 USkeletalMesh::GetParentIndex(int32 BoneIndex) const
{
	const FBonePlace* Place = GetBonePlaces().Find(GetBones()[BoneIndex].Name);
	return Place ? Place->Parent : INDEX_NONE;
}

const FMeshSocket* USkeletalMesh::FindSocket(const FName& SocketName) const
{
	const FMeshSocket* Socket =
		Sockets.FindByPredicate([&](const FMeshSocket& Candidate) { return Candidate.Name == SocketName; });
	return Socket || !Skeleton ? Socket : Skeleton->FindSocket(SocketName);
}

bool USkeletalMesh::IsBoneBelow(const FName& BoneName, const FName& TopBone) const
{
	const int32 Top = FindBoneIndex(TopBone);
	int32 Bone = FindBoneIndex(BoneName);
	while (Bone != INDEX_NONE && Bone != Top)
		Bone = GetParentIndex(Bone);
	return Bone != INDEX_NONE;
}

const TMap<FName, USkeletalMesh::FBonePlace>& USkeletalMesh::GetBonePlaces() const
{
	if (Skeleton)
		return Skeleton->GetBonePlaces();
	for (int32 Index = BonePlaces.Num(); Index < Bones.Num(); ++Index)
	{
		// Only those that came before count, so nothing can be its own ancestor.
		const FBonePlace* Parent = BonePlaces.Find(Bones[Index].Parent);
		BonePlaces.Add(Bones[Index].Name, {Index, Parent ? Parent->Index : INDEX_NONE});
	}
	return BonePlaces;
}
