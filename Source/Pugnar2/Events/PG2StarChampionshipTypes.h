#pragma once

#include "CoreMinimal.h"
#include "Events/PG2TournamentService.h"
#include "PG2StarChampionshipTypes.generated.h"

/** The three championships, which run side by side. */
UENUM(BlueprintType)
enum class EStarChampionshipClass : uint8
{
	ESCC_OPEN_CLASS,
	ESCC_HEAVY_WEIGHT_CLASS,
	ESCC_BOXER_CLASS,
	ESCC_NONE
};

UENUM(BlueprintType)
enum class EStarChampionshipWeightClass : uint8
{
	ESCWC_NONE,
	ESCWC_LIGHT,
	ESCWC_MEDIUM,
	ESCWC_HEAVY
};

/** What a championship does with a round, step by step. */
UENUM(BlueprintType)
enum class EStarChampionshipRoundProcessingState : uint8
{
	ESCRPS_NOT_PROCESSED,
	ESCRPS_PREPARING,
	ESCRPS_REQUESTING_PLAYER_TOURNAMENTS,
	ESCRPS_REQUESTING_LEADERBOARDS_AND_PLAYER_SCORE,
	ESCRPS_MESSAGES_AND_MISSED_FIGHTS_PROCESSING,
	ESCRPS_REQUESTING_SEND_SCORE,
	ESCRPS_REQUESTING_LEADERBOARD,
	ESCRPS_DATA_AND_QUALIFICATION_CHECK,
	ESCRPS_REQUESTING_SEND_DEACTIVATION,
	ESCRPS_PROCESSING_FIGHTS,
	ESCRPS_SENDING_FINAL_SCORE,
	ESCRPS_COMPLETED
};

/** Parts of the one number that a leaderboard keeps of each player. */
UENUM(BlueprintType)
enum class EStarChampionshipScoreElement : uint8
{
	ESCSE_SCORE,
	ESCSE_STATS_SUM,
	ESCSE_NUMBER_OF_FIGHTS,
	ESCSE_DAY_NUMBER,
	ESCSE_ACTIVE
};

/** The same number, taken apart. */
struct FStarChampionshipScore
{
	/** Multiples of 5. */
	int32 Points = 0;
	int32 StatsSum = 0;
	int32 Fights = 0;
	/** Of the week, from Sunday on. */
	int32 Day = 0;
	/** Whoever is out stays on the board. */
	bool bActive = false;

	int32 Encode() const;
	static FStarChampionshipScore Decode(int32 Packed);
	static int32 GetElement(int32 Packed, EStarChampionshipScoreElement Element);
};

struct FPG2StarChampionshipTournamentReward
{
	/** With "|" between them. */
	FString Rewards;
	int32 PlaceFrom = 0;
	int32 PlaceTo = 0;
};

struct FPG2StarChampionshipFightResult
{
	int32 OpponentId = 0;
	/** 0 lost, 1 won, 2 drawn. */
	int32 Result = 0;
	/** When the opponent reported it; -1 for a fight of this player's own. */
	int64 Time = -1;

	bool operator==(const FPG2StarChampionshipFightResult&) const = default;
};

/** A boxer that can be entered. */
struct FStarChampionshipBoxer
{
	/** Empty for nobody; "default" is the player's own. */
	FString Name;
	int32 Stats[4] = {};
	EStarChampionshipWeightClass WeightClass = EStarChampionshipWeightClass::ESCWC_NONE;
	FString ItemUID;
};

/** How often a boxer was improved on each day, by way of paying. */
struct FPG2StatUpgradeInRounds
{
	static constexpr int32 DayCount = 7;

	TArray<int32> Coins;
	TArray<int32> Diamonds;
	TArray<int32> Videos;

	void Reset();
};

/** What lasts of a championship. The profile keeps it as a text. */
struct FStarChampionshipState
{
	static constexpr int32 StatCount = 4;

	int32 TournamentId = -1;
	int64 JoinTime = -1;
	/** The day of the week of the last round, from Sunday on. */
	int32 Day = -1;
	FString Boxer;
	int32 Stats[StatCount] = {};
	/** All statistics together, and each by itself. */
	FPG2StatUpgradeInRounds Upgrades;
	TMap<int32, FPG2StatUpgradeInRounds> StatUpgrades;

	/** Out of the championship, until this one ends. */
	bool bBlocked = false;
	int64 BlockedRoundEndTime = -1;
	int32 FightsPerformed = 0;
	int32 Points = 0;
	int32 LastScoreSent = 0;
	FString DayRewardToClaim;
	int32 LastQualifiedDayPosition = -1;
	/** On the board after the last fight of the day that has taken place; -1 before the first. */
	int32 DayPosition = -1;
	int32 LastQualifiedRoundNumber = -1;
	int32 LastTournamentScore = -1;
	int32 LastTournamentPosition = -1;
	/** Of the last championship that was settled. Each device is told of it. */
	int64 LastTournamentEndTime = -1;
	/** Since 1970. */
	int32 LastFreeTokenDay = -1;
	/** Older games count here; kept for them. */
	int32 OldUpgradeCounters[3] = {};
	int64 LastSaveTime = -1;
	int32 UsedTokens = 0;
	int32 TokensForRounds = 0;
	int32 TokensForFights = 0;
	/** Of the round, and of the whole championship. */
	TArray<FPG2StarChampionshipFightResult> FightResults;
	TArray<FPG2StarChampionshipFightResult> TotalFightResults;
	/** Fights that others have reported and that weren't counted yet. */
	TArray<FPG2StarChampionshipMessage> Messages;

	FString ToText() const;
	/** What the text doesn't have is as in a new championship. */
	static FStarChampionshipState FromText(const FString& Text, int32 Class);

	/** "30;40;20;30", for reports. */
	FString GetStatsText() const
	{
		return FString::Printf(TEXT("%d;%d;%d;%d"), Stats[0], Stats[1], Stats[2], Stats[3]);
	}
	int32 GetStatsSum() const { return Stats[0] + Stats[1] + Stats[2] + Stats[3]; }
	int32 GetPackedScore() const
	{
		return FStarChampionshipScore{Points, GetStatsSum(), FightsPerformed, Day, !bBlocked}.Encode();
	}
	void AddFight(const FPG2StarChampionshipFightResult& Fight);
};
