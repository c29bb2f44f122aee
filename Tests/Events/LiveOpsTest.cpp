#include "Core/Clock.h"
#include "Events/EventOffers.h"
#include "Events/EventRewards.h"
#include "Events/EventsFixture.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "PostFight/PG2ControllerPostFight.h"

namespace
{
class LiveOps : public FEventsFixture
{
protected:
	UPG2ControllerLiveOps* Controller = nullptr;

	void Start(const TCHAR* Event)
	{
		SetSection(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": true, "UnlockInStage": 1,
			"LiveOpsConfig1": "Past,01/01/2026 00:00,01/02/2026 00:00",
			"LiveOpsConfig3": "Spring,01/03/2026 00:00,03/03/2026 12:00"})"));
		SetSection(TEXT("Spring"), Event);
		FEventsFixture::Start();
		Controller = GameInstance->GetControllerLiveOps();
	}
	/** Five days each, and half of the second one's have passed. */
	void StartTurns()
	{
		SetSection(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": true, "RepeatFrom": "22/02/2026 00:00",
			"RepeatDays": 5, "LiveOpsConfig1": "One", "LiveOpsConfig2": "Two"})"));
		FEventsFixture::Start();
		Controller = GameInstance->GetControllerLiveOps();
	}
	/** One task is done, another one isn't yet. */
	void PlayLotteryTwice()
	{
		SetSection(TEXT("Two"), TEXT(R"({"Task1": "PlayLottery, Coins 10", "Task2": "PlayLottery 3"})"));
		StartTurns();
		Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
		Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
	}
	void TearDown() override
	{
		FEventOffers::IsAvailable = FEventOffers::CanBeTaken = nullptr;
		FEventsFixture::TearDown();
	}
	const FLiveOpsTask& GetTask(int32 Index) const { return Controller->GetEvent().Tasks[Index]; }
	/** Which tasks are open, done and taken: "o--dc" and the like. */
	FString Describe() const
	{
		FString Text;
		for (const FLiveOpsTask& Task : Controller->GetEvent().Tasks)
			Text += Task.bClaimed ? TEXT("c") : Task.bCompleted ? TEXT("d") : Task.bUnlocked ? TEXT("o") : TEXT("-");
		return Text;
	}
};
}

TEST_F(LiveOps, TasksTakeWhatIsReported)
{
	Start(TEXT(R"({"MainReward": "Diamonds 9", "Task1": "PlayLottery 2, Coins 30",
		"Task2": "PlayLottery 3, Coins 10, none, Skip 0 HC",
		"Task3": "ComboMaker 1 9", "Task4": "EarnDiamonds 5", "Task5": "Juggle 1", "Task6": "PlayLottery"})"));
	ASSERT_EQ(Controller->GetEvent().Tasks.Num(), 4);
	EXPECT_EQ(Controller->GetSecondsLeft(), 2 * 86400);
	EXPECT_TRUE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery, 5));
	EXPECT_EQ(GetTask(0).Progress, 2);
	EXPECT_TRUE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery));
	EXPECT_EQ(GetTask(1).Progress, 1);
	EXPECT_FALSE(Controller->ReportTaskEvent(ELiveOpsTaskKind::ComboMaker, 1, TEXT("8")));
	EXPECT_TRUE(Controller->ReportTaskEvent(ELiveOpsTaskKind::ComboMaker, 1, TEXT("10")));
	EXPECT_FALSE(Controller->ReportTaskEvent(ELiveOpsTaskKind::WatchRV));
	EXPECT_TEXT(Describe(), "dodo");

	const int32 Coins = Profile->GetCoins();
	Controller->ClaimTaskReward(0, false);
	Controller->ClaimTaskReward(0, false);
	EXPECT_EQ(Profile->GetCoins(), Coins + 30);
	// A skipped task is over, and brings nothing. This one costs nothing, either.
	EXPECT_TRUE(GetTask(1).bSkippable);
	EXPECT_FALSE(GetTask(2).bSkippable);
	Controller->SkipTask(1);
	Controller->ClaimTaskReward(1, false);
	EXPECT_EQ(Profile->GetCoins(), Coins + 30);
	EXPECT_TEXT(Describe(), "ccdo");

	// Diamonds count, whoever gives them.
	Controller->StartLiveOpsFight();
	GrantEventReward(*GameInstance, Controller->GetEvent().MainReward, TEXT("LiveOps"));
	Controller->OnHostBeaten();
	EXPECT_TEXT(Describe(), "ccdd");
	EXPECT_TRUE(Controller->IsFinished());
}

TEST_F(LiveOps, ATaskWithoutAReadablePriceCannotBeSkipped)
{
	Start(TEXT(R"({"Task1": "PlayLottery 1, Coins 10, none, Skip 10 HC",
		"Task2": "PlayLottery 2, Coins 10, none, Skip 1O HC", "Task3": "PlayLottery 3, Coins 10, none, Skip -1 SC",
		"Task4": "PlayLottery 4, Coins 10, none, Skip 0 RV", "Task5": "PlayLottery 5, Coins 10, none, Skip 1 RV"})"));
	ASSERT_EQ(Controller->GetEvent().Tasks.Num(), 5);
	FString Skippable;
	for (const FLiveOpsTask& Task : Controller->GetEvent().Tasks)
		Skippable += Task.bSkippable ? TEXT("s") : TEXT("-");
	EXPECT_TEXT(Skippable, TEXT("s---s"));
}

TEST_F(LiveOps, EventStaysWithThePlayerUntilItIsOver)
{
	Start(TEXT(R"({"Title": "SPRING", "Task1": "PlayLottery 3"})"));
	Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery, 2);
	// Switched off for a while, it is nowhere to be seen, and goes on later.
	SetSection(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": false})"));
	Controller->OnConfigUpdated();
	EXPECT_TRUE(Controller->GetEvent().Tasks.IsEmpty());
	SetSection(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": true, "UnlockInStage": 1})"));
	Controller->OnConfigUpdated();
	EXPECT_EQ(GetTask(0).Progress, 2);
	PassHours(48.0);
	EXPECT_TRUE(Controller->IsFinished());
	EXPECT_FALSE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery));
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
	Controller->ArchiveFinishedEvent();
	EXPECT_FALSE(Controller->IsEventActive());
	EXPECT_TRUE(Controller->GetEvent().Tasks.IsEmpty());
}

TEST_F(LiveOps, WhoBoxesWhenAnEventEndsHasBoxedInIt)
{
	Start(TEXT(R"({"Task1": "PerformDodge 4"})"));
	PassHours(47.9);
	EnterRing();
	EXPECT_TRUE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge));
	PassHours(0.2);
	Game.Tick(720.0f);
	EXPECT_TRUE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge));
	LeaveRing();
	EXPECT_FALSE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge));
	EXPECT_EQ(GetTask(0).Progress, 2);
	EnterRing();
	EXPECT_FALSE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge));
}

TEST_F(LiveOps, TheOnlyFightInAnEventMayOutlastIt)
{
	Start(TEXT(R"({"Task1": "PerformDodge 4"})"));
	PassHours(47.9);
	EnterRing();
	PassHours(0.2);
	Game.Tick(720.0f);
	EXPECT_TRUE(Controller->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge));
	LeaveRing();
	EXPECT_TRUE(Controller->IsFinished());
}

TEST_F(LiveOps, EventsWithoutDatesTakeTurns)
{
	StartTurns();
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "Two");
	EXPECT_EQ(Controller->GetSecondsLeft(), 5 * 86400 / 2);
	PassHours(24.0 * 3);
	Controller->ArchiveFinishedEvent();
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "One");
}

TEST_F(LiveOps, AnEventOfAClockThatWasAheadGoes)
{
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) + FTimespan::FromDays(5));
	StartTurns();
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "One");
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
	Controller->OnConfigUpdated();
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "Two");
}

TEST_F(LiveOps, AnHourOfAClockThatWasAheadCounts)
{
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) + FTimespan::FromHours(1));
	SetSection(TEXT("Two"), TEXT(R"({"Task1": "PlayLottery 3"})"));
	StartTurns();
	Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
	Controller->OnConfigUpdated();
	EXPECT_EQ(GetTask(0).Progress, 1);
}

TEST_F(LiveOps, NobodyWaitsLongerForATaskAfterAClockThatWasAhead)
{
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) + FTimespan::FromHours(40));
	Start(TEXT(R"({"Task1": "PlayLottery, Coins 1, TimeToUnlock 2 false"})"));
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
	GameInstance->OnApplicationHasReactivated.Broadcast();
	EXPECT_TEXT(Describe(), "-");
	PassHours(2.0);
	GameInstance->OnApplicationHasReactivated.Broadcast();
	EXPECT_TEXT(Describe(), "o");
}

TEST_F(LiveOps, AClockThatWasAheadEndsNothing)
{
	PlayLotteryTwice();
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) + FTimespan::FromDays(3));
	Controller->OnConfigUpdated();
	Controller->ClaimAllCompletedRewards();
	Controller->ArchiveFinishedEvent();
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "One");
	// Whoever sets it comes back to the game afterwards.
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
	GameInstance->OnApplicationHasReactivated.Broadcast();
	EXPECT_TRUE(Controller->IsEventActive());
	EXPECT_TEXT(Describe(), "co");
	EXPECT_EQ(GetTask(1).Progress, 1);
}

TEST_F(LiveOps, AClockThatWasBehindTakesNothingBack)
{
	PlayLotteryTwice();
	Controller->ClaimAllCompletedRewards();
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) - FTimespan::FromDays(3));
	GameInstance->OnApplicationHasReactivated.Broadcast();
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "One");
	FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon));
	GameInstance->OnApplicationHasReactivated.Broadcast();
	EXPECT_TEXT(Describe(), "co");
	EXPECT_EQ(GetTask(1).Progress, 1);
}

TEST_F(LiveOps, AFinishedEventDoesntComeAgainAfterAClockThatWasAhead)
{
	SetSection(TEXT("Two"), TEXT(R"({"Task1": "PlayLottery, Coins 10"})"));
	StartTurns();
	Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
	Controller->ClaimAllCompletedRewards();
	Controller->ArchiveFinishedEvent();
	for (const double Days : {3.0, 0.0, 0.0})
	{
		FClock::SetUtc(FDateTime::FromUnixTimestamp(Noon) + FTimespan::FromDays(Days));
		Controller->OnConfigUpdated();
		EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, Days > 0.0 ? "One" : "");
	}
}

TEST_F(LiveOps, HostOfTheNextEventIsNotBeatenYet)
{
	StartTurns();
	for (const bool bPaid : {false, true})
	{
		const FString Event = Controller->GetEvent().ConfigResourceName;
		Controller->TryActivate();
		if (bPaid)
			Controller->SetFightFeePaid();
		Controller->StartLiveOpsFight();
		PassHours(24.0 * 5);
		Controller->OnConfigUpdated();
		Controller->OnHostBeaten();
		// Whoever has paid for the fight had begun the event, and sees its end.
		EXPECT_EQ(Controller->GetEvent().ConfigResourceName == Event, bPaid);
		EXPECT_EQ(Controller->GetEvent().bMainRewardClaimed, bPaid);
	}
}

TEST_F(LiveOps, EventsBeginForWhoHasComeFarEnough)
{
	SetSection(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": true, "UnlockInStage": 2,
		"RepeatFrom": "22/02/2026 00:00", "RepeatDays": 5, "LiveOpsConfig1": "One", "LiveOpsConfig2": "Two"})"));
	SetSection(TEXT("One"), TEXT(R"({"Task1": "PlayLottery, Coins 1, TimeToUnlock 2 false"})"));
	FEventsFixture::Start();
	Controller = GameInstance->GetControllerLiveOps();
	// The one that nobody has told him of makes room for the next, by itself.
	PassHours(24.0 * 3);
	Game.Tick(86400.0f * 3);
	EXPECT_FALSE(Controller->IsFinished());
	EXPECT_TEXT(Controller->GetEvent().ConfigResourceName, "One");
	EXPECT_FALSE(Controller->TryActivate());
	PassHours(2.0);
	Game.Tick(7201.0f);
	EXPECT_TEXT(Describe(), "-");

	Career->GetNewCareerManager()->SetTierProgress(0, 0, 1, 1);
	EXPECT_TRUE(Controller->TryActivate());
	EXPECT_TEXT(Describe(), "-");
	PassHours(2.0);
	Game.Tick(7201.0f);
	EXPECT_TEXT(Describe(), "o");
}

TEST_F(LiveOps, LockedTasksOpen)
{
	Start(TEXT(R"({"Task1": "PlayLottery, Coins 1, none", "Task2": "WatchRV, Coins 1, taskstounlock 1",
		"Task3": "PlayLottery, Coins 1, TimeToUnlock 2 false", "Task4": "WatchRV, Coins 1, TimeToUnlock 9 true"})"));
	EXPECT_TEXT(Describe(), "o---");
	Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
	EXPECT_TEXT(Describe(), "do--");
	PassHours(2.0);
	Game.Tick(7201.0f);
	EXPECT_TEXT(Describe(), "doo-");
	Controller->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
	EXPECT_TEXT(Describe(), "dodo");
}

TEST_F(LiveOps, FightsFulfilTasks)
{
	Start(TEXT(R"({"Task1": "WinUsingOnlyLeftPunches", "Task2": "WinUsingOnlyRightPunches", "Task3": "WinByPoints",
		"Task4": "WinWithoutGettingKnockedDown", "Task5": "WinFightInRound 1 2", "Task6": "WinFightInTime 1 89",
		"Task7": "PerformDodge 4", "Task8": "NoSpecialMoves 2"})"));
	UPG2CurrentFightController* Ring = GameInstance->GetFightController();
	Ring->ServerFightConfig.RoundLength = 60;
	Ring->ResetRoundStatistics();
	Ring->PlayerRoundStatistics[0].LeftHeadJab = 3;
	Ring->PlayerRoundStatistics[0].PerfectDodges = 3;
	Ring->PlayerRoundStatistics[1].LeftBodyHookMiss = 1;
	Ring->PlayerRoundStatistics[1].Timeleft = 30;
	Ring->OpponentRoundStatistics[1].OpponentsKDs = 1;
	Ring->SetCurrentRound(1);
	Career->SetLastFightResult(EFightResult::EFR_Lose);
	Controller->EvaluateFightTasks();
	EXPECT_TEXT(Describe(), "oooooooo");
	Career->SetLastFightResult(EFightResult::EFR_WinByKD);
	Controller->EvaluateFightTasks();
	EXPECT_TEXT(Describe(), "dooodooo");
}

TEST_F(LiveOps, WhoGivesUpBeginsTheRowOfHisWinsAnew)
{
	Start(TEXT(R"({"Task1": "WinOnlineFightInRow 3"})"));
	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("OnlineFights"));
	Career->SetCurrentEventOverride(Fight);
	Career->SetLastFightResult(EFightResult::EFR_Win);
	Controller->EvaluateFightTasks();
	EXPECT_EQ(GetTask(0).Progress, 1);
	Career->OnFightStarting();
	GameInstance->GetControllerPostFight()->GiveUpFight();
	EXPECT_EQ(GetTask(0).Progress, 0);
}

TEST_F(LiveOps, AllCoinsOfAnOnlineFightCount)
{
	Start(TEXT(R"({"Task1": "EarnCoinsInOnlineFight 100"})"));
	GrantEventReward(*GameInstance, TEXT("Coins 30"), TEXT("WinStreakBonus"));
	EXPECT_EQ(GetTask(0).Progress, 0);
	FCareerEventSettings Fight;
	Fight.SetEventWord(TEXT("OnlineFights"));
	Career->SetCurrentEventOverride(Fight);
	GrantEventReward(*GameInstance, TEXT("Coins 30"), TEXT("WinStreakBonus"));
	EXPECT_EQ(GetTask(0).Progress, 30);
}

TEST_F(LiveOps, OffersTakeTurns)
{
	Start(TEXT(R"({"OffersList": "A,B,C", "OffersCycleInterval": 30, "CanRefreshOffer": true, "Task1": "WatchRV"})"));
	EXPECT_TEXT(Controller->GetCurrentOffer(), "A");
	FString Available = TEXT("BC");
	FEventOffers::IsAvailable = [&Available](const FString& Offer) { return Available.Contains(Offer); };
	Profile->AddMenuTime(100.0);
	FString Seen;
	for (int32 HalfHour = 0; HalfHour < 3; ++HalfHour)
	{
		Seen += Controller->GetCurrentOffer();
		Profile->AddMenuTime(1800.0);
	}
	EXPECT_TEXT(Seen, "BCB");
	FEventOffers::CanBeTaken = [](const FString&) { return false; };
	EXPECT_FALSE(Controller->HasNextOffer()) << "nobody pays for what isn't sold";
	FEventOffers::CanBeTaken = FEventOffers::IsAvailable;
	EXPECT_TRUE(Controller->HasNextOffer());
	Controller->RefreshOffer();
	// He has paid for it, so that it outlasts his fights.
	EnterRing();
	Profile->AddMenuTime(1800.0);
	LeaveRing();
	EXPECT_TEXT(Controller->GetCurrentOffer(), "C");
	Available = TEXT("ABC");
	Controller->OnConfigUpdated();
	EXPECT_TEXT(Controller->GetCurrentOffer(), "A");
}
