#pragma once

#include "Core/Array.h"
#include "Core/String.h"

#include <initializer_list>

class FPG2ConfigRow;

/** What a step of a scripted lesson is about. Content and saved settings know these by number. */
enum class EFlexTutorialStep : uint8
{
	Delay,
	DelayTap,
	TUT_RecieveSM_S0,
	TUT_PunchExchangeSimple,
	TUT_BasicPunchesLeft,
	TUT_BasicPunchesRight,
	TUT_HaymakersLeft,
	TUT_HaymakersRight,
	TUT_Block,
	TUT_Stamina,
	TUT_StaminaSimple,
	TUT_Dodge,
	TUT_DodgePerfect,
	TUT_DodgeCounter,
	TUT_BodyHits,
	TUT_SpecialMove,
	TUT_SpecialMoveSimple,
	TUT_Focus,
	TUT_FocusBoost,
	TUT_FocusSimple,
	TUT_Parry,
	TUT_ParryPerfect,
	TUT_ParryCounter,
	TUT_Dash,
	TUT_Sidestep,
	TUT_MovementSimple,
	TUT_Clinch,
	TUT_KD,
	TUT_KDDots,
	FIGHT_Sparring,
	FIGHT_Regular,
	FIGHT_TutorialEnd,
	FIGHT_RoundEnd
};

/** What a step changes in the fight. The numbers that are missing here never had a word of their own. */
enum class EFlexTutorialOption : uint8
{
	VisibleControls,
	VisibleDodgeButton,
	VisibleSMButton,
	VisibleFocusButton,
	VisibleClinchButton,
	VisibleBlockButton,
	VisibleParryButton,
	EnablePunches,
	ClockInfinite,
	PlayerInfiniteStamina,
	OpponentInfiniteStamina,
	PlayerInfiniteHealth,
	OpponentInfiniteHealth,
	ClockSet = 14,
	PlayerSetKD,
	OpponentSetKD,
	PlayerMinimalHealth,
	OpponentMinimalHealth,
	PlayerMinimalCP,
	OpponentMinimalCP,
	PlayerScaleDamage,
	OpponentDamage,
	PlayerScaleStaminaCost,
	OpponenScaleStaminaCost,
	PlayerScaleStaminaRefill = 27,
	OpponentScaleStaminaRefill,
	PlayerScaleCPDamage,
	OpponentScaleCPDamage,
	PlayerSetAllStats,
	OpponentSetAllStats,
	PlayerSetStaminaStat,
	OpponentSetStaminaStat,
	PlayerSetStrengthStat,
	OpponentSetStrengthStat,
	PlayerSetSpeedStat,
	OpponentSetSpeedStat,
	PlayerSetHealthStat,
	OpponentSetHealthStat,
	PlayerSpecialMoveRefillScale,
	OpponentSpecialMoveRefillScale,
	PlayerSuperFocusRefillScale,
	OpponentSuperFocusRefillScale,
	PlayerSetFocus,
	OpponentSetFocus,
	PlayerMinMaxCP = 48,
	OpponentMinMaxCP,
	PlayerAddBoost = 51,
	OpponentAddBoost,
	OpponentAI,
	/** A word that nobody knows. */
	Unknown = 55
};

/** A part of a lesson as the configuration has it; "null" stands for nothing. */
struct FFlexEventPart
{
	FString Hints;
	FString Options;
	FString Type;
};

/** A scripted lesson as the configuration has it: rounds of parts. */
struct FFlexEvent
{
	FString Description;
	FString Name;
	FString Type;
	/** The configuration's row. */
	FString ResourceUID;
	int32 Id = 0;
	TArray<TArray<FFlexEventPart>> Rounds;

	FFlexEvent() = default;
	explicit FFlexEvent(const FPG2ConfigRow& Row);
};

struct FFlexTutorialOption
{
	EFlexTutorialOption Type = EFlexTutorialOption::Unknown;
	bool bValue = false;
	float Value = 0.0f;
	float Value2 = 0.0f;
	FString Text;
};

struct FFlexTutorialStep
{
	EFlexTutorialStep Type = EFlexTutorialStep::Delay;
	TArray<FFlexTutorialOption> Options;
	/** In the player's language. */
	TArray<FString> Hints;
	/** Seconds, for most of those that have one. */
	float Param = 0.0f;
};

/** A lesson that can be played. */
struct FFlexTutorial
{
	/** The number by which fights ask for it: 20 and up. */
	int32 Id = 0;
	FString DisplayDescription;
	FString DisplayName;
	FString Name;
	FString Type;
	FString ResourceUID;
	TArray<TArray<FFlexTutorialStep>> Rounds;

	/** The very first fight of a new player. */
	bool IsStageZero() const { return Name == TEXT("STAGE0"); }
	bool HasStep(std::initializer_list<EFlexTutorialStep> Kinds) const;
};
