#include "AI/PG2AIFighterClinch.h"
#include "AI/PG2AIFighterClinchMinigame.h"
#include "AI/PG2AIFighterFocus.h"
#include "AI/PG2AIFighterSpecialMove.h"
#include "Boxer/PG2BoxerFight.h"

// What a boxer does now and then: each has its moment, and its part of the mind
// sees it.

bool UPG2AIFighterSpecialMove::Evaluate() const
{
	const APG2BoxerFight& Boxer = GetBoxer();
	return Level > 0.75f * Boxer.SpecialMove + FMath::FRand() && Boxer.Action == EActionType::AT_ActionNone
		&& (1.0f - Level) * FMath::FRand() > 0.75f * GetPressureBalance();
}

bool UPG2AIFighterFocus::Evaluate() const
{
	return Level > FMath::FRand() && 1.0f - Level > 0.75f * GetPressureBalance();
}

bool UPG2AIFighterClinch::Evaluate() const
{
	if (Level <= FMath::FRand())
		return false;
	const float Need = 0.6f * FMath::Abs(GetConditionBalance()) - 0.7f * GetHealthBalance();
	return Need > Level * FMath::FRand() + (1.0f - Level);
}

FAIClinchMove UPG2AIFighterClinchMinigame::Evaluate() const
{
	const float Chance = FMath::FRand();
	const float MostTaps = Level < Chance ? 0.005f : 0.02f;
	return {Level * MostTaps * Chance, Level > Chance + FMath::FRand()};
}
