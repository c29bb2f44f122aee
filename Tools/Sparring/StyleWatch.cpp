#include "StyleWatch.h"

#include "Boxer/PG2BoxerFight.h"

#include <algorithm>

void FBoxingStyle::Add(const FBoxingStyle& Other)
{
	Seconds += Other.Seconds;
	GuardSeconds += Other.GuardSeconds;
	Punches += Other.Punches;
	HeavyPunches += Other.HeavyPunches;
	BodyPunches += Other.BodyPunches;
	Haymakers += Other.Haymakers;
	Dodges += Other.Dodges;
	Steps += Other.Steps;
	Clinches += Other.Clinches;
	SpecialMoves += Other.SpecialMoves;
	Outbursts += Other.Outbursts;
}

void FStyleWatch::Look(const APG2BoxerFight& Boxer, int32 Round, float DeltaSeconds)
{
	const bool bNewAction = Boxer.Action != LastAction || Boxer.AttackClock < LastClock;
	const bool bPunch = bNewAction && IsAttackAction(Boxer.Action);
	const bool bAngry = Boxer.AI.AggroTrigger.ActiveTrigger != ETriggerAction::ETA_Max;
	const bool bCharging = Boxer.Haymaker.State == EHaymaker::HS_Active;
	FBoxingStyle Now;
	Now.Seconds = DeltaSeconds;
	Now.GuardSeconds = Boxer.IsBlocking(0.0f) ? DeltaSeconds : 0.0f;
	Now.Punches = bPunch;
	Now.HeavyPunches = bPunch && !IsAttackJab(Boxer.Action);
	Now.BodyPunches = bPunch && IsAttackBody(Boxer.Action);
	Now.Haymakers = bCharging && !bWasCharging;
	Now.Dodges = Boxer.DodgeActive && !bWasDodging;
	Now.Steps = Boxer.Movement != LastMovement
		&& (IsDodgeMove(Boxer.Movement) || Boxer.Movement == EMovementType::MT_DodgeJump);
	Now.Clinches = bNewAction && Boxer.Action == EActionType::AT_ClinchAttacker;
	Now.SpecialMoves = IsSpecialMoveAction(Boxer.Action) && !IsSpecialMoveDefenderAction(Boxer.Action)
		&& !IsSpecialMoveAction(LastAction);
	Now.Outbursts = bAngry && !bWasAngry;

	(Boxer.bAIProfileLowHPActive ? Hurt : Fresh).Add(Now);
	if (FMath::IsWithin(Round, 0, RoundCount))
		Rounds[Round].Add(Now);
	LastAction = Boxer.Action;
	LastClock = Boxer.AttackClock;
	LastMovement = Boxer.Movement;
	bWasAngry = bAngry;
	bWasCharging = bCharging;
	bWasDodging = Boxer.DodgeActive;
}

void FStyleWatch::Add(const FStyleWatch& Other)
{
	Fresh.Add(Other.Fresh);
	Hurt.Add(Other.Hurt);
	Calm.Add(Other.Calm);
	Wild.Add(Other.Wild);
	const auto IsCalmer = [](const FBoxingStyle& A, const FBoxingStyle& B) { return A.Outbursts < B.Outbursts; };
	const auto [Calmest, Wildest] = std::minmax_element(std::begin(Other.Rounds), std::end(Other.Rounds), IsCalmer);
	// Who was knocked out had no time for moods, and several fights together have no rounds.
	if (Other.Rounds[RoundCount - 1].Seconds == 0.0f)
		return;
	Calm.Add(*Calmest);
	Wild.Add(*Wildest);
}
