#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/PG2StoreSettings.h"
#include "Shared/FightTypeTitle.h"
#include "Shared/PG2AchievementCondition.h"
#include "Shared/PG2ConfigRecords.h"
#include "Support/Test.h"

namespace
{
FPG2ConfigRow MakeRow(const TCHAR* Json)
{
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	Settings->GetStore().SetSectionFromText(TEXT("Row"), Json);
	return Settings->GetRow(TEXT("Row"));
}
}

TEST(ConfigRecords, TakeWhatTheRowHolds)
{
	const FFriendsControllerData Friends(MakeRow(TEXT("{\"RewardValues\":\"1,2\",\"DelayToNextRewardPack\":-5,"
													  "\"DelayUnlockReward\":\"abc\",\"IDRewardPants\":\"\"}")));
	EXPECT_TEXT(Friends.RewardValuesStr, TEXT("1,2"));
	EXPECT_EQ(Friends.DelayToNextRewardPack, -5);
	EXPECT_EQ(Friends.DelayUnlockReward, 0);
	EXPECT_TEXT(Friends.IDRewardPants, TEXT("premium_set_pants_9"));
	const FFriendsControllerData Generous(
		MakeRow(TEXT("{\"DelayToNextRewardPack\":\"4294967297\",\"NumberOfRewardsToGive\":\"300\"}")));
	EXPECT_EQ(Generous.DelayToNextRewardPack, 1);
	EXPECT_EQ(Generous.NumberOfRewardsToGive, 44);

	const FFighterCreatorConfig Creator(MakeRow(TEXT("{\"IsFBLoginEnabled\":\"TRUE\",\"NamePopupAtStart\":\"1\"}")));
	EXPECT_TRUE(Creator.IsFBLoginEnabled);
	EXPECT_FALSE(Creator.NamePopupAtStart);

	const FCustomizationApperance Appearance(
		MakeRow(TEXT("{\"SellItemsWithSkins\":\"TRUE\",\"ClothesItemUID\":\"a\"}")));
	EXPECT_FALSE(Appearance.SellItemsWithSkins);
	EXPECT_TEXT(Appearance.ClothesItemUID, TEXT("a"));
	EXPECT_TEXT(Appearance.TattoosItemUID, TEXT(""));
}

TEST(ConfigRecords, StoreSettingsTurnTextsIntoNumbers)
{
	const FStoreSettings Settings(MakeRow(TEXT("{\"packrepickenabled\":1,\"HairColorChangePrice\":\"250abc\","
											   "\"PacksDisplayOrder\":\"10\"}")));
	EXPECT_FALSE(Settings.PackRepickEnabled);
	EXPECT_EQ(FStoreSettings(MakeRow(TEXT("{\"HairColorChangePrice\":\"x\"}"))).HairColorChangePrice, 0);
	EXPECT_EQ(Settings.HairColorChangePrice, 250);
	EXPECT_TEXT(Settings.PacksDisplayOrder, TEXT("10"));
	EXPECT_TEXT(Settings.SoftCurrencyDisplayOrder, TEXT("012345"));
}

TEST(ConfigRecords, OptionsUnderstandOnlyPlainAnswers)
{
	const FOptionsControllerData Options(MakeRow(
		TEXT("{\"SupportURL\":\"https://help\",\"ShowResetProfileButton\":\"TRUE\",\"ChristmasTheme\":\"1\"}")));
	EXPECT_TEXT(Options.SupportURL, TEXT("https://help"));
	EXPECT_TEXT(Options.TermsOfServiceURL, FOptionsControllerData().TermsOfServiceURL);
	EXPECT_TRUE(Options.ShowResetProfileButton);
	EXPECT_FALSE(Options.ChristmasTheme);

	const TPair<const TCHAR*, int32> Cases[] = {
		{TEXT("TRUE"), 1}, {TEXT("False"), 0}, {TEXT("0"), 0}, {TEXT("2"), 2}, {TEXT("3"), 1}};
	for (const auto& [Value, Expected] : Cases)
	{
		FPG2ConfigRow Row;
		Row.Values.Add(TEXT("NoTavroPopupActive"), Value);
		EXPECT_EQ(FOptionsControllerData(Row).NoTavroPopupActive, Expected) << FString(Value).ToUtf8();
	}
}

TEST(ConfigRecords, StoreOffersSplitTheirValue)
{
	const FStoreOfferInfo Offer(TEXT("Key"), TEXT("pack_a, True ,x,y"));
	EXPECT_TEXT(Offer.OfferName, TEXT("pack_a"));
	EXPECT_TRUE(Offer.ContentsByStore);
	EXPECT_EQ(Offer.Contents, (TArray<FString>{TEXT("x"), TEXT("y")}));
	EXPECT_TEXT(FStoreOfferInfo(TEXT("Key"), TEXT("")).OfferName, TEXT(""));
}

TEST(ConfigRecords, ReadAchievementConditions)
{
	const struct
	{
		const TCHAR* Text;
		EPG2ConditionOperator Operator;
		const TCHAR* Left;
	} Cases[] = {
		{TEXT("Won,<>,10"), EPG2ConditionOperator::NotEqual, TEXT("Won")},
		{TEXT("Won,<,10"), EPG2ConditionOperator::Less, TEXT("Won")},
		{TEXT("Won, >,10"), EPG2ConditionOperator::None, TEXT("Won")},
		{TEXT("Won,,10"), EPG2ConditionOperator::None, TEXT("Won")},
		{TEXT("Won,>"), EPG2ConditionOperator::None, TEXT("")},
	};
	for (const auto& Case : Cases)
	{
		const FPG2AchievementCondition Condition(Case.Text);
		EXPECT_EQ(Condition.Operator, Case.Operator) << FString(Case.Text).ToUtf8();
		EXPECT_TEXT(Condition.Left, Case.Left);
	}
}

TEST(ConfigRecords, TitleFightTypes)
{
	EXPECT_TEXT(FightTypeTitle(TEXT("BossFight")).ToString(), TEXT("BOSS FIGHT"));
	EXPECT_TEXT(FightTypeTitle(TEXT("premium")).ToString(), TEXT("PREMIUM FIGHT"));
	EXPECT_TRUE(FightTypeTitle(TEXT("bosses")).IsEmpty());
}
