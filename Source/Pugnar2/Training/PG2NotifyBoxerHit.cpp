#include "Training/PG2NotifyBoxerHit.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2MinigameTraining.h"

void UPG2NotifyBoxerHit::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2BoxerMinigame* Boxer = Cast<APG2BoxerMinigame>(MeshComp->GetOwner());
	if (!Boxer || !Boxer->Minigame)
		return;
	Boxer->CanHit = true;
	Boxer->Minigame->OnBoxerHit();
}
