#include "Shared/PG2ConfigRecords.h"

#include "Shared/PG2Utils.h"

FFighterCreatorConfig::FFighterCreatorConfig(const FPG2ConfigRow& Row)
{
	Row.Read(TEXT("SectionTypes"), SectionTypes);
	Row.Read(TEXT("SectionNames"), SectionNames);
	Row.Read(TEXT("NamePopupAtStart"), NamePopupAtStart);
	Row.Read(TEXT("FacebookLoginAtStart"), FacebookLoginAtStart);
	Row.Read(TEXT("IsFBLoginEnabled"), IsFBLoginEnabled);
}

FFriendsControllerData::FFriendsControllerData(const FPG2ConfigRow& Row)
{
	Row.Read(TEXT("RewardTypes"), RewardTypesStr);
	Row.Read(TEXT("RewardValues"), RewardValuesStr);
	Row.Read(TEXT("NumberOfFightsToGetPants"), NumberOfFightsToGetPants);
	Row.Read(TEXT("NumberOfFightsToGetGloves"), NumberOfFightsToGetGloves);
	Row.Read(TEXT("NumberOfFightsToGetBoots"), NumberOfFightsToGetBoots);
	Row.Read(TEXT("IDRewardPants"), IDRewardPants);
	Row.Read(TEXT("IDRewardGloves"), IDRewardGloves);
	Row.Read(TEXT("IDRewardBoots"), IDRewardBoots);
	Row.Read(TEXT("DelayToNextRewardPack"), DelayToNextRewardPack);
	Row.Read(TEXT("NumberOfRewardsToGive"), NumberOfRewardsToGive);
	Row.Read(TEXT("GiftCardColor"), GiftCardColor);
	Row.Read(TEXT("DelayUnlockReward"), DelayUnlockReward);
}

FCustomizationApperance::FCustomizationApperance(const FPG2ConfigRow& Row)
	: ClothesItemUID(Row.Get(TEXT("ClothesItemUID"))), SpecialItemsItemUID(Row.Get(TEXT("SpecialItemsItemUID"))),
	  HairnessItemUID(Row.Get(TEXT("HairnessItemUID"))), TattoosItemUID(Row.Get(TEXT("TattoosItemUID"))),
	  SellItemsWithSkins(Row.Get(TEXT("SellItemsWithSkins")).Equals(TEXT("true"))),
	  SkinsButtonCycle(Row.Get(TEXT("SkinsButtonCycle")))
{
}

FOptionsControllerData::FOptionsControllerData(const FPG2ConfigRow& Row)
{
	Row.Read(TEXT("TermsOfServiceURL"), TermsOfServiceURL);
	Row.Read(TEXT("SupportURL"), SupportURL);
	Row.Read(TEXT("ShowResetProfileButton"), ShowResetProfileButton);
	Row.Read(TEXT("AppleIDLogin"), AppleIDLogin);

	const FString Popup = Row.Get(TEXT("NoTavroPopupActive"));
	if (Popup == TEXT("0") || Popup == TEXT("false"))
		NoTavroPopupActive = 0;
	else if (Popup == TEXT("2"))
		NoTavroPopupActive = 2;
}

FStoreOfferInfo::FStoreOfferInfo(const FString& InKey, const FString& Value) : Key(InKey)
{
	const TArray<FString> Parts = PG2Utils::SplitString(Value, TEXT(","), true, true);
	if (Parts.Num() > 0)
		FirstValue = Parts[0];
	if (Parts.Num() > 1)
		Flag = Parts[1].Contains(TEXT("true"));
	for (int32 Index = 2; Index < Parts.Num(); ++Index)
		OtherValues.Add(Parts[Index]);
}
