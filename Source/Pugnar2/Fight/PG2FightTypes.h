#pragma once

#include "CoreMinimal.h"
#include "PG2FightTypes.generated.h"

UENUM(BlueprintType)
enum class EFightMode : uint8
{
	EFM_Sparing,
	/** Against another player. */
	EFM_Multi,
	EFM_Career,
	EFM_Bossfight
};

UENUM(BlueprintType)
enum class EFightState : uint8
{
	FS_Loading,
	FS_Entrance,
	FS_PreFight,
	FS_Greeting,
	/** The clock runs. */
	FS_Fight,
	FS_Break,
	/** The time is up, but somebody is still down. */
	FS_GettingUp,
	/** The time is up, but the boxers still hold each other. */
	FS_ClinchOut,
	FS_SpecialOut,
	FS_Summary
};

/** As the player sees it. */
UENUM(BlueprintType)
enum class EFightResult : uint8
{
	EFR_None,
	EFR_Lose,
	EFR_Win,
	EFR_WinByKD,
	EFR_LoseByKD,
	EFR_Draw,
	EFR_WinBySurrender
};

/** How a boxer feels in the break. */
UENUM(BlueprintType)
enum class EBoxerRoundResult : uint8
{
	EBRR_None,
	EBRR_Normal,
	EBRR_Tired,
	EBRR_Angry
};

/** What is shown before a fight. */
UENUM(BlueprintType)
enum class EEntrancePhase : uint8
{
	EP_ArenaShowing,
	EP_PlayerEntrance,
	EP_OpponentEntrance
};

/** What is fought, where and for how long. */
USTRUCT(BlueprintType)
struct FFightConfig
{
	GENERATED_BODY()

	/** 0 without one. */
	UPROPERTY(BlueprintReadWrite)
	int32 TutorialNumber = 0;
	UPROPERTY(BlueprintReadWrite)
	bool ExtendedEntrance = false;
	/** Seconds. */
	UPROPERTY(BlueprintReadWrite, meta = (ClampMin = "1", ClampMax = "3600"))
	int32 RoundLength = 120;
	UPROPERTY(BlueprintReadWrite, meta = (ClampMin = "1", ClampMax = "100"))
	int32 RoundsCount = 3;
	UPROPERTY(BlueprintReadWrite)
	EFightMode FightMode = EFightMode::EFM_Sparing;
	UPROPERTY(BlueprintReadWrite)
	FName ArenaName = TEXT("SimpleFight");
};

/** Also when the other one gave up. */
inline bool IsWin(EFightResult Result)
{
	return Result == EFightResult::EFR_Win || Result == EFightResult::EFR_WinByKD
		|| Result == EFightResult::EFR_WinBySurrender;
}

/** Won on points or by knockout, and not because the other one gave up. */
inline bool IsWonInRing(EFightResult Result)
{
	return Result == EFightResult::EFR_Win || Result == EFightResult::EFR_WinByKD;
}

inline bool IsKnockout(EFightResult Result)
{
	return Result == EFightResult::EFR_WinByKD || Result == EFightResult::EFR_LoseByKD;
}
