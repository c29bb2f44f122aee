#include "MenuHUD/MenuFixture.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/Test.h"

namespace
{
class ABTests : public testing::Test
{
protected:
	UPG2GameInstance* Game = NewObject<UPG2GameInstance>();
	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>();
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();

	virtual void SetUp() override
	{
		Game->SetPlayerProfile(Profile);
		Settings->IPG2Controller::Init(Game);
		Set(TEXT("Shop"), TEXT("{\"Price\":1,\"Name\":\"shop\"}"));
		Set(TEXT("Offers"), TEXT("{\"Price\":1}"));
		Set(TEXT("AB_X_T2_Shop"), TEXT("{\"Price\":2}"));
		Set(TEXT("AB_X_V2_Offers"), TEXT("{\"Price\":3}"));
	}

	void Set(const TCHAR* Section, const FString& Text) { Settings->GetStore().SetSectionFromText(Section, Text); }
	int32 GetPrice(const TCHAR* Section) const { return Settings->GetInt(TEXT("Price"), Section); }
};
}

TEST_F(ABTests, WriteTheirSettingsOverTheOthers)
{
	Set(TEXT("ABTests"),
		TEXT("{\"Test4_Id\":\"X\",\"Test4_Status\":\"Enabled\",\"Test4_Audience\":1,\"Test4_TreatmentsAudience\":\"0,"
			 "5\","
			 "\"Test4_T2\":\"Shop, Offers/V2\"}"));
	Settings->ApplyABTests();
	EXPECT_TEXT(Profile->GetABTestId(), TEXT("X"));
	EXPECT_EQ(Profile->GetABTestTreatment(), 2);
	EXPECT_EQ(GetPrice(TEXT("Shop")), 2);
	EXPECT_EQ(GetPrice(TEXT("Offers")), 3);
	EXPECT_TEXT(Settings->GetString(TEXT("Name"), TEXT("Shop")), TEXT("shop"));
}

TEST_F(ABTests, TakeOnlyThoseTheyAreMeantFor)
{
	const struct
	{
		const TCHAR* Keys;
		const TCHAR* Before;
		int32 ServerValue;
		const TCHAR* Expected;
	} Cases[] = {
		{TEXT("\"Test1_Status\":\"off\""), TEXT(""), 0, TEXT("")},
		{TEXT("\"Test1_Status\":\"frozen\""), TEXT(""), 0, TEXT("")},
		{TEXT("\"Test1_Status\":\"frozen\""), TEXT("x"), 0, TEXT("x")},
		{TEXT("\"Test1_Status\":\"on\""), TEXT("Old"), 0, TEXT("X")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetNewUsers\":true"), TEXT(""), 0, TEXT("X")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetNewUsers\":true"), TEXT(""), 1, TEXT("")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetVersions_Android\":\"1.0\""), TEXT(""), 0, TEXT("")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetVersions\":\"0.9, 01.0.0.0\""), TEXT(""), 0, TEXT("X")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetVersions\":\"0.9\""), TEXT(""), 0, TEXT("")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetCountries\":\"XX,YY\""), TEXT(""), 0, TEXT("")},
		{TEXT("\"Test1_Status\":\"on\",\"Test1_TargetDeviceIds\":\"12,13\""), TEXT(""), 0, TEXT("")},
	};
	for (const auto& Case : Cases)
	{
		Profile->SetABTest(Case.Before, 1);
		Profile->SetServerValue(EPlayerStep::MapLesson, Case.ServerValue);
		Set(TEXT("ABTests"),
			FString::Printf(TEXT("{\"Test1_Id\":\"X\",\"Test1_TreatmentsAudience\":\"1\",%s}"), Case.Keys));
		Settings->ApplyABTests();
		EXPECT_TEXT(Profile->GetABTestId(), Case.Expected) << FString(Case.Keys).ToUtf8();
	}
}

TEST_F(ABTests, DevelopersChooseForTheirDevice)
{
	Set(TEXT("ABTests"),
		TEXT("{\"Test1_Id\":\"Y\",\"Test1_Status\":\"on\",\"Test1_TreatmentsAudience\":\"1\",\"Test2_Id\":\"X\","
			 "\"Test2_Status\":\"on\",\"Test2_ReplaceConfigs\":true,\"Test2_TreatmentsAudience\":\"1,0\",\"Test2_T2\":"
			 "\"Shop\","
			 "\"Device7\":\"1234,X,2\"}"));
	Settings->ApplyABTests(1234);
	EXPECT_TEXT(Profile->GetABTestId(), TEXT("X"));
	EXPECT_EQ(GetPrice(TEXT("Shop")), 2);
	EXPECT_TEXT(Settings->GetString(TEXT("Name"), TEXT("Shop")), TEXT(""));
}

TEST(ABTestsOfTwoPlayers, DontMix)
{
	FMenuFixture Game;
	Game.Tick(0.5f, 0.1f);
	Game.GameInstance->InitControllers();
	UPG2ControllerOnlineSettings& Settings = *Game.GameInstance->GetControllerOnlineSettings();
	const auto GetPack = [&Settings] { return Settings.GetString(TEXT("offer_butcher"), TEXT("StoreOffersConfig")); };
	const FString Usual = GetPack(), Other = TEXT("ButcherOffer, false, Coins 5");
	Settings.GetStore().SetSectionFromText(
		TEXT("ABTests"), TEXT(R"({"Test1_Id": "X", "Test1_Status": "frozen", "Test1_TreatmentsAudience": "1",
			"Test1_T1": "StoreOffersConfig"})"));
	Settings.GetStore().SetSectionFromText(
		TEXT("AB_X_T1_StoreOffersConfig"), TEXT(R"({"offer_butcher": "ButcherOffer, false, Coins 5"})"));
	for (const bool bTakesPart : {true, false})
	{
		FString Seen;
		const FDelegateHandle Screen = Game.GameInstance->OnPlayerProfileReplaced.AddLambda([&] { Seen += GetPack(); });
		Game.GameInstance->GetPlayerProfile()->SetABTest(bTakesPart ? TEXT("X") : TEXT(""), bTakesPart);
		Game.GameInstance->TellProfileReplaced();
		Game.GameInstance->OnPlayerProfileReplaced.Remove(Screen);
		EXPECT_EQ(Seen, bTakesPart ? Other : Usual) << "what a screen shows from now on";
	}
}
