#include "AI/PG2AINeuralNetworkInterface.h"

#include "Animation/AnimInstance.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "FightTuning/FightFormulas.h"

namespace
{
float ClampBalance(float Value)
{
	return FMath::Clamp(Value, -1.0f, 1.0f);
}

float GetRatio(float Value, float Total)
{
	return Total > 0.0f ? Value / Total : 0.0f;
}

bool IsActing(const APG2BoxerFight& Boxer)
{
	const UPG2BoxerFighterAnimInstance* Animation = Boxer.GetBoxerFightAnimInstance();
	return IsAttackAction(Boxer.Action) || Boxer.HitsTaken <= 0.5f || (Animation && Animation->IsAnyMontagePlaying());
}

float GetPressure(const APG2BoxerFight& Boxer)
{
	float Pressure = IsActing(Boxer) ? 0.25f : 0.0f;
	if (Boxer.Haymaker.State != EHaymaker::HS_None)
		Pressure += GetHaymakerCharge(Boxer.HaymakerChargeTime) * 0.25f;
	return Pressure + FMath::Min(static_cast<float>(Boxer.ComboCounter) * 0.5f / 3.0f, 0.5f);
}

float GetDaze(const APG2BoxerFight& Boxer)
{
	if (Boxer.IsStunned())
		return 1.0f;
	return Boxer.IsInEscapeState() ? 0.75f : 0.0f;
}

float GetStrongMoments(const APG2BoxerFight& Boxer)
{
	return (Boxer.bFocusActive ? 1.0f : 0.0f) + (Boxer.Action == EActionType::AT_AttackSpecial ? 1.0f : 0.0f);
}

float GetTiredness(const APG2BoxerFight& Boxer)
{
	return 1.0f - GetRatio(Boxer.Stamina, Boxer.MaxStamina);
}

float GetGuard(const APG2BoxerFight& Boxer)
{
	return (Boxer.PerfectDodgeState == EPerfectDodge::PD_Active ? 1.0f : 0.0f)
		+ (Boxer.PerfectBlockState == EPerfectBlock::PB_Active ? 1.0f : 0.0f) + (Boxer.DodgeActive ? 0.5f : 0.0f);
}
} // namespace

APG2BoxerFight& UPG2AINeuralNetworkInterface::GetBoxer() const
{
	return *CastChecked<APG2BoxerFight>(GetOuter());
}

APG2BoxerFight* UPG2AINeuralNetworkInterface::GetOpponent() const
{
	return GetBoxer().Opponent;
}

float UPG2AINeuralNetworkInterface::GetPressureBalance() const
{
	const APG2BoxerFight* Opponent = GetOpponent();
	return Opponent ? ClampBalance(GetPressure(GetBoxer()) - GetPressure(*Opponent)) : 0.0f;
}

float UPG2AINeuralNetworkInterface::GetConditionBalance() const
{
	const APG2BoxerFight* Opponent = GetOpponent();
	if (!Opponent)
		return 0.0f;
	const APG2BoxerFight& Boxer = GetBoxer();
	// He feels his own tiredness more than he sees the other's.
	const float Own = GetStrongMoments(Boxer) - GetDaze(Boxer) - GetTiredness(Boxer);
	const float Other = GetStrongMoments(*Opponent) - GetDaze(*Opponent) - 0.25f * GetTiredness(*Opponent);
	return ClampBalance(Own - Other);
}

float UPG2AINeuralNetworkInterface::GetGuardBalance() const
{
	const APG2BoxerFight* Opponent = GetOpponent();
	if (!Opponent)
		return 0.0f;
	float Balance = GetGuard(GetBoxer()) - GetGuard(*Opponent);
	if (Opponent->IsBlocking(0.0f))
		Balance -= 0.5f;
	if (IsMoving(*Opponent))
		Balance -= 0.25f;
	return ClampBalance(Balance);
}

float UPG2AINeuralNetworkInterface::GetHealthBalance() const
{
	const APG2BoxerFight* Opponent = GetOpponent();
	const APG2BoxerFight& Boxer = GetBoxer();
	return Opponent
		? ClampBalance(GetRatio(Boxer.Health, Boxer.TotalHealth) - GetRatio(Opponent->Health, Opponent->TotalHealth))
		: 0.0f;
}

float UPG2AINeuralNetworkInterface::GetPassivity(const APG2BoxerFight& Boxer)
{
	return ClampBalance(Boxer.PassiveTime / 8.0f);
}

float UPG2AINeuralNetworkInterface::GetDistance() const
{
	return ClampBalance((GetBoxer().GetDistanceToOpponent() - 70.0f) / 100.0f);
}

FAIPunchInSight UPG2AINeuralNetworkInterface::LookAtPunch() const
{
	FAIPunchInSight Punch;
	const APG2BoxerFight* Opponent = GetOpponent();
	if (!Opponent || !IsAttackAction(Opponent->Action))
		return Punch;
	Punch.Side = IsAttackLeft(Opponent->Action) ? -1.0f : 1.0f;
	Punch.Time = Opponent->AttackClock;
	Punch.Height = IsAttackHead(Opponent->Action) ? 1.0f : -1.0f;
	if (IsAttackJab(Opponent->Action))
		Punch.Kind = -1.0f;
	else if (IsAttackUppercut(Opponent->Action))
		Punch.Kind = 1.0f;
	return Punch;
}

bool UPG2AINeuralNetworkInterface::IsMoving(const APG2BoxerFight& Boxer)
{
	return Boxer.GetVelocity().Size() > 0.001f;
}
