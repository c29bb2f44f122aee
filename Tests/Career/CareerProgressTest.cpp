#include "Career/CareerFixture.h"
#include "Career/PG2ControllerCondition.h"
#include "Core/Files/FileHelper.h"
#include "Core/Json/JsonObject.h"
#include "Core/Json/JsonReader.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2ProfilesManager.h"

#include <gmock/gmock.h>

class CareerProgress : public FCareerFixture
{
};

TEST_F(CareerProgress, StagesOpenOneAfterTheOther)
{
	Start();
	const auto CountOpen = [this]
	{
		int32 Open = 0;
		for (int32 Stage = 0; Stage < 4; ++Stage)
			Open += Manager->IsStageUnlocked(0, Stage);
		return Open + 10 * Manager->IsStageUnlocked(1, 0);
	};
	EXPECT_EQ(CountOpen(), 1);
	EXPECT_EQ(Manager->GetCareerProgress(), 1);
	Win(0, 0);
	EXPECT_EQ(CountOpen(), 2);
	// The second stage opens the third and the side event.
	Win(0, 1);
	EXPECT_EQ(CountOpen(), 4);
	Win(0, 3);
	EXPECT_FALSE(Career->IsChapterUnlocked(1));
	Win(0, 2);
	EXPECT_EQ(CountOpen(), 14);
	EXPECT_TRUE(Manager->IsChapterCompleted(0));
	EXPECT_EQ(Career->GetLastUnlockedChapter(), 1);
	EXPECT_EQ(Manager->GetCareerProgress(), 4);
	EXPECT_EQ(Manager->CountCompletedStages(), 3);
	EXPECT_EQ(Career->ComputeMaxEnergy(), 4);
}

TEST_F(CareerProgress, TheNightClosesNothing)
{
	SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": true, "CareerNightEnabled": true})"));
	SetSection(TEXT("CareerNight1"), TEXT(R"({"S01_T2_B1": "PL,Zed"})"));
	SetSection(TEXT("AllResources"), TEXT(R"({"CareerConfigCount": 1, "CareerConfig_00": "Rules"})"));
	SetSection(TEXT("Rules"), TEXT(R"({"TournamentsStageRequirement": 1})"));
	Start();
	const UPG2ControllerTournaments& Tournaments = *GameInstance->GetControllerTournaments();
	EXPECT_FALSE(Tournaments.IsUnlocked());
	Win(0, 0);
	Manager->SetSecondTable(true);
	EXPECT_TRUE(Tournaments.IsUnlocked());
	EXPECT_EQ(Career->GetTotalStars(), 1);
	Win(0, 0);
	Career->ResetStarCaches();
	EXPECT_EQ(Career->GetTotalStars(), 2);
}

TEST_F(CareerProgress, TiersCountNoMoreWinsThanTheyHave)
{
	Start();
	EXPECT_EQ(Manager->GetNextOpponentIndex(0, 0, 0), 0);
	Manager->SetTierProgress(0, 0, 0, 5);
	Manager->SetTierProgress(0, 0, 1, 1);
	EXPECT_EQ(Manager->GetStageTierProgress(0, 0, 0), 2);
	EXPECT_EQ(Manager->GetNextOpponentIndex(0, 0, 0), 1);
	EXPECT_EQ(Manager->GetStageProgress(0, 0), 2);
	EXPECT_EQ(Manager->GetNextOpponentIndex(0, 1, 0), INDEX_NONE);
	EXPECT_FLOAT_EQ(Manager->GetCompletionRatio(false), 2.0f / 3.0f);
	Manager->SetTierProgress(0, 9, 0, 5);
	EXPECT_EQ(GameInstance->GetPlayerProfile()->GetStageTierProgress(0, 9, 0), 0);
}

TEST_F(CareerProgress, FirstCampaignCarriesOver)
{
	GameInstance->GetPlayerProfile()->GetCurrentFighter()->Career.GetOrAddStage(0, 1).Stars[0] = 3;
	Start();
	EXPECT_TRUE(Manager->IsStageWon(0, 0));
	EXPECT_EQ(Manager->GetStageProgress(0, 0), 2);
	EXPECT_FALSE(Manager->IsStageWon(0, 1));
	EXPECT_TRUE(GameInstance->GetPlayerProfile()->IsNewCampaign());
}

TEST_F(CareerProgress, NoSwitchTakesTheCareerAway)
{
	SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": false})"));
	Start();
	EXPECT_EQ(Career->GetStageInfo(0, 0).Tiers[1].Opponents.Num(), 1);
	Manager->SetTierProgress(0, 0, 0, 2);
	Win(0, 0);
	// As after a session in which it was off.
	GameInstance->GetPlayerProfile()->SetNewCampaign(false);
	Manager->OnProfileLoaded(GameInstance->GetPlayerProfile());
	EXPECT_EQ(Manager->GetStageTierProgress(0, 0, 0), 2);
	EXPECT_TRUE(Manager->IsStageWon(0, 0));
}

TEST_F(CareerProgress, OldProgressInAChapterThatIsGoneHarmsNobody)
{
	GameInstance->GetPlayerProfile()->GetCurrentFighter()->Career.GetOrAddStage(4, 9).Stars[0] = 3;
	Start();
	EXPECT_TRUE(Manager->IsChapterCompleted(0));
}

TEST_F(CareerProgress, UnfinishedFightsAreLost)
{
	Start();
	const UPG2FighterProfile* Fighter = Career->GetCurrentFighter();
	Career->SetCurrentStage(0, 2);
	Career->SetCurrentTierIndex(1);
	Career->OnFightStarting();
	EXPECT_EQ(Fighter->GetLosses(), 1);

	TArray<FString> Reports;
	Career->OnCareerReport.AddLambda([&Reports](const FPG2CareerReport& Report) { Reports.Add(Report.Name); });
	Career->SetLastFightResult(EFightResult::EFR_WinByKD);
	Career->UpdateCareerProgress();
	EXPECT_TRUE(Career->RecordStageWin());
	EXPECT_FALSE(Career->RecordStageWin());
	EXPECT_EQ(Fighter->GetLosses(), 0);
	EXPECT_EQ(Reports,
		TArray<FString>({TEXT("unlock_chapter_1"), TEXT("ua_chapter_unlocked_2"), TEXT("profile_stageUnlock"),
			TEXT("Chapter 1 Stage 4 Unlocked")}));
	EXPECT_TRUE(Career->ConsumeChapterJustCompleted());
	EXPECT_FALSE(Career->ConsumeChapterJustCompleted());

	// Now the boss was beaten before.
	EXPECT_TRUE(Manager->IsChapterCompleted(0));
	Career->OnFightStarting();
	Career->UpdateCareerProgress();
	EXPECT_FALSE(Career->ConsumeChapterJustCompleted());

	Career->AdvanceToNextStage();
	EXPECT_EQ(Career->GetCurrentChapterIndex(), 1);
	EXPECT_EQ(Career->GetCurrentStageIndex(), 0);
}

TEST_F(CareerProgress, NewStagesAreReported)
{
	Start();
	TArray<FString> Reports;
	Career->OnCareerReport.AddLambda([&Reports](const FPG2CareerReport& Report) { Reports.Add(Report.Name); });
	Career->ReportStageUnlocked(8);
	Career->ReportStageUnlocked(10);
	EXPECT_EQ(Reports,
		TArray<FString>({TEXT("profile_stageUnlock"), TEXT("profile_stageUnlock_tier2"), TEXT("profile_stageUnlock"),
			TEXT("ua_stage_unlocked_tier2")}));
}

TEST_F(CareerProgress, FightsPayByLevelAndResult)
{
	SetSection(TEXT("AllResources"), TEXT(R"({"CareerConfigCount": 1, "CareerConfig_00": "Pay"})"));
	SetSection(
		TEXT("Pay"), TEXT(R"({"CampaignsCount": 1, "ExpChapter1Base": 101, "ExpMultiplier1": 200, "ExpMultiplier5": 50,
		"RewardBase": 10, "RewardBaseInc": 1, "RewardWinByKOBase": 100, "TutorialBaseRewardMultiplier": 50})"));
	SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": true, "NewCampaignExpMultiplier": 1.5})"));
	Start();
	Career->SetCurrentStage(0, 0);
	Career->SetCurrentTierIndex(0);
	EXPECT_EQ(Career->GetFightCoins(5, EFightResult::EFR_Draw), 15);
	EXPECT_EQ(Career->GetFightCoins(5, EFightResult::EFR_WinByKD), 115);
	EXPECT_EQ(Career->GetFightExperience(), 152);
	EXPECT_EQ(Career->GetWinExperience(100), 0);
	Career->SetLastFightResult(EFightResult::EFR_Win);
	EXPECT_EQ(Career->GetWinExperience(100), 75);
	Career->GetCurrentFighter()->Career.GetOrAddStage(0, 0).Wins[0] = 1;
	EXPECT_EQ(Career->GetWinExperience(100), 300);

	FCareerEventSettings Lesson;
	Lesson.SetEventWord(TEXT("Tutorial 2"));
	Career->SetCurrentEventOverride(Lesson);
	EXPECT_EQ(Career->GetFightCoins(0, EFightResult::EFR_WinByKD), 55);
	EXPECT_EQ(Career->GetWinExperience(100), 0);
}

TEST_F(CareerProgress, EventsTeachAsMuchWhicheverMapWasSeenLast)
{
	SetSection(TEXT("AllResources"), TEXT(R"({"CareerConfigCount": 1, "CareerConfig_00": "Pay"})"));
	SetSection(TEXT("Pay"),
		TEXT(R"({"CampaignsCount": 3, "ExpChapter1Base": 100, "ExpChapter2Base": 200, "ExpChapter3Base": 300})"));
	SetSection(TEXT("NewCareer"),
		TEXT(R"({"NewCampaignEnabled": true, "CareerNightEnabled": true, "CareerNightTileUnlockStage": 2})"));
	SetSection(TEXT("CareerNight1"), TEXT(R"({"S01_T2_B1": "PL,Zed"})"));
	Start();
	FCareerEventSettings Event;
	Event.SetEventWord(TEXT("BoxingNight"));
	Career->SetCurrentEventOverride(Event);
	EXPECT_EQ(Career->GetFightExperience(), 100);
	Win(0, 0);
	Win(0, 1);
	for (const bool bNight : {false, true})
	{
		Manager->SetSecondTable(bNight);
		EXPECT_EQ(Career->GetFightExperience(), 300);
	}
}

TEST_F(CareerProgress, EventOpponentsFollowThePlayer)
{
	SetSection(TEXT("XPConfig"), TEXT(R"({"Enabled": true, "Default": "power,1,1,0"})"));
	SetSection(TEXT("ScaleableEvents"), TEXT(R"({"NightScaleStats": "150,50", "NightMaxStats": "100"})"));
	SetSection(TEXT("SegmentationFeatures"), TEXT(R"({"OpponentsStats": "1.0, x, 2.0"})"));
	Start();
	UPG2FighterProfile* Fighter = Career->GetCurrentFighter();
	const int32 Levels[] = {80, 7, 200, 9};
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Fighter->SetStat(static_cast<EFighterStat>(Stat), Levels[Stat]);
	FCareerEventSettings Night;
	Night.EventType = ECareerEventType::CareerEventType_BoxingNight;
	Career->SetCurrentEventOverride(Night);

	const auto Prepare = [&](const TCHAR* Spec)
	{
		FEventOpponent Opponent;
		Opponent.StatsSpec = Spec;
		Career->PrepareOpponent(Opponent, 0);
		return Opponent;
	};
	// The third statistic is doubled for this group of players.
	EXPECT_THAT(Prepare(TEXT("Night")).Stats, testing::ElementsAre(100, 3, 400, 9));
	EXPECT_THAT(Prepare(TEXT("4,3,2")).Stats, testing::ElementsAre(4, 3, 4, 0));
}

TEST_F(CareerProgress, FightsCostCondition)
{
	SetSection(TEXT("ConditionConfig"),
		TEXT(R"({"CareerFightCost": "1,2", "CareerBossFightCost": "3", "LiveOpsFightCost": 4})"));
	Start();
	const UPG2ControllerCondition* Condition = GameInstance->GetControllerCondition();
	const auto GetCost = [&](int32 Chapter, int32 Stage)
	{
		Career->SetCurrentStage(Chapter, Stage);
		Career->SetCurrentTierIndex(1);
		return Condition->GetFightConditionCost();
	};
	EXPECT_EQ(GetCost(0, 0), 1);
	EXPECT_EQ(GetCost(0, 2), 3);
	EXPECT_EQ(GetCost(1, 0), 1);

	FCareerEventSettings Event;
	Event.EventType = ECareerEventType::CareerEventType_LiveOps;
	Career->SetCurrentEventOverride(Event);
	EXPECT_EQ(Condition->GetFightConditionCost(), 3) << "Nobody has more than that.";
	Event.EventType = ECareerEventType::CareerEventType_Tutorial;
	Career->SetCurrentEventOverride(Event);
	EXPECT_EQ(Condition->GetFightConditionCost(), 0);
}

TEST_F(CareerProgress, LessonsBeforeStagesThatNeedThem)
{
	SetSection(TEXT("GameplayAIProfilesConfig_New"), TEXT(R"({"Slippery": "haymaker=0; parry=10; dodge=1; Core=3"})"));
	SetSection(TEXT("Chapter1"), TEXT(R"({"MapPos": "0", "S01_Config": "x", "S01_T1_B1": "PL,A,1,1,1,1,Slippery"})"));
	Start();
	EXPECT_TRUE(Manager->IsTutorialRequired(0, 0));
	Manager->MarkTutorialCompleted(ENewCareerNavigationTarget::NavigationTarget_TutorialDodging);
	EXPECT_FALSE(Manager->IsTutorialRequired(0, 0));
	EXPECT_EQ(Manager->GetCompletedTutorialCount(), 1);
}

TEST_F(CareerProgress, StagesBringItemsAndMoves)
{
	SetSection(
		TEXT("AllResources"), TEXT(R"({"Items.GlovesCount": 3, "Items.Gloves_00": "Red", "Items.Gloves_01": "Blue",
		"Items.Gloves_02": "Gold"})"));
	for (const TCHAR* Glove : {TEXT("Red"), TEXT("Blue"), TEXT("Gold")})
		SetSection(Glove, *FString::Printf(TEXT(R"({"ItemUID": "%s", "PriCur": "1SC"})"), Glove));
	SetSection(
		TEXT("Chapter1"), TEXT(R"({"MapPos": "0", "S01_Config": "x", "S01_T2_B1": "PL,A", "S01_T2_B1_R": "Item Red",
		"S02_Config": "y", "S02_T2_B1": "PL,B", "S02_T2_B1_R": "Item Blue", "S02_ItemsUnlock": "SPECIALMOVE_01, Gold"})"));
	Start();
	UPG2FighterProfile* Fighter = Career->GetCurrentFighter();
	Fighter->ValidateInventory();
	const auto GetState = [Fighter](const TCHAR* Item)
	{ return Fighter->Inventory.FindItem(ECustomizableAppearanceType::ECAT_Gloves, Item); };
	ASSERT_TRUE(GetState(TEXT("Red")));
	Career->RefreshCareerItemStates();
	EXPECT_FALSE(GetState(TEXT("Red"))->bMarked);
	EXPECT_TEXT(GetState(TEXT("Red"))->MarkExtra, "CAREER 1");
	EXPECT_TEXT(GetState(TEXT("Gold"))->MarkExtra, "CAREER 2");

	GetState(TEXT("Blue"))->Acquire();
	Career->SetCurrentStage(0, 0);
	Career->SetCurrentTierIndex(1);
	EXPECT_TRUE(Career->RecordStageWin());
	for (const TCHAR* Glove : {TEXT("Red"), TEXT("Blue"), TEXT("Gold")})
		EXPECT_TRUE(GetState(Glove)->bMarked) << FString(Glove).ToUtf8();
	EXPECT_TRUE(Fighter->HasSpecialMove(TEXT("SPECIALMOVE_01")));
}

TEST_F(CareerProgress, TakesOverTheOldestList)
{
	Start();
	const TSharedPtr<FJsonValue> Saved = FJsonReader(R"({"C": {"B": ["0,0:Adam,2", "0,1:Emil,3", "0,1:Emil,three",
		"7,1:Nobody,3", "0,9:Nobody,3", "0,2", null, 5]}})")
											 .Read();
	UPG2FighterProfile* Fighter = NewObject<UPG2FighterProfile>();
	Fighter->FromJson(Saved->AsObject());
	EXPECT_EQ(Fighter->Career.GetStageProgress(0, 0), 6);
	// This stage has one fight.
	EXPECT_EQ(Fighter->Career.GetStageProgress(0, 1), 3);
	EXPECT_EQ(Fighter->Career.Chapters.Num(), 1);
	EXPECT_EQ(Fighter->Career.Chapters[0].Stages.Num(), 2);
}

TEST_F(CareerProgress, GoesOnFromTheOldestSavedFile)
{
	FFileHelper::SaveStringToFile(TEXT(R"({"F1": {"F": {"C": {"B": ["0,0:Adam,3", "0,1:Emil,3"]}}}})"),
		*UPG2ProfilesManager::GetProfileFilePath());
	// The game reads it before the career is there.
	GameInstance->GetProfilesManager()->ReloadProfile();
	Start();
	EXPECT_TRUE(Manager->IsStageUnlocked(0, 1));
	EXPECT_EQ(Career->GetCurrentFighter()->Career.GetStageProgress(0, 1), 3);
}
