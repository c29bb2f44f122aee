#pragma once

#include "Core/Color.h"
#include "Fighter/PG2FighterTypes.h"
#include "Profile/PG2CurrencyTypes.h"
#include "PG2Customizable.generated.h"

class FPG2ConfigRow;
struct FBoost;
struct FCustomizableSet;

/** Whether an item is pushed in the shop. */
UENUM(BlueprintType)
enum class EPromotionType : uint8
{
	EPT_None,
	EPT_Low,
	EPT_High,
	EPT_Max
};

/**
 * Something that a fighter can wear: clothes, hair, a tattoo, a whole body. Lists go by upgrade, the first entry being
 * the item as it is bought.
 */
USTRUCT(BlueprintType)
struct FCustomizable
{
	GENERATED_BODY()

	/** The row of the configuration. */
	UPROPERTY()
	FString ResourceUID;
	UPROPERTY()
	FString Name;
	/** What saves, shop and rewards call it. */
	UPROPERTY()
	FString ItemUID;
	UPROPERTY()
	FString BoostUID;
	UPROPERTY()
	FString Asset;
	UPROPERTY()
	FString Description;
	TArray<FString> SubAssets;
	TArray<FString> CustomBodyMorphs;
	TArray<FString> SetUID;

	TArray<int16> Price;
	TArray<ECurrencyType> Currency;
	EPromotionType Promotion = EPromotionType::EPT_None;
	TArray<int16> StrBonus;
	TArray<int16> SpdBonus;
	TArray<int16> StmBonus;
	TArray<int16> HpBonus;
	FColor PrimaryColor;
	FColor SecondaryColor;

	// Linked once the whole catalogue is read; either may be null.
	FCustomizableSet* OwningSet = nullptr;
	const FBoost* ResolvedBoost = nullptr;

	FString Background;
	TArray<int16> BackgroundParams;
	FString Particles;
	FString ParticlesSecond;
	UPROPERTY()
	bool FighterCreator = false;
	ECustomizableAppearanceType Category = ECustomizableAppearanceType::ECAT_Max;
	UPROPERTY()
	bool ShowNotification = false;
	UPROPERTY()
	bool TavonItem = false;
	UPROPERTY()
	bool LuskoItem = false;
	/** What the player has to do or to be, such as "VIP". */
	UPROPERTY()
	FString UnlockCondition;
	FVector IconLocationOffset;
	UPROPERTY()
	int32 ExperienceOnPurchase = 0;
	UPROPERTY()
	bool HiddenIfNotBought = false;
	UPROPERTY()
	bool OnlyAvailableInLottery = false;
	UPROPERTY()
	FString OnlyAvailableWithSubscriptionType;
	UPROPERTY()
	bool Unsellable = false;
	/** Made for the second generation of bodies. */
	bool V2 = false;
	UPROPERTY()
	uint8 VisStyle = 0;

	FCustomizable() = default;
	/** From one row of the configuration. */
	explicit FCustomizable(const FPG2ConfigRow& Row);

	/** Files the item in its place. */
	void SetCategory(ECustomizableAppearanceType NewCategory);
	/** "/Game/Items/Hat" becomes "/Game/Items/Hat.Hat". */
	void FixAssetPath();

	int32 GetLevelCount() const { return Price.Num(); }
	/** They get it as a present, and nobody can buy it. */
	bool IsForVips() const { return UnlockCondition == TEXT("VIP"); }
	struct FPrice
	{
		int32 Amount = 0;
		ECurrencyType Currency = ECurrencyType::ECT_None;
	};
	/** Nothing for a level that has no price or no currency. */
	FPrice GetPriceAtLevel(int32 Level) const;
	/** 0 for another statistic than the trained ones, and for a level that doesn't exist. */
	int32 GetStatBonusAtLevel(EFighterStat Stat, int32 Level) const;
	/** All four together. */
	int32 GetTotalStatAtLevel(int32 Level) const;
	/** The one to show with the item; EFS_Max when it raises none. */
	EFighterStat GetMainStat() const;

private:
	void ReadPrices(const FPG2ConfigRow& Row);
	void ReadBonuses(const FPG2ConfigRow& Row);
};

/** Empty for another statistic than the trained ones. */
FString GetStatIconName(EFighterStat Stat);
/** White for another statistic than the trained ones. */
FColor GetStatColor(EFighterStat Stat);

/** Three items that are worth more when they are worn together. */
USTRUCT(BlueprintType)
struct FCustomizableSet
{
	GENERATED_BODY()

	static constexpr int32 ItemCount = 3;

	UPROPERTY()
	FString ResourceUID;
	UPROPERTY()
	FString ItemSetUID;
	UPROPERTY()
	FString Name;
	UPROPERTY()
	FString Item1UID;
	UPROPERTY()
	FString Item2UID;
	UPROPERTY()
	FString Item3UID;
	UPROPERTY()
	int16 BonusValue = 0;
	EFighterStat BonusType = EFighterStat::EFS_Max;
	UPROPERTY()
	int16 SetPrice = 0;

	/** Linked once the whole catalogue is read, and only when all three were found. */
	const FCustomizable* Items[ItemCount] = {};

	FCustomizableSet() = default;
	/** From one row of the configuration. */
	explicit FCustomizableSet(const FPG2ConfigRow& Row);

	bool HasItem(const FString& NameOrUID) const;
};
