#include "Boxer/Notifies/PG2TimedDodge.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"

void UPG2TimedDodge::NotifyTick(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation, float FrameDeltaTime)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (Boxer && !bTimedEventDone)
		bTimedEventDone = Boxer->TrySidestepPerfectDodge();
}
