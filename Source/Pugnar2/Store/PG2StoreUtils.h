#pragma once

#include "Core/String.h"

class UPG2PlayerProfileManager;

/** What a reward text gives. The numbers are known to the content. */
enum class EPG2RewardType : int32
{
	SmallXP = 0,
	MediumXP = 1,
	BigXP = 2,
	InsaneXP = 3,
	SmallCondition = 4,
	BigCondition = 5,
	ConditionRefill = 6,
	GymMinigame = 7,
	SmallCoinsPack = 10,
	MediumCoinsPack = 11,
	BigCoinsPack = 12,
	SmallDiamondsPack = 13,
	MediumDiamondsPack = 14,
	BigDiamondsPack = 15,
	LotteryCards = 16,
	/** Of any kind. */
	BoostPack = 19,
	/** Hours. */
	UnlimitedEnergy = 39,
	Unknown = 40,
	SoftCurrency = 41,
	HardCurrency = 42,
	Item = 43,
	SpecialMove = 44,
	XP = 45,
	BronzeTicket = 46,
	SilverTicket = 47,
	GoldTicket = 48,
	Set = 49,
	BoxingNightBelt1 = 51,
	BoxingNightBelt6 = 56,
	StandUpTicket = 57,
	BlockIS = 58,
	BlockISForXH = 59,
	BlockPopups = 60,
	DiscountToken = 61,
	BoxerContract = 62,
	StarToken = 63,
	RoadToGloryToken = 64,
	BoostBonus = 65,
	/** One that has a name: "Boost_01 3". */
	Boost = 66,
	/** The boxing pass of this season, with its second row of rewards. */
	PremiumPass = 67
};

/** What may differ from one reward to the next. */
struct FRewardTerms
{
	int32 Multiplier = 1;
	/** Beside the source, where gifts are counted. */
	FString Detail;
	/** Things are put on at once. */
	bool bWear = false;
	/** The player has paid for it, so that things bring what buying them brings. */
	bool bPaid = false;
};

/** Rewards as the configuration writes them: "Coins 50", "Item normal_gloves_5", "GoldTicket". Case doesn't count. */
namespace PG2StoreUtils
{
EPG2RewardType ParseRewardType(const FString& Reward);
/** 1 without a number, 0 for a reward that nobody knows. */
int32 GetRewardAmount(const FString& Reward);
/** The item, special move, set or boost; empty for anything else. */
FString GetRewardItem(const FString& Reward);

/** "BRONZE" and the like; null for what isn't a lottery card. */
const TCHAR* GetCardDeck(EPG2RewardType Type);

/** It can be given: a thing is in the catalogue. */
bool IsKnown(const FString& Reward);

/** The one way to give a reward of any kind. Saves. False, and nothing is given, for what nobody knows. */
bool GrantReward(
	UPG2PlayerProfileManager& Purse, const FString& Reward, const FString& Source, const FRewardTerms& Terms = {});
}
