#pragma once

#include "CoreMinimal.h"
#include "Fighter/PG2FighterTypes.h"
#include "PG2MinigameTypes.generated.h"

enum class EMinigameType : uint8;

/** What a target of a minigame gives on top of its points. The last one must not be touched. */
UENUM(BlueprintType)
enum class EMinigameBonus : uint8
{
	EMB_None,
	EMB_Slomo,
	EMB_Multiplier,
	EMB_Time,
	EMB_Fail
};

/** How well the player answered. */
UENUM(BlueprintType)
enum class EMinigameInput : uint8
{
	EMI_Perfect,
	EMI_Great,
	EMI_Almost,
	EMI_Wrong
};

UENUM(BlueprintType)
enum class EFailReason : uint8
{
	EFR_Undefined,
	EFR_WrongSide,
	EFR_WrongAction,
	EFR_TooSoon,
	EFR_TooLate
};

/** What a run in the gym brought, for the screens that follow it. */
struct FMinigameResult
{
	EMinigameType Kind{};
	EFighterStat Stat = EFighterStat::EFS_Strength;
	int32 Score = 0;
	bool bBestScore = false;
	/** Seconds. */
	float TotalTime = 0.0f;
	float TimeBonusSeconds = 0.0f;
	int32 ExperienceGained = 0;
	/** On top of that, for what the fighter wears. */
	int32 BonusExperience = 0;
	int32 LevelsEarned = 0;
	/** The statistic's level at the beginning, and how far the next one was: 0 to 1. */
	int32 StatLevelStart = 0;
	float StatProgressStart = 0.0f;
	float StatProgress = 0.0f;
};
