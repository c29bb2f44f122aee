#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "Online/PlatformStore.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Profile/PG2EconomyEvent.h"
#include "Store/PG2StoreItemData.h"
#include "TWSaveRecord.h"
#include "PG2ControllerShopMicropayments.generated.h"

UENUM()
enum EShopMicropaymentsBuyType : uint8
{
	SMBT_Coins,
	SMBT_Diamonds,
	SMBT_RTGTokens,
	SMBT_Max
};

/**
 * The packs of coins, diamonds and tokens: which there are, in which order, and what they cost. Some are paid for by
 * watching a video, only so many within a day.
 */
UCLASS()
class UPG2ControllerShopMicropayments : public UObject, public IPG2Controller, public FTWSaveRecord
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings&) override;
	virtual void OnProfileReplaced() override;
	virtual void Tick(float DeltaTime) override;

	/** In the order in which they are shown. */
	TArray<FStoreItemData> GetPacks(int32 Type);
	/** That brings more; not one for a video. */
	TOptional<FStoreItemData> FindSmallestPack(int32 Type, int32 Amount);
	/** Once for each time that a screen with packs opens. The store tells when it knows them. */
	void RequestPrices(int32 Type);
	/** For money, for diamonds or for a video. True when it is bought, or has begun; otherwise the player knows why. */
	bool Buy(const FStoreItemData& Pack);
	/** Asks the platform's store for the pack first, if need be. */
	void BuyOnceKnown(const FStoreItemData& Pack);
	EShopMicropaymentsBuyType GetPackType(const FStoreItemData& Pack) const;
	ECurrencyType GetPackCurrency(const FStoreItemData& Pack) const;
	/** The picture of a lot of it. Empty for no such type. */
	static const TCHAR* GetTreasure(int32 Type);
	FString GetPrice(const FStoreItemData& Pack) const;
	/** Before the reduction; empty without one. */
	FString GetOldPrice(const FStoreItemData& Pack) const;
	/** Makes a number of a price as people write it. */
	static FString NormalizePrice(const FString& Price);
	/** Ends like the prices in shops. */
	static FString GetRoundedOldPrice(int32 Percentage, float Price);

	// --- Videos, by `EShopMicropaymentsBuyType`

	bool CanWatchAd(int32 Slot);
	/** Until the next one: 0 when there is one now, -1 when that isn't known. */
	int64 GetSecondsUntilAvailable(int32 Slot);
	int32 GetRemainingAds(int32 Slot) const;
	/** What one brings. */
	int32 GetAdPackAmount(int32 Slot);
	bool WatchAd(int32 Slot);
	/** A video has ended, well or not. */
	FSimpleMulticastDelegate OnAdResult;

	virtual void SerializeRecord(FArchive& Archive) override;

private:
	static constexpr int32 SavedSlots = 2;

	struct FPackList
	{
		TArray<FStoreItemData> Packs;
		TArray<FString> Order;
	};
	struct FAdSlot
	{
		int32 Watched = 0;
		int32 Max = 0;
		/** Seconds since 1970. */
		int64 WindowEnd = 0;
	};

	FPackList Lists[SMBT_Max];
	FAdSlot AdSlots[SMBT_Max];
	int32 AdCooldownSeconds = 86400;
	bool bConfigLoaded = false;
	bool bFollowsStore = false;
	/** Until the platform's store has answered. */
	TOptional<FStoreItemData> AwaitedPack;

	void OnRewardedVideoFinished(int32 Slot, bool bSuccess);
	void ReadLists();
	void FollowStore(class UPG2ControllerStore& Store);
	void CalculateReductions();
	void ReadPacks(int32 Type);
	void OnStorePricesReceived();
	void OnRestoreFinished(EStoreResult Result, const TArray<struct FStorePurchase>& Purchases);
	void ReportPurchase(const FStoreItemData& Pack) const;
	int64 GetNow() const;
	void ResetAdWindowIfExpired(int32 Slot);
	void SaveToProfile();
	void LoadFromProfile();
};
