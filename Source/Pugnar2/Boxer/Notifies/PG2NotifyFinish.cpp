#include "Boxer/Notifies/PG2NotifyFinish.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"

void UPG2NotifyFinish::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	switch (FinishType)
	{
	case EFinishType::FT_Action:
		return Boxer->FinishAction(0.0f, BlendTime);
	case EFinishType::FT_Movement:
		return Boxer->OnMovementFinished();
	case EFinishType::FT_Synchronize:
		return Boxer->EndSyncPlacement();
	case EFinishType::FT_SyncBlend:
		return Boxer->PlaceForCurrentAction();
	case EFinishType::FT_ClinchHit:
		return Boxer->HitWithGlove();
	}
}
