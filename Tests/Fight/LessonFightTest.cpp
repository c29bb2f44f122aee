#include "Boxer/PG2ControlScheme.h"
#include "Economy/PG2ControllerDailyTasks.h"
#include "Events/Deeds.h"
#include "Fight/FightLevel.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fighter/PG2FighterProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Training/PG2TutorialManager.h"

#include "Support/Test.h"

namespace
{
/** Goes on until the lesson teaches this. */
void SkipTo(FFightLevel& Level, ETutorialState State)
{
	for (int32 Step = 0; Step < 20 && Level.Fight->TutorialManager->GetCurrentState() != State; ++Step)
		Level.Fight->TutorialManager->ChangeTutorialState();
}
}

/** However often he fell before, and however little is left of him. */
TEST(LessonFight, ShowsHowToGetUpWithoutMakingItHard)
{
	FFightLevel Level(1, 60, 2);
	Level.StartRound();
	SkipTo(Level, ETutorialState::ETS_GettingDamage);
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.KDcounter = 1;
	Player.ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
	Level.Game.Tick(4.0f, 0.05f);
	ASSERT_EQ(Player.Action, EActionType::AT_KnockdownGetUp);
	EXPECT_EQ(Level.Fight->Knockdown->GetCurrentDifficultyLevel(), 3);
}

/** Only a perfect dodge does that elsewhere. */
TEST(LessonFight, EveryDodgeCanBeAnsweredWhileItIsLearnt)
{
	for (const int32 Lesson : {0, 4})
	{
		FFightLevel Level(1, 60, Lesson);
		Level.StartRound();
		if (Lesson != 0)
			SkipTo(Level, ETutorialState::ETS_CounterAttack);
		APG2BoxerFight& Player = Level.GetPlayer();
		Player.PlayHitEffects(EActionResultType::AR_Dodge, EActionType::AT_AttackJabLeftHead, FVector::ZeroVector);
		Player.ServerSetAction(EActionType::AT_AttackJabLeftHead, IE_Pressed);
		Player.ServerSetAction(EActionType::AT_AttackJabLeftHead, IE_Released);
		EXPECT_EQ(Player.bCounterAttackWindow, Lesson == 4);
	}
}

/** Elsewhere the button makes a step from there. */
TEST(LessonFight, TheDodgeButtonDodgesFromAnywhereWhereADodgeIsAskedFor)
{
	for (const int32 Lesson : {0, 4})
	{
		FFightLevel Level(1, 60, Lesson);
		Level.StartRound();
		if (Lesson != 0)
			SkipTo(Level, ETutorialState::ETS_DodgeTry);
		APG2BoxerFight& Player = Level.GetPlayer();
		Level.GetOpponent().SetActorLocation(Player.GetActorLocation() + Player.GetActorForwardVector() * 100.0f);
		Level.Game.Tick(0.02f);
		Player.DodgeButtonPressed(true);
		EXPECT_EQ(Player.FightStatistic.PerformedDodges, Lesson == 4 ? 1 : 0);
	}
}

TEST(LessonFight, SpecialMovesDazeWhoFightsForTheFirstTime)
{
	for (const int32 Lesson : {0, 15})
	{
		FFightLevel Level(1, 60, Lesson);
		Level.StartRound();
		APG2BoxerFight& Opponent = Level.GetOpponent();
		APG2BoxerFight& Player = Level.GetPlayer();
		Opponent.SetActorLocation(Player.GetActorLocation() + Player.GetActorForwardVector() * 75.0f);
		Opponent.ServerSetAction(EActionType::AT_AttackSpecial);
		for (int32 Frame = 0; Frame < 100 && !Opponent.bSpecialMoveRunning; ++Frame)
			Level.Game.Tick(0.02f);
		ASSERT_TRUE(Opponent.bSpecialMoveRunning);
		EXPECT_EQ(Player.bEscapeState, Lesson == 15);
	}
}

/** Nobody would learn a special move against a guard that never goes down. */
TEST(LessonFight, PartnerWhoStopsFightingHoldsNeitherHisGuardNorAPunch)
{
	for (const EActionType Held : {EActionType::AT_Block, EActionType::AT_AttackHookLeftHead})
	{
		FFightLevel Level(1, 60, 15);
		Level.StartRound();
		SkipTo(Level, ETutorialState::ETS_SecondFightState16);
		Level.Fight->TutorialManager->OnTapToContinue(nullptr);
		APG2BoxerFight& Opponent = Level.GetOpponent();
		ASSERT_TRUE(Opponent.IsAIPlaying());
		Opponent.ServerSetAction(Held);
		ASSERT_EQ(Opponent.Action, Held);
		SkipTo(Level, ETutorialState::ETS_SpecialMove16);
		Level.Game.Tick(0.5f, 0.02f);
		EXPECT_EQ(Opponent.Action, EActionType::AT_ActionNone);
	}
}

TEST(LessonFight, GoesOnAfterItsPartnerFellHoweverOftenHeDid)
{
	for (const bool bTapped : {false, true})
	{
		FFightLevel Level(1, 60, 16);
		Level.StartRound();
		SkipTo(Level, ETutorialState::ETS_FireworksPunches0);
		APG2BoxerFight& Opponent = Level.GetOpponent();
		Opponent.KDcounter = static_cast<int32>(Opponent.MaxKD);
		Opponent.ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
		// The player may want to go on before the partner has thought about it.
		while (bTapped && !Level.Fight->IsKnockdownActive())
			Level.Game.Tick(0.02f);
		if (bTapped)
		{
			Opponent.AI.DecisionTimer = 1.0f;
			Level.Fight->OnAIGetUpSkipped();
		}
		Level.Game.Tick(8.0f, 0.05f);
		EXPECT_EQ(Level.Fight->TutorialManager->GetCurrentState(), ETutorialState::ETS_SpecialMove0);
	}
}

TEST(LessonFight, IsLostByWhoeverCantGetUpAnyMore)
{
	FFightLevel Level(1, 60, 17);
	Level.StartRound();
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.KDcounter = static_cast<int32>(Player.MaxKD) - 1;
	Player.ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
	EXPECT_TRUE(Level.WaitFor(EFightState::FS_Summary, 20.0f));
}

TEST(LessonFight, AllowsWhatHasBeenLearntUntilSomethingElseIsPractised)
{
	constexpr int32 Guard = 0x10000, SpecialMove = 0x4000, LeftAtBody = 0x4;
	constexpr struct
	{
		int32 Lesson;
		ETutorialState State;
		int32 Actions;
	} Cases[] = {
		{1, ETutorialState::ETS_BodyHaymaker, 0x8000C},
		{1, ETutorialState::ETS_Dodge, 0xF8900C},
		{1, ETutorialState::ETS_DodgeRecieveBodyHit, 0xF89FFF},
		{4, ETutorialState::ETS_DodgePractice, 0xF09000},
		{4, ETutorialState::ETS_DodgeBlockBodyHit, 0xF09FFF | Guard},
		{15, ETutorialState::ETS_Block16, Guard | LeftAtBody},
		{15, ETutorialState::ETS_SpecialMove16, Guard | SpecialMove},
	};
	for (const auto& [Lesson, State, Actions] : Cases)
	{
		FFightLevel Level(1, 60, Lesson);
		Level.StartRound();
		SkipTo(Level, State);
		EXPECT_EQ(Level.GetPlayer().FeatureMask, Actions) << Lesson << ", state " << static_cast<int32>(State);
	}
}

TEST(LessonFight, TheTeacherTakesNoBoostThatThePupilCantHave)
{
	constexpr struct
	{
		int32 Lesson;
		EFightState Before;
		bool bPicks;
	} Cases[] = {
		{0, EFightState::FS_PreFight, true},
		{2, EFightState::FS_Loading, false},
		{2, EFightState::FS_Break, true},
		{15, EFightState::FS_PreFight, false},
	};
	for (const auto& [Lesson, Before, bPicks] : Cases)
	{
		FFightLevel Level(2, 60, Lesson);
		Level.GetOpponent().AISetMode(EAIMode::AILM_Play, true);
		Level.Fight->FightState = Before;
		Level.GoTo(EFightState::FS_Greeting);
		EXPECT_EQ(Level.GetOpponent().FighterProfile->Boosts.IsEmpty(), !bPicks) << Lesson;
	}
}

TEST(LessonFight, LendsASpecialMoveThatNobodyKeeps)
{
	FFightLevel Level(1, 60, 3);
	Level.StartRound();
	const UPG2FighterProfile& Fighter = *Level.Instance->GetPlayerProfile()->GetCurrentFighter();
	EXPECT_FALSE(Fighter.GetEquippedSpecialMove());
	SkipTo(Level, ETutorialState::ETS_RefillSpecialMove);
	EXPECT_TRUE(Fighter.GetEquippedSpecialMove());
	UPG2FighterProfile* Saved = NewObject<UPG2FighterProfile>();
	Saved->FromJson(Fighter.ToJson());
	EXPECT_FALSE(Saved->GetEquippedSpecialMove());

	SkipTo(Level, ETutorialState::ETS_SparringTime);
	const int32 Lent = Level.GetPlayer().SpecialMoveLevel;
	EXPECT_GT(Lent, 0);
	Level.Fight->ChangeFightState(EFightState::FS_Break);
	Level.StartRound();
	EXPECT_EQ(Level.GetPlayer().SpecialMoveLevel, Lent);

	// He leaves before its end.
	Level.Instance->GetFightController()->BackToMenuLevel();
	Level.Game.Tick(5.0f, 0.1f);
	EXPECT_FALSE(Fighter.GetEquippedSpecialMove());
}

TEST(LessonFight, OnePunchIsEnoughOnlyWhereThePlayerShallFall)
{
	FFightLevel Level(1, 60, 2);
	Level.StartRound();
	const auto GetJab = [&Level]
	{ return *Level.GetOpponent().FighterProfile->GetModifiers().Find(EBoostEffect::EBE_DmgJabValue); };
	const float Usual = GetJab();
	SkipTo(Level, ETutorialState::ETS_GettingDamage);
	EXPECT_GT(GetJab(), Usual + 500.0f);
	SkipTo(Level, ETutorialState::ETS_SparringTime);
	EXPECT_EQ(GetJab(), Usual);
}

TEST(LessonFight, SpecialMovesThatMissCanBeTriedAgain)
{
	FFightLevel Level(1, 60, 3);
	Level.StartRound();
	SkipTo(Level, ETutorialState::ETS_Knockdown);
	Level.Game.Tick(0.1f, 0.05f);
	APG2BoxerFight& Player = Level.GetPlayer();
	EXPECT_EQ(Player.SpecialMove, 1.0f);
	Level.GetOpponent().SetActorLocation(Player.GetActorLocation() + Player.GetActorForwardVector() * 300.0f);
	Player.InputSpecialMove();
	EXPECT_EQ(Player.SpecialMove, 0.0f);
	Level.Game.Tick(5.0f, 0.05f);
	EXPECT_EQ(Level.Fight->TutorialManager->GetCurrentState(), ETutorialState::ETS_Knockdown);
	EXPECT_EQ(Player.SpecialMove, 1.0f);
}

TEST(LessonFight, AsksNothingOfWhoIsDazed)
{
	FFightLevel Level(1, 60, 3);
	Level.StartRound();
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.ChangeConsciousness(false, 0.0f);
	Player.ServerSetStunState(true);
	ASSERT_FALSE(Player.CanAct());
	Level.Fight->TutorialManager->ChangeTutorialState();
	Level.Game.Tick(0.1f, 0.05f);
	EXPECT_TRUE(Player.CanAct());
}

TEST(LessonFight, CountsForNoTaskOfTheDay)
{
	for (const int32 Lesson : {0, 4})
	{
		FFightLevel Level(1, 60, Lesson);
		Level.StartRound();
		FPG2OnlineSettingsStore& Settings = Level.Instance->GetControllerOnlineSettings()->GetStore();
		Settings.SetSectionFromText(
			TEXT("DailyTasksConfig"), TEXT(R"({"DailyTasks_Count": 1, "DailyTasks_ExpirationTime": 86400,
				"DailyTask_00": "DailyTask_Dodge", "DailyTask_00_Active": true})"));
		Settings.SetSectionFromText(
			TEXT("DailyTask_Dodge"), TEXT(R"({"Steps_Required": 2, "Reward_00_Count": 1, "Reward_00_Type": "XP"})"));
		UPG2ControllerDailyTasks& Tasks = *Level.Instance->GetControllerDailyTasks();
		Tasks.SetDirty(false);
		Tasks.Update(true);
		Deeds::Tell(Level.GetPlayer(), EDeed::Dodged);
		const FDailyTaskRewardItem* Task = Tasks.FindTask(EDailyTaskType::DT_DODGE);
		ASSERT_TRUE(Task);
		EXPECT_EQ(Task->Progress, Lesson == 0 ? 1 : 0);
	}
}

/** He is out of breath from trying, and his finger needs almost a third of a second for what he sees. */
TEST(LessonFight, DodgesAndParriesCanBeLearntByLookingAtThePartner)
{
	constexpr float Frame = 1.0f / 60.0f, TimeToDefend = 0.3f, TimeToAnswer = 0.5f;
	constexpr struct
	{
		int32 Lesson;
		ETutorialState State;
	} Cases[] = {
		{4, ETutorialState::ETS_DodgePerf},
		{4, ETutorialState::ETS_CounterAttack},
		{8, ETutorialState::ETS_ParryRight},
		{8, ETutorialState::ETS_ParryCounter},
	};
	for (const auto& [Lesson, State] : Cases)
	{
		FFightLevel Level(1, 60, Lesson);
		Level.Instance->GetPlayerProfile()->SetControlScheme(EControlScheme::Buttons);
		Level.StartRound();
		SkipTo(Level, State);
		APG2BoxerFight& Player = Level.GetPlayer();
		Player.ChangeStamina(false, 0.0f);
		float SincePunch = 0.0f;
		for (float Time = 0.0f; Time < 12.0f; Time += Frame)
		{
			const float Before = SincePunch;
			const auto IsTimeFor = [&](float Moment) { return Before < Moment && SincePunch >= Moment; };
			SincePunch = SincePunch > 0.0f || IsAttackAction(Level.GetOpponent().Action) ? SincePunch + Frame : 0.0f;
			if (IsTimeFor(TimeToDefend) && Lesson == 4)
				Player.DodgeButtonPressed(true);
			if (IsTimeFor(TimeToDefend) && Lesson == 8)
				Player.HoldBlock(true);
			if (Player.bBlockButtonHeld)
				Player.OnTouchDrag(FVector(1.0f, 0.0f, 2.0f));
			if (IsTimeFor(TimeToDefend + TimeToAnswer))
			{
				Player.HoldBlock(false);
				Player.ServerSetAction(EActionType::AT_AttackJabLeftHead);
				Player.ServerSetAction(EActionType::AT_AttackJabLeftHead, IE_Released);
			}
			if (SincePunch > 2.0f)
				SincePunch = 0.0f;
			Level.Game.Tick(Frame);
		}
		EXPECT_NE(Level.Fight->TutorialManager->GetCurrentState(), State) << Lesson;
	}
}

TEST(LessonFight, PartnerDoesntKeepAPunchForTheNextThing)
{
	FFightLevel Level(1, 60, 4);
	Level.StartRound();
	SkipTo(Level, ETutorialState::ETS_Dodge);
	APG2BoxerFight& Partner = Level.GetOpponent();
	for (int32 Frame = 0; Frame < 200 && Partner.Haymaker.State == EHaymaker::HS_None; ++Frame)
		Level.Game.Tick(0.02f);
	ASSERT_NE(Partner.Haymaker.State, EHaymaker::HS_None);
	Level.Fight->TutorialManager->ChangeTutorialState();
	Level.Game.Tick(1.0f, 0.02f);
	EXPECT_EQ(Partner.Action, EActionType::AT_ActionNone);
}

/** Nobody else would end it: the partner stands still. */
TEST(LessonFight, APunchThatIsNoLongerAskedForCanBeLetGo)
{
	using enum EActionType;
	FFightLevel Level(1, 60, 1);
	Level.StartRound();
	SkipTo(Level, ETutorialState::ETS_JabHaymaker);
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.ServerSetAction(AT_AttackJabLeftHead);
	Player.ServerSetAction(AT_AttackJabLeftHead, IE_Released);
	while (Player.Action != AT_BackToIdle)
		Level.Game.Tick(0.02f);
	Player.ServerSetAction(AT_AttackJabRightHead);
	Level.Fight->TutorialManager->ChangeTutorialState();
	Level.Game.Tick(0.5f, 0.02f);
	ASSERT_EQ(Player.Action, AT_AttackJabRightHead);
	Player.ServerSetAction(AT_AttackJabRightHead, IE_Released);
	Level.Game.Tick(1.5f, 0.02f);
	EXPECT_EQ(Player.Action, AT_ActionNone);
}

/** Nobody sees a lesson's words outside a round. */
TEST(LessonFight, SecondFightEndsWithItsLastBellWhateverHappensThen)
{
	for (const bool bClinch : {true, false})
	{
		FFightLevel Level(3, 5, 17);
		Level.Fight->RoundIndex = 2;
		Level.StartRound();
		APG2BoxerFight& Player = Level.GetPlayer();
		Player.ChangeHealth(false, 10.0f);
		if (bClinch)
			Level.Fight->Clinch->StartMinigame(&Player);
		else
			Player.ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
		ASSERT_TRUE(Level.WaitFor(bClinch ? EFightState::FS_ClinchOut : EFightState::FS_GettingUp, 8.0f));
		Level.Fight->Knockdown->ServerInstantWin(&Player);
		Level.Game.Tick(8.0f, 0.05f);
		EXPECT_EQ(Level.Fight->TutorialManager->GetCurrentState(), ETutorialState::ETS_TutorialComplete);
		EXPECT_TRUE(Level.Fight->IsRoundRunning()) << bClinch;
	}
}

/** Whoever reads for a while found him close by, where nobody can dash towards him. */
TEST(LessonFight, PartnerDoesntFollowWhoeverDashesAway)
{
	FFightLevel Level(1, 60, 6);
	Level.StartRound();
	SkipTo(Level, ETutorialState::ETS_BackDash);
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.StepAside(FVector2D(0.0f, -1.0f));
	Level.Game.Tick(15.0f, 0.05f);
	ASSERT_EQ(Level.Fight->TutorialManager->GetCurrentState(), ETutorialState::ETS_DashForward);
	const int32 Dashes = Player.FightStatistic.DashesUsed;
	Player.StepAside(FVector2D(0.0f, 1.0f));
	EXPECT_EQ(Player.FightStatistic.DashesUsed, Dashes + 1);
}

/** He may have used it just before. */
TEST(LessonFight, FocusThatIsOnAlreadyCanBeUsedOnceMore)
{
	FFightLevel Level(1, 60, 5);
	Level.StartRound();
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.ServerSetFocusState(true);
	SkipTo(Level, ETutorialState::ETS_FocusUse);
	Level.Game.Tick(1.0f, 0.05f);
	EXPECT_EQ(Level.Fight->TutorialManager->GetCurrentState(), ETutorialState::ETS_FocusUse);
	Player.ServerSetFocusState(false);
	Level.Game.Tick(0.1f, 0.05f);
	Player.ServerSetFocusState(true);
	Level.Game.Tick(1.5f, 0.05f);
	EXPECT_NE(Level.Fight->TutorialManager->GetCurrentState(), ETutorialState::ETS_FocusUse);
}
