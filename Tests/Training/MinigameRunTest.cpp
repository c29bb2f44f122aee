#include "Animation/AnimInstance.h"
#include "Animation/SkeletalMeshActor.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/PG2ControllerCareer.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Support/GameFixture.h"
#include "Training/PG2BoxerMinigame.h"
#include "Training/PG2ControllerMinigames.h"
#include "Training/PG2MinigameHeavybag.h"
#include "Training/PG2MinigameJumpingRope.h"
#include "Training/PG2MinigameSpeedbag.h"
#include "Training/PG2TutorialBase.h"
#include "World/EngineUtils.h"

/** The gym with the heavy bag, as the player enters it. */
struct FMinigameRun : testing::Test
{
	FGameFixture Game;
	UPG2GameInstance* Instance = nullptr;
	APG2MinigameHeavybag* Bag = nullptr;

	void Enter(bool bInCareer, bool bKnowsIt = true)
	{
		Instance = Game.Start<UPG2GameInstance>();
		Game.Tick(0.5f, 0.1f);
		Instance->InitControllers();
		Bag = Cast<APG2MinigameHeavybag>(Open(EMinigameType::MT_HeavyBag, bInCareer, bKnowsIt));
		ASSERT_TRUE(Bag);
	}
	APG2MinigameTraining* Open(EMinigameType Type, bool bInCareer = false, bool bKnowsIt = true)
	{
		for (int32 Lesson = 0; Lesson < 3; ++Lesson)
			Instance->GetPlayerProfile()->SetTrainingTutorialDone(Lesson, bKnowsIt);
		Instance->GetMenuManager()->OpenMinigame(Type, bInCareer);
		Game.Tick(1.5f, 0.1f);
		return APG2MinigameTraining::Find(Game.GetWorld());
	}
	int64 GetPoints() const { return Instance->GetPlayerProfile()->GetCurrentFighter()->BasicInfo.Stats.StatPoints[0]; }
};

TEST_F(FMinigameRun, EveryPointTrainsTheFighter)
{
	Enter(false);
	const int64 Before = GetPoints();
	const float Length = Bag->GetRemainingTime();
	Bag->SetAutoInput(true);
	Game.Tick(1.0f, 0.05f);
	EXPECT_EQ(Bag->GetRemainingTime(), Length) << "nobody has started yet";
	Bag->StartMinigame();
	while (!Bag->IsMinigameEnded())
		Game.Tick(0.5f, 0.05f);
	const int32 Score = Bag->GetScore();
	EXPECT_GT(Score, 0);
	EXPECT_EQ(GetPoints(), Before + Score) << "whoever closes the game now has lost the run";
	Game.Tick(2.7f, 0.05f);
	const FMinigameResult* Result = Instance->GetControllerMinigames()->GetResult();
	ASSERT_TRUE(Result);
	EXPECT_EQ(Result->Score, Score);
	EXPECT_TRUE(Result->bBestScore);
	EXPECT_EQ(GetPoints(), Before + Score);
	EXPECT_EQ(Instance->GetPlayerProfile()->GetHeavyBagRecord().Best, Score);
}

TEST_F(FMinigameRun, TheClassThatOneChoseLearnsItsStrongSideFaster)
{
	Enter(false);
	const FPerk* HeavyHands = UPG2ControllerItems::Get()->FindPerk(TEXT("perk_sila"));
	ASSERT_TRUE(HeavyHands);
	UPG2FighterProfile* Fighter = Instance->GetPlayerProfile()->GetCurrentFighter();
	Fighter->Inventory.Perks[static_cast<int32>(HeavyHands->PerkType)] = 1;
	const int64 Before = GetPoints();
	Bag->SetAutoInput(true);
	Bag->StartMinigame();
	Game.Tick(8.0f, 0.05f);
	Bag->ExitMinigame();
	EXPECT_EQ(GetPoints(), Before + Bag->GetScore() + FMath::CeilToInt(Bag->GetScore() * 0.05f));

	const FMinigameResult* Result = Instance->GetControllerMinigames()->GetResult();
	ASSERT_TRUE(Result);
	const FFighterStats& Stats = Fighter->BasicInfo.Stats;
	EXPECT_EQ(Result->StatLevelStart + Result->LevelsEarned, Stats.GetStat(Result->Stat));
	EXPECT_FLOAT_EQ(Result->StatProgress * Stats.GetStatSpan(Result->Stat), Stats.GetStatProgress(Result->Stat));
}

TEST_F(FMinigameRun, NobodyGetsBetterThanTheBest)
{
	Enter(false);
	const int32 Best = Instance->GetFighterCreatorStatsManager()->GetStatMaximum(0);
	ASSERT_GT(Best, 0);
	Instance->GetPlayerProfile()->GetCurrentFighter()->BasicInfo.Stats.SetStat(EFighterStat::EFS_Strength, Best);
	Bag = Cast<APG2MinigameHeavybag>(Open(EMinigameType::MT_HeavyBag));
	const int64 Before = GetPoints();
	Bag->SetAutoInput(true);
	Bag->StartMinigame();
	Game.Tick(8.0f, 0.05f);
	const int32 Score = Bag->GetScore();
	EXPECT_GT(Score, 0);

	// But his points are points, also for the task of the day.
	UPG2ControllerDailyTasks* Tasks = Instance->GetControllerDailyTasks();
	FPG2OnlineSettingsStore& Settings = Instance->GetControllerOnlineSettings()->GetStore();
	Settings.SetSectionFromText(TEXT("DailyTasksConfig"), TEXT(R"({"DailyTasks_Count": 1,
		"DailyTasks_ExpirationTime": 86400, "DailyTask_00": "DailyTask_Minigames", "DailyTask_00_Active": true})"));
	Settings.SetSectionFromText(TEXT("DailyTask_Minigames"),
		*FString::Printf(
			TEXT(R"({"Steps_Required": 1, "Trigger_Value": %d, "Reward_00_Count": 1, "Reward_00_Type": "XP"})"),
			Score));
	Tasks->Update(true);
	Bag->ExitMinigame();
	EXPECT_EQ(GetPoints(), Before);
	EXPECT_GT(Instance->GetControllerMinigames()->GetResult()->StatProgress, 0.99f) << "nothing is left to do";
	const FDailyTaskRewardItem* Task = Tasks->FindTask(EDailyTaskType::DT_MINIGAMES);
	ASSERT_TRUE(Task);
	EXPECT_TRUE(Task->IsComplete());
}

TEST_F(FMinigameRun, RulesOfAnEarlierFightDontHoldInTheGym)
{
	Enter(false);
	FCareerEventSettings Online;
	Online.EventType = ECareerEventType::CareerEventType_OnlineFight;
	Instance->GetControllerCareer()->SetCurrentEventOverride(Online);
	ASSERT_FALSE(Instance->CanPauseFight());
	ASSERT_TRUE(Open(EMinigameType::MT_SpeedBag));
	EXPECT_TRUE(Instance->CanPauseFight());
}

TEST_F(FMinigameRun, WrongPunchesCostTheMultiplierAndTheSequence)
{
	Enter(false);
	Bag->SetNextActions({EMinigameHeavyAction::EMHA_JabLeftHead, EMinigameHeavyAction::EMHA_HookRightHead});
	Bag->StartMinigame();
	TArray<EFailReason> Failures;
	Bag->OnFailed.AddLambda([&](EFailReason Reason) { Failures.Add(Reason); });
	Bag->OnAreaPressed(true);
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Bag->GetSequence().GetCurrentTile(), 1);
	Bag->OnAreaPressed(true);
	Game.Tick(0.1f, 0.05f);
	EXPECT_EQ(Failures, TArray<EFailReason>{EFailReason::EFR_WrongSide});
	EXPECT_TRUE(Bag->GetSequence().Tiles.IsEmpty());
	// The next one runs out of time.
	const float Focus = Bag->GetFocus();
	EXPECT_GT(Focus, 0.0f);
	Game.Tick(12.0f, 0.05f);
	EXPECT_GT(Failures.Num(), 1);
	EXPECT_EQ(Failures.Last(), EFailReason::EFR_TooLate);
	EXPECT_EQ(Bag->GetFocus(), Focus) << "he has thrown nothing";
}

TEST_F(FMinigameRun, DevelopersCanAskForOneGoodHit)
{
	Enter(false);
	Bag->SetNextActions({EMinigameHeavyAction::EMHA_HookRightHead, EMinigameHeavyAction::EMHA_JabLeftHead});
	Bag->StartMinigame();
	EXPECT_TRUE(GEngine->Exec(Game.GetWorld(), TEXT("MinigameAutoHit")));
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Bag->GetSequence().GetCurrentTile(), 1);
}

TEST_F(FMinigameRun, ExercisesOfTheCareerBringNoExperience)
{
	Enter(true);
	const int64 Before = GetPoints();
	Bag->SetAutoInput(true);
	Bag->StartMinigame();
	Game.Tick(8.0f, 0.05f);
	EXPECT_GT(Bag->GetScore(), 0);
	Bag->ExitMinigame();
	EXPECT_EQ(GetPoints(), Before);
	EXPECT_FALSE(Instance->GetControllerMinigames()->GetResult()) << "the gym has nothing to show of it";
}

TEST_F(FMinigameRun, TheFirstTimeALessonWaitsForEachPunch)
{
	Enter(false, false);
	APG2TutorialBase* Lesson = APG2TutorialBase::Find(Game.GetWorld());
	ASSERT_TRUE(Lesson && Lesson->IsRunning());
	const float Length = Bag->GetRemainingTime();
	EXPECT_TRUE(Lesson->GetView().bTapToContinue);
	Lesson->OnTapToContinue(nullptr);

	// Nothing runs out, and after a mistake the same punch is asked for.
	Game.Tick(20.0f, 0.05f);
	EXPECT_EQ(Lesson->GetView().Gesture, ETutorialGesture::Jab);
	Bag->OnAreaPressed(false);
	Game.Tick(3.0f, 0.05f);
	ASSERT_FALSE(Bag->GetSequence().Tiles.IsEmpty());
	EXPECT_EQ(Bag->GetSequence().Tiles[0].Action, EMinigameHeavyAction::EMHA_JabLeftHead);
	Bag->OnAreaPressed(true);
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Lesson->GetView().Gesture, ETutorialGesture::Hook);

	Bag->SetAutoInput(true);
	for (int32 Count = 0; Count < 200 && !Lesson->GetView().bTapToContinue; ++Count)
		Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Bag->GetRemainingTime(), Length);
	Game.Tick(1.2f, 0.05f);
	EXPECT_GE(Bag->GetSequence().Tiles.Num(), 2) << "it still asks for the lesson's last punch";
	Lesson->OnTapToContinue(nullptr);
	EXPECT_FALSE(Lesson->IsRunning());
	EXPECT_TRUE(Instance->GetPlayerProfile()->IsTrainingTutorialDone(0));
	Bag->SetAutoInput(false);
	Game.Tick(1.0f, 0.05f);
	EXPECT_LT(Bag->GetRemainingTime(), Length);
	Bag->ExitMinigame();
	EXPECT_EQ(Instance->GetMenuManager()->LastMinigameResult.PerfectStrikes, 0) << "the lesson's punches";
}

TEST_F(FMinigameRun, APlayIsTakenWhenTheClockRuns)
{
	Enter(false);
	const UPG2FighterProfile& Fighter = *Instance->GetPlayerProfile()->GetCurrentFighter();
	const int32 Before = Fighter.GetTrainingSlots(EFighterStat::EFS_Strength);
	ASSERT_GT(Before, 0);
	Game.Tick(1.0f, 0.1f);
	EXPECT_EQ(Fighter.GetTrainingSlots(EFighterStat::EFS_Strength), Before);
	Bag->StartMinigame();
	Game.Tick(1.0f, 0.1f);
	EXPECT_EQ(Fighter.GetTrainingSlots(EFighterStat::EFS_Strength), Before - 1);
}

TEST_F(FMinigameRun, ARingOfTheRopeIsTouchedBestInTheMiddleOfItsTime)
{
	Enter(false);
	auto* Rope = Cast<APG2MinigameJumpingRope>(Open(EMinigameType::MT_JumpingRope));
	ASSERT_TRUE(Rope);
	using enum ECircleType;
	Rope->SetNextCircles({Right, Left, Both, Both, Left});
	TArray<EMinigameInput> Grades;
	Rope->OnActionGraded.AddLambda([&](EMinigameInput Grade) { Grades.Add(Grade); });
	Rope->StartMinigame();
	const auto IsBest = [&](const FCircle& Circle)
	{ return Circle.bActive && Circle.UpTimeInCircle * 3.0f >= Rope->GetSpawnDelay() * 0.46f; };
	const auto TouchNext = [&](bool bLeft, bool bRight, bool bWithMouse)
	{
		while (!Rope->GetCircles().ContainsByPredicate(IsBest))
			Game.Tick(0.01f);
		EXPECT_EQ(Rope->GetWaitingCircle()->Scale, 1.0f);
		for (const bool bTouched : {true, false})
		{
			if (bLeft)
				Rope->TouchHalf(true, bTouched, bWithMouse);
			if (bRight)
				Rope->TouchHalf(false, bTouched, bWithMouse);
			Game.Tick(0.01f);
		}
	};
	TouchNext(true, false, false);
	TouchNext(false, true, true);
	TouchNext(true, true, false);
	TouchNext(false, true, true);
	constexpr EMinigameInput Perfect = EMinigameInput::EMI_Perfect;
	EXPECT_EQ(Grades, (TArray<EMinigameInput>{Perfect, Perfect, Perfect, Perfect}));
	const float Focus = Rope->GetFocus();
	TouchNext(true, false, true);
	EXPECT_EQ(Grades.Last(), EMinigameInput::EMI_Wrong) << "a mouse can be on the wrong side, too";
	EXPECT_EQ(Rope->GetFocus(), Focus);
}

TEST_F(FMinigameRun, LongFramesMakeNoRingOfTheRopeLateOrShort)
{
	Enter(false);
	auto* Rope = Cast<APG2MinigameJumpingRope>(Open(EMinigameType::MT_JumpingRope));
	ASSERT_TRUE(Rope);
	Rope->StartMinigame();
	const TArray<FCircle>& Circles = Rope->GetCircles();
	while (Circles.Num() < 2)
		Game.Tick(0.22f);
	EXPECT_NEAR(Circles[0].UpTime - Circles[1].UpTime, Rope->GetSpawnDelay(), 0.06f);

	while (Circles[0].Scale > 1.23f)
		Game.Tick(0.002f);
	Game.Tick(0.05f);
	ASSERT_TRUE(Rope->GetWaitingCircle());
	EXPECT_LT(Rope->GetWaitingCircle()->UpTimeInCircle, 0.03f) << "it has just opened";
}

/** Between two frames the finger was down and up again. */
TEST_F(FMinigameRun, AQuickTapTouchesARingOfTheRope)
{
	Enter(false);
	auto* Rope = Cast<APG2MinigameJumpingRope>(Open(EMinigameType::MT_JumpingRope));
	ASSERT_TRUE(Rope);
	Rope->SetNextCircles({ECircleType::Right});
	bool bHit = false;
	Rope->OnActionGraded.AddLambda([&](EMinigameInput Grade) { bHit = Grade != EMinigameInput::EMI_Wrong; });
	Rope->StartMinigame();
	while (!Rope->GetWaitingCircle())
		Game.Tick(0.05f);
	Rope->TouchHalf(true, true);
	Rope->TouchHalf(true, false);
	Game.Tick(0.05f);
	EXPECT_TRUE(bHit);
}

TEST_F(FMinigameRun, OneTrapDoesntKeepTheNextAway)
{
	Enter(false);
	UPG2ControllerOnlineSettings& Settings = *Instance->GetControllerOnlineSettings();
	Settings.GetStore().SetSectionFromText(
		TEXT("AllResources"), TEXT(R"({"Minigames.SpeedbagCount": 1, "Minigames.Speedbag_00": "Traps"})"));
	Settings.GetStore().SetSectionFromText(
		TEXT("Traps"), TEXT(R"({"FailCircleProbabilityBegin": 1, "CircleLifeTimeBegin": 9})"));
	Instance->GetControllerMinigames()->ReadConfig(Settings);
	auto* Ball = Cast<APG2MinigameSpeedbag>(Open(EMinigameType::MT_SpeedBag));
	ASSERT_TRUE(Ball);
	Ball->StartMinigame();
	Game.Tick(6.0f, 0.05f);
	const auto IsTrap = [](const FMinigameSpeedTile& Tile) { return Tile.Kind == EMinigameBonus::EMB_Fail; };
	EXPECT_GT(Ball->GetTiles().FilterByPredicate(IsTrap).Num(), 1);
}

TEST_F(FMinigameRun, OnASlowMachineTheBallStaysUnderItsPlatform)
{
	Enter(false);
	auto* Ball = Cast<APG2MinigameSpeedbag>(Open(EMinigameType::MT_SpeedBag));
	ASSERT_TRUE(Ball);
	Ball->SetAutoInput(true);
	Ball->StartMinigame();
	const TActorIterator<ASkeletalMeshActor> Prop(Game.GetWorld());
	ASSERT_TRUE(Prop);
	float Widest = 0.0f;
	for (int32 Frame = 0; Frame < 100; ++Frame)
	{
		Game.Tick(0.2f, 0.2f);
		Widest = FMath::Max(Widest, FMath::Abs(Prop->GetActorRotation().Roll));
	}
	EXPECT_GT(Widest, 0.0f);
	EXPECT_LT(Widest, 20.0f);
}

TEST_F(FMinigameRun, BetweenPunchesTheFistsStayAtTheBall)
{
	Enter(false);
	auto* Ball = Cast<APG2MinigameSpeedbag>(Open(EMinigameType::MT_SpeedBag));
	ASSERT_TRUE(Ball);
	Ball->StartMinigame();
	Game.Tick(0.2f, 0.05f);
	Ball->HitByItself();
	const UAnimInstance* Boxer = Ball->Boxer->Mesh->GetAnimInstance();
	EXPECT_NE(Boxer->GetCurrentActiveMontage(), Ball->IdleAnimation);
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Boxer->GetCurrentActiveMontage(), Ball->IdleAnimation);
}

TEST_F(FMinigameRun, TwoTapsAtOnceAreAPunchWithBothHands)
{
	Enter(false);
	auto* Ball = Cast<APG2MinigameSpeedbag>(Open(EMinigameType::MT_SpeedBag));
	ASSERT_TRUE(Ball);
	Ball->StartMinigame();
	const auto IsTarget = [](const FMinigameSpeedTile& Tile) { return Tile.Kind != EMinigameBonus::EMB_Fail; };
	for (const int32 Taps : {1, 2, 3})
	{
		while (Ball->GetTiles().FilterByPredicate(IsTarget).Num() < Taps)
			Game.Tick(0.05f, 0.05f);
		for (int32 Tap = 0; Tap < Taps; ++Tap)
			Ball->HitByItself();
		Game.Tick(0.2f, 0.05f);
	}
	Ball->ExitMinigame();
	const FPG2MinigameResult& Result = Instance->GetMenuManager()->LastMinigameResult;
	EXPECT_EQ(Result.BothHandsPunches, 2);
	EXPECT_EQ(Result.LeftPunches + Result.RightPunches, 2);
}

TEST_F(FMinigameRun, WhoeverGivesUpEarnsNothing)
{
	Enter(false);
	const int64 Before = GetPoints();
	Bag->SetAutoInput(true);
	Bag->StartMinigame();
	Game.Tick(8.0f, 0.05f);
	EXPECT_GT(Bag->GetScore(), 0);
	Bag->GiveUp();
	EXPECT_EQ(GetPoints(), Before);
	EXPECT_EQ(Instance->GetPlayerProfile()->GetHeavyBagRecord().Best, 0);
	EXPECT_FALSE(Instance->GetControllerMinigames()->GetResult());
}

TEST_F(FMinigameRun, EvenTheBestPlayerComesToAnEnd)
{
	Instance = Game.Start<UPG2GameInstance>();
	Instance->InitControllers();
	constexpr float MostSeconds = 180.0f;
	for (const EMinigameType Type :
		{EMinigameType::MT_SpeedBag, EMinigameType::MT_HeavyBag, EMinigameType::MT_JumpingRope})
	{
		for (int32 Seed = 1; Seed <= 8; ++Seed)
		{
			APG2MinigameTraining* Minigame = Open(Type);
			ASSERT_TRUE(Minigame);
			FMath::RandInit(Seed);
			bool bOver = false;
			Minigame->OnTimeOverEvent.AddLambda([&] { bOver = true; });
			// Now and then somebody only looks on.
			Minigame->SetAutoInput(Seed % 4 != 0);
			Minigame->StartMinigame();
			for (float Seconds = 0.0f; !bOver && Seconds < MostSeconds; Seconds += 5.0f)
				Game.Tick(5.0f, 0.05f);
			EXPECT_TRUE(bOver) << static_cast<int32>(Type) << " with seed " << Seed;
			// Back to the menu.
			Game.Tick(8.0f, 0.05f);
		}
	}
}
