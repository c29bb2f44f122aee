#pragma once

#include "Fighter/PG2BoostEffectTypes.h"

/** Every number that a boost can change: its name, shared with the effect that changes it, and its usual value. */
#define FIGHT_MODIFIERS(X) \
	X(HpStopConsumption, 0.0f) \
	X(FaceDamageByHaymaker, 0.0f) \
	X(FaceDamageByHit, 0.0f) \
	X(StaminaStopConsumption, 0.0f) \
	X(StaminaReduceConsumptionPercent, 0.0f) \
	X(StaminaRegPercent, 1.0f) \
	X(StaminaRegValue, 0.0f) \
	X(StaminaMaxValue, 0.0f) \
	X(StaminaMaxPercent, 1.0f) \
	X(HpRegPercent, 1.0f) \
	X(HpRegValue, 0.0f) \
	X(HpMaxValue, 0.0f) \
	X(HpMaxPercent, 0.0f) \
	X(HpFillValue, 0.0f) \
	X(HpFillPercent, 0.0f) \
	X(FocusFillValue, 0.0f) \
	X(FocusFillPercent, 0.0f) \
	X(FocusFillInstant, 0.0f) \
	X(FocusFillInstantLastRound, 0.0f) \
	X(SpecialMoveFillPercent, 0.0f) \
	X(SpecialMoveFillValue, 0.0f) \
	X(SpecialMoveFillInstant, 0.0f) \
	X(SpecialMoveFillInstantToMax, 0.0f) \
	X(PlayerStunDurationValue, 0.0f) \
	X(PlayerStunDurationPercent, 1.0f) \
	X(OpponentStunDurationValue, 0.0f) \
	X(OpponentStunDurationPercent, 1.0f) \
	X(BlockPointValue, 0.0f) \
	X(OpponentBlockPointValue, 0.0f) \
	X(BreakingOpponentPercent, 1.0f) \
	X(BreakingPlayerPercent, 1.0f) \
	X(DmgLeftHandPercent, 1.0f) \
	X(DmgLeftHandValue, 0.0f) \
	X(DmgRightHandValue, 0.0f) \
	X(DmgRightHandPercent, 1.0f) \
	X(DmgBodyValue, 0.0f) \
	X(DmgBodyPercent, 1.0f) \
	X(DmgHeadValue, 0.0f) \
	X(DmgHeadPercent, 1.0f) \
	X(DmgJabPercent, 1.0f) \
	X(DmgJabValue, 0.0f) \
	X(DmgHookPercent, 1.0f) \
	X(DmgHookValue, 0.0f) \
	X(DmgUpcutPercent, 1.0f) \
	X(DmgUpcutValue, 0.0f) \
	X(BossfightMultipler, 0.0f) \
	X(HpByHitValue, 0.0f) \
	X(StaminaByHitValue, 0.0f) \
	X(HpByHitPercent, 0.0f) \
	X(StaminaByHitPercent, 0.0f) \
	X(ConsciousnessPercent, 1.0f) \
	X(ConsciousnessValue, 0.0f) \
	X(ConsciousnessStopConsumption, 0.0f) \
	X(ClinchPunches, 0.0f) \
	X(HaymakersStaminaPercent, 1.0f) \
	X(ComboDmgPercent, 1.0f) \
	X(ClinchHpRegValue, 0.0f) \
	X(ClinchHpRegPercent, 1.0f) \
	X(ReduceTakenDamagePercent, 1.0f) \
	X(ReduceTakenDamageValue, 0.0f) \
	X(ConsciousnessRefillPercentEscape, 1.0f) \
	X(DmgSpecialMovePart1Value, 0.0f) \
	X(DmgSpecialMovePart2Value, 0.0f) \
	X(DmgSpecialMovePart3Value, 0.0f) \
	X(DmgSpecialMovePart1Percent, 0.0f) \
	X(DmgSpecialMovePart2Percent, 0.0f) \
	X(DmgSpecialMovePart3Percent, 0.0f) \
	X(SetOpponentConsciousnesToPercent, 0.0f) \
	X(SetFocusToPercent, 0.0f) \
	X(ChangeFocusByPercent, 0.0f) \
	X(RefillHptoMax, 0.0f) \
	X(ResetAllBoosts, 0.0f) \
	X(FocusTimeMultiplier, 1.0f) \
	X(DamageWhenCanClinchPercent, 0.0f) \
	X(MinigameStartWithTimeBonus, 0.0f) \
	X(MinigameStartWithMultiplier, 0.0f) \
	X(DodgeStaminaConsumption, 0.0f) \
	X(DmgHaymaker, 0.0f) \
	X(HaymakerChargeTimePercent, 1.0f)

/** What the boosts of a fighter have made of the fight's rules. Active effects add to these numbers. */
struct FFightModifier
{
#define DECLARE_FIELD(Name, Usual) float Name = Usual;
	FIGHT_MODIFIERS(DECLARE_FIELD)
#undef DECLARE_FIELD

	/** Null for effects that change no number during the fight. */
	float* Find(EBoostEffect Effect);
};
