#pragma once

#include "Fighter/PG2FighterTypes.h"
#include "Profile/PG2CurrencyTypes.h"
#include "PG2Perk.generated.h"

class FPG2ConfigRow;

/** A talent that a fighter has for good. */
USTRUCT(BlueprintType)
struct FPerk
{
	GENERATED_BODY()

	EPerksType PerkType = EPerksType::EPT_None;
	UPROPERTY()
	FString PerkUID;
	UPROPERTY()
	FString Name;
	UPROPERTY()
	FString Description;
	UPROPERTY()
	FString IconID;
	/** Goes into the description, level by level. */
	UPROPERTY()
	FString ForEachLvlDescValues;
	/** Every fighter has it from the start. */
	bool Unlocked = false;
	UPROPERTY()
	int32 PrizeValue = 0;
	ECurrencyType PrizeCurrency = ECurrencyType::ECT_None;
	TArray<int32> UpgradeCosts;
	TArray<ECurrencyType> UpgradeCurrency;

	FPerk() = default;
	/** From one row of the configuration. */
	explicit FPerk(const FPG2ConfigRow& Row);

	/** Among the upgrades' currencies, which only know the short form. */
	static bool IsCoins(const FString& Currency) { return Currency == TEXT("c"); }
};
