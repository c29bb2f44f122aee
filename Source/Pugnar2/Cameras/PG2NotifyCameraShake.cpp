#include "Cameras/PG2NotifyCameraShake.h"

#include "Animation/SkeletalMeshComponent.h"
#include "World/Pawn.h"
#include "World/PlayerController.h"

void UPG2NotifyCameraShake::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	const APawn* Pawn = Cast<APawn>(MeshComp->GetOwner());
	if (APlayerController* Player = Pawn ? Cast<APlayerController>(Pawn->GetController()) : nullptr)
		Player->ClientPlayCameraShake(Shake, ShakeScale);
}
