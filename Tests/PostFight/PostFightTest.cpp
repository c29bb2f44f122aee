#include "Core/Clock.h"
#include "PostFight/PG2ControllerPostFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerWidgets.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/ScriptedTournaments.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Game/PG2MenuManager.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/MenuFixture.h"
#include "Popups/PG2PopupController.h"
#include "PostFight/PG2PanelPostFight.h"
#include "PostFight/PG2PostFightWidget.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Social/PG2ControllerAchievements.h"
#include "Store/ItemTrial.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2StoreEncouragementWidget.h"
#include "Store/PG2VipManager.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2TextBlock.h"
#include "World/GameplayStatics.h"

namespace
{
/** The menu after a fight of three rounds, two minutes each, against the career's first opponent. */
class PostFight : public testing::Test
{
protected:
	FMenuFixture Menu{TEXT("Start")};
	UPG2ControllerPostFight* Controller = nullptr;
	UPG2ControllerCareer* Career = nullptr;
	UPG2CurrentFightController* Fight = nullptr;
	UPG2PlayerProfile* Profile = nullptr;

	void SetUp() override
	{
		Menu.Tick(0.5f, 0.1f);
		Menu.GameInstance->InitControllers();
		UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
		for (int32 Frame = 0; Frame < 5; ++Frame)
			Menu.Frame();
		Controller = Menu.GameInstance->GetControllerPostFight();
		Career = Menu.GameInstance->GetControllerCareer();
		Fight = Menu.GameInstance->GetFightController();
		Profile = Menu.GameInstance->GetPlayerProfile();
		Fight->ServerFightConfig.RoundsCount = 3;
		Fight->ServerFightConfig.RoundLength = 120;
		Fight->ResetRoundStatistics();
		ChooseTier(0);
	}

	void ChooseTier(int32 Tier) const
	{
		Career->SetCurrentStage(0, 0);
		Career->SetCurrentTierIndex(Tier);
	}
	/** The other rounds took all their time. */
	void End(EFightResult Result, int32 Round, uint16 SecondsLeft) const
	{
		Fight->SetCurrentRound(Round);
		Fight->PlayerRoundStatistics[Round].Timeleft = SecondsLeft;
		Fight->PlayerRoundStatistics[Round].RoundJuryScore = IsWin(Result) ? 10 : 9;
		Fight->OpponentRoundStatistics[Round].RoundJuryScore = IsWin(Result) ? 9 : 10;
		Career->OnFightStarting();
		Career->SetLastFightResult(Result);
		Fight->ComputeFightTotals();
		Controller->EndFight();
	}
	void ShowPanel() const
	{
		UPG2HUDNavigation* Navigation = Menu.GetHUD()->GetNavigation();
		Navigation->ShowPanel(Navigation->FindPanel<UPG2PanelPostFight>());
	}
	FString GetStatistic(const TCHAR* Name) const
	{
		for (const FPostFightStatistic& Line : Controller->GetSummaryData().Statistics)
		{
			if (Line.Name == Name)
				return Line.Value;
		}
		return TEXT("absent");
	}
	int32 GetRecord(const TCHAR* Key) const { return Profile->GetFightStatsData().GetInt(Key); }
};
}

TEST_F(PostFight, ADrawEndsEverySeries)
{
	const UPG2ControllerAnalyticsHelper& Helper = *Menu.GameInstance->GetControllerAnalyticsHelper();
	for (const EFightResult Result : {EFightResult::EFR_Lose, EFightResult::EFR_Draw, EFightResult::EFR_LoseByKD})
		End(Result, 0, 75);
	EXPECT_EQ(Helper.GetOutcomeStreak(1), 1);
	EXPECT_EQ(Helper.GetOutcomeStreak(2), 0);
}

TEST_F(PostFight, WinBringsCoinsPrizeAndStarOnce)
{
	const int32 Coins = Profile->GetCoins();
	End(EFightResult::EFR_WinByKD, 0, 75);
	const FPostFightSummaryData& Summary = Controller->GetSummaryData();
	EXPECT_GT(Summary.CoinsOfFight, 0);
	EXPECT_TEXT(Summary.RewardItemText, "Coins 50");
	EXPECT_EQ(Summary.TotalCoins, Summary.CoinsOfFight + Summary.WinStreakCoins + 50);
	EXPECT_EQ(Profile->GetCoins(), Coins + Summary.TotalCoins);
	EXPECT_TRUE(Summary.bStageProgressed);
	EXPECT_EQ(Career->GetNewCareerManager()->GetStageTierProgress(0, 0, 0), 1);
	EXPECT_TEXT(Profile->GetCurrentFighter()->GetRecordText(), "1-0-0, 1 KO");

	// Whoever shows it gives nothing.
	ShowPanel();
	EXPECT_EQ(Profile->GetCoins(), Coins + Summary.TotalCoins);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetWins(), 1);
}

TEST_F(PostFight, NobodyLeavesItThroughTheTopBar)
{
	End(EFightResult::EFR_Win, 0, 75);
	ShowPanel();
	const UPG2Button& Blocker = *Menu.GetHUD()->GetNavigation()->TopBar->InputBlockButtonRef;
	EXPECT_TRUE(Blocker.IsVisible());
	Controller->OnPostFightNext();
	EXPECT_FALSE(Blocker.IsVisible());
}

TEST_F(PostFight, LossPaysButLeadsNowhere)
{
	End(EFightResult::EFR_Lose, 2, 0);
	ShowPanel();
	EXPECT_GT(Controller->GetSummaryData().CoinsOfFight, 0);
	EXPECT_TEXT(Controller->GetSummaryData().RewardItemText, "");
	EXPECT_FALSE(Controller->GetSummaryData().bStageProgressed);
	EXPECT_EQ(Career->GetNewCareerManager()->GetStageTierProgress(0, 0, 0), 0);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetLosses(), 1);

	Controller->OnPostFightNext();
	EXPECT_TEXT(Menu.GetHUD()->GetNavigation()->GetCurrentMenuName(), "careerEvents");
}

TEST_F(PostFight, RewardsOfAChampionshipAreFetchedOnTheWay)
{
	UPG2ControllerStarChampionship& Open =
		*Menu.GameInstance->GetControllerStarChampionshipMaster()->GetStarChampionship(
			EStarChampionshipClass::ESCC_OPEN_CLASS);
	const FScriptedTournaments Server;
	FPG2Tournament Ended;
	Ended.EndTime = 1772366400;
	Ended.TournamentClass = TEXT("OpenClass");
	FStarChampionshipScore Score;
	Score.bActive = true;
	Open.OnTournamentEnds(Ended, Score.Encode(), 1);
	ASSERT_TRUE(Open.HasRewardsToClaim());
	End(EFightResult::EFR_Lose, 2, 0);
	ShowPanel();
	Controller->OnPostFightNext();
	const UPG2HUDNavigation& Navigation = *Menu.GetHUD()->GetNavigation();
	EXPECT_TEXT(Navigation.GetCurrentMenuName(), "starChampionship");
	static_cast<UPG2MenuPanel*>(Navigation.GetCurrentPanel())->HandleBack();
	EXPECT_TEXT(Navigation.GetCurrentMenuName(), "careerEvents");
}

TEST_F(PostFight, CountsWhatHappensInARow)
{
	const UPG2ControllerGameEvents& Events = *Menu.GameInstance->GetControllerGameEvents();
	const struct
	{
		EFightResult Result;
		int32 Wins, Losses, RowsToldOf, LossesInChapter;
	} Fights[] = {
		{EFightResult::EFR_Lose, 0, 1, 0, 1},
		{EFightResult::EFR_Win, 1, 0, 0, 0},
		{EFightResult::EFR_WinByKD, 2, 0, 1, 0},
		{EFightResult::EFR_LoseByKD, 0, 1, 1, 1},
	};
	for (const auto& Case : Fights)
	{
		UGameplayStatics::OpenLevel(Menu.GameInstance, TEXT("Menu_Back"));
		for (int32 Frame = 0; Frame < 5; ++Frame)
			Menu.Frame();
		ChooseTier(0);
		End(Case.Result, 0, 60);
		ShowPanel();
		EXPECT_EQ(Events.SumCountsOfType(EGameEvent::FightWon), Case.Wins);
		EXPECT_EQ(Events.SumCountsOfType(EGameEvent::FightLost), Case.Losses);
		EXPECT_EQ(Events.SumCountsOfType(EGameEvent::WinsInRow), Case.RowsToldOf);
		EXPECT_EQ(Events.SumCountsOfType(EGameEvent::ChapterLossInRow), Case.LossesInChapter);
	}
}

TEST_F(PostFight, TheFirstWinIsAnAchievement)
{
	End(EFightResult::EFR_Win, 2, 0);
	ShowPanel();
	UPG2ControllerAchievements& Achievements = *Menu.GameInstance->GetControllerAchievements();
	EXPECT_TRUE(Achievements.GetProgress()[TEXT("Achievement_FirstWin")].bCompleted);
	EXPECT_EQ(Achievements.GetProgress()[TEXT("Achievement_Knockouts")].Count, 0);
}

TEST_F(PostFight, ClubPaysItsMembersMore)
{
	for (const bool bMember : {false, true})
	{
		if (bMember)
			Profile->GetSubscriptions().Add(TEXT("com.tessaryworks.pugnar2.sub_a_week"),
				{.ValidUntil = FClock::GetUtc().ToUnixTimestamp() + 3600, .bValid = true});
		const int32 Coins = Profile->GetCoins();
		End(EFightResult::EFR_Lose, 2, 0);
		const FPostFightSummaryData& Summary = Controller->GetSummaryData();
		EXPECT_EQ(Summary.SubscriptionCoins, (Summary.CoinsOfFight + 3) / 4) << "a quarter, rounded up";
		EXPECT_EQ(Profile->GetCoins(), Coins + Summary.CoinsOfFight + (bMember ? Summary.SubscriptionCoins : 0));
	}
}

TEST_F(PostFight, TellsWhereExperienceComesFrom)
{
	Profile->GetSubscriptions().Add(TEXT("com.tessaryworks.pugnar2.sub_a_week"),
		{.ValidUntil = FClock::GetUtc().ToUnixTimestamp() + 3600, .bValid = true});
	TMap<FString, int32> Experience;
	Menu.GameInstance->GetControllerAnalytics()->OnEventLogged.AddLambda(
		[&Experience](const FString& Name, const FPG2EventParameters& Parameters)
		{
			if (Name == TEXT("economy_currencyGiven_new") && Parameters.Integers.Contains(TEXT("currency_xp")))
				Experience.Add(Parameters.Texts.FindRef(TEXT("source")), Parameters.Integers[TEXT("currency_xp")]);
		});
	End(EFightResult::EFR_WinByKD, 0, 75);
	const FPostFightSummaryData& Summary = Controller->GetSummaryData();
	EXPECT_EQ(Experience.FindRef(TEXT("CareerFight")), Summary.Experience);
	EXPECT_EQ(Experience.FindRef(TEXT("PostFightBoxingNightClub")), Summary.SubscriptionExperience);
}

TEST_F(PostFight, AVideoDoublesTheCoinsOfTheFightWithoutThoseOfTheStreak)
{
	End(EFightResult::EFR_WinByKD, 0, 75);
	const FPostFightSummaryData& Summary = Controller->GetSummaryData();
	const int32 Shown = Summary.CoinsOfFight, Coins = Profile->GetCoins();
	EXPECT_GT(Summary.WinStreakCoins, 0);
	ASSERT_EQ(Summary.CoinMultiplier, 2);
	Controller->MultiplyCoins();
	EXPECT_EQ(Summary.CoinsOfFight, 2 * Shown);
	EXPECT_EQ(Profile->GetCoins(), Coins + Shown);
}

TEST_F(PostFight, PlatinumVipsGainATenthMoreThanTheFightPaysAnyway)
{
	const auto Win = [this](int32 Tier)
	{
		ChooseTier(Tier);
		End(EFightResult::EFR_WinByKD, 0, 75);
		return Controller->GetSummaryData().Experience;
	};
	const int32 Usual = Win(0), Pay = Career->GetFightExperience();
	EXPECT_GT(Usual, Pay);
	Menu.GetHUD()->GetVipManager()->AddVipPoints(1000);
	EXPECT_EQ(Win(2), Usual + Pay / 10) << "What he has achieved in the ring brings everybody the same.";
}

TEST_F(PostFight, WhoGivesUpHasLost)
{
	Career->OnFightStarting();
	Controller->GiveUpFight();
	Controller->EndFight();
	EXPECT_EQ(Profile->GetCurrentFighter()->GetLosses(), 1);
	EXPECT_EQ(Profile->GetCoins(), 0);
}

TEST_F(PostFight, WhoLeavesAnOnlineFightHasLostTheRowOfHisWins)
{
	FCareerEventSettings Match;
	Match.EventType = ECareerEventType::CareerEventType_OnlineFight;
	const auto Win = [&]
	{
		Career->SetCurrentEventOverride(Match);
		End(EFightResult::EFR_Win, 0, 75);
	};
	Win();
	Win();
	EXPECT_EQ(GetRecord(TEXT("OFWS")), 2);
	Career->OnFightStarting();
	EXPECT_EQ(GetRecord(TEXT("OFWS")), 0) << "He may never come back.";
	Controller->GiveUpFight();
	Win();
	EXPECT_EQ(GetRecord(TEXT("OFWS")), 1);
	EXPECT_EQ(GetRecord(TEXT("OFHWS")), 2);
}

/** In the last fight of a trial as well. */
TEST_F(PostFight, EverybodyHearsWhatTheBoxerWore)
{
	const FCustomizable& Gloves = *Menu.GameInstance->GetControllerItems()->FindItem(TEXT("premium_set_gloves_1"));
	UPG2FighterProfile& Fighter = *Profile->GetCurrentFighter();
	ItemTrial::Start(Fighter, Gloves, 1);
	FString Clothes;
	Controller->OnReport.AddLambda([&](const FString&, const FPG2EventParameters& Sent)
		{ Clothes = Sent.Texts.FindRef(TEXT("GearGloves_GearShorts_GearShoes")); });
	End(EFightResult::EFR_Win, 0, 75);
	EXPECT_TRUE(Clothes.StartsWith(Gloves.ItemUID));
	EXPECT_FALSE(Fighter.IsItemEquipped(Gloves.Category, Gloves.ItemUID));
}

TEST_F(PostFight, MainFightBringsTheStagesRewardAndLeadsToTheMap)
{
	ChooseTier(1);
	End(EFightResult::EFR_Win, 2, 0);
	ShowPanel();
	EXPECT_TEXT(Controller->GetSummaryData().RewardItemText, "Coins 200") << "The opponent's, and the stage's";
	EXPECT_TRUE(Career->IsStageUnlocked(0, 1));
	Controller->OnPostFightNext();
	EXPECT_TEXT(Menu.GetHUD()->GetNavigation()->GetCurrentMenuName(), "careerMap");
}

TEST_F(PostFight, AfterTheLostMainFightOnlyTheLessonsButtonLeadsOn)
{
	Menu.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("ShopInventoryConfig"),
		TEXT(R"({"FeatureEnable": true, "TutorialEnabled": true, "TutorialStepLegendaryFightLostEnabled": true})"));
	UPG2ControllerShopInventory& Shop = *Menu.GameInstance->GetControllerShopInventory();
	Shop.ReadConfiguration();
	Shop.SetStoreTutorialStep(ESITS_00_WaitForLegendaryFight);
	ChooseTier(MainTier);
	End(EFightResult::EFR_LoseByKD, 0, 75);
	ShowPanel();
	Menu.GetHUD()->GetPopupController()->CloseAllPopups();
	for (int32 Frame = 0; Frame < 45; ++Frame)
		Menu.Frame();
	Menu.GetHUD()->HandleBackButton();
	EXPECT_EQ(Shop.GetStoreTutorialStep(), ESITS_00_WaitForLegendaryFight);
	EXPECT_TEXT(Menu.GetHUD()->GetNavigation()->GetCurrentMenuName(), "postfight");
}

TEST_F(PostFight, WhoIsRemindedOfTheShopFindsTheGearThereAndGoesOnAfterwards)
{
	Menu.GameInstance->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("ShopInventoryConfig"), TEXT(R"({"FeatureEnable": true, "ReminderShopEnabled": true, "ReminderShop": "1",
			"ItemsProbabilityChapter1": "100", "ItemsRarityCategoryRange": "0,200"})"));
	UPG2ControllerShopInventory& Shop = *Menu.GameInstance->GetControllerShopInventory();
	Shop.ReadConfiguration();
	Shop.SetCurrentSection(ESIS_SHOP_DIAMONDS);
	End(EFightResult::EFR_LoseByKD, 0, 75);
	ShowPanel();
	Menu.GetHUD()->GetPopupController()->CloseAllPopups();
	for (int32 Frame = 0; Frame < 45; ++Frame)
		Menu.Frame();
	ASSERT_TRUE(Shop.ShopEncouragementWidget);
	Shop.ShopEncouragementWidget->ShopButtonRef->ButtonRef->OnReleased.Broadcast();
	const UPG2HUDNavigation& Navigation = *Menu.GetHUD()->GetNavigation();
	EXPECT_TEXT(Navigation.GetCurrentMenuName(), "shopAndInventory");
	EXPECT_EQ(Shop.GetCurrentSection(), ESIS_SHOP_EQUIPMENT);
	Menu.GetHUD()->HandleBackButton();
	EXPECT_TEXT(Navigation.GetCurrentMenuName(), "careerEvents");
}

TEST_F(PostFight, StatisticsAndRecords)
{
	Fight->PlayerRoundStatistics[0].ThrowedPunches = 300;
	Fight->PlayerRoundStatistics[0].PunchLanded = 150;
	Fight->PlayerRoundStatistics[0].Hpleft = 100;
	Fight->PlayerRoundStatistics[1].Hpleft = 60;
	End(EFightResult::EFR_WinByKD, 1, 115);
	EXPECT_TEXT(GetStatistic(TEXT("PUNCHES THROWN")), "300");
	EXPECT_TEXT(GetStatistic(TEXT("PUNCHES LANDED")), "50%");
	EXPECT_TEXT(GetStatistic(TEXT("TIME")), "2M 05S");
	EXPECT_EQ(GetRecord(TEXT("HAPC")), 300);
	EXPECT_EQ(GetRecord(TEXT("SMW")), 125);
	EXPECT_EQ(GetRecord(TEXT("SRW")), 5);
	EXPECT_EQ(GetRecord(TEXT("FRW")), 0);
	EXPECT_EQ(GetRecord(TEXT("NHPLW")), 0);
	EXPECT_EQ(GetRecord(TEXT("FN")), 1);

	Fight->ResetRoundStatistics();
	Fight->PlayerRoundStatistics[0].Hpleft = 100;
	End(EFightResult::EFR_Win, 0, 61);
	EXPECT_TEXT(GetStatistic(TEXT("TIME")), "59S");
	EXPECT_EQ(GetRecord(TEXT("SMW")), 59);
	EXPECT_EQ(GetRecord(TEXT("SRW")), 5);
	EXPECT_EQ(GetRecord(TEXT("FRW")), 1);
	EXPECT_EQ(GetRecord(TEXT("NHPLW")), 1);
}

TEST_F(PostFight, ExerciseIsWonByItsPoints)
{
	FCareerEventSettings& Tier = const_cast<FCareerEventSettings&>(Career->GetStageData(0, 0, 0));
	Tier.EventType = ECareerEventType::CareerEventType_Gym;
	Tier.Minigames = {{ECareerEventType::CareerEventType_Gym_JumpRope, 500, FString(), {TEXT("Coins 30")}}};
	FPG2MinigameResult& Result = Menu.GameInstance->GetMenuManager()->LastMinigameResult;
	Result.Score = 499;
	Result.LeftJumps = 7;
	Controller->EndExercise();
	EXPECT_EQ(Controller->GetSummaryData().FightResult, EFightResult::EFR_Lose);
	EXPECT_TEXT(GetStatistic(TEXT("JUMPS, LEFT LEG")), "7");
	EXPECT_TEXT(GetStatistic(TEXT("PUNCHES, LEFT")), "absent");
	EXPECT_EQ(Profile->GetCoins(), 0);
	ShowPanel();
	const UPG2PostFightWidget& Screen = *Menu.GameInstance->GetControllerCareerWidgets()->PostFightPopupWidget;
	EXPECT_FALSE(Screen.CoinsRef->IsVisible());
	EXPECT_TEXT(Screen.WinStreakXpValueTextRef->GetText().ToString(), "+0");

	Result.Score = 500;
	Controller->EndExercise();
	EXPECT_EQ(Controller->GetSummaryData().FightResult, EFightResult::EFR_Win);
	EXPECT_EQ(Profile->GetCoins(), 30);
	EXPECT_EQ(Profile->GetCurrentFighter()->GetWins(), 0);
	EXPECT_EQ(GetRecord(TEXT("FN")), 0);
	EXPECT_EQ(Menu.GameInstance->GetControllerGameEvents()->SumCountsOfType(EGameEvent::FightOfThisRun), 2);
}

TEST_F(PostFight, BoxingNightGoesOnWithTheNextOpponent)
{
	UPG2ControllerBoxingNight* Nights = Menu.GameInstance->GetControllerBoxingNight();
	Nights->StartNight(0);
	const int32 Coins = Profile->GetCoins();
	FString Report;
	FPG2EventParameters Parameters;
	Controller->OnReport.AddLambda(
		[&](const FString& Name, const FPG2EventParameters& Sent)
		{
			Report = Name;
			Parameters = Sent;
		});
	End(EFightResult::EFR_WinByKD, 0, 75);
	ShowPanel();
	EXPECT_TEXT(Report, "boxingNight_endFight");
	EXPECT_EQ(Parameters.Integers.FindRef(TEXT("currentFight")), 1);
	EXPECT_EQ(Parameters.Integers.FindRef(TEXT("lastFight")), 0);
	EXPECT_EQ(Parameters.Integers.FindRef(TEXT("totalTime")), 45);
	const FPostFightSummaryData& Summary = Controller->GetSummaryData();
	EXPECT_EQ(Nights->GetCurrentFightIndex(), 1);
	EXPECT_GT(Summary.CoinsOfFight, 0);
	EXPECT_EQ(Summary.TotalCoins,
		Summary.CoinsOfFight + Summary.WinStreakCoins + Nights->GetBaseCoinsReward(0, EFightResult::EFR_WinByKD));
	EXPECT_EQ(Profile->GetCoins(), Coins + Summary.TotalCoins);
	Controller->OnPostFightNext();
	EXPECT_EQ(Career->GetCurrentStageTier().EventType, ECareerEventType::CareerEventType_BoxingNight);

	Career->OnFightStarting();
	Controller->GiveUpFight();
	FFightMode::Chosen(*Menu.GameInstance).ReportGiveUp(*Menu.GameInstance, Parameters);
	EXPECT_EQ(Parameters.Integers.FindRef(TEXT("currentFight")), 2);
}
