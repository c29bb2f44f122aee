#pragma once

#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2StoreSettings.generated.h"

/** Which offers the store shows, in which order, and what changing one's mind costs. */
USTRUCT()
struct FStoreSettings
{
	GENERATED_BODY()

	UPROPERTY()
	int32 DisplayedSoftOffer = 0;
	UPROPERTY()
	int32 DisplayedHardOffer = 0;
	UPROPERTY()
	int32 DisplayedPacksOffer = 0;
	UPROPERTY()
	FString SoftCurrencyDisplayOrder = TEXT("012345");
	UPROPERTY()
	FString PacksDisplayOrder = TEXT("012345");
	UPROPERTY()
	FString HardCurrencyDisplayOrder = TEXT("012345");
	UPROPERTY()
	bool ShowVipOffer = false;
	UPROPERTY()
	bool PackRepickEnabled = true;
	UPROPERTY()
	int32 ColorChangePricePlain = 0;
	UPROPERTY()
	int32 ColorChangePricePremium = 0;
	UPROPERTY()
	int32 ColorChangePriceRare = 0;
	UPROPERTY()
	int32 ColorChangePriceUnique = 0;
	UPROPERTY()
	int32 HairColorChangePrice = 1000;

	FStoreSettings() = default;
	explicit FStoreSettings(const FPG2ConfigRow& Row) { Row.ReadRecord(*this); }
};
