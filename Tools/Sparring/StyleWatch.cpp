#include "StyleWatch.h"

#include "Boxer/PG2BoxerFight.h"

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
}

void FStyleWatch::Look(const APG2BoxerFight& Boxer, int32 Round, float DeltaSeconds)
{
	const bool bNewAction = Boxer.Action != LastAction || Boxer.AttackClock < LastClock;
	const bool bPunch = bNewAction && IsAttackAction(Boxer.Action);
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

	(Boxer.bAIProfileLowHPActive ? Hurt : Fresh).Add(Now);
	if (FMath::IsWithin(Round, 0, RoundCount))
		Rounds[Round].Add(Now);
	LastAction = Boxer.Action;
	LastClock = Boxer.AttackClock;
	LastMovement = Boxer.Movement;
	bWasCharging = bCharging;
	bWasDodging = Boxer.DodgeActive;
}

void FStyleWatch::Add(const FStyleWatch& Other)
{
	Fresh.Add(Other.Fresh);
	Hurt.Add(Other.Hurt);
	for (int32 Round = 0; Round < RoundCount; ++Round)
		Rounds[Round].Add(Other.Rounds[Round]);
}
