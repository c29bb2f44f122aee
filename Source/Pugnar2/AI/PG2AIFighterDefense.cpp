#include "AI/PG2AIFighterDefense.h"

#include "Boxer/PG2BoxerFight.h"

void UPG2AIFighterDefense::ResetLevels()
{
	Super::ResetLevels();
	ParryChance = 0.0f;
	DodgeChance = 0.0f;
	PerfectDodgeChance = 0.0f;
}

FAIDefence UPG2AIFighterDefense::Evaluate() const
{
	FAIDefence Defence;
	if (GetGuardBalance() >= 0.75f)
		return Defence; // Nothing can happen to him.

	const FAIPunchInSight Punch = LookAtPunchOrCharge();
	if (!IsAttackAction(GetBoxer().Action))
	{
		const bool bParryFirst = ParryChance >= Level;
		if (bParryFirst && TryParry(Punch, Defence))
			return Defence;
		if (TryBlock(Defence))
			return Defence;
		if (!bParryFirst && TryParry(Punch, Defence))
			return Defence;
	}
	Defence.bDodge = WantsDodge(Punch);
	return Defence;
}

float UPG2AIFighterDefense::Draw() const
{
	const float Condition = GetConditionBalance();
	return FMath::FRand() * (Condition >= 0.0f ? 1.0f : 0.5f + 0.5f * (1.0f + Condition));
}

FAIPunchInSight UPG2AIFighterDefense::LookAtPunchOrCharge() const
{
	FAIPunchInSight Punch = LookAtPunch();
	const APG2BoxerFight* Opponent = GetOpponent();
	if (Opponent && Opponent->Haymaker.State != EHaymaker::HS_None)
	{
		// Nobody can tell yet where it will go.
		Punch.Height = Punch.Kind = 0.0f;
		if (Opponent->HaymakerChargeTime > 0.0f)
			Punch.Time = Opponent->HaymakerChargeTime;
	}
	return Punch;
}

bool UPG2AIFighterDefense::TryParry(const FAIPunchInSight& Punch, FAIDefence& Defence) const
{
	const APG2BoxerFight& Boxer = GetBoxer();
	const bool bStays = Boxer.IsBlocking(1.0f) && Boxer.AttackClock < 2.0f * ParryChance;
	if (bStays || Draw() < ParryChance)
	{
		Defence.bBlock = true;
		Defence.ParrySide = ChooseParrySide(Punch);
	}
	return bStays;
}

float UPG2AIFighterDefense::ChooseParrySide(const FAIPunchInSight& Punch) const
{
	if (Punch.Time > FMath::FRand() * (1.0f - PerfectParryChance))
		return Punch.Side;
	return FMath::FRand() > 0.5f ? 1.0f : -1.0f;
}

bool UPG2AIFighterDefense::TryBlock(FAIDefence& Defence) const
{
	const APG2BoxerFight& Boxer = GetBoxer();
	const APG2BoxerFight* Opponent = GetOpponent();
	const bool bStays = Boxer.Action == EActionType::AT_Block && Boxer.AttackClock < 2.0f * Level;
	const bool bBegins = Draw() < Level && Opponent && IsAttackAction(Opponent->Action) && !Boxer.IsBlocking(0.0f);
	if (bStays || bBegins)
	{
		Defence.bBlock = true;
		Defence.ParrySide = 0.0f;
	}
	return bStays;
}

/** Jabs are too quick for it, and body punches and haymakers are blocked. */
bool UPG2AIFighterDefense::WantsDodge(const FAIPunchInSight& Punch) const
{
	const APG2BoxerFight& Boxer = GetBoxer();
	const APG2BoxerFight* Opponent = GetOpponent();
	if (IsMoving(Boxer) || !Opponent || Opponent->Haymaker.State != EHaymaker::HS_None)
		return false;
	if (Punch.Height <= 0.0f || Punch.Kind < 0.0f || Punch.Time >= DodgeChance || Draw() >= DodgeChance)
		return false;
	if (Boxer.PerfectDodgeState != EPerfectDodge::PD_PendingAttack)
		return true;
	return FMath::FRand() < FMath::Max(PerfectDodgeChance, DodgeChance);
}
