#pragma once

#include "Profile/PG2CurrencyTypes.h"
#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2StoreItemData.generated.h"

UENUM()
enum EStorePromoType : uint8
{
	StorePromoType_None,
	StorePromoType_Regular,
	StorePromoType_Big
};

/** Items of which a pack may hold some. */
USTRUCT()
struct FRandomPackItems
{
	GENERATED_BODY()

	TArray<FString> ItemUIDs;
};

/** A pack of coins, diamonds, tokens or items, as the store sells it. "nil" stands for no product. */
USTRUCT()
struct FStoreItemData
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() FString StoreItemId = TEXT("nil");
	/** What the platform's store calls it, at its regular price and in promotions. */
	UPROPERTY() FString RegularId = TEXT("nil");
	UPROPERTY() FString PromoId = TEXT("nil");
	UPROPERTY() FString PromoLargeId = TEXT("nil");
	UPROPERTY() int32 Amount = 0;
	UPROPERTY() int32 ItemsNumber = 0;
	UPROPERTY() bool IsConsumable = true;
	UPROPERTY() int32 InGamePriceSoft = 0;
	UPROPERTY() int32 InGamePriceHard = 0;
	UPROPERTY() int32 VipPoints = 0;
	UPROPERTY() bool IsBought = false;
	UPROPERTY() bool IsBestValue = false;
	UPROPERTY() bool IsMostPopular = false;
	/** Seconds. */
	UPROPERTY() float PromoTimeLeft = 0.0f;
	UPROPERTY() float PriceReductionTimeLeft = 0.0f;
	UPROPERTY() int32 PromoQuantity = 0;
	UPROPERTY() FString PromoEndTime = TEXT("nil");
	UPROPERTY() FString PriceReductionEndTime = TEXT("nil");
	/** Paid for by watching a video. */
	UPROPERTY() bool IsAds = false;
	UPROPERTY() int32 PriceReductionPercentage = 0;
	// clang-format on
	EStorePromoType PromoType = StorePromoType_None;
	/** Says which of the products is sold. */
	EStorePromoType PriceReductionType = StorePromoType_None;
	/** By chapter of the career. */
	TArray<FRandomPackItems> ItemsIds;
	/** More for the same price: in regular promotions and in big ones. */
	TArray<int32> PromoAmountPercentage{20, 45};
	/** A video that can't be watched now. */
	bool bUnavailable = false;

	FStoreItemData() = default;
	/** From one row of the configuration. */
	explicit FStoreItemData(const FPG2ConfigRow& Row);
	/** "201" puts the third before the first and the second. Those without a digit come last. */
	static TArray<FStoreItemData> Arrange(const TArray<FStoreItemData>& Packs, const FString& Order);

	/** The one that is sold now. */
	const FString& GetProductId() const;
	TArray<FString> GetAllProductIds() const;
	/** With what a promotion adds. */
	int32 GetFullAmount() const;
	/** At once, without the platform's store. */
	bool IsSoldForGameMoney() const { return GetGamePrice() > 0; }
	int32 GetGamePrice() const { return InGamePriceHard > 0 ? InGamePriceHard : InGamePriceSoft; }
	ECurrencyType GetGameCurrency() const
	{
		return InGamePriceHard > 0 ? ECurrencyType::ECT_Gems : ECurrencyType::ECT_Coins;
	}
	/** As it stands on a button: "200 <diamondssmall>". */
	FString GetGamePriceText() const;
};
