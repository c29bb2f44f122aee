#pragma once

#include "Core/Array.h"
#include "Core/String.h"

class UPG2ControllerOnlineSettings;

/** A row of the old table of prizes. */
struct FDailyLotteryItem
{
	FString Name;
	int32 Id = 7;
	FString Text;
	/** 0 experience, 1 coins, 2 diamonds, 3 condition, 4 minigames, 5 cards, 7 boosts, 8 parts, 9 and 10 clothes, 12
	 * unlimited energy. */
	int32 Kind = 3;
	int32 Amount = 0;
	int32 ProbabilityBronze = 0;
	int32 ProbabilitySilver = 0;
	int32 ProbabilityGold = 0;
};

/** The lottery's single values. */
struct FDailyLotterySyncData
{
	static constexpr int32 ItemCount = 40;

	TArray<int32> Amounts;
	TArray<int32> ProbabilityBronze;
	TArray<int32> ProbabilitySilver;
	TArray<int32> ProbabilityGold;
	/** Clothes that stand for the classes of prizes: boots, pants and gloves, from normal to unique. */
	TArray<FString> PoolItemUIDs;
	/** The prizes that the daily gift promises. */
	FString FeaturedBronzeItemUID;
	FString FeaturedSilverItemUID;
	FString FeaturedGoldItemUID;
	/** Coins for picking again among the prizes of a store's pack. */
	int32 RepickStoreCost = 0;
	/** By days in a row: how many cards are shown, and what is given. */
	TArray<FString> DaysFreeDecksList;
	TArray<FString> DailyGiftCardsList;
	int32 DebugSecondsInDay = 0;

	static FDailyLotterySyncData ReadFromSection(const UPG2ControllerOnlineSettings& Settings, const FString& Section);
};
