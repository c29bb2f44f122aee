#include "Boxer/Notifies/PG2NotifyRagdoll.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "World/Engine.h"

void UPG2NotifyRagdoll::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	GEngine->AddOnScreenDebugMessage(-1, 30.0f, FColor::Red, TEXT("RAGDOLL"));
	Boxer->SendKnockdownHit();
}
