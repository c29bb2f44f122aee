#pragma once

#include "Controllers/PG2Controller.h"
#include "Online/PlatformStore.h"
#include "Store/PG2StoreItemData.h"
#include "Store/PG2StoreSettings.h"
#include "Store/PG2StoreSubscriptionConfig.h"
#include "Store/PG2StoreSubscriptions.h"
#include "PG2ControllerStore.generated.h"

class UPG2FighterProfile;
class UPG2PlayerProfile;
class UPG2PlayerProfileManager;
struct FCustomizable;
struct FPurchaseRecord;

/** What the platform's store asks for a product. */
struct FStorePriceBuffer
{
	FString ProductIdentifier;
	/** A number that can be read. */
	FString Price;
	/** As it is shown to the player. */
	FString DisplayPrice;
	FString CurrencyCode;
	/** For the first periods of a subscription; empty when it costs the same from the beginning. */
	FString IntroductoryPrice;
	int32 IntroductoryPeriods = 0;
};

/** A purchase with money that has ended. */
struct FStorePurchase
{
	FString ProductId;
	float Price = 0.0f;
	float PriceInDollars = 0.0f;
	FString CurrencyCode;
	/** Who began it. */
	FString Source;
};

/** The flag is true for what the player had bought before. */
DECLARE_MULTICAST_DELEGATE_ThreeParams(
	FPG2OnPurchaseResult, EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
/** With all that the player has now. */
DECLARE_MULTICAST_DELEGATE_TwoParams(
	FPG2OnRestoreFinished, EStoreResult Result, const TArray<FStorePurchase>& Purchases);

/** What standing up at once after a knockdown may cost. */
USTRUCT()
struct FInstantStandUpConfig
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() bool CanStandUpForAds = false;
	UPROPERTY() bool CanStandUpForHC = false;
	UPROPERTY() bool CanStandUpForSC = false;
	UPROPERTY() bool ReturnToPause = true;
	UPROPERTY() int32 InstantStandUpPriceHC = 1;
	UPROPERTY() int32 InstantStandUpPriceSC = 1;
	UPROPERTY() int32 InstantStandUpPriceMultiplier = 1;
	UPROPERTY() int32 AdsFrequencyInMinutes = 2;
	UPROPERTY() int32 NrAdsPerDay = 5;
	UPROPERTY() int32 NrRevivesForAds = 5;
	UPROPERTY() bool HideStandUpMiniGame = false;
	// clang-format on
};

/**
 * Sells for money. It knows which products there are and what the platform's store asks for them, and gives the player
 * what he has paid for. Products go by their short names or by the full ones of the platform's store.
 */
UCLASS()
class UPG2ControllerStore : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Online) override;
	/** While the game runs, subscriptions are renewed, and the platform's store hears of what has arrived. */
	virtual void Tick(float DeltaTime) override;

	// --- Time

	/** Where the player lives. False, and the seconds stay as they are, while the time isn't known. */
	bool GetServerTime(int64& OutSeconds) const;
	/** The same in Greenwich; -1 while it isn't known. */
	int64 GetServerTimestamp() const;
	/** For what the player has paid for or watched; the device's time counts as long as the server's isn't known. */
	int64 GetReceiptTimestamp() const;
	/** "31-1-2024 10:00:00" as seconds since 1970. The time may be missing; 0 for anything else. */
	static int64 ParseDateToUnixTime(const FString& Text);

	// --- Products

	/** All packs that are for sale. Whoever sells some adds them. */
	TArray<FStoreItemData> Products;
	/** The platform's store has answered. When it couldn't, prices are as they were. */
	FSimpleMulticastDelegate OnPricesReceived;

	/** By its short name and by the full one. */
	static bool IsSameProduct(const FString& A, const FString& B);
	bool ContainsProductId(const FString& ProductId) const { return FindPrice(ProductId) != nullptr; }
	/** "0.0" and an empty text as long as the store doesn't know the product. */
	FString GetProductPrice(const FString& ProductId) const;
	FString GetProductDisplayPrice(const FString& ProductId) const;
	/** The platform's store has answered, and said nothing of the product. */
	bool IsProductMissing(const FString& ProductId) const { return bAnswered && !ContainsProductId(ProductId); }
	/** Stands where a price should be: either it is on its way, or there is none. */
	FString GetMissingPriceText() const;
	/** Asks the platform's store for its prices. One question at a time. */
	void TriggerQuery();
	const FStoreSettings& GetSettings() const { return Settings; }
	const FInstantStandUpConfig& GetInstantStandUp() const { return InstantStandUp; }
	/** For "HC" or coins, which may cost more in later stages of the career. */
	int32 GetInstantStandUpPrice(const FString& CurrencyKey, int32 Stage) const;

	// --- Buying

	/**
	 * Begins a purchase, and answers through the events below. Several packs or offers may be sold as one product, and
	 * the settings may change until the store answers, perhaps in another run of the game: the player gets the one of
	 * this name, with the contents that it shows him.
	 */
	void Trigger(const FString& ProductId, const FString& Choice = FString(), const TArray<FString>& Contents = {});
	/** Who the next purchase of this product belongs to. */
	void AddPurchaseListener(const FString& ProductId, const FString& Source);
	void RestorePurchases();
	/**
	 * Gives the player what he has paid for while nobody looked: in a run that ended too soon, or with somebody else's
	 * consent. His memberships last as long as the platform's store says. Call it when all packs are known.
	 */
	void FinishTransactions();
	bool IsPurchaseRunning() const { return bPurchaseRunning; }
	void LogState() const;
	FPG2OnPurchaseResult OnPurchaseResult;
	FPG2OnRestoreFinished OnRestoreFinished;

	/** Something has come that was paid for long before. Whoever tells the player takes the flag back. */
	bool bArrivedLate = false;
	FSimpleMulticastDelegate OnArrivedLate;

	/** Coins for diamonds, without the platform's store. */
	bool BuyWithInGameMoney(const FStoreItemData& Pack);

	// --- Subscriptions. Types and groups are `EStoreSubscriptionType`

	const FStoreSubscriptionConfig& GetSubscriptionConfig(int32 Type) const;
	/**
	 * A group is owned with any of its plans, and "none" asks for any subscription. One whose renewal nobody knows of
	 * yet goes on for some days.
	 */
	bool IsSubscriptionActive(int32 Type) const;
	/** In any of the groups. Who only has condition without end is no member. */
	bool IsClubMember() const;
	/** One can join. */
	bool IsClubOpen() const;
	/** Condition without end. Who joined long ago has an older plan. */
	bool IsMicroSubscriptionActive() const;
	void BuySubscriptionByType(int32 Type);
	/** From its present end, or from now. */
	void ExtendSubscription(int32 Type);
	/** The boxers of the clubs in which the player is a member. */
	TArray<const FCustomizable*> GetClubBoxers() const;
	/** Members have the club's boxer, also when it has another one than on the day they joined. */
	void GiveClubBoxers(UPG2FighterProfile& Fighter) const;
	bool IsPlanInTimeframe(const FString& Section, const FString& PlanPrefix) const;
	static TArray<int32> GetSubscriptionGroups() { return {StoreSubscription_A, StoreSubscription_D}; }

	/** A factor makes it the price of a day, say. Empty while the platform's store doesn't know the plan. */
	FString GetSubscriptionPrice(int32 Type, float Factor = 1.0f) const;
	/** What the first periods cost, and how many these are. Empty when they cost as much as the others. */
	FString GetIntroductoryPrice(int32 Type, int32& OutPeriods) const;
	/** It may be cheaper than usual, or free at first. */
	FStoreSubscriptionProduct GetSubscriptionProduct(int32 Type) const;
	/** Of the plan's club. Stores give a trial once: whoever has had any of its plans pays for the next one at once. */
	bool HasBeenMember(int32 Type) const;
	/** Period 0 is the week, 1 the month and 2 the year. */
	bool IsPlanOnSale(int32 Group, int32 Period) const;

	/** The member's own plan. Whoever has two gets what the longer one brings. */
	int32 GetMemberPeriod(int32 Group) const;

	/** For the members of a group, once a day. */
	bool CanClaimSubscriptionReward(int32 Group) const;
	/** Rewards are texts such as "Diamonds 5". New members needn't wait. False, and nothing is given, too soon. */
	bool ClaimSubscriptionReward(int32 Group, const TArray<FString>& Rewards, bool bNewMember);
	int32 GetSecondsToNextReward() const;

	/** Who joins soon gets something extra. The time begins when the player first hears of it. */
	void OpenSubscriptionBonus();
	/** 0 when it is over, or was given. */
	int32 GetSubscriptionBonus(int32 Period) const;

	/** The plans, or for members what they get today. The place is for statistics. */
	void ShowSubscriptionPopup(const FString& Where);
	void OpenSubscriptionPopup(const FString& Where, int32 Group, bool bOwned);
	/** Members are reminded of what waits for them, once each time the game runs. */
	bool ShowSubscriptionRewardIfDue();

	/** After an offer, the store doesn't show a popup of its own. */
	bool bSkipNextPopup = false;

private:
	FStoreSettings Settings;
	FInstantStandUpConfig InstantStandUp;
	TMap<int32, FStoreSubscriptionConfig> SubscriptionConfigs;
	TArray<FStorePriceBuffer> Prices;
	/** By product. */
	TMap<FString, FString> Sources;
	bool bQueryRunning = false;
	/** At least once, whatever it said. */
	bool bAnswered = false;
	bool bPurchaseRunning = false;
	/** What was paid is counted, so the prices go first. */
	bool bFinishAfterQuery = false;
	/** The player has got what he paid for, but something could still take it away. */
	TArray<FString> UnfinishedTransactions;
	/** Where the player last saw the plans. */
	FString SubscriptionPlace;
	bool bRewardReminded = false;
	/** When a renewal was last asked for. */
	int64 LastQuestion = 0;
	/** When the platform's store last knew of any. */
	int64 LastAnswer = 0;

	static FString GetFullId(const FString& ProductId);
	const FStorePriceBuffer* FindPrice(const FString& ProductId) const;
	/** Whichever form of the plan is on sale: a discount or a free trial goes before the usual price. */
	const FStorePriceBuffer* FindPlan(int32 Type) const;
	TArray<FString> GetProductIds() const;
	void OnProductsReceived(EStoreResult Result, const TArray<FStoreProduct>& Found);
	void OnBought(const FString& ProductId, EStoreResult Result, const FString& TransactionId);
	/** Listeners and the player hear how it ended. */
	void EndPurchase(EStoreResult Result, const FStorePurchase& Purchase);
	/** Nobody pays twice: the player gets what he paid for another time, perhaps on another device. */
	void GiveWhatIsOwned(const FStorePurchase& Purchase);
	void AskForOpenTransactions();
	/** Answers what the player has got. */
	TArray<FStorePurchase> OnOpenTransactions(const TArray<FStoreTransaction>& Transactions);
	/** Whether anybody knows what is in it: it may not be sold any more, or not yet to this player's group. */
	bool IsKnown(const FString& ProductId) const;
	bool CanBeRestored(const FString& ProductId) const;
	/** Once for each transaction, whatever happens meanwhile. False for one that was delivered before. */
	bool Deliver(const FStorePurchase& Purchase, const FString& TransactionId);
	/** Whatever the player gives up, he keeps what he has paid for. */
	void RescuePurchases(UPG2PlayerProfile& GivenUp);
	/** Once nothing can take the things away again. */
	void FinishDelivered();
	void OnRestored(EStoreResult Result, const TArray<FString>& ProductIds, TArray<FStorePurchase> Purchases);
	FStorePurchase MakePurchase(const FString& ProductId) const;
	void GiveProduct(const FStorePurchase& Purchase, bool bRestored);
	void GivePack(const FStoreItemData& Pack);

	void RecordSubscription(const FStorePurchase& Purchase, int32 Type);
	FPurchaseRecord& GetSubscriptionRecord(const FString& ProductId) const;
	/** Asks the platform's store how long they last. */
	void UpdateSubscriptions(const TFunction<void()>& OnDone);
	void OnSubscriptionKnown(const FStoreSubscription& Subscription);
	/** Plans may follow each other, also on another device. */
	void NotePlan(int32 Type) const;
	/** What a member has as long as he is one, without what can be spent. */
	void Enrol(const FStorePurchase& Purchase, int32 Type);
	/** Once for each purchase, like everything that was paid for. */
	void WelcomeMember(const FStorePurchase& Purchase, int32 Type);
	bool GiveSubscriptionBonus(int32 Period);
	const FStoreItemData* FindPack(const FString& ProductId) const;
	UPG2PlayerProfile* GetProfile() const;
};
