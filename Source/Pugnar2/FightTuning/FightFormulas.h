#pragma once

#include "Boxer/PG2BoxerTypes.h"

class APG2BoxerFight;
class UPG2FighterProfile;

/** What the numbers in FightTuning.h make of a boxer's statistics and of what happens in the fight. */

float GetMaxHealthForStat(int32 HealthStat);
float GetMaxStaminaForStat(int32 StaminaStat);
float GetStaminaRegen(int32 StaminaStat, bool bBlocking, bool bParrying);
float GetStaminaRegenDropCooldown(int32 StaminaStat);
float GetHitInBlockRegenThreshold(int32 StaminaStat);
float GetHitCancelStaminaCost(EActionType Attack, int32 StaminaStat);
float GetDodgeStaminaCost(int32 SpeedStat);
float GetDashStaminaCost(int32 SpeedStat);
float GetFastMovingStaminaCost(int32 SpeedStat);
float GetHaymakerChargeTimeReduction(int32 SpeedStat);
/** Up to 1 for a haymaker. Where nothing has to be charged, every punch is one. */
float GetHaymakerCharge(float ChargeTime);
int32 GetWalkingSpeed(bool bEscaping, float SpeedStat);
/** From the slowest boxer at 0 to the fastest at 1. */
float GetFinishAttackDelayByStamina(float SpeedFactor);
float GetFinishAttackDelayByBlock(float SpeedFactor);
float GetHealthRegen(EActionType Action, bool bStunned, bool bEscaping, float StaminaRatio);

/** What an action costs more each time it is repeated, and the most that this adds. AT_ActionNone is a dash. */
float GetStaminaCostMultiplierAdd(EActionType Action);
float GetStaminaCostMultiplierMax(EActionType Action);

int32 GetFocusBonusPlayer(EActionResultType Result);
int32 GetFocusBonusOpponent(EActionResultType Result);
int32 GetFocusBonusAttack(EActionType Action);

/**
 * How far the difference of two boxers' statistics changes a value. Without `bNewFormulaEnabled` it stays as it is.
 * A change of health is negative, and a hit then always takes some.
 */
float ScaleHealthChangeByStrength(int32 AttackerStrength, int32 DefenderHealth, float Change);
float ScaleStaminaChangeByStrength(int32 AttackerStrength, int32 DefenderStamina, float Change);
float ScaleBySpeedDifference(int32 OwnSpeed, int32 OpponentSpeed, float Rate);

/** A charge of 1 or more is a haymaker. */
float ComputePunchDamage(
	EActionType Attack, UPG2FighterProfile* Profile, const APG2BoxerFight* Boxer, float Stamina, float Charge);

/** All that a punch does and costs. Progress of the round goes from 0 to 1. */
FAttackDetail ComputeAttackDetail(EActionType Attack, UPG2FighterProfile* Profile, const APG2BoxerFight* Boxer,
	int32 RoundIndex, int32 ComboCount, int32 SameHandCount, bool bEscaping, bool bIgnoreSpeed, float Stamina,
	float Charge, float RoundProgress);
