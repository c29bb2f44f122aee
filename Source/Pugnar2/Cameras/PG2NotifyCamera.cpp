#include "Cameras/PG2NotifyCamera.h"

#include "Animation/SkeletalMeshComponent.h"
#include "World/Pawn.h"
#include "World/World.h"

void UPG2NotifyCamera::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APawn* Pawn = Cast<APawn>(MeshComp->GetOwner());
	if (!Pawn || FallingState >= EFallingState::CM_LastKnockdown)
		return;
	AController* Controller = LocalPlayer ? Pawn->GetController() : Pawn->GetWorld()->GetFirstPlayerController();
	if (APG2PlayerController* Player = Cast<APG2PlayerController>(Controller))
		Player->SetCameraState(Pawn, CameraState, Transitions);
}
