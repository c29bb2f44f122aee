/*
 * Answers questions about bones and sockets by name. The lookup tables come from GetSkeleton,
 * which hands over to the Skeleton mesh if there is one, so indices agree between a body and what
 * it wears.
 */
#include "Animation/SkeletalMesh.h"

#include "Animation/AnimInstance.h"
#include "Animation/PhysicsAsset.h"
#include "Object/AssetLoading.h"
#include "Object/ObjectFile.h"

static const FAssetKind SkeletalMeshes(TEXT("mesh.json"), ObjectFileLoader<USkeletalMesh>());

int32 USkeletalMesh::FindBoneIndex(const FName& BoneName) const
{
	const int32* Index = GetSkeleton().Indices.Find(BoneName);
	return Index ? *Index : INDEX_NONE;
}

const FMeshSocket* USkeletalMesh::FindSocket(const FName& SocketName) const
{
	const FMeshSocket* Socket =
		Sockets.FindByPredicate([&](const FMeshSocket& Candidate) { return Candidate.Name == SocketName; });
	// The mesh's own socket wins over one of the same name on its skeleton.
	return Socket || !Skeleton ? Socket : Skeleton->FindSocket(SocketName);
}

bool USkeletalMesh::IsBoneBelow(const FName& BoneName, const FName& TopBone) const
{
	const int32 Top = FindBoneIndex(TopBone);
	const TArray<int32>& Parents = GetParents();
	int32 Bone = FindBoneIndex(BoneName);
	// An unknown bone, or an unknown top, ends at INDEX_NONE and gives false.
	while (Bone != INDEX_NONE && Bone != Top)
		Bone = Parents[Bone];
	return Bone != INDEX_NONE;
}

const USkeletalMesh::FSkeleton& USkeletalMesh::GetSkeleton() const
{
	if (Skeleton)
		return Skeleton->GetSkeleton();
	// Goes on after the bones already known, so later calls add only new ones; changes to earlier
	// entries of Bones don't arrive here.
	for (int32 Index = Known.Parents.Num(); Index < Bones.Num(); ++Index)
	{
		const FMeshBone& Bone = Bones[Index];
		// Only those that came before count, so nothing can be its own ancestor.
		const int32* Parent = Known.Indices.Find(Bone.Parent);
		// Parent points into Indices, so it is read before the Add below can move the entries.
		Known.Parents.Add(Parent ? *Parent : INDEX_NONE);
		Known.Indices.Add(Bone.Name, Index);
		Known.RestPose.Add(FTransform(Bone.Rotation, Bone.Location));
	}
	return Known;
}
