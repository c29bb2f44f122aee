/*
 * Sets up a wall of boxers when play starts, one for each entry of Poses, and points the first
 * player's view at a camera found in the world. A boxer is no single actor: five skinned parts are
 * spawned on the same spot, and they pass for one body because they all get the same pose.
 */
#include "Debug/PG2PoseCard.h"

#include "Animation/SkeletalMeshActor.h"
#include "Boxer/PG2PoseAnimInstance.h"
#include "Object/AssetLoading.h"
#include "World/CameraActor.h"
#include "World/EngineUtils.h"
#include "World/PlayerController.h"
#include "World/World.h"

namespace
{
constexpr float ColumnWidth = 125.0f;
constexpr float RowHeight = 200.0f;

const TCHAR* const Meshes[] = {
	TEXT("/Game/Characters/Boxer/Customization/Body/SK_BoxerBodyWhite_00"),
	TEXT("/Game/Characters/Boxer/Customization/Gloves/AlwaysCook/SK_BoxerGloves_00"),
	TEXT("/Game/Characters/Boxer/Customization/Pants/AlwaysCook/SK_BoxerPants_00"),
	TEXT("/Game/Characters/Boxer/Customization/Shoes/AlwaysCook/SK_BoxerBoots_00"),
	TEXT("/Game/Characters/Boxer/Customization/Hair/SK_Hair_16"),
};
}

void APG2PoseCard::BeginPlay()
{
	// Poses fill a row before the next one begins below it. With 8 columns, index 10 gives 10 % 8
	// = 2 and 10 / 8 = 1, so Y is -250 and Z is -200. Columns must not be 0.
	for (int32 Index = 0; Index < Poses.Num(); ++Index)
		AddBoxer(Poses[Index], {0.0f, (Index % Columns) * -ColumnWidth, (Index / Columns) * -RowHeight});
	if (const TActorIterator<ACameraActor> Camera(GetWorld()); Camera && GetWorld()->GetFirstPlayerController())
		GetWorld()->GetFirstPlayerController()->SetViewTarget(*Camera);
}

void APG2PoseCard::AddBoxer(const FName& Pose, const FVector& Place)
{
	for (const TCHAR* Mesh : Meshes)
	{
		ASkeletalMeshActor* Actor = GetWorld()->SpawnActor<ASkeletalMeshActor>(
			ASkeletalMeshActor::StaticClass(), GetActorLocation() + Place, FRotator(0.0f, -50.0f, 0.0f));
		USkeletalMeshComponent* Component = Actor->GetSkeletalMeshComponent();
		Component->SetSkeletalMesh(LoadObject<USkeletalMesh>(nullptr, Mesh));
		Component->SetAnimInstanceClass(UPG2PoseAnimInstance::StaticClass());
		// The animation instance comes from the class set above, so the pose can't be given
		// earlier.
		if (UPG2PoseAnimInstance* Animation = Cast<UPG2PoseAnimInstance>(Component->GetAnimInstance()))
			Animation->Pose = Pose;
	}
}
