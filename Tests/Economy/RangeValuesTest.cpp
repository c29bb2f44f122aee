#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Core/Files/Paths.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/DefaultConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"

namespace
{

UPG2ControllerRangeValues* MakeRanges(const TCHAR* RangeValues, const TCHAR* XPConfig)
{
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	FPG2OnlineSettingsStore& Store = Settings->GetStore();
	Store.SetSectionFromText(
		TEXT("AllResources"), TEXT(R"({"ProfileRangeValuesCount": 1, "ProfileRangeValues_00": "Ranges"})"));
	Store.SetSectionFromText(TEXT("Ranges"), RangeValues);
	Store.SetSectionFromText(TEXT("XPConfig"), XPConfig);

	UPG2ControllerRangeValues* Ranges = NewObject<UPG2ControllerRangeValues>();
	Ranges->ReadConfig(*Settings);
	// A changed configuration is read over the old one.
	Ranges->ReadConfig(*Settings);
	return Ranges;
}

}

TEST(RangeValues, ReadPieces)
{
	const UPG2ControllerRangeValues* Ranges = MakeRanges(TEXT(R"({
		"LevelThresholds": "1, 5", "LevelDifferences": "100,200", "SpeedThresholds": "1", "SpeedDifferences": "10",
		"StatUpgradeTimeThresholds": "0,10", "StatUpgradeTimeValues": "5,7", "StatUpgradeTimeDifferences": "1,2",
		"StatUpgradeTimeCostParam1": "0.5", "StatUpgradeTimeCostParam2": 36, "Chapter2MinigameCost": 250})"),
		TEXT("{}"));
	EXPECT_FALSE(Ranges->IsXPConfigEnabled());
	EXPECT_EQ(Ranges->GetLevelValueAt(2, 0), 100);
	EXPECT_EQ(Ranges->GetLevelValueAt(3, 0), 100 + 300);
	EXPECT_EQ(Ranges->GetLevel(399), 2);
	EXPECT_EQ(Ranges->GetStatSpan(EFighterStat::EFS_Speed, 10), 20);
	EXPECT_EQ(Ranges->GetStatLevel(EFighterStat::EFS_Health, 5000), 0);
	EXPECT_EQ(Ranges->GetStatLevel(EFighterStat::EFS_FullGuard, 5000), 0);

	EXPECT_EQ(Ranges->GetStatUpgradeTime(2), 11);
	EXPECT_EQ(Ranges->GetStatUpgradeSkipPrice(3600, 3600), 10);
	EXPECT_EQ(Ranges->GetStatUpgradeSkipPrice(3600, 1), 5);
	EXPECT_EQ(Ranges->GetStatUpgradeSkipPrice(0, 0), 1);
	EXPECT_EQ(Ranges->GetMinigameCost(1), 250);
	EXPECT_EQ(Ranges->GetMinigameCost(5), 1000);
}

TEST(RangeValues, ReadFormulas)
{
	const UPG2ControllerRangeValues* Ranges =
		MakeRanges(TEXT("{}"), TEXT(R"({"Enabled": true, "Default": "power, 1, 2, 0",
		"Range1": "1,10,power,0,1,100", "Range7": "too,short", "CooldownSecondsPerHC": 0, "CooldownTimeMultiplier": 0.5})"));
	EXPECT_EQ(Ranges->GetTable(), 1);
	EXPECT_EQ(Ranges->GetLevel(99), 0);
	EXPECT_EQ(Ranges->GetLevel(100), 1);
	EXPECT_EQ(Ranges->GetLevelProgress(1030), 30);
	EXPECT_EQ(Ranges->GetStatValueAt(EFighterStat::EFS_Strength, 12, 1), 1200);
	EXPECT_EQ(Ranges->GetStatUpgradeTime(3), 150);
	EXPECT_EQ(Ranges->GetStatUpgradeSkipPrice(60, 60), 60);

	EXPECT_FALSE(MakeRanges(TEXT("{}"), TEXT(R"({"Enabled": true, "Default": "power,1"})"))->IsXPConfigEnabled());
}

TEST(RangeValues, GiveFightersTheirLevels)
{
	MakeRanges(TEXT("{}"), TEXT(R"({"Enabled": true, "Default": "power,0,1,100"})"));
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	std::string Heard;
	Fighter->OnChanged.AddLambda([&](const FProfileChangedEventArgs& Change) { Heard += Change.Text.ToUtf8() + " "; });

	EXPECT_EQ(Fighter->GetLevel(), 1);
	Fighter->AddExperience(90);
	Fighter->AddExperience(0);
	Fighter->AddExperience(160);
	EXPECT_EQ(Heard, "Experience=90 Experience=90 Experience=250 Level=3 ");
	EXPECT_EQ(Fighter->GetLevel(), 3);
	EXPECT_FLOAT_EQ(Fighter->GetLevelProgress(), 0.5f);
	EXPECT_EQ(Fighter->GetCappedLevelProgress(), 0.0f);

	Fighter->bAlternativeExperience = true;
	Fighter->AddExperience(20);
	EXPECT_FLOAT_EQ(Fighter->GetCappedLevelProgress(), 0.7f);
	Fighter->AddExperience(30);
	EXPECT_TRUE(Fighter->IsLevelCapReached());

	Fighter->SetStat(EFighterStat::EFS_Stamina, 5);
	Fighter->BasicInfo.Stats.AddStatPoints(EFighterStat::EFS_Stamina, 250);
	EXPECT_EQ(Fighter->GetStat(EFighterStat::EFS_Stamina), 7);
	EXPECT_EQ(Fighter->BasicInfo.Stats.GetStatProgress(EFighterStat::EFS_Stamina), 50);
	Fighter->SetStatMultiplier(1.5f);
	EXPECT_EQ(Fighter->GetStamina(), 11);
	EXPECT_EQ(Fighter->GetSpeed(), 0);
}

TEST(RangeValues, PriceTheWaitForCondition)
{
	const UPG2ControllerRangeValues* Ranges = MakeRanges(TEXT(R"({"ConditionSlotZeroRefillTime": 100,
		"ConditionSlotOneRefillTime": 200, "ConditionSlotGrowRate": "1.5", "ConditionSingleSlotRefillParam1": 1,
		"ConditionSingleSlotRefillParam2": 60, "ConditionFullRefillParam1": "0.5"})"),
		TEXT("{}"));
	EXPECT_EQ(Ranges->GetEnergyRefillTime(0), 100);
	EXPECT_EQ(Ranges->GetEnergyRefillTime(2), 350);
	EXPECT_EQ(Ranges->GetTotalRefillTime(3), 100 + 200 + 350);
	EXPECT_EQ(Ranges->GetSingleRefillPrice(2), 8);
	EXPECT_EQ(Ranges->GetFullRefillPrice(1, 4), 27);

	const struct
	{
		const TCHAR* Text;
		int32 Gems;
	} Prices[] = {
		{TEXT("5 hc"), 5},
		{TEXT("300 SC"), 2},
		{TEXT("1 sc"), 1},
		{TEXT("0 HC"), 7},
		{TEXT("5"), 7},
		{TEXT("5 EUR"), 7},
	};
	for (const auto& Price : Prices)
		EXPECT_EQ(Ranges->ReadPrice(Price.Text, 7), Price.Gems) << FString(Price.Text).ToUtf8();
}

TEST(RangeValues, KnowTheNewEnergySystem)
{
	UPG2GameInstance* Game = NewObject<UPG2GameInstance>();
	UPG2PlayerProfile* Player = NewObject<UPG2PlayerProfile>();
	Game->SetPlayerProfile(Player);
	UPG2ControllerRangeValues* Ranges = NewObject<UPG2ControllerRangeValues>();
	Ranges->Init(Game);
	Player->SetNewEnergySystem(true);

	EXPECT_EQ(Ranges->GetEnergyRefillTime(0), 0);
	EXPECT_EQ(Ranges->GetEnergyRefillTime(9), 900);
	EXPECT_EQ(Ranges->GetTotalRefillTime(4), 3600);
	EXPECT_EQ(Ranges->GetSingleRefillPrice(1), 2);
	EXPECT_EQ(Ranges->GetFullRefillPrice(0, 4), 15);
	EXPECT_FALSE(Ranges->IsMaxCapEnabled());
	EXPECT_EQ(Ranges->GetCrazyXPCapTargetValue(), 10000);
}

TEST(RangeValues, RiseSmoothlyInTheShippedGame)
{
	UPG2ControllerOnlineSettings* Settings = NewObject<UPG2ControllerOnlineSettings>();
	for (const auto& [Name, Section] : LoadDefaultConfig(FPaths::ProjectContentDir() + TEXT("Defaults")))
		Settings->GetStore().SetSection(Name, Section);
	UPG2ControllerRangeValues* Ranges = NewObject<UPG2ControllerRangeValues>();
	Ranges->ReadConfig(*Settings);
	EXPECT_EQ(Ranges->GetLevel(0), 0);

	for (int32 Table : {0, 1})
	{
		int64 LastSpan = 0;
		for (int32 Level = 2; Level <= FPG2RangeTable::MaxLevel; ++Level)
		{
			const int64 Span = Ranges->GetLevelValueAt(Level, Table) - Ranges->GetLevelValueAt(Level - 1, Table);
			EXPECT_GE(Span, FMath::Max<int64>(LastSpan, 100)) << "level " << Level << " of table " << Table;
			if (LastSpan > 0)
				EXPECT_LE(Span, LastSpan * 1.05) << "level " << Level << " of table " << Table;
			LastSpan = Span;
		}
	}

	// From minutes for a beginner to less than an hour for the strongest.
	EXPECT_GT(Ranges->GetStatUpgradeTime(66), 60);
	EXPECT_LT(Ranges->GetStatUpgradeTime(160), 3600);
	EXPECT_GT(Ranges->GetEnergyRefillTime(2), 240);
	EXPECT_GT(Ranges->GetFullRefillPrice(0, 3), Ranges->GetSingleRefillPrice(2));
}

TEST(RangeValues, StartWithTheGame)
{
	FGameFixture Game;
	UPG2GameInstance* Instance = Game.Start<UPG2GameInstance>(Game.WriteLevel(TEXT("Menu"), "{}"));
	Instance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("XPConfig"), TEXT(R"({"Enabled": true, "Default": "power,0,1,100"})"));
	Instance->InitControllers();

	EXPECT_EQ(Instance->GetControllerRangeValues(), UPG2ControllerRangeValues::Get());
	UPG2FighterProfile* Fighter = Instance->GetPlayerProfile()->GetCurrentFighter();
	Fighter->AddExperience(250);
	EXPECT_EQ(Fighter->GetLevel(), 3);
	EXPECT_EQ(Instance->GetFighterCreatorStatsManager()->GetStatMaximum(0), 160);
}
