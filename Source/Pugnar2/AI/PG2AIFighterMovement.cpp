#include "AI/PG2AIFighterMovement.h"

#include "Boxer/PG2BoxerFight.h"

void UPG2AIFighterMovement::ResetLevels()
{
	Super::ResetLevels();
	SideChance = 0.0f;
}

FAIStep UPG2AIFighterMovement::Evaluate() const
{
	return {FMath::Clamp(ChooseDash(), -1.0f, 1.0f), FMath::Clamp(ChooseSideStep(), -1.0f, 1.0f)};
}

/** Away from the hand that strikes. */
float UPG2AIFighterMovement::ChooseSideStep() const
{
	const APG2BoxerFight* Opponent = GetOpponent();
	const bool bCharging = Opponent && Opponent->Haymaker.State != EHaymaker::HS_None;
	const FAIPunchInSight Punch = bCharging ? FAIPunchInSight() : LookAtPunch();
	if (SideChance <= FMath::FRand() || GetBoxer().Action != EActionType::AT_ActionNone || Punch.Kind > 0.0f)
		return 0.0f;
	const float Doubt = FMath::Max(Punch.Height, 0.0f) * FMath::FRand();
	const float Step = Doubt * (2.0f * FMath::FRand() - 1.0f) - Punch.Side;
	return FMath::Abs(Step) < 0.25f ? 0.0f : Step;
}

float UPG2AIFighterMovement::ChooseDash() const
{
	if (Level <= FMath::FRand())
		return 0.0f;
	const float Dash = FMath::FRand() * (GetDistance() + FMath::Min(GetConditionBalance(), 0.0f));
	return FMath::Abs(Dash) < 0.4f ? 0.0f : Dash;
}
