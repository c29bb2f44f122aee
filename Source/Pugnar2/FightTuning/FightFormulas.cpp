#include "FightTuning/FightFormulas.h"

#include "FightTuning/FightTuning.h"

namespace
{
/** Statistics count from a usual value on: above it they add, below it they take away, each at its own rate. */
float ScaleStat(float Base, int32 Stat, int32 UsualStat, float RateAbove, float RateBelow)
{
	return Base + static_cast<float>(Stat - UsualStat) * (Stat > UsualStat ? RateAbove : RateBelow);
}

float GetSpeedAboveMinimum(int32 SpeedStat)
{
	return static_cast<float>(SpeedStat - SPEED_STAT_MINIMAL);
}

struct FRepeatCost
{
	float Add = 0.0f;
	float Max = 0.0f;
};

FRepeatCost GetRepeatCost(EActionType Action)
{
	switch (Action)
	{
	case EActionType::AT_ActionNone:
		return {STAMINA_DASH_BASE_COST_MULTIPLIER_ADD, STAMINA_DASH_BASE_COST_MULTIPLIER_MAX};
	case EActionType::AT_AttackJabLeftHead:
	case EActionType::AT_AttackJabRightHead:
		return {STAMINA_JAB_BASE_COST_MULTIPLIER_ADD, STAMINA_JAB_BASE_COST_MULTIPLIER_MAX};
	case EActionType::AT_AttackHookLeftHead:
	case EActionType::AT_AttackHookRightHead:
		return {STAMINA_HOOK_BASE_COST_MULTIPLIER_ADD, STAMINA_HOOK_BASE_COST_MULTIPLIER_MAX};
	case EActionType::AT_AttackUppercutLeftHead:
	case EActionType::AT_AttackUppercutRightHead:
		return {STAMINA_UPPERCUT_BASE_COST_MULTIPLIER_ADD, STAMINA_UPPERCUT_BASE_COST_MULTIPLIER_MAX};
	case EActionType::AT_AttackJabLeftBody:
	case EActionType::AT_AttackJabRightBody:
	case EActionType::AT_AttackHookLeftBody:
	case EActionType::AT_AttackHookRightBody:
	case EActionType::AT_AttackUppercutLeftBody:
	case EActionType::AT_AttackUppercutRightBody:
		return {STAMINA_BODY_BASE_COST_MULTIPLIER_ADD, STAMINA_BODY_BASE_COST_MULTIPLIER_MAX};
	case EActionType::AT_Dodge:
		return {STAMINA_DODGE_BASE_COST_MULTIPLIER_ADD, STAMINA_DODGE_BASE_COST_MULTIPLIER_MAX};
	default:
		return {};
	}
}

/** Between 1 - Strength and 1 + Strength, the steeper the larger FACTOR_IMPACT is. */
float GetDifferenceFactor(float Difference, float Strength)
{
	const float Width = 100.0f / FACTOR_IMPACT;
	return 1.0f + Strength * Difference / FMath::Sqrt(Width * Width + Difference * Difference);
}

bool AreDifferencesCounted()
{
	return bNewFormulaEnabled && FACTOR_IMPACT > 0.0f;
}

float GetDifference(int32 Stat, int32 Other)
{
	return static_cast<float>(Stat) - static_cast<float>(Other);
}
}

float GetMaxHealthForStat(int32 HealthStat)
{
	return ScaleStat(HEALTH_BASE_VALUE, HealthStat, HEALTH_STAT_MINIMAL, HEALTH_STAT_ADD, HEALTH_STAT_DECREASE);
}

float GetMaxStaminaForStat(int32 StaminaStat)
{
	return ScaleStat(STAMINA_BASE_VALUE, StaminaStat, STAMINA_STAT_MINIMAL, STAMINA_STAT_ADD, STAMINA_STAT_DECREASE);
}

float GetStaminaRegen(int32 StaminaStat, bool bBlocking, bool bParrying)
{
	return ScaleStat(STAMINA_REGEN_BASE, StaminaStat, STAMINA_STAT_MINIMAL, STAMINA_REGEN_ADD, STAMINA_REGEN_DECREASE)
		* (bBlocking ? STAMINA_REGEN_BLOCK_SCALE : 1.0f) * (bParrying ? STAMINA_REGEN_PARRY_SCALE : 1.0f);
}

float GetStaminaRegenDropCooldown(int32 StaminaStat)
{
	return STAMINA_REGEN_DROP_COOLDOWN_BASE
		- static_cast<float>(StaminaStat - STAMINA_STAT_MINIMAL) * STAMINA_REGEN_DROP_COOLDOWN_REDUCE;
}

float GetHitInBlockRegenThreshold(int32 StaminaStat)
{
	return FMath::Max(0.0f,
		STAMINA_REGEN_TRESHOLD_HIT_IN_BLOCK
			- STAMINA_REGEN_TRESHOLD_HIT_IN_BLOCK_REDUCE * static_cast<float>(StaminaStat - STAMINA_STAT_MINIMAL));
}

float GetDodgeStaminaCost(int32 SpeedStat)
{
	return STAMINA_DODGE_BASE_COST - GetSpeedAboveMinimum(SpeedStat) * STAMINA_DODGE_REDUCE_COST;
}

float GetDashStaminaCost(int32 SpeedStat)
{
	return FMath::Max(0.0f, STAMINA_DASH_BASE_COST - GetSpeedAboveMinimum(SpeedStat) * STAMINA_DASH_REDUCE_COST);
}

float GetFastMovingStaminaCost(int32 SpeedStat)
{
	const float Reduction = FMath::Max(0.0f, STAMINA_FAST_MOVING_REDUCE_COST * GetSpeedAboveMinimum(SpeedStat));
	return FMath::Max(0.0f, STAMINA_FAST_MOVING_BASE_COST - Reduction);
}

float GetHaymakerChargeTimeReduction(int32 SpeedStat)
{
	if (SpeedStat < SPEED_STAT_MINIMAL)
		return 0.0f;
	return SPEED_STAT_HAYMAKER_TIME_REDUCTION * GetSpeedAboveMinimum(FMath::Min(SpeedStat, SPEED_STAT_MAXIMAL));
}

float GetHaymakerCharge(float ChargeTime)
{
	return HAYMAKER_CHARGE_TIME > 0.0f ? FMath::Min(ChargeTime / HAYMAKER_CHARGE_TIME, 1.0f) : 1.0f;
}

int32 GetWalkingSpeed(bool bEscaping, float SpeedStat)
{
	const float Slowest = static_cast<float>(SPEED_STAT_MINIMAL);
	const float Factor =
		FMath::Clamp((SpeedStat - Slowest) / (static_cast<float>(SPEED_STAT_MAXIMAL) - Slowest), 0.0f, 1.0f);
	const float Low = static_cast<float>(bEscaping ? WALKING_SPEED_ESCAPE_MIN : WALKING_SPEED_MIN);
	const float High = static_cast<float>(bEscaping ? WALKING_SPEED_ESCAPE_MAX : WALKING_SPEED_MAX);
	return FMath::TruncToInt(FMath::Lerp(Low, High, Factor));
}

float GetFinishAttackDelayByStamina(float SpeedFactor)
{
	return FMath::Lerp(FINISH_ATTACK_DELAY_BY_STAMINA_MIN_SPEED, FINISH_ATTACK_DELAY_BY_STAMINA_MAX_SPEED, SpeedFactor);
}

float GetFinishAttackDelayByBlock(float SpeedFactor)
{
	return FMath::Lerp(FINISH_ATTACK_DELAY_BY_BLOCK_MIN_SPEED, FINISH_ATTACK_DELAY_BY_BLOCK_MAX_SPEED, SpeedFactor);
}

float GetHealthRegen(EActionType Action, bool bStunned, bool bEscaping, float StaminaRatio)
{
	if (IsClinchAction(Action))
		return HEALTH_REGEN_CLINCH;
	if (bStunned)
		return HEALTH_REGEN_STUN_STATE;
	if (bEscaping)
		return HEALTH_REGEN_ESCAPE_STATE;

	const struct
	{
		float MostStamina;
		float Regen;
	} Levels[] = {
		{HEALTH_REGEN_STAMINA_RANGES_LVL_1, HEALTH_REGEN_STAMINA_BASE_LVL_1},
		{HEALTH_REGEN_STAMINA_RANGES_LVL_2, HEALTH_REGEN_STAMINA_BASE_LVL_2},
		{HEALTH_REGEN_STAMINA_RANGES_LVL_3, HEALTH_REGEN_STAMINA_BASE_LVL_3},
		{HEALTH_REGEN_STAMINA_RANGES_LVL_4, HEALTH_REGEN_STAMINA_BASE_LVL_4},
		{HEALTH_REGEN_STAMINA_RANGES_LVL_5, HEALTH_REGEN_STAMINA_BASE_LVL_5},
	};
	for (const auto& Level : Levels)
		if (StaminaRatio <= Level.MostStamina)
			return Level.Regen;
	return 0.0f;
}

float GetStaminaCostMultiplierAdd(EActionType Action)
{
	return GetRepeatCost(Action).Add;
}

float GetStaminaCostMultiplierMax(EActionType Action)
{
	return GetRepeatCost(Action).Max;
}

int32 GetFocusBonusPlayer(EActionResultType Result)
{
	return FOCUS_BONUS_PLAYER[static_cast<int32>(Result)];
}

int32 GetFocusBonusOpponent(EActionResultType Result)
{
	return FOCUS_BONUS_OPPONENT[static_cast<int32>(Result)];
}

float ScaleHealthChangeByStrength(int32 AttackerStrength, int32 DefenderHealth, float Change)
{
	if (!AreDifferencesCounted())
		return Change;
	const float Difference = GetDifference(AttackerStrength, DefenderHealth) * STRENGTH_WEIGHT * HEALTH_WEIGHT;
	return -FMath::Clamp(-Change * GetDifferenceFactor(Difference, STRENGTH_A_VALUE), 1.0f, 5000.0f);
}

float ScaleStaminaChangeByStrength(int32 AttackerStrength, int32 DefenderStamina, float Change)
{
	if (!AreDifferencesCounted())
		return Change;
	const float Difference = GetDifference(AttackerStrength, DefenderStamina) * STRENGTH_WEIGHT * STAMINA_WEIGHT;
	return FMath::Clamp(Change * GetDifferenceFactor(Difference, STAMINA_A_VALUE), -500.0f, 500.0f);
}

float ScaleBySpeedDifference(int32 OwnSpeed, int32 OpponentSpeed, float Rate)
{
	if (!AreDifferencesCounted())
		return Rate;
	const float Difference = GetDifference(OwnSpeed, OpponentSpeed) * SPEED_WEIGHT;
	return FMath::Clamp(Rate * GetDifferenceFactor(Difference, SPEED_A_VALUE), 0.1f, 2.0f);
}
