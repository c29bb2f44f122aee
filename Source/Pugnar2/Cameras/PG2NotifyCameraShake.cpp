#include "Cameras/PG2NotifyCameraShake.h"

#include "Animation/SkeletalMeshComponent.h"
#include "FightTuning/PG2ControllerGameVisuals.h"
#include "Game/PG2GameInstance.h"
#include "World/Pawn.h"
#include "World/PlayerController.h"

void UPG2NotifyCameraShake::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	const APawn* Pawn = Cast<APawn>(MeshComp->GetOwner());
	APlayerController* Player = Pawn ? Cast<APlayerController>(Pawn->GetController()) : nullptr;
	if (!Player)
		return;
	if (!Pawn->GetGameInstance<UGameInstance>())
		return Player->ClientPlayCameraShake(Shake, ShakeScale);
	const UPG2GameInstance* Game = Pawn->GetGameInstance<UPG2GameInstance>();
	const UPG2ControllerGameVisuals* Visuals = Game ? Game->GetControllerGameVisuals() : nullptr;
	if (Visuals)
		Player->ClientPlayCameraShake(Shake, ShakeScale * Visuals->GetSpecialMovesCameraShakeMultiplier());
}
