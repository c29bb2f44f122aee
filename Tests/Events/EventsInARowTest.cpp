#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/Deeds.h"
#include "Events/EventsFixture.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "Events/PG2ControllerLiveOps.h"
#include "Events/PG2ControllerRoadToGlory.h"

namespace
{
/** Live event, road to glory and the boxing pass's season all change together, every five days at midnight. */
class EventsInARow : public FEventsFixture
{
protected:
	static constexpr int32 Earned = 1111;

	void Begin()
	{
		SetSection(TEXT("LiveOpsSeq"), TEXT(R"({"LiveOpsFeatureEnabled": true, "RepeatFrom": "22/02/2026 00:00",
			"RepeatDays": 5, "LiveOpsConfig1": "Live", "LiveOpsConfig2": "Live"})"));
		SetSection(TEXT("Live"), TEXT(R"({"Task1": "PlayLottery, Coins 10", "Task2": "PerformDodge 2, Coins 1"})"));
		SetSection(TEXT("RoadToGlory"), TEXT(R"({"Enabled": true, "RepeatFrom": "22/02/2026 00:00", "RepeatDays": 5,
			"EventsCount": 2, "Event1": "Leo,Rex", "Event2": "Ida,Eve", "FightRiskReward1": "1,3"})"));
		SetSection(TEXT("RoadToGloryRewards"), TEXT(R"({"RewardsTreshold1": "Coins 100, Diamonds 1"})"));
		SetSection(TEXT("BoxingPassSeq"), TEXT(R"({"Enabled": true, "StartTime": "22/02/2026 00:00",
			"BPConf1": "5,Season", "BPConf2": "5,Season"})"));
		SetSection(TEXT("Season"),
			TEXT(R"({"Enabled": true, "Levels": 5, "ExpPerLevel": 100, "Reward1": "Coins 1000,Diamonds 1"})"));
		Start();
	}
	void BeginAgain()
	{
		Game.Tick(0.1f);
		Game.Stop();
		GameInstance = Game.Start<UPG2GameInstance>();
		Begin();
	}
	/** As the menu does when it opens. */
	void OpenMenu() const
	{
		LeaveRing();
		UPG2ControllerLiveOps& Live = *GameInstance->GetControllerLiveOps();
		if (Live.IsFinished())
		{
			Live.ClaimAllCompletedRewards();
			Live.ArchiveFinishedEvent();
		}
		GameInstance->GetControllerBoxingPass()->UpdateSeason();
		TakeForgottenGifts();
	}
	void Claim() const
	{
		GameInstance->GetControllerLiveOps()->ClaimAllCompletedRewards();
		GameInstance->GetControllerRoadToGlory()->ClaimReward(1);
		GameInstance->GetControllerBoxingPass()->ClaimReward(1, false);
	}
	void ExpectNewEvents() const
	{
		const UPG2ControllerLiveOps& Live = *GameInstance->GetControllerLiveOps();
		EXPECT_TRUE(Live.IsEventActive());
		EXPECT_EQ(Live.GetEvent().Tasks.Num(), 2);
		EXPECT_EQ(Live.GetEvent().GetTotalProgress(), 0);
		const UPG2ControllerRoadToGlory& Road = *GameInstance->GetControllerRoadToGlory();
		EXPECT_TRUE(Road.IsEventRunning());
		EXPECT_FALSE(Road.IsAvailable());
		EXPECT_EQ(Road.GetCurrentPoints(), 0);
		const UPG2ControllerBoxingPass& Pass = *GameInstance->GetControllerBoxingPass();
		EXPECT_GT(Pass.GetSecondsLeft(), 0);
		EXPECT_EQ(Pass.GetFractionalLevel(), 0.0f);
		EXPECT_FALSE(Pass.HasClaimableReward());
	}
};
}

TEST_F(EventsInARow, EachPaysOnceAndMakesRoomForTheNext)
{
	enum class EWhere : uint8
	{
		Menu,
		Ring,
		Away,
		/** With a save from before events wrote down when they had begun. */
		AwayWithOldSave
	};
	const struct
	{
		EWhere Where;
		double Days;
		bool bClaimed;
	} Cases[] = {{EWhere::Menu, 5, false}, {EWhere::Menu, 5, true}, {EWhere::Menu, 5, false}, {EWhere::Ring, 5, false},
		{EWhere::Ring, 5, true}, {EWhere::Ring, 5, false}, {EWhere::Away, 5, false}, {EWhere::Away, 35, true},
		{EWhere::Away, 30, false}, {EWhere::AwayWithOldSave, 5, false}, {EWhere::AwayWithOldSave, 5, true},
		{EWhere::Menu, 5, false}};
	Begin();
	for (const auto& Case : Cases)
	{
		SCOPED_TRACE(&Case - Cases);
		ExpectNewEvents();
		const int32 Coins = Profile->GetCoins();
		UPG2ControllerLiveOps* Live = GameInstance->GetControllerLiveOps();
		UPG2ControllerRoadToGlory* Road = GameInstance->GetControllerRoadToGlory();
		UPG2ControllerBoxingPass* Pass = GameInstance->GetControllerBoxingPass();
		Live->ReportTaskEvent(ELiveOpsTaskKind::PlayLottery);
		Live->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge);
		Road->SelectTeam(false);
		Road->AddPoints(4);
		Pass->AddExperience(99);
		Road->StartFight(1);
		if (Case.Where == EWhere::Ring)
		{
			EnterRing();
			PassHours(24.0 * Case.Days);
			Game.Tick(86400.0f * 5);
		}
		Live->ReportTaskEvent(ELiveOpsTaskKind::PerformDodge);
		Road->OnFightWon();
		Pass->AddExperience(1);
		if (Case.bClaimed)
			Claim();
		if (Case.Where == EWhere::AwayWithOldSave)
			Profile->GetLiveOpsData().Remove(TEXT("BeginTimestamp"));
		if (Case.Where != EWhere::Ring)
			PassHours(24.0 * Case.Days);
		if (Case.Where == EWhere::Menu)
			Game.Tick(86400.0f * 5);
		else if (Case.Where != EWhere::Ring)
			BeginAgain();
		OpenMenu();
		EXPECT_EQ(Profile->GetCoins(), Coins + Earned);
	}
}
