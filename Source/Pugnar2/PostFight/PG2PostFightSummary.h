#pragma once

#include "Career/PG2CareerTypes.h"
#include "PG2PostFightSummary.generated.h"

/** One line of the statistics page, as it is read. */
USTRUCT()
struct FPostFightStatistic
{
	GENERATED_BODY()

	FString Name;
	FString Value;
};

/** What the last fight brought, for the screen that shows it. */
USTRUCT()
struct FPostFightSummaryData
{
	GENERATED_BODY()

	int32 Chapter = INDEX_NONE;
	int32 Stage = INDEX_NONE;
	int32 Tier = INDEX_NONE;
	/** How often the tier had been won before. */
	int32 StageLevel = 0;
	EFightResult FightResult = EFightResult::EFR_None;
	ECareerEventType EventType = ECareerEventType::CareerEventType_Max;
	/** The career has a new star. */
	bool bStageProgressed = false;
	/** 2 to 4 when an advert can multiply the coins of the fight. */
	int32 CoinMultiplier = 1;
	int32 CoinsOfFight = 0;
	/** What a series of wins has added. */
	int32 WinStreakCoins = 0;
	/** With all that came on top. */
	int32 TotalCoins = 0;
	int32 Experience = 0;
	/** What members of the club get on top of both; others see what they would get. */
	int32 SubscriptionCoins = 0;
	int32 SubscriptionExperience = 0;
	bool bSubscriptionActive = false;
	/** On the road to glory. Whoever owns one of its boxers gets twice as many. */
	int32 RoadPoints = 0;
	bool bRoadPointsDoubled = false;
	/** The player is asked whether he wants to keep his series of wins. */
	bool bStreakLost = false;
	bool bIsMinigame = false;
	int32 MinigameLevel = 0;
	int32 MinigameScore = 0;
	/** The prize for having beaten somebody for the first time. */
	FString RewardItemText;
	/** All else that was given, as reward texts. */
	TArray<FString> Rewards;
	/** What waits to be taken, by its source. The player has it already, as gifts that are due. */
	TMap<FString, TArray<FString>> KeptRewards;
	TArray<FPostFightStatistic> Statistics;
};
