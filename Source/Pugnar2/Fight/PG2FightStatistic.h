#pragma once

#include "Fight/PG2FightTypes.h"
#include "PG2FightStatistic.generated.h"

class APG2BoxerFight;
enum class EActionType : uint8;

/** What happens to a boxer and counts in his statistic, besides punches by their kind. */
UENUM()
enum class EStatisticAction : uint8
{
	ESA_PunchThrown = 0,
	/** By the one who hits the guard. */
	ESA_PunchBlocked = 7,
	/** By the one behind the guard. */
	ESA_Block = 8,
	ESA_PerfectDodge = 9,
	ESA_Parry = 10,
	ESA_CounterAttack = 11,
	ESA_Haymaker = 12,
	ESA_SuperFocus = 13,
	ESA_SpecialMovePart1 = 14,
	ESA_SpecialMovePart2 = 15,
	ESA_SpecialMovePart3 = 16,
	ESA_HPLeftBonus = 22,
	ESA_PunchInClinch = 23
};

/** What one boxer did in one round, or in a whole fight. */
USTRUCT(BlueprintType)
struct FFightStatistic
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() uint32 PlayerExp = 0;
	/** Out of 10. */
	UPROPERTY() uint8 RoundJuryScore = 0;
	UPROPERTY() EFightResult FightResult = EFightResult::EFR_None;
	UPROPERTY() EBoxerRoundResult BoxerRoundResult = EBoxerRoundResult::EBRR_None;
	UPROPERTY() uint32 PunchLandedPercent = 0;
	/** Seconds of the round that weren't fought. */
	UPROPERTY() uint16 Timeleft = 0;
	/** Percent. */
	UPROPERTY() uint16 Hpleft = 0;
	UPROPERTY() uint32 DealedDamage = 0;
	UPROPERTY() uint32 ReceivedDamage = 0;
	UPROPERTY() uint8 ClinchInitation = 0;
	UPROPERTY() uint8 PunchInClinch = 0;
	UPROPERTY() uint8 WinningClinch = 0;
	UPROPERTY() uint16 Blocks = 0;
	UPROPERTY() uint16 ThrowedPunches = 0;
	UPROPERTY() uint16 PunchLanded = 0;
	UPROPERTY() uint16 UnblockedPunchLanded = 0;
	UPROPERTY() uint8 SuccesfulHaymakers = 0;
	UPROPERTY() uint8 SuccesfulParry = 0;
	UPROPERTY() uint8 PerfectDodges = 0;
	UPROPERTY() uint8 SucessfulSuperFocuses = 0;
	UPROPERTY() uint8 SuccesfulSpecialMoves = 0;
	UPROPERTY() uint8 OpponentsKDs = 0;
	UPROPERTY() uint8 SuccesfulCounterattacks = 0;
	UPROPERTY() uint8 Disorient = 0;
	UPROPERTY() uint32 DamageOnDisorientedOpponent = 0;

	UPROPERTY() uint8 HpleftExperiance = 0;
	UPROPERTY() uint8 ClinchInitationExperience = 0;
	UPROPERTY() uint8 PunchInClinchExperience = 0;
	UPROPERTY() uint8 WinningClinchExperience = 0;
	UPROPERTY() uint8 BlocksExperience = 0;
	UPROPERTY() uint8 PunchLandedExperience = 0;
	UPROPERTY() uint8 UnblockedPunchLandedExperience = 0;
	UPROPERTY() uint8 SuccesfulHaymakersExperience = 0;
	UPROPERTY() uint8 SuccesfulParryExperience = 0;
	UPROPERTY() uint8 PerfectDodgesExperience = 0;
	UPROPERTY() uint8 SucessfulSuperFocusesExperience = 0;
	UPROPERTY() uint8 SuccesfulSpecialMovesExperience = 0;
	UPROPERTY() uint8 OpponentsKDsExperience = 0;
	UPROPERTY() uint8 SuccesfulCounterattacksExperience = 0;
	UPROPERTY() uint8 TimeLeftExperience = 0;

	UPROPERTY() uint8 UsedSpecialMoves1 = 0;
	UPROPERTY() uint8 UsedSpecialMoves2 = 0;
	UPROPERTY() uint8 UsedSpecialMoves3 = 0;
	UPROPERTY() bool bFightEndedWithSpecialMove = false;
	UPROPERTY() uint8 MaxComboPunches = 0;

	// Punches that landed, that missed, and that came close.
	UPROPERTY() uint16 LeftHeadJab = 0;
	UPROPERTY() uint16 RightHeadJab = 0;
	UPROPERTY() uint16 LeftHeadHook = 0;
	UPROPERTY() uint16 RightHeadHook = 0;
	UPROPERTY() uint16 LeftHeadUpper = 0;
	UPROPERTY() uint16 RightHeadUpper = 0;
	UPROPERTY() uint16 LeftHeadJabMiss = 0;
	UPROPERTY() uint16 RightHeadJabMiss = 0;
	UPROPERTY() uint16 LeftHeadHookMiss = 0;
	UPROPERTY() uint16 RightHeadHookMiss = 0;
	UPROPERTY() uint16 LeftHeadUpperMiss = 0;
	UPROPERTY() uint16 RightHeadUpperMiss = 0;
	UPROPERTY() uint16 LeftHeadJabPhysicsMiss = 0;
	UPROPERTY() uint16 RightHeadJabPhysicsMiss = 0;
	UPROPERTY() uint16 LeftHeadHookPhysicsMiss = 0;
	UPROPERTY() uint16 RightHeadHookPhysicsMiss = 0;
	UPROPERTY() uint16 LeftHeadUpperPhysicsMiss = 0;
	UPROPERTY() uint16 RightHeadUpperPhysicsMiss = 0;
	UPROPERTY() uint16 LeftBodyJab = 0;
	UPROPERTY() uint16 RightBodyJab = 0;
	UPROPERTY() uint16 LeftBodyHook = 0;
	UPROPERTY() uint16 RightBodyHook = 0;
	UPROPERTY() uint16 LeftBodyUpper = 0;
	UPROPERTY() uint16 RightBodyUpper = 0;
	UPROPERTY() uint16 LeftBodyJabMiss = 0;
	UPROPERTY() uint16 RightBodyJabMiss = 0;
	UPROPERTY() uint16 LeftBodyHookMiss = 0;
	UPROPERTY() uint16 RightBodyHookMiss = 0;
	UPROPERTY() uint16 LeftBodyUpperMiss = 0;
	UPROPERTY() uint16 RightBodyUpperMiss = 0;
	UPROPERTY() uint16 LeftBodyJabPhysicsMiss = 0;
	UPROPERTY() uint16 RightBodyJabPhysicsMiss = 0;
	UPROPERTY() uint16 LeftBodyHookPhysicsMiss = 0;
	UPROPERTY() uint16 RightBodyHookPhysicsMiss = 0;
	UPROPERTY() uint16 LeftBodyUpperPhysicsMiss = 0;
	UPROPERTY() uint16 RightBodyUpperPhysicsMiss = 0;

	UPROPERTY() uint16 PerformedParry = 0;
	UPROPERTY() uint16 BlockUsage = 0;
	/** Seconds. */
	UPROPERTY() float BlockTime = 0.0f;
	UPROPERTY() uint16 PerformedDodges = 0;
	UPROPERTY() uint16 SideStepsUsed = 0;
	UPROPERTY() uint16 DashesUsed = 0;
	UPROPERTY() bool BoostUsed = false;
	// clang-format on

	/** Value is the damage or the health of the event, where it has one. */
	void AddEvent(const APG2BoxerFight* OtherBoxer, EStatisticAction Event, float Value = 0.0f);
	void AddExperience(uint32 Amount);
	/** Of the one who was hit: the last blow is what ended the fight. */
	void SetLastHitWasSpecialMove(bool bSpecialMove) { bFightEndedWithSpecialMove = bSpecialMove; }
	void RecordLandedPunch(const APG2BoxerFight* OtherBoxer, EActionType Punch, float Damage);
	void RecordMissedPunch(const APG2BoxerFight* OtherBoxer, EActionType Punch);
	/** A punch that went past the other boxer. */
	void RecordNearMiss(const APG2BoxerFight* OtherBoxer, EActionType Punch);

	/** Adds a round to this total. */
	void Merge(const FFightStatistic& Round);
};
