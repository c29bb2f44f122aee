#include "Career/CareerFixture.h"

class CareerTable : public FCareerFixture
{
};

TEST_F(CareerTable, ReadsChaptersStagesAndTiers)
{
	Start();
	ASSERT_EQ(Career->GetChapterCount(), 2);
	const FCareerChapterSettings& Chapter = *Career->GetChapterInfo(0);
	EXPECT_EQ(Chapter.MapPosition, FVector2D(0.1f, 0.2f));
	EXPECT_EQ(Chapter.LogoMapPosition, Chapter.MapPosition);
	EXPECT_EQ(Chapter.MapZoom, 2.5f);
	EXPECT_EQ(Career->GetChapterInfo(1)->MapPosition, FVector2D(0.3f, 0.4f));
	EXPECT_EQ(Chapter.Stages.Num(), 4);
	EXPECT_EQ(Chapter.CountRegularStages(), 3);

	const FCareerStageSettings& First = Chapter.Stages[0];
	EXPECT_TEXT(First.StageTag, "First");
	EXPECT_TEXT(First.StageReward, "Coins 10");
	EXPECT_EQ(First.Tiers[0].Opponents.Num(), 2);
	EXPECT_TEXT(First.Tiers[1].DisplayName, "MAIN");
	EXPECT_EQ(First.Tiers[1].TierWins, 2);
	EXPECT_TEXT(Chapter.Stages[1].StageReward, "Coins 100");
	EXPECT_TRUE(Chapter.Stages[2].IsBoss());
	EXPECT_TEXT(Chapter.Stages[2].Tiers[1].DisplayName, "BOSS FIGHT");
	EXPECT_TRUE(Chapter.Stages[3].IsSideEvent());
	// Side events are counted apart.
	EXPECT_EQ(Chapter.Stages[3].ProgressNumber, 1);
	EXPECT_EQ(Career->GetStageInfo(1, 0).ProgressNumber, 4);

	EXPECT_TEXT(Manager->GetStageBackground(1, 0), "IT_AU0M");
	constexpr int32 Sixth = 5;
	EXPECT_TEXT(Manager->GetStageBackground(Sixth, 0), "IT_NA7M");
}

TEST_F(CareerTable, MinigamesMakeAGymTier)
{
	SetSection(
		TEXT("Chapter1"), TEXT(R"({"MapPos": "0", "S01_Config": "x", "S01_T1_Config": "main", "S01_T1_B1": "PL,A",
		"S01_T1_Minigame2": "speedbag,300", "S01_T1_Minigame2_Rewards": "Coins 5, Item a, x, y"})"));
	Start();
	const FCareerEventSettings& Tier = Career->GetStageData(0, 0, 0);
	EXPECT_EQ(Tier.EventType, ECareerEventType::CareerEventType_Gym);
	ASSERT_EQ(Tier.GetFightCount(), 1);
	EXPECT_EQ(Tier.Minigames[0].EventType, ECareerEventType::CareerEventType_Gym_SpeedBag);
	EXPECT_EQ(Tier.Minigames[0].Value, 300);
	EXPECT_EQ(Tier.Minigames[0].Rewards.Num(), 3);
}

TEST_F(CareerTable, OpponentsTakeWhatTheyLackFromDefaults)
{
	SetSection(TEXT("Ring"),
		TEXT(R"({"A": "GB,Sparring  Partner 3", "B_Profile": "PL,Bert,1,2,3,4,Hard,2,SpecialMove_03,2,x,Looks.Tall",
		"B_R": "Coins 1", "B_Rewards": "Coins 2", "B_Items": "hat(1/2), shoe"})"));
	SetSection(TEXT("Looks"), TEXT(R"({"Tall_I": "coat"})"));
	SetSection(TEXT("AllResources"), TEXT(R"({"SpecialMovesCount": 1, "SpecialMoves_00": "Jab"})"));
	SetSection(TEXT("Jab"), TEXT(R"({"SpecialMoveUID": "SpecialMove_03"})"));
	Start();

	const FEventOpponent Plain = Manager->ReadOpponent(TEXT("Ring"), TEXT("A"), {});
	EXPECT_TEXT(Plain.Name, "Sparring  Partner 3");
	EXPECT_NE(Plain.DisplayName, Plain.Name);
	EXPECT_EQ(Plain.GetStat(EFighterStat::EFS_Health), 25);
	EXPECT_TEXT(Plain.AIProfile, "Easy1_NFW");
	EXPECT_EQ(Plain.ItemIds.Num(), 4);

	const FEventOpponent Full = Manager->ReadOpponent(TEXT("Ring"), TEXT("B"), {});
	EXPECT_EQ(Full.GetStat(EFighterStat::EFS_Speed), 3);
	EXPECT_TEXT(Full.SpecialMoveId, "SpecialMove_03");
	EXPECT_EQ(Full.SpecialMoveLevel, 2);
	EXPECT_EQ(Full.Rewards, TArray<FString>({TEXT("Coins 1")}));
	EXPECT_EQ(Full.ItemIds, TArray<FString>({TEXT("hat(1/2)"), TEXT("shoe")}));

	EXPECT_TEXT(Manager->ReadOpponent(TEXT("Ring"), TEXT("C"), {}).DisplayName, "");
}

TEST_F(CareerTable, CareerNightBorrowsStagesAndLooks)
{
	SetSection(TEXT("NewCareer"), TEXT(R"({"NewCampaignEnabled": true, "CareerNightEnabled": true})"));
	SetSection(TEXT("Chapter1"),
		TEXT(R"({"MapPos": "0.1,0.2", "S01_Config": "Day,Coins 1", "S01_T1_B1": "PL,Bert",
		"S01_T2_Config": "main,1", "S01_T2_B1": "PL,Adam",
		"S01_T2_B1_M": "x", "S01_T2_B1_I": "coat"})"));
	SetSection(TEXT("Chapter2"), TEXT("{}"));
	SetSection(TEXT("CareerNight1"), TEXT(R"({"S01_T2_B1": "PL,Zed", "S01_T2_B2": "PL,Yan"})"));
	Start();
	Win(0, 0);
	Manager->SetSecondTable(true);
	ASSERT_EQ(Career->GetChapterCount(), 1);
	const FCareerStageSettings& Stage = Career->GetStageInfo(0, 0);
	EXPECT_TEXT(Stage.StageReward, "Coins 50");
	EXPECT_TEXT(Stage.Tiers[1].DisplayName, "MAIN");
	// By night, there is nobody to beat before him.
	EXPECT_EQ(Stage.Tiers[1].TierWins, 0);
	ASSERT_EQ(Stage.Tiers[1].Opponents.Num(), 2);
	// There was only one look to borrow.
	EXPECT_EQ(Stage.Tiers[1].Opponents[0].ItemIds, TArray<FString>({TEXT("coat")}));
	EXPECT_EQ(Stage.Tiers[1].Opponents[1].ItemIds.Num(), 4);

	// Each table has its own progress.
	EXPECT_FALSE(Manager->IsStageWon(0, 0));
	EXPECT_EQ(Career->GetTotalCareerProgress(), 2);
	EXPECT_TRUE(Manager->IsSecondTableActive());
}

TEST_F(CareerTable, TutorialFightsAndTheirRewards)
{
	SetSection(TEXT("NewCareer"), TEXT(R"({"TutorialParryConfig": "SPEED, 5", "TutorialDodgingConfig": "speed"})"));
	SetSection(TEXT("Tutorials"),
		TEXT(R"({"T00_Config": "Tutorial", "T00_B2": "US,B", "T01_Config": "tutorial 4", "T03_Config": "x"})"));
	Start();
	ASSERT_EQ(Manager->GetTutorialFights().Num(), 2);
	EXPECT_EQ(Manager->GetTutorialFights()[0].Opponents.Num(), 1);
	EXPECT_EQ(Manager->GetTutorialFights()[1].TutorialNumber, 4);
	const FPG2NewCareerTutorialInfo Parry =
		Manager->GetTutorialInfo(ENewCareerNavigationTarget::NavigationTarget_TutorialParry);
	EXPECT_EQ(Parry.RewardType, ENewCareerTutorialRewardType::RewardType_Speed);
	EXPECT_EQ(Parry.RewardAmount, 5);
	EXPECT_EQ(Manager->GetTutorialInfo(ENewCareerNavigationTarget::NavigationTarget_TutorialDodging).RewardAmount, 4);

	Manager->OpenTutorialFight(ENewCareerNavigationTarget::NavigationTarget_TutorialHeymakers);
	EXPECT_EQ(Career->GetCurrentStageTier().TutorialNumber, 4);
	EXPECT_EQ(Manager->GetCurrentTutorialFightIndex(), 1);
}

TEST(CareerEvent, WordsOfEvents)
{
	const struct
	{
		const TCHAR* Word;
		ECareerEventType Type;
	} Cases[] = {
		{TEXT("gym"), ECareerEventType::CareerEventType_Gym},
		{TEXT("Tutorials"), ECareerEventType::CareerEventType_Tutorial},
		{TEXT("Reward"), ECareerEventType::CareerEventType_Legendary},
		{TEXT(""), ECareerEventType::CareerEventType_Max},
	};
	for (const auto& Case : Cases)
		EXPECT_EQ(ParseCareerEventType(Case.Word), Case.Type) << FString(Case.Word).ToUtf8();
}
