#include "Boxer/Notifies/PG2NotifyPhysics.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"

bool UPG2NotifyPhysics::LetsFall(const APG2BoxerFight& Boxer) const
{
	return PhysicsState == EPhysicsState::PS_Ragdoll
		|| (PhysicsState == EPhysicsState::PS_DamageRagdoll
			&& (Boxer.SpecialMoveKD || (Boxer.Opponent && Boxer.Opponent->SpecialMoveKD)));
}

void UPG2NotifyPhysics::Notify(USkeletalMeshComponent* MeshComp, UAnimSequenceBase* Animation)
{
	APG2Boxer* Boxer = Cast<APG2Boxer>(MeshComp->GetOwner());
	if (!Boxer)
		return;
	APG2BoxerFight* Fighter = Cast<APG2BoxerFight>(Boxer);
	if (Fighter && LetsFall(*Fighter))
	{
		if (UPG2BoxerAnimInstance* Anim = Fighter->GetBoxerAnimInstance())
			Anim->bIsFalling = true;
		FTimerHandle Timer;
		// Without any delay a timer wouldn't start.
		const float Delay = FMath::Max(FMath::FRand() * MaxKDDelay, 0.001f);
		Fighter->GetWorldTimerManager().SetTimer(
			Timer, Fighter, &APG2BoxerFight::StartKnockdownFromNotify, Delay, false);
	}
	if (UPG2BoxerGloveHandle* Glove = Boxer->GetAttackHandleGlove(Boxer->Action))
		Glove->SetMode(PhysicsState);
}
