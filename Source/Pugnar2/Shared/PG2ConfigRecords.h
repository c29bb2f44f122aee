#pragma once

#include "RemoteConfig/PG2ConfigRow.h"

// Settings that controllers keep of their configuration section. Whatever a row doesn't say stays at its default.

/** Of "FighterCreatorConfig". */
struct FFighterCreatorConfig
{
	/** One entry for each of the creator's sections, separated by ";". An entry may name several panels. */
	FString SectionTypes = TEXT("Race,Specialization;Customization;face;Personals");
	FString SectionNames = TEXT("BodyTest;Customization;Face;Personals");
	bool NamePopupAtStart = false;
	bool FacebookLoginAtStart = false;
	bool IsFBLoginEnabled = false;

	FFighterCreatorConfig() = default;
	explicit FFighterCreatorConfig(const FPG2ConfigRow& Row);
};

/** Of "FriendsSettings": what a player gets for having friends. */
struct FFriendsControllerData
{
	FString RewardTypesStr = TEXT("SoftCurrency,HardCurrency,HardCurrency");
	FString RewardValuesStr = TEXT("500,100,150");
	FString NumberOfFightsToGetPants = TEXT("10");
	FString NumberOfFightsToGetGloves = TEXT("20");
	FString NumberOfFightsToGetBoots = TEXT("30");
	FString IDRewardPants = TEXT("premium_set_pants_9");
	FString IDRewardGloves = TEXT("premium_set_gloves_9");
	FString IDRewardBoots = TEXT("premium_set_shoes_9");
	/** In seconds. */
	int64 DelayToNextRewardPack = 60;
	int8 NumberOfRewardsToGive = 5;
	FString GiftCardColor = TEXT("bronze");
	int64 DelayUnlockReward = 1800;

	FFriendsControllerData() = default;
	explicit FFriendsControllerData(const FPG2ConfigRow& Row);
};

/** Of "CustomizationApperance": the items whose pictures stand for a category. */
struct FCustomizationApperance
{
	FString ClothesItemUID = TEXT("UniqueItem02");
	FString SpecialItemsItemUID = TEXT("UniqueItem12");
	FString HairnessItemUID = TEXT("PlainItem50");
	FString TattoosItemUID = TEXT("PlainItem83");
	bool SellItemsWithSkins = false;
	FString SkinsButtonCycle;

	FCustomizationApperance() = default;
	/** Unlike the other records, a row that leaves an item out means none. */
	explicit FCustomizationApperance(const FPG2ConfigRow& Row);
};

/** Of "OptionsConfiguration". */
struct FOptionsControllerData
{
	FString TermsOfServiceURL = TEXT("https://support.example.com/policies");
	FString SupportURL = TEXT("https://support.example.com");
	bool ShowResetProfileButton = false;
	/** 0, 1 or 2. */
	int32 NoTavroPopupActive = 1;
	bool AppleIDLogin = false;

	FOptionsControllerData() = default;
	explicit FOptionsControllerData(const FPG2ConfigRow& Row);
};

/** One key of "StoreOffersConfig", whose value reads "first, true or false, others...". */
struct FStoreOfferInfo
{
	FString Key;
	FString FirstValue;
	bool Flag = false;
	TArray<FString> OtherValues;

	FStoreOfferInfo() = default;
	FStoreOfferInfo(const FString& InKey, const FString& Value);
};
