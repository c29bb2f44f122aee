#include "Career/CareerMapFixture.h"
#include "Core/Clock.h"
#include "Core/Files/FileHelper.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerPurse.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

namespace
{
class ProfileInGame : public testing::Test
{
protected:
	FGameFixture Game;
	UPG2GameInstance* GameInstance = nullptr;
	UPG2PlayerProfile* Profile = nullptr;

	/** A fighter's level takes 100 points more each time, a statistic's level 10. */
	void Start(const TCHAR* XPConfig = TEXT("{}"))
	{
		GameInstance = Game.Start<UPG2GameInstance>();
		FPG2OnlineSettingsStore& Store = GameInstance->GetControllerOnlineSettings()->GetStore();
		Store.SetSectionFromText(
			TEXT("AllResources"), TEXT(R"({"ProfileRangeValuesCount": 1, "ProfileRangeValues_00": "Ranges"})"));
		Store.SetSectionFromText(TEXT("Ranges"), TEXT(R"({
			"LevelThresholds": "1,400", "LevelDifferences": "100,100", "StrenghtThresholds": "1,400",
			"StrenghtDifferences": "10,10", "StaminaThresholds": "1,400", "StaminaDifferences": "10,10",
			"SpeedThresholds": "1,400", "SpeedDifferences": "10,10", "HealthThresholds": "1,400", "HealthDifferences": "10,10"})"));
		Store.SetSectionFromText(TEXT("XPConfig"), XPConfig);
		Store.SetSectionFromText(
			TEXT("KELP_Configurations"), TEXT(R"({"CompareAccountCreationDateToKelpMessages": true})"));
		GameInstance->InitControllers();
		Profile = GameInstance->GetPlayerProfile();
	}
};
}

TEST_F(ProfileInGame, OfflineProgressIsSavedWhenTheGameEnds)
{
	Start();
	Profile->SetServerValue(EPlayerStep::MapLesson, 3);
	GameInstance->StartOfflineMode();
	EXPECT_EQ(Profile->GetServerValue(EPlayerStep::MapLesson), -1);
	Profile->AddCoins(70);
	EXPECT_TRUE(Profile->Save());
	Game.Stop();

	Start();
	EXPECT_EQ(Profile->GetCoins(), 70);
	EXPECT_EQ(Profile->GetServerValue(EPlayerStep::MapLesson), 3);
}

TEST_F(ProfileInGame, ThePurseSavesByItself)
{
	Start();
	Game.Tick(0.1f);
	GetPlayerPurse(*GameInstance).AddCurrency(70, ECurrencyType::ECT_Coins, true, TEXT("Gift"));
	GetPlayerPurse(*GameInstance).SpendCurrencyWithEvent(20, ECurrencyType::ECT_Coins, TEXT("gloves"));
	Game.Stop();

	Start();
	EXPECT_EQ(Profile->GetCoins(), 50);
}

TEST_F(ProfileInGame, NobodyIsTaughtTheSameAfterTheNextStart)
{
	Start();
	Game.Tick(0.1f);
	Profile->SetServerValue(EPlayerStep::ContractsLesson, 1);
	Game.Stop();

	Start();
	EXPECT_EQ(Profile->GetServerValue(EPlayerStep::ContractsLesson), 1);
}

TEST_F(ProfileInGame, WhatIsTypedIntoTheConsoleIsThereTheNextTime)
{
	Start();
	for (const TCHAR* Line : {TEXT("SetBoxerName Iron Will"), TEXT("DebugAddFreeRefill true 500"),
			 TEXT("DebugAddFreeRefill false 20"), TEXT("DebugSpendEnergy 1"), TEXT("DebugAddXP 250"),
			 TEXT("EquipSkin body_7"), TEXT("DebugSetFightsRecord 12 5")})
		EXPECT_TRUE(GEngine->Exec(Game.GetWorld(), Line)) << FString(Line).ToUtf8();
	Game.Stop();

	Start();
	const UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	EXPECT_TEXT(Fighter->GetName(), TEXT("Iron Will"));
	EXPECT_EQ(Profile->GetCoins(), 500);
	EXPECT_EQ(Profile->GetGems(), 20);
	EXPECT_EQ(Profile->GetCondition(), 2);
	EXPECT_GT(Fighter->GetLevel(), 1);
	EXPECT_TEXT(Fighter->Appearance.GetItem(ECustomizableAppearanceType::ECAT_Body), TEXT("body_7"));
	EXPECT_EQ(Profile->GetFightStatsData().GetInt(TEXT("W")), 12);

	GEngine->Exec(Game.GetWorld(), TEXT("ResetPlayerProfile"));
	EXPECT_EQ(Profile->GetCoins(), 0);
}

TEST_F(ProfileInGame, YoungAccountsAreSparedMessagesFromBeforeThem)
{
	Start();
	EXPECT_TRUE(Profile->IsAccountOlderThanMessages());
	Profile->SetCompareAccountDate(true);
	Profile->SetCreationTime(FClock::GetUtc().ToUnixTimestamp() - 7 * 86400);
	EXPECT_FALSE(Profile->IsAccountOlderThanMessages());
	Profile->SetCreationTime(FClock::GetUtc().ToUnixTimestamp() - 9 * 86400);
	EXPECT_TRUE(Profile->IsAccountOlderThanMessages());

	EXPECT_TRUE(Profile->IsAccountDateCheckActive(1));
	EXPECT_FALSE(Profile->IsAccountDateCheckActive(3));
	Profile->SetAccountDateDone(1, true);
	EXPECT_FALSE(Profile->IsAccountDateCheckActive(1));
}

TEST_F(ProfileInGame, LevelsOutliveAChangeOfTheCurves)
{
	Start();
	FFighterStats& Stats = Profile->GetCurrentFighter()->BasicInfo.Stats;
	Stats.SetExperience(1000);
	Stats.ExperienceLevel = 500;
	Stats.StatPoints[0] = 0;
	Stats.StatLevels[0] = 200;
	Stats.StatPoints[1] = 50;
	Stats.StatLevels[1] = 0;
	Profile->GetCurrentFighter()->SetModePoints(42);

	Profile->ApplyRangeValues();
	EXPECT_EQ(Stats.ExperienceLevel, 500) << "Nobody asked for it.";
	Profile->RequestRangeMigration();
	Profile->ApplyRangeValues();
	EXPECT_EQ(Stats.ExperienceLevel, 349);
	EXPECT_EQ(Stats.GetLevel(), 349);
	EXPECT_EQ(Stats.GetStat(EFighterStat::EFS_Strength), 160);
	EXPECT_EQ(Stats.StatPoints[1], 50);
	EXPECT_EQ(Stats.StatLevels[1], Stats.GetStat(EFighterStat::EFS_Stamina));
	EXPECT_EQ(Profile->GetCurrentFighter()->GetModePoints(), 42);
}

TEST_F(ProfileInGame, NothingChangesWithTheCurvesWhenTheConfigurationSaysSo)
{
	Start(TEXT(R"({"DISABLE_MIGRATION_CODE": true})"));
	FFighterStats& Stats = Profile->GetCurrentFighter()->BasicInfo.Stats;
	Stats.ExperienceLevel = 500;
	Profile->RequestRangeMigration();
	Profile->ApplyRangeValues();
	EXPECT_EQ(Stats.ExperienceLevel, 500);
}

TEST(ShippedLevels, BeginnersKeepTheirs)
{
	const FCareerMapFixture Game;
	UPG2PlayerProfile* Profile = Game.GameInstance->GetPlayerProfile();
	FFighterStats& Stats = Profile->GetCurrentFighter()->BasicInfo.Stats;
	Stats.SetExperience(47);
	ASSERT_EQ(Stats.ExperienceLevel, 0);
	Profile->RequestRangeMigration();
	Profile->ApplyRangeValues();
	EXPECT_EQ(Stats.GetTotalExperience(), 47);
}

TEST(ShippedLevels, NobodyBeginsUntrainedWithTheOlderCurves)
{
	const FCareerMapFixture Game;
	UPG2ControllerOnlineSettings& Settings = *Game.GameInstance->GetControllerOnlineSettings();
	Settings.GetStore().SetSectionFromText(TEXT("XPConfig"), TEXT("{}"));
	UPG2ControllerRangeValues::Get()->ReadConfig(Settings);
	UPG2FighterProfile* Fighter = Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	Fighter->BasicInfo.Stats = {};
	Game.GameInstance->TellProfileReplaced();
	EXPECT_EQ(Fighter->GetStat(EFighterStat::EFS_Strength), 74);
}

TEST_F(ProfileInGame, TooMuchExperienceIsCutWhenTheConfigurationSaysSo)
{
	Start(TEXT(R"({"MAX_CAP_ENABLED": true, "CRAZY_XP_CAP_ENABLED": true})"));
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	Fighter->SetModePoints(99'999'999);
	EXPECT_FALSE(Profile->ApplyExperienceCap());
	Fighter->SetModePoints(100'000'000);
	EXPECT_TRUE(Profile->ApplyExperienceCap());
	EXPECT_EQ(Fighter->GetModePoints(), 10000);

	EXPECT_FALSE(Profile->ApplyStatLevelCap());
	Fighter->SetStat(EFighterStat::EFS_Speed, 300);
	EXPECT_TRUE(Profile->ApplyStatLevelCap());
	EXPECT_EQ(Fighter->GetStat(EFighterStat::EFS_Speed), 160);
}

TEST_F(ProfileInGame, UnspentExperienceMovesWithTheMode)
{
	Start();
	UPG2FighterProfile* Fighter = Profile->GetCurrentFighter();
	Fighter->SetModePoints(42);
	Profile->SetFighterValueMode(true);
	EXPECT_EQ(Fighter->GetModePoints(), 42);
	EXPECT_EQ(Fighter->BasicInfo.Stats.AlternativeModePoints, 42);
	EXPECT_EQ(Fighter->BasicInfo.Stats.ModePoints, 0);
}
