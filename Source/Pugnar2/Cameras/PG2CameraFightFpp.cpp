#include "Cameras/PG2CameraFightFpp.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"

void UPG2CameraFightFpp::UpdateView(const APG2BoxerFight& Player, const APG2BoxerFight& Opponent, float DeltaTime)
{
	static const FName HeadBone = TEXT("b_head");
	// The bone is in the middle of the skull, behind his own lips.
	constexpr float FaceDepth = 16.0f;
	const FVector Head = Player.Mesh->GetSocketLocation(HeadBone);
	const FVector Target = Opponent.Mesh->GetSocketLocation(HeadBone) - FVector(0.0f, 0.0f, 8.0f);
	const FRotator View = (Target - Head).Rotation();
	const FVector Eyes = FRotator(0.0f, View.Yaw, 0.0f).RotateVector(FVector(FaceDepth, 0.0f, 4.5f));
	SetOutput(Head + Eyes, View, DeltaTime);
}
