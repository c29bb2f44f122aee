#include "Boxer/Notifies/PG2SpecialMoveDamageNotify.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"

void UPG2SpecialMoveDamageNotify::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	Super::Notify(MeshComp, Animation);
	if (APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner()))
		Boxer->ApplySpecialMoveHit(StrikeIndex, IsAttackOnBody);
}
