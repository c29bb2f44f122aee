#include "FightTuning/FightFormulas.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"

namespace
{
/** What the tuning says of one kind of punch. Left and right hand share it, and so do haymakers unless told apart. */
struct FPunchRow
{
	const float& Force;
	const float& StaminaCost;
	const float& HaymakerForce;
	const float& ChargeForce;
	/** Of the punch, and of its haymaker. */
	const float* MaxStaminaOnHit[2];
	const float* MaxStaminaOnMiss[2];
	/** Null for punches to the head. */
	const float* BodyStaminaLoss[2];
	const float* BodyMaxStaminaLoss[2];
};

// clang-format off
#define PUNCH_ROW(Kind, Part, ...) \
	{ \
		DAMAGE_FORCE_##Kind##Part##_VALUE, DAMAGE_STAMINA_##Kind##Part##_COST, DAMAGE_HAYMAKER_##Kind##_MULTIPIER, \
		DAMAGE_CHARGE_##Kind##_MULTIPIER, \
		{&DAMAGE_STAMINA_MAX_##Kind##_HIT_SCALE, &DAMAGE_STAMINA_MAX_##Kind##_HAYMAKER_HIT_SCALE}, \
		{&DAMAGE_STAMINA_MAX_##Kind##_MISS_SCALE, &DAMAGE_STAMINA_MAX_##Kind##_HAYMAKER_MISS_SCALE}, __VA_ARGS__ \
	}
#define HEAD_PUNCH(Kind) PUNCH_ROW(Kind, , {}, {})
#define BODY_PUNCH(Kind) \
	PUNCH_ROW(Kind, _BODY, \
		{&DAMAGE_STAMINA_LOSS_SCALE_BODY_##Kind, &DAMAGE_STAMINA_LOSS_SCALE_BODY_HAYMAKER_##Kind}, \
		{&DAMAGE_STAMINA_MAX_LOSS_SCALE_BODY_##Kind, &DAMAGE_STAMINA_MAX_LOSS_SCALE_BODY_HAYMAKER_##Kind})
// clang-format on

const FPunchRow PunchRows[] = {
	HEAD_PUNCH(JAB),
	BODY_PUNCH(JAB),
	HEAD_PUNCH(HOOK),
	BODY_PUNCH(HOOK),
	HEAD_PUNCH(UPPERCUT),
	BODY_PUNCH(UPPERCUT),
};

/** From AT_AttackJabLeftHead on; -1 for what isn't a punch. */
int32 GetAttackIndex(EActionType Action)
{
	if (!IsAttackAction(Action))
		return INDEX_NONE;
	return static_cast<int32>(Action) - static_cast<int32>(EActionType::AT_AttackJabLeftHead);
}

/** Hands alternate, so two actions share a row. */
const FPunchRow* FindPunch(EActionType Action)
{
	const int32 Index = GetAttackIndex(Action);
	return Index == INDEX_NONE ? nullptr : &PunchRows[Index / 2];
}

float ReadOptional(const float* const Values[2], bool bHaymaker)
{
	return Values[bHaymaker] ? *Values[bHaymaker] : 0.0f;
}

float GetStaminaNeeded(const FPunchRow& Punch, float Charge)
{
	return Punch.StaminaCost * (1.0f + Charge * (DAMAGE_STAMINA_CHARGE_COST_MULTIPIER - 1.0f));
}

/** A tired boxer's punches do less. */
float GetStaminaReduction(const FPunchRow& Punch, float Stamina, float Charge)
{
	const float Needed = GetStaminaNeeded(Punch, Charge);
	// A tuning without costs leaves every punch at its full force.
	return Needed > 0.0f ? FMath::Clamp(Stamina / Needed, DAMAGE_STAMINA_REDUCE_MIN, 1.0f) : 1.0f;
}

/** An opponent may have been made stronger or weaker than its profile; what it hits with comes from the profile. */
bool UsesProfileStats(const APG2BoxerFight& Boxer)
{
	const UPG2GameInstance* Game = Boxer.GetGameInstance<UPG2GameInstance>();
	if (!Game || Boxer.IsLocalPlayer())
		return false;
	const APG2GameStateFight* Fight = GetGameStateFight(&Boxer);
	return !Fight || !Fight->IsPvP();
}

float GetForceOfStats(UPG2FighterProfile* Profile, const APG2BoxerFight& Boxer)
{
	const bool bFromProfile = Profile && UsesProfileStats(Boxer);
	const int32 Strength = bFromProfile ? Profile->GetStrength() : Boxer.StrengthStat;
	const int32 Speed = bFromProfile ? Profile->GetSpeed() : Boxer.SpeedStat;
	return static_cast<float>(Strength) * DAMAGE_FORCE_STRENGTH_WEIGHT
		+ static_cast<float>(Speed) * DAMAGE_FORCE_SPEED_WEIGHT;
}

float GetSpeedFactor(const APG2BoxerFight* Boxer)
{
	const float Slowest = static_cast<float>(SPEED_STAT_MINIMAL);
	const float Range = static_cast<float>(SPEED_STAT_MAXIMAL) - Slowest;
	return Boxer ? FMath::Clamp((static_cast<float>(Boxer->SpeedStat) - Slowest) / Range, 0.0f, 1.0f) : 0.0f;
}

float GetMaxDamageScale(int32 Attack, int32 RoundIndex, int32 ComboCount, float Charge, float RoundProgress)
{
	// Rounds beyond the third are as hard as that one.
	const auto& Round = HEALTH_MAX_DAMAGE_SCALE[FMath::Clamp(RoundIndex, 0, 2)];
	const int32 Part = Attack % 4 < 2 ? 0 : 1;
	const float Begin = FMath::Lerp(Round[0][Part][0], Round[0][Part][1], Charge);
	const float End = FMath::Lerp(Round[1][Part][0], Round[1][Part][1], Charge);
	const float Bonus = static_cast<float>(ComboCount) * HEALTH_MAX_DAMAGE_SCALE_COMBO_BONUS;
	return FMath::Min(FMath::Lerp(Begin, End, RoundProgress) + Bonus, 1.0f);
}

float GetSameHandCost(int32 SameHandCount)
{
	if (SameHandCount <= 0)
		return 0.0f;
	const float Costs[] = {STAMINA_MAX_SAME_HAND_SPAM_1_COST_SCALE, STAMINA_MAX_SAME_HAND_SPAM_2_COST_SCALE,
		STAMINA_MAX_SAME_HAND_SPAM_3_COST_SCALE};
	return Costs[FMath::Min(SameHandCount, 3) - 1];
}

float GetUsualAttackRate(float SpeedFactor, float StaminaFactor)
{
	const float Slow = FMath::Lerp(
		ATTACK_NORAML_RATE_SPEED_MIN_STAMINA_MIN, ATTACK_NORAML_RATE_SPEED_MIN_STAMINA_MAX, StaminaFactor);
	const float Fast = FMath::Lerp(
		ATTACK_NORAML_RATE_SPEED_MAX_STAMINA_MIN, ATTACK_NORAML_RATE_SPEED_MAX_STAMINA_MAX, StaminaFactor);
	return FMath::Lerp(Slow, Fast, SpeedFactor);
}
}

float GetHitCancelStaminaCost(EActionType Attack, int32 StaminaStat)
{
	const FPunchRow* Punch = FindPunch(Attack);
	const float Scale = STAMINA_HIT_CANCEL_BASE_COST
		- static_cast<float>(StaminaStat - STAMINA_STAT_MINIMAL) * STAMINA_HIT_CANCEL_REDUCE_COST;
	return Punch ? Punch->StaminaCost * Scale : 0.0f;
}

int32 GetFocusBonusAttack(EActionType Action)
{
	const int32 Attack = GetAttackIndex(Action);
	return Attack == INDEX_NONE ? 0 : FOCUS_BONUS_ATTACK[Attack];
}

float ComputePunchDamage(
	EActionType Attack, UPG2FighterProfile* Profile, const APG2BoxerFight* Boxer, float Stamina, float Charge)
{
	const FPunchRow* Punch = FindPunch(Attack);
	if (!Boxer || !Punch)
		return 0.0f;
	float Damage = Punch->Force * GetForceOfStats(Profile, *Boxer);
	if (Charge >= 1.0f)
		Damage *= Punch->HaymakerForce * (1.0f + (Profile ? Profile->GetModifiers().DmgHaymaker : 0.0f));
	else
		Damage *= 1.0f + Charge * (Punch->ChargeForce - 1.0f);
	return Damage * GetStaminaReduction(*Punch, Stamina, Charge);
}

FAttackDetail ComputeAttackDetail(EActionType Attack, UPG2FighterProfile* Profile, const APG2BoxerFight* Boxer,
	int32 RoundIndex, int32 ComboCount, int32 SameHandCount, bool bEscaping, bool bIgnoreSpeed, float Stamina,
	float Charge, float RoundProgress)
{
	FAttackDetail Result;
	const FPunchRow* Punch = FindPunch(Attack);
	if (!Punch)
		return Result;
	const int32 AttackIndex = GetAttackIndex(Attack);
	const bool bHaymaker = Charge >= 1.0f;
	const bool bInCombo = ComboCount + 1 >= STAMINA_HIT_COUNT_AS_COMBO;

	Result.Damage = ComputePunchDamage(Attack, Profile, Boxer, Stamina, Charge);
	Result.HealthMaxScale = GetMaxDamageScale(AttackIndex, RoundIndex, ComboCount, Charge, RoundProgress);
	Result.StaminaCost = GetStaminaNeeded(*Punch, Charge) * (bInCombo ? STAMINA_COMBO_COST_BONUS : 1.0f);
	if (!bInCombo)
	{
		const float SameHand = GetSameHandCost(SameHandCount);
		Result.StaminaMaxHitScale = SameHand + *Punch->MaxStaminaOnHit[bHaymaker];
		Result.StaminaMaxMissScale = SameHand + *Punch->MaxStaminaOnMiss[bHaymaker];
	}
	const float Reduction = GetStaminaReduction(*Punch, Stamina, Charge);
	Result.StaminaDamageScale = Reduction * ReadOptional(Punch->BodyStaminaLoss, bHaymaker);
	Result.StaminaMaxDamageScale = Reduction * ReadOptional(Punch->BodyMaxStaminaLoss, bHaymaker);

	Result.SpeedInterp = bIgnoreSpeed ? 1.0f : GetSpeedFactor(Boxer);
	float Rate = FMath::Lerp(ATTACK_ESCAPE_RATE_SPEED_MIN, ATTACK_ESCAPE_RATE_SPEED_MAX, Result.SpeedInterp);
	if (!bEscaping)
	{
		Result.StaminaInterp =
			Result.StaminaCost > 0.0f ? FMath::Clamp(Stamina / Result.StaminaCost, 0.0f, 1.0f) : 1.0f;
		Rate = GetUsualAttackRate(Result.SpeedInterp, Result.StaminaInterp);
	}
	Result.Rate = FMath::Max(0.4f, Rate * ANIMATION_GLOBAL_RATE + ATTACK_RATE_CAHNGE[AttackIndex]);
	Result.Rate_1_3 = ANIMATION_RATE_1;
	Result.Rate_2_3 = ANIMATION_RATE_2;
	Result.Rate_3_3 = ANIMATION_RATE_3;
	return Result;
}
