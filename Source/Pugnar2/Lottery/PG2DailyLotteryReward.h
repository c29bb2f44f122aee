#pragma once

#include "Core/Array.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"

class UPG2GameInstance;

/** What a card can hold. The numbers are known to the content. */
enum class EDailyLotteryRewardKind : int32
{
	None,
	Pack,
	Item,
	Cards,
	XP,
	Coins,
	Diamonds,
	Condition,
	Minigame,
	Boost,
	SpecialMove,
	Energy,
	StarTokens
};

/** A prize. Cards and packs share it. */
struct FDailyLotteryReward
{
	/** From this value on, condition is refilled as a whole. */
	static constexpr int32 FullCondition = 100;

	EDailyLotteryRewardKind Kind = EDailyLotteryRewardKind::None;
	FString Name;
	FString Description;
	int32 Value = 0;
	/** Makes all options that hold it likelier. */
	float Weight = 0.0f;

	virtual ~FDailyLotteryReward() = default;
	/** Once, when the rest is filled: writes the two texts in the language of the game. */
	virtual void Setup(const UPG2GameInstance* GameInstance);
	/** As other rewards are written, such as "Coins 50". Empty for what has no such text. */
	virtual FString GetRewardText() const;
};

struct FDailyLotteryRewardItem final : FDailyLotteryReward
{
	FString ItemUID;

	virtual void Setup(const UPG2GameInstance* GameInstance) override;
	virtual FString GetRewardText() const override { return TEXT("Item ") + ItemUID; }
};

struct FDailyLotteryRewardSpecialMove final : FDailyLotteryReward
{
	FString SpecialMoveUID;

	virtual void Setup(const UPG2GameInstance* GameInstance) override;
	virtual FString GetRewardText() const override { return TEXT("SpecialMove ") + SpecialMoveUID; }
};

/** More cards. */
struct FDailyLotteryRewardCards final : FDailyLotteryReward
{
	FString CardName = TEXT("BRONZE0");

	/** "GoldTicket". Null for a deck whose cards have no name among the rewards. */
	static const TCHAR* FindTicketWord(const FString& Deck);
	virtual void Setup(const UPG2GameInstance* GameInstance) override;
	virtual FString GetRewardText() const override;
};

struct FDailyLotteryRewardPack final : FDailyLotteryReward
{
	struct FMember
	{
		/** Not for what the player has already. */
		bool Available = true;
		TSharedPtr<FDailyLotteryReward> Reward;
	};
	TArray<FMember> Members;

	virtual void Setup(const UPG2GameInstance* GameInstance) override;
};

/** One of the prizes that may turn out to be on a card. */
struct FDailyLotterySingleCard
{
	/** Not for what the player has already. */
	bool Available = true;
	FString RewardId;
	TSharedPtr<FDailyLotteryReward> Reward;
	/** Comes with a ribbon. */
	bool OptionFlag1 = false;
	/** Is shown off on closed cards. */
	bool OptionFlag2 = false;
	float Weight = 0.0f;

	float GetChance() const { return Available && Reward ? Weight * Reward->Weight : 0.0f; }
};
using FDailyLotteryCard = TArray<FDailyLotterySingleCard>;
