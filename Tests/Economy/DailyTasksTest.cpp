#include "Core/Clock.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerTimedEvents.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "PushNotification.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Store/DueGifts.h"
#include "Support/GameFixture.h"
#include "Training/PG2ControllerFlexTutorials.h"

using EType = EDailyTaskType;

namespace
{
/** Three tasks, and the one for all of them. */
class FDailyTasksFixture : public FGameFixture
{
public:
	UPG2GameInstance* Game = Start<UPG2GameInstance>();
	UPG2ControllerDailyTasks* Tasks;

	FDailyTasksFixture()
	{
		FClock::Stop(FDateTime(2026, 5, 4, 12));
		Game->InitControllers();
		FPG2OnlineSettingsStore& Store = Game->GetControllerOnlineSettings()->GetStore();
		Store.SetSectionFromText(TEXT("DailyTasksConfig"), TEXT(R"({"DailyTasks_Count": 5,
			"DailyTasks_ExpirationTime": 86400, "DailyTask_00": "DailyTask_All_Tasks", "DailyTask_00_Active": true,
			"DailyTask_01": "DailyTask_Dodge", "DailyTask_01_Active": true, "DailyTask_02": "DailyTask_Ko",
			"DailyTask_02_Active": true, "DailyTask_03": "DailyTask_Minigames", "DailyTask_03_Active": true,
			"DailyTask_04": "DailyTask_Boosts"})"));
		const auto Define = [&](const TCHAR* Name, const TCHAR* Text) { Store.SetSectionFromText(Name, Text); };
		Define(TEXT("DailyTask_Dodge"),
			TEXT(R"({"Steps_Required": 2, "Reward_00_Count": 70, "Reward_00_Type": "COINS"})"));
		Define(TEXT("DailyTask_Ko"),
			TEXT(R"({"Steps_Required": 1, "Stars_Required": 99, "Reward_00_Count": 1, "Reward_00_Type": "XP"})"));
		Define(TEXT("DailyTask_Minigames"), TEXT(R"({"Steps_Required": 1, "Trigger_Value": 50, "Reward_00_Count": 1,
				"Reward_00_Type": "CONDITION_REFILL"})"));
		Define(TEXT("DailyTask_All_Tasks"), TEXT(R"({"Reward_00_Count": 3, "Reward_00_Type": "DIAMONDS"})"));
		Tasks = Game->GetControllerDailyTasks();
		Tasks->Update(true);
	}
	~FDailyTasksFixture() { FClock::Restart(); }

	int32 GetSteps(EType Type) const { return Tasks->FindTask(Type) ? Tasks->FindTask(Type)->Progress : -1; }
};
}

TEST(DailyTasks, CountWhatIsOpenAndPayOnce)
{
	const FDailyTasksFixture Day;
	ASSERT_EQ(Day.Tasks->GetTasks().Num(), 4) << "one slot is switched off";
	EXPECT_EQ(Day.Tasks->GetTasks().Last().Type, EType::DT_ALL_TASKS);

	Day.Tasks->AddProgress(EType::DT_KO);
	EXPECT_EQ(Day.GetSteps(EType::DT_KO), 0) << "it takes more stars";
	for (int32 Step = 0; Step < 3; ++Step)
		Deeds::Tell(Day.Game, EDeed::Dodged);
	EXPECT_EQ(Day.GetSteps(EType::DT_DODGE), 2);
	EXPECT_EQ(Day.GetSteps(EType::DT_ALL_TASKS), 0);
	Deeds::Tell(Day.Game, EDeed::TrainingPointsScored, 30);
	EXPECT_EQ(Day.GetSteps(EType::DT_MINIGAMES), 0);
	Deeds::Tell(Day.Game, EDeed::TrainingPointsScored, 30);
	EXPECT_EQ(Day.GetSteps(EType::DT_MINIGAMES), 1);
	EXPECT_EQ(Day.GetSteps(EType::DT_ALL_TASKS), 1) << "closed tasks don't count";
	EXPECT_EQ(Day.Tasks->GetClaimableCount(), 3);

	UPG2PlayerProfile* Profile = Day.Game->GetPlayerProfile();
	UPG2PlayerProfileManager* Purse = UPG2PlayerProfileManager::Create(Day.Game, Profile);
	const int32 Coins = Profile->GetCoins();
	EXPECT_TRUE(Day.Tasks->ClaimTask(EType::DT_DODGE, *Purse));
	EXPECT_FALSE(Day.Tasks->ClaimTask(EType::DT_DODGE, *Purse));
	EXPECT_FALSE(Day.Tasks->ClaimTask(EType::DT_KO, *Purse));
	EXPECT_EQ(Profile->GetCoins(), Coins + 72) << "rewards that nobody filled in are a coin each";

	// The next start of the game finds everything as it was.
	Day.Tasks->Update(false);
	EXPECT_EQ(Day.Tasks->GetClaimableCount(), 2);
	EXPECT_TRUE(Day.Tasks->FindTask(EType::DT_DODGE)->bClaimed);
	const int32 Refills = Profile->GetFreeRefills();
	EXPECT_TRUE(Day.Tasks->ClaimTask(EType::DT_MINIGAMES, *Purse));
	EXPECT_EQ(Profile->GetFreeRefills(), Refills + 3);
}

TEST(Deeds, AreAllKnownAndCountOnce)
{
	const FDailyTasksFixture Day;
	for (uint8 Deed = 0; Deed < static_cast<uint8>(EDeed::Count); ++Deed)
		Deeds::Tell(Day.Game, static_cast<EDeed>(Deed));
	EXPECT_EQ(Day.Game->GetControllerGameEvents()->SumCountsOfType(EGameEvent::SpecialMoveTrained), 1);
	EXPECT_EQ(Day.GetSteps(EType::DT_DODGE), 1);
}

TEST(DailyTasks, BeginAnewEveryDay)
{
	const FDailyTasksFixture Day;
	Day.Tasks->AddProgress(EType::DT_DODGE);
	const int64 Left = Day.Tasks->GetSecondsLeft();
	EXPECT_GT(Left, 0);
	FClock::Advance(FTimespan::FromSeconds(static_cast<double>(Left) + 2.0));
	Day.Tasks->AddProgress(EType::DT_DODGE);
	EXPECT_EQ(Day.GetSteps(EType::DT_DODGE), 1);
}

TEST(DailyTasks, PayWhoeverIsInTheRingAtMidnight)
{
	const FDailyTasksFixture Day;
	UPG2PlayerProfile* Profile = Day.Game->GetPlayerProfile();
	UPG2PlayerProfileManager* Purse = UPG2PlayerProfileManager::Create(Day.Game, Profile);
	const int32 Coins = Profile->GetCoins();
	UPG2ControllerTimedEvents* TimedEvents = Day.Game->GetControllerTimedEvents();
	for (const bool bInRing : {true, false})
	{
		Day.Tasks->AddProgress(EType::DT_DODGE);
		if (bInRing)
			TimedEvents->AddTimedEvent({.Type = ETimedEvent::Fight});
		else
			Day.Tasks->AddProgress(EType::DT_DODGE);
		FClock::Advance(FTimespan::FromDays(1));
		Day.Tasks->AddProgress(EType::DT_DODGE);
		EXPECT_EQ(Day.GetSteps(EType::DT_DODGE), bInRing ? 2 : 1);
		// As the menu does when it opens.
		Day.Tasks->Update(false);
		TimedEvents->RemoveTimedEvents(ETimedEvent::Fight);
		EXPECT_EQ(Day.GetSteps(EType::DT_DODGE), bInRing ? 0 : 1);
		DueGifts::GiveForgotten(*Purse);
		EXPECT_EQ(Profile->GetCoins(), Coins + 72);
	}
}

TEST(DailyTasks, TakeWhatNobodyHasClaimedAlongAtMidnight)
{
	const FDailyTasksFixture Day;
	UPG2PlayerProfile* Profile = Day.Game->GetPlayerProfile();
	const int32 Coins = Profile->GetCoins();
	Day.Tasks->Update(false);
	for (int32 Step = 0; Step < 2; ++Step)
		Day.Tasks->AddProgress(EType::DT_DODGE);
	EXPECT_GT(Day.Tasks->GetClaimableCount(), 0);
	FClock::Advance(FTimespan::FromSeconds(static_cast<double>(Day.Tasks->GetSecondsLeft()) + 1.0));
	Day.Tasks->Update(false);
	EXPECT_EQ(Day.Tasks->GetClaimableCount(), 0);
	DueGifts::GiveForgotten(*UPG2PlayerProfileManager::Create(Day.Game, Profile));
	EXPECT_EQ(Profile->GetCoins(), Coins);
}

TEST(DailyTasks, PayOnceWhoeverLeavesTheGameInTheRingAfterMidnight)
{
	const FDailyTasksFixture Day;
	UPG2PlayerProfile* Profile = Day.Game->GetPlayerProfile();
	const int32 Coins = Profile->GetCoins();
	for (int32 Step = 0; Step < 2; ++Step)
		Day.Tasks->AddProgress(EType::DT_DODGE);
	Day.Tasks->SetDirty(true);
	Day.Game->GetControllerTimedEvents()->AddTimedEvent({.Type = ETimedEvent::Fight});
	FClock::Advance(FTimespan::FromDays(1));
	Day.Tasks->AddProgress(EType::DT_KO);
	// The next start reads what was saved.
	Day.Tasks->OnProfileReplaced();
	DueGifts::GiveForgotten(*UPG2PlayerProfileManager::Create(Day.Game, Profile));
	EXPECT_EQ(Profile->GetCoins(), Coins + 72);
}

TEST(DailyTasks, SurviveAClockThatWasAhead)
{
	const FDailyTasksFixture Day;
	FClock::SetUtc(FDateTime(2026, 6, 13, 12));
	Day.Tasks->Update(false);
	FClock::SetUtc(FDateTime(2026, 5, 5, 12));
	Day.Tasks->Update(false);
	EXPECT_LE(Day.Tasks->GetSecondsLeft(), 86400);
	EXPECT_EQ(Day.Tasks->GetTasks().Num(), 4);
}

TEST(DailyTasks, AreNeitherLostNorPaidAgainByAClockThatWasBehind)
{
	const FDailyTasksFixture Day;
	UPG2PlayerProfileManager* Purse = UPG2PlayerProfileManager::Create(Day.Game, Day.Game->GetPlayerProfile());
	for (int32 Step = 0; Step < 2; ++Step)
		Deeds::Tell(Day.Game, EDeed::Dodged);
	Deeds::Tell(Day.Game, EDeed::TrainingPointsScored, 60);
	EXPECT_TRUE(Day.Tasks->ClaimTask(EType::DT_DODGE, *Purse));
	const int32 Claimable = Day.Tasks->GetClaimableCount();
	EXPECT_GT(Claimable, 0);
	for (const int32 Days : {-3, 3, -400, 400})
	{
		FClock::Advance(FTimespan::FromDays(Days));
		Day.Tasks->Update(false);
		EXPECT_EQ(Day.Tasks->GetClaimableCount(), Claimable);
		EXPECT_TRUE(Day.Tasks->FindTask(EType::DT_DODGE)->bClaimed);
		EXPECT_LE(Day.Tasks->GetSecondsLeft(), 86400);
	}
	FClock::Advance(FTimespan::FromDays(1));
	Day.Tasks->Update(false);
	EXPECT_EQ(Day.Tasks->GetClaimableCount(), 0);
}

TEST(DailyTasks, ADayThatAClockHasHadBeforeIsntPaidAgain)
{
	const FDailyTasksFixture Day;
	UPG2PlayerProfileManager* Purse = UPG2PlayerProfileManager::Create(Day.Game, Day.Game->GetPlayerProfile());
	const auto Move = [&Day](int32 Days)
	{
		FClock::Advance(FTimespan::FromDays(Days));
		Day.Tasks->Update(false);
	};
	Move(1);
	for (int32 Step = 0; Step < 2; ++Step)
		Deeds::Tell(Day.Game, EDeed::Dodged);
	EXPECT_TRUE(Day.Tasks->ClaimTask(EType::DT_DODGE, *Purse));
	Move(-1);
	EXPECT_TRUE(Day.Tasks->FindTask(EType::DT_DODGE)->bClaimed);
	// Midnight comes while he boxes.
	FClock::Advance(FTimespan::FromDays(1));
	Deeds::Tell(Day.Game, EDeed::Dodged);
	EXPECT_TRUE(Day.Tasks->FindTask(EType::DT_DODGE)->bClaimed);
}

TEST(DailyTasks, RemindEveryDayThatLongBeforeItsEnd)
{
	FDailyTasksFixture Day;
	Day.Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(TEXT("DailyTasksConfig"),
		TEXT(R"({"DailyTasks_Count": 1, "DailyTasks_ExpirationTime": 86400, "DailyTasks_LocalPush_Active": true,
			"DailyTask_00": "DailyTask_Dodge", "DailyTask_00_Active": true})"));
	FPushNotificationIOS& Device = FPushNotificationIOS::Get();
	for (const int32 Zone : {0, -5, -10})
	{
		FClock::SetUtcOffset(FTimespan::FromHours(Zone));
		Day.Tasks->Update(true);
		ASSERT_EQ(Device.GetScheduled().Num(), 1) << "UTC" << Zone;
		FClock::Advance(FTimespan::FromSeconds(static_cast<double>(Day.Tasks->GetSecondsLeft()) + 2.0));
		// The device has only slept; nobody has started the game anew.
		Day.Tick(60.1f, 20.0f);
		EXPECT_EQ(Device.GetScheduled().Num(), 1) << "the day after, UTC" << Zone;
	}
}

TEST(DailyTasks, NobodyShallDoWhatTheCareerHasNotOpened)
{
	FDailyTasksFixture Day;
	FPG2OnlineSettingsStore& Store = Day.Game->GetControllerOnlineSettings()->GetStore();
	Store.SetSectionFromText(
		TEXT("DailyTasksConfig"), TEXT(R"({"DailyTasks_Count": 1, "DailyTasks_ExpirationTime": 86400,
			"DailyTask_00": "DailyTask_Use_Super_Focus", "DailyTask_00_Active": true})"));
	Store.SetSectionFromText(TEXT("DailyTask_Use_Super_Focus"),
		TEXT(R"({"Steps_Required": 1, "Reward_00_Count": 1, "Reward_00_Type": "XP"})"));
	for (const int32 Stage : {0, 5})
	{
		UPG2ControllerFlexTutorials::Get()->Focus.Stage = Stage;
		Day.Tasks->Update(true);
		const FDailyTaskRewardItem* Task = Day.Tasks->FindTask(EType::DT_USE_SUPER_FOCUS);
		ASSERT_TRUE(Task);
		EXPECT_EQ(Task->bUnlocked, Stage == 0);
	}
}

TEST(DailyTasks, CountInAFightWhatHasOpenedBeforeIt)
{
	const FDailyTasksFixture Day;
	Day.Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("DailyTasksConfig"), TEXT(R"({"DailyTasks_Count": 1, "DailyTasks_ExpirationTime": 86400,
			"DailyTask_00": "DailyTask_Parry", "DailyTask_00_Active": true})"));
	Day.Game->GetControllerOnlineSettings()->GetStore().SetSectionFromText(
		TEXT("DailyTask_Parry"), TEXT(R"({"Steps_Required": 3, "Reward_00_Count": 1, "Reward_00_Type": "XP"})"));
	Day.Tasks->Update(true);
	Deeds::Tell(Day.Game, EDeed::GuardLeant);
	EXPECT_EQ(Day.GetSteps(EType::DT_PARRY), 0) << "his controls don't parry";
	Day.Game->GetPlayerProfile()->GetOptions().ParryControls = 1;
	Day.Tasks->SetDirty(true);
	Deeds::Tell(Day.Game, EDeed::GuardLeant);
	EXPECT_EQ(Day.GetSteps(EType::DT_PARRY), 1);
}

TEST(DailyTasks, TheSameTaskTwiceTakesAsMuchWorkAsOnce)
{
	const FDailyTasksFixture Day;
	FPG2OnlineSettingsStore& Store = Day.Game->GetControllerOnlineSettings()->GetStore();
	Store.SetSectionFromText(
		TEXT("DailyTasksConfig"), TEXT(R"({"DailyTasks_Count": 2, "DailyTasks_ExpirationTime": 86400,
			"DailyTask_00": "DailyTask_Minigames", "DailyTask_00_Active": true,
			"DailyTask_01": "DailyTask_Minigames", "DailyTask_01_Active": true})"));
	Store.SetSectionFromText(TEXT("DailyTask_Minigames"),
		TEXT(R"({"Steps_Required": 2, "Trigger_Value": 50, "Reward_00_Count": 1, "Reward_00_Type": "XP"})"));
	Day.Tasks->Update(true);
	for (const int32 Steps : {1, 2})
	{
		Deeds::Tell(Day.Game, EDeed::TrainingPointsScored, 50);
		for (const FDailyTaskRewardItem& Task : Day.Tasks->GetTasks())
			EXPECT_EQ(Task.Progress, Steps);
	}
}

TEST(DailyTasks, AreSavedAsTheyAlwaysWere)
{
	FDailyTaskRewardItem Task;
	ASSERT_TRUE(FDailyTaskRewardItem::Parse(TEXT("0,,,3,1,0,0,0,0,0,100,1,1,5,1,0,0,1"), Task));
	EXPECT_EQ(Task.StepsRequired, 3);
	EXPECT_EQ(Task.Rewards[1].Type, EDailyTaskRewardType::BRONZE_CARD);
	EXPECT_TRUE(Task.bUnlocked);
	EXPECT_EQ(Task.ToText(), TEXT("0,,,3,1,0,0,0,0,0,100,1,1,5,1,0,0,1"));
	ASSERT_TRUE(FDailyTaskRewardItem::Parse(TEXT("0,3,1,0,0,0,0,0,100,1,1,5,1,0,0"), Task));
	EXPECT_FALSE(Task.bUnlocked);
	for (const TCHAR* Bad :
		{TEXT(""), TEXT("0,3,1,0,0,0,0,0,100,1,1,5,1,0"), TEXT("1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17")})
		EXPECT_FALSE(FDailyTaskRewardItem::Parse(Bad, Task)) << Bad;
}
