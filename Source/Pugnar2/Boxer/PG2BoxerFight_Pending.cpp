// What these do belongs to other topics of the boxer. Each goes when its real body comes.

#include "Boxer/PG2BoxerFight.h"

void APG2BoxerFight::MultiSetAttackBlendOut_Implementation(float BlednOutTime, float AttackPlayRate) {}
void APG2BoxerFight::MultiSetAttackJump_Implementation(bool AttackJump, float Distance, bool LeftSide) {}
void APG2BoxerFight::UpdateFacing(float DeltaSeconds) {}
void APG2BoxerFight::UpdatePhysicsBlend(float DeltaSeconds) {}
void APG2BoxerFight::UpdateStunStars(float DeltaSeconds) {}
void APG2BoxerFight::ServerSetStunState_Implementation(bool Active)
{
	bStunned = Active;
}
void APG2BoxerFight::ServerSetEscapeState_Implementation(bool Active)
{
	bEscapeState = Active;
}
void APG2BoxerFight::ServerSetFocusState_Implementation(bool Active)
{
	MultiSetFocusState(Active);
}
void APG2BoxerFight::MultiSetFocusState_Implementation(bool Active)
{
	bFocusActive = Active;
}
void APG2BoxerFight::OnRep_Focus() {}
void APG2BoxerFight::ServerFinishKnockdownGetUp_Implementation(bool Success, bool bSkipRagdoll) {}
void APG2BoxerFight::MultiSetClinchDelay_Implementation(float delay) {}
void APG2BoxerFight::TestGloveContact() {}
void APG2BoxerFight::RegisterComboHit() {}
void APG2BoxerFight::PlayHitEffects(EActionResultType Kind, EActionType AttackerAction, const FVector& HitLocation) {}
