#pragma once

#include "RemoteConfig/PG2ConfigRow.h"
#include "PG2ConfigRecords.generated.h"

// Settings that controllers keep of their configuration section. Whatever a row doesn't say stays at its default.

/** Of "FighterCreatorConfig". */
USTRUCT()
struct FFighterCreatorConfig
{
	GENERATED_BODY()

	/** One entry for each of the creator's sections, separated by ";". An entry may name several panels. */
	UPROPERTY()
	FString SectionTypes = TEXT("Race,Specialization;Customization;face;Personals");
	UPROPERTY()
	FString SectionNames = TEXT("BodyTest;Customization;Face;Personals");
	UPROPERTY()
	bool NamePopupAtStart = false;
	UPROPERTY()
	bool FacebookLoginAtStart = false;
	UPROPERTY()
	bool IsFBLoginEnabled = false;

	FFighterCreatorConfig() = default;
	explicit FFighterCreatorConfig(const FPG2ConfigRow& Row) { Row.ReadRecord(*this); }
};

/** Of "FriendsSettings": what a player gets for having friends. */
USTRUCT()
struct FFriendsControllerData
{
	GENERATED_BODY()

	UPROPERTY()
	FString RewardTypesStr = TEXT("SoftCurrency,HardCurrency,HardCurrency");
	UPROPERTY()
	FString RewardValuesStr = TEXT("500,100,150");
	UPROPERTY()
	FString NumberOfFightsToGetPants = TEXT("10");
	UPROPERTY()
	FString NumberOfFightsToGetGloves = TEXT("20");
	UPROPERTY()
	FString NumberOfFightsToGetBoots = TEXT("30");
	UPROPERTY()
	FString IDRewardPants = TEXT("premium_set_pants_9");
	UPROPERTY()
	FString IDRewardGloves = TEXT("premium_set_gloves_9");
	UPROPERTY()
	FString IDRewardBoots = TEXT("premium_set_shoes_9");
	/** Delays are in seconds. */
	UPROPERTY()
	int64 DelayToNextRewardPack = 60;
	UPROPERTY()
	int8 NumberOfRewardsToGive = 5;
	UPROPERTY()
	FString GiftCardColor = TEXT("bronze");
	UPROPERTY()
	int64 DelayUnlockReward = 1800;

	FFriendsControllerData() = default;
	explicit FFriendsControllerData(const FPG2ConfigRow& Row);
};

/** Of "CustomizationApperance": the items whose pictures stand for a category. */
USTRUCT()
struct FCustomizationApperance
{
	GENERATED_BODY()

	UPROPERTY()
	FString ClothesItemUID = TEXT("UniqueItem02");
	UPROPERTY()
	FString SpecialItemsItemUID = TEXT("UniqueItem12");
	UPROPERTY()
	FString HairnessItemUID = TEXT("PlainItem50");
	UPROPERTY()
	FString TattoosItemUID = TEXT("PlainItem83");
	UPROPERTY()
	bool SellItemsWithSkins = false;
	UPROPERTY()
	FString SkinsButtonCycle;
	/** Of the customization screen, since the game began. */
	int32 SkinsButtonPresses = 0;

	FCustomizationApperance() = default;
	/** Unlike with the other records, an item that the row leaves out is none. */
	explicit FCustomizationApperance(const FPG2ConfigRow& Row);
};

/** Of "OptionsConfiguration". */
USTRUCT()
struct FOptionsControllerData
{
	GENERATED_BODY()

	UPROPERTY()
	FString TermsOfServiceURL = TEXT("https://pugnar2.example/terms");
	UPROPERTY()
	FString SupportURL = TEXT("https://pugnar2.example/support");
	UPROPERTY()
	bool ShowResetProfileButton = false;
	UPROPERTY()
	bool ChristmasTheme = false;
	/** 0, 1 or 2. */
	UPROPERTY()
	int32 NoTavroPopupActive = 1;
	UPROPERTY()
	bool AppleIDLogin = false;

	FOptionsControllerData() = default;
	explicit FOptionsControllerData(const FPG2ConfigRow& Row);
};

/** What is in one offer of the store: a key of "StoreOffersConfig" and its value, "Offer, false, Coins 500, XP 20". */
struct FStoreOfferInfo
{
	/** The product that is bought, by its short name. */
	FString Name;
	FString OfferName;
	/** The store itself knows what is in it. */
	bool ContentsByStore = false;
	/** Rewards. */
	TArray<FString> Contents;

	FStoreOfferInfo() = default;
	FStoreOfferInfo(const FString& Key, const FString& Value);
};
