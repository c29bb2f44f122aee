#pragma once

#include "CoreMinimal.h"
#include "Lottery/PG2DailyLotteryReward.h"
#include "Lottery/PG2DailyLotterySyncData.h"
#include "PG2DailyLotteryManager.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2PlayerProfile;
class UPG2PlayerProfileManager;
enum class ECurrencyType : uint8;

/** How one kind of cards looks, and what it costs. */
struct FDailyLotteryDeckConfig
{
	struct FPrice
	{
		int32 Amount = 1;
		/** "COINS", "DIAMONDS", or "AD" for videos to watch. */
		FString Currency = TEXT("COINS");

		bool IsVideo() const { return Currency == TEXT("AD"); }
		bool IsMoney() const { return Currency == TEXT("COINS") || Currency == TEXT("DIAMONDS"); }
		ECurrencyType GetCurrencyType() const;
	};

	/** Can be bought. */
	bool bEnabled = true;
	/** Of a card, until the player has bought one. */
	FPrice FirstSinglePrice;
	FPrice SinglePrice;
	/** Of one more try with the same card. */
	FPrice ThirdPrice;
	/** Of several cards at once. */
	FPrice DeckPrice{1, TEXT("DIAMONDS")};
	/** The card of the deck that is given now; -1 for the last one. */
	int32 V = -1;
	/** How many cards are bought at once; below 1 they can't be. */
	int32 DeckPurchaseCount = -1;
	/** How many prizes the player may pick with one card. */
	int32 PickCount = 1;
	FString Texture;
	FLinearColor DeckColor = FLinearColor::White;
	/** The middle of the logo, as a part of the card. */
	FVector2D LogoAlign{0.5f, 0.505f};
	float LogoScale = 1.0f;
	/** Older decks, whose cards now count as cards of this one. */
	TArray<FString> Aliases;
};

struct FDailyLotteryGift
{
	FString CardName;
	int32 Count = 0;
};

/** What the player may draw a prize for. */
enum class EDailyLotteryDraw : uint8
{
	/** Only to be shown on a closed card. */
	Advertise,
	OpenCard,
	/** Not twice the same on one table. */
	StorePack
};

/**
 * The lottery: decks of cards, what is on them, and those that the player holds. A deck is known by its name, such as
 * "GOLD", and each of its cards by a number behind that: "GOLD0". Case doesn't count.
 */
UCLASS()
class UPG2DailyLotteryManager : public UObject
{
	GENERATED_BODY()

public:
	UPG2DailyLotteryManager();
	/** That of the running level; null in one without menus. */
	static UPG2DailyLotteryManager* Get();

	/** Both read the configuration, in this order. */
	void ReadLotteryConfig(UPG2GameInstance* InGameInstance);
	void Init(UPG2GameInstance* InGameInstance);
	/** The player is another one: everything can be won again. */
	UFUNCTION()
	void OnProfileChanged(bool Succeeded, bool DidChange);

	// What there is

	const TArray<FString>& GetDeckNames() const { return DeckNames; }
	/** Null for an unknown deck. */
	const FDailyLotteryDeckConfig* FindDeck(const FString& DeckName) const { return DeckConfigs.Find(DeckName); }
	/** Null for an unknown card. */
	FDailyLotteryCard* FindCard(const FString& CardName);
	/** The card of a deck that is given now. Null for an unknown deck. */
	FDailyLotteryCard* GetCurrentCardOptions(const FString& DeckName) { return FindCard(GetCurrentCardName(DeckName)); }
	FString GetCurrentCardName(const FString& DeckName) const;
	TSharedPtr<FDailyLotteryReward> FindReward(const FString& RewardId) const
	{
		return RewardDefinitions.FindRef(RewardId);
	}
	/** All that can be won. */
	TArray<FString> GetLotteryItemUIDs() const;
	/** The best one whose cards may have the item on them; empty when there is none. */
	FString FindDeckWithItem(const FString& ItemUID) const;
	const FDailyLotterySyncData& GetConfig() const { return LotteryConfig; }

	static constexpr int32 NoCardIndex = 5764801;
	/** Without the number at its end. */
	static FString GetDeckName(const FString& CardName);
	/** 0 without a number, NoCardIndex for an empty name. */
	static int32 GetCardIndex(const FString& CardName);
	/** "Lottery_gold" */
	static FString GetAnalyticsCardName(const FString& CardName);
	/** "100 SC". False for anything else. */
	static bool ParsePrice(const FString& Text, FDailyLotteryDeckConfig::FPrice& OutPrice);

	// The old table of prizes, by which other parts of the game know what a small or a big reward is

	int32 GetRewardAmountAt(int32 Index) const;
	/** An empty row beyond its end. */
	const FDailyLotteryItem& GetDefaultItemAt(int32 Index) const;

	// What the player holds. Callers save the profile

	FSimpleMulticastDelegate OnCardsChanged;
	/** Of one card, or of a whole deck. */
	int32 GetCardCount(const FString& Name) const;
	/** The best deck first. */
	TArray<FString> GetHeldCards(bool bSorted = true) const;
	FString FindHeldCardOfDeck(const FString& DeckName) const;
	/** Empty when there is none. */
	FString GetBestHeldCard() const;
	/** Gives cards, or takes them. For a deck, those that it gives now. */
	void GiveReward(const FString& Name, int32 Count, const FString& Source, const FString& Detail = FString());
	/** The same wherever the game is, also where there is no lottery to ask. */
	static void GiveCards(UPG2PlayerProfile& Profile, const FString& Deck, int32 Count, const FString& Source,
		const FString& Detail = FString());
	/** The player has watched videos for them. */
	void GiveCardsForVideos(const FString& Deck, int32 Count);

	// Drawing

	/** Null when there is nothing left to win. The excluded ones only count for store packs. */
	FDailyLotterySingleCard* PickCardOption(FDailyLotteryCard& Options, EDailyLotteryDraw Draw,
		UPG2PlayerProfile* Profile, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded = {}) const;
	/** The same for a card by its name, whatever the settings still know of it. */
	const FDailyLotterySingleCard* PickPrizeOf(
		const FString& CardName, EDailyLotteryDraw Draw, const TArray<TSharedPtr<FDailyLotteryReward>>& Excluded = {});
	/** Saves. */
	void ApplyReward(UPG2PlayerProfileManager& Purse, const TSharedPtr<FDailyLotteryReward>& Reward) const;
	/** What the player has drawn, and is about to lose if the game ends. Saves. */
	void TakePrize(UPG2PlayerProfileManager& Purse, const TSharedPtr<FDailyLotteryReward>& Reward) const;
	/** Gives what was won when the game ended. True when the player may pick more with that card. */
	bool RestoreSavedState(UPG2PlayerProfileManager& Purse);
	/** Items of the lottery that the fighter doesn't have can't be had elsewhere. */
	void ClearUnownedItemMarks(UPG2PlayerProfile& Profile) const;

	// The daily gift

	int64 GetLotteryDay() const;
	int32 GetFreeDecksForStreak(int32 Streak) const;
	FDailyLotteryGift GetDailyGift(int32 Streak) const;
	/** The days in a row that today's gift counts; 0 is the first day. */
	int32 GetTodaysStreak() const;
	bool IsGiftWaiting() const;
	/** The player sees today's gift. For him it stays today's until he has answered. */
	void OfferDailyGift() { OfferedDay = GetLotteryDay(); }
	/** Once a day. Without giving, the day counts all the same. Saves. */
	void ClaimDailyGift(bool bGrant);

private:
	friend class FDailyLotteryReader;

	TWeakObjectPtr<UPG2GameInstance> GameInstance;
	FDailyLotterySyncData LotteryConfig;
	TArray<FDailyLotteryItem> DefaultItems;

	TArray<FString> DeckNames;
	TMap<FString, TSharedPtr<FDailyLotteryReward>> RewardDefinitions;
	TMap<FString, TArray<FDailyLotteryCard>> DeckCards;
	TMap<FString, FDailyLotteryDeckConfig> DeckConfigs;
	TMap<FString, FString> AliasToDeck;
	/** 0 unless the player is looking at its gift. */
	int64 OfferedDay = 0;

	UPG2PlayerProfile* GetProfile() const;
	void ConvertAliasCards();
	int32 GetDeckPosition(const FString& CardName) const;
	void AddCardTickets(FString Name, int32 Count);
	bool PruneOwnedReward(UPG2PlayerProfile* Profile, FDailyLotteryReward& Reward) const;
	int64 GetGiftDay() const { return OfferedDay > 0 ? OfferedDay : GetLotteryDay(); }
	/** In days of the lottery, how long ago the last gift was. */
	int64 GetDaysSinceGift() const;
	/** For players who get more. */
	int32 ScaleGift(int32 Count) const;
};
