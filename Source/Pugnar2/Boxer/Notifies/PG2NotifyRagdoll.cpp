#include "Boxer/Notifies/PG2NotifyRagdoll.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "Core/OnScreenMessages.h"

void UPG2NotifyRagdoll::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2BoxerFight* Boxer = Cast<APG2BoxerFight>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	FOnScreenMessages::Get().Add(30.0f, FColor::Red, TEXT("RAGDOLL"));
	Boxer->SendKnockdownHit();
}
