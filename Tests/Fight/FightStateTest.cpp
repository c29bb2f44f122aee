#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Cameras/PG2CameraFight.h"
#include "Cameras/PG2CameraFightKD.h"
#include "Fight/FightLevel.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2PlayerController.h"
#include "Fighter/PG2FighterProfile.h"
#include "Platform/CoreDelegates.h"
#include "Support/LocalPort.h"
#include "World/PhysicalMaterial.h"

/** Nobody touches anything: the boxers come in, greet each other, and stand there until the jury decides. */
TEST(FightState, RunsFromEntranceToResult)
{
	FFightLevel Level(2, 5);
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Entrance);
	for (const EFightState State :
		{EFightState::FS_PreFight, EFightState::FS_Greeting, EFightState::FS_Fight, EFightState::FS_Break,
			EFightState::FS_Greeting, EFightState::FS_Fight, EFightState::FS_Break, EFightState::FS_Summary})
		ASSERT_TRUE(Level.WaitFor(State, 40.0f)) << "no way to " << static_cast<int32>(State);
	EXPECT_EQ(Level.GetResult(), EFightResult::EFR_Draw);

	// Only force leads out of the summary.
	Level.GoTo(EFightState::FS_Fight);
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Summary);
}

TEST(FightState, ARingThatWasFoundByItsAddressCountsForNothingElse)
{
	constexpr int32 Lesson = 15;
	FFightLevel Level(2, 5, Lesson);
	UPG2ControllerCareer& Career = *Level.Instance->GetControllerCareer();
	Career.SetCurrentStage(0, 2);
	Career.SetCurrentTierIndex(1);
	const FString Ring = Level.Game.GetWorld()->GetMapName();
	GEngine->SetClientTravel(
		Level.Game.GetWorld(), *FString::Printf(TEXT("%s?Listen?Port=%d"), *Ring, FLocalPort::FindFree()));
	Level.Game.Tick(0.2f, 0.1f);

	const FFightConfig& Config = GetGameStateFight(Level.Game.GetWorld())->FightConfig;
	EXPECT_EQ(Config.FightMode, EFightMode::EFM_Multi);
	EXPECT_EQ(Config.TutorialNumber, 0);
	EXPECT_EQ(Career.GetCurrentStageIndex(), INDEX_NONE);
}

TEST(FightState, OnlyAChosenBoostCountsAsUsed)
{
	FFightLevel Level;
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.FighterProfile->BoostsDescription = TEXT("Boost_05");
	Level.StartRound();
	EXPECT_EQ(Player.FighterProfile->Boosts.Num(), 1);
	EXPECT_FALSE(Player.FightStatistic.BoostUsed);
	Level.GoTo(EFightState::FS_Break);
	Player.SelectBoost(TEXT("Boost_08"));
	Level.StartRound();
	EXPECT_TRUE(Player.FightStatistic.BoostUsed);
}

TEST(FightState, BothBoxersWalkToTheMiddleOfTheRing)
{
	FFightLevel Level;
	const APG2BoxerFight* Boxers[] = {&Level.GetPlayer(), &Level.GetOpponent()};
	float WayLeft[] = {1000.0f, 1000.0f};
	while (Level.Fight->FightState == EFightState::FS_Entrance)
	{
		for (int32 Index = 0; Index < 2; ++Index)
		{
			if (!Boxers[Index]->IsHidden())
				WayLeft[Index] = Boxers[Index]->GetActorLocation().Size2D();
		}
		Level.Game.Tick(0.1f);
	}
	EXPECT_LT(WayLeft[0], 5.0f);
	EXPECT_LT(WayLeft[1], 5.0f);
}

TEST(FightState, TapsSkipWhatIsShownBefore)
{
	FFightLevel Level;
	const auto Tap = [&Level]
	{
		Level.Game.GetWorld()->GetFirstPlayerController()->InputTouch(0, ETouchType::Began, FVector2D(600, 300), 1.0f);
		Level.Game.Tick(0.5f, 0.1f);
	};
	// Not before there was something to see.
	Tap();
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Entrance);
	Level.Game.Tick(2.0f, 0.1f);
	for (int32 Taps = 0; Taps < 3 && Level.Fight->FightState != EFightState::FS_Greeting; ++Taps)
		Tap();
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Greeting);
}

TEST(FightState, WhoeverComesBackSeesTheSceneToItsEnd)
{
	FFightLevel Level;
	const auto Tap = [&Level]
	{
		Level.Game.GetWorld()->GetFirstPlayerController()->InputTouch(0, ETouchType::Began, FVector2D(600, 300), 1.0f);
		Level.Game.Tick(0.3f, 0.1f);
	};
	Level.Game.Tick(2.2f, 0.1f);
	FCoreDelegates::ApplicationWillDeactivateDelegate.Broadcast();
	FCoreDelegates::ApplicationHasReactivatedDelegate.Broadcast();
	Tap();
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Entrance);
}

TEST(FightState, WhoeverIsDownHasTappedAsSoonAsHisFingerIsThere)
{
	FFightLevel Level;
	Level.StartRound();
	APG2FightKDMinigame& Knockdown = *Level.Fight->Knockdown;
	Knockdown.StartMinigame(&Level.GetPlayer());
	// The mark is at its fastest.
	Knockdown.SetDifficulty(FFightMinigameKdParams::DifficultyCount - 1);
	while (Knockdown.GetIndicatorPosition() < 0.5f)
		Level.Game.Tick(0.01f);
	for (const ETouchType::Type Touch : {ETouchType::Began, ETouchType::Ended})
	{
		Level.Game.GetWorld()->GetFirstPlayerController()->InputTouch(0, Touch, FVector2D(600, 300), 1.0f);
		Level.Game.Tick(0.1f, 0.01f);
	}
	EXPECT_EQ(Knockdown.GetPoints(), 1.0f);
}

TEST(FightState, EachThumbHelpsWhoeverIsStunned)
{
	FFightLevel Level;
	Level.StartRound();
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.bStunned = true;
	Player.Consciousness = 0.0f;
	float Before = 0.0f;
	// The next thumb comes before the last one has gone.
	for (const int32 Finger : {0, 1})
	{
		Level.Game.GetWorld()->GetFirstPlayerController()->InputTouch(
			Finger, ETouchType::Began, FVector2D(400 + 400 * Finger, 300), 1.0f);
		EXPECT_GT(Player.Consciousness, Before) << Finger;
		Before = Player.Consciousness;
	}
}

TEST(FightState, ACountOutlastsTheBell)
{
	FFightLevel Level(1, 4);
	Level.StartRound();
	Level.GetOpponent().ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
	ASSERT_TRUE(Level.WaitFor(EFightState::FS_GettingUp, 6.0f));
	ASSERT_TRUE(Level.Fight->Knockdown->IsActive());
	Level.Fight->Knockdown->FinishMinigame(1);
	EXPECT_TRUE(Level.WaitFor(EFightState::FS_Break, 1.0f));
	// Nobody looks at the floor any more.
	EXPECT_EQ(Level.Game.GetWorld()->GetFirstPlayerController()->GetViewTarget(), Level.Fight->DefaultCamera);
}

static void BoxUntilTheBellIsNear(FFightLevel& Level)
{
	Level.StartRound();
	while (Level.Fight->GetRemainingRoundTime() > 1)
		Level.Game.Tick(0.1f);
	Level.Game.Tick(0.8f, 0.1f);
}

TEST(FightState, WhoFallsAtTheBellIsCounted)
{
	const auto Punch = [](FFightLevel& Level)
	{
		APG2BoxerFight& Attacker = Level.GetPlayer();
		Attacker.MultiSetAction(EActionType::AT_AttackHookRightHead);
		Attacker.AttackDetail.Damage = 20.0f;
		Attacker.SetAttackWindow(true, false);
		Attacker.MultiHitAction(FVector(), SurfaceType1, 0.0f);
	};
	const auto LandSpecialMove = [](FFightLevel& Level)
	{ Level.GetPlayer().MultiSpecialHitAction(FVector(), SurfaceType1); };
	const auto LandLateSpecialMove = [](FFightLevel& Level)
	{
		Level.GetPlayer().Action = EActionType::AT_AttackSpecial;
		Level.Game.Tick(0.5f, 0.1f);
		Level.GetPlayer().MultiSpecialHitAction(FVector(), SurfaceType1);
	};
	for (void (*Hit)(FFightLevel&) : {+Punch, +LandSpecialMove, +LandLateSpecialMove})
	{
		FFightLevel Level(1, 4);
		// He still staggers when the bell would ring.
		BoxUntilTheBellIsNear(Level);
		Level.GetOpponent().Health = 1.0f;
		Hit(Level);
		EXPECT_TRUE(Level.WaitFor(EFightState::FS_GettingUp, 6.0f));
	}
}

TEST(FightState, WhoeverIsBeatenByTheSpecialMoveOfAStunnedBoxerFalls)
{
	FFightLevel Level(1, 60);
	Level.StartRound();
	Level.GetOpponent().Health = 1.0f;
	Level.GetPlayer().Action = EActionType::AT_AttackSpecial;
	Level.GetPlayer().ServerSetStunState(true);
	Level.GetPlayer().MultiSpecialHitAction(FVector(), SurfaceType1);
	EXPECT_TRUE(Level.GetOpponent().IsKnockedDown());
}

TEST(FightState, ASpecialMoveThatWaitsForASidestepOutlastsTheBell)
{
	FFightLevel Level(1, 4);
	BoxUntilTheBellIsNear(Level);
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.FeatureMask = ~0;
	Player.Movement = EMovementType::MT_DodgeMoveLeft;
	Player.ServerSetAction(EActionType::AT_AttackSpecial);
	Level.Game.Tick(0.5f, 0.1f);
	Player.OnMovementFinished();
	EXPECT_EQ(Player.Action, EActionType::AT_AttackSpecial);
}

TEST(FightState, WhoIsDownWhenTheOtherGivesUpHasWon)
{
	constexpr float LongestCount = 12.0f;
	FFightLevel Level(1, 60);
	Level.StartRound();
	Level.GetPlayer().ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
	Level.Game.Tick(4.0f, 0.1f);
	ASSERT_TRUE(Level.Fight->Knockdown->IsActive());
	Level.Fight->WinBySurrender();
	Level.Game.Tick(LongestCount, 0.1f);
	EXPECT_EQ(Level.GetResult(), EFightResult::EFR_WinBySurrender);
}

TEST(FightState, ARoundThatNobodyFoughtIsNoneOfTheFight)
{
	FFightLevel Level(3, 60);
	Level.StartRound();
	Level.Fight->ForceFinishRound();
	ASSERT_TRUE(Level.WaitFor(EFightState::FS_Break, 1.0f));
	Level.Fight->WinBySurrender();
	EXPECT_EQ(Level.Instance->GetFightController()->GetCurrentRound(), 0);
}

TEST(FightState, TheBellCountsTheComboThatItEnds)
{
	FFightLevel Level(1, 60);
	Level.StartRound();
	for (int32 Hit = 0; Hit < 5; ++Hit)
		Level.GetPlayer().MultiExtendCombo();
	Level.Fight->ForceFinishRound();
	EXPECT_EQ(Level.Instance->GetFightController()->PlayerRoundStatistics[0].MaxComboPunches, 5);
}

TEST(FightState, AClinchLetsGoAfterTheBell)
{
	FFightLevel Level(1, 4);
	Level.StartRound();
	// Nobody holds on who has nothing to recover from.
	Level.GetPlayer().ChangeHealth(false, 10.0f);
	Level.GetOpponent().ChangeHealth(false, 10.0f);
	Level.Fight->Clinch->StartMinigame(&Level.GetPlayer());
	ASSERT_TRUE(Level.WaitFor(EFightState::FS_ClinchOut, 6.0f));
	EXPECT_FALSE(Level.Fight->Clinch->IsActive());
	EXPECT_TRUE(Level.Fight->IsFollowUpPending());
	EXPECT_TRUE(Level.WaitFor(EFightState::FS_Break, 1.0f));
}

TEST(FightState, WhoeverPressesTheClinchKeyTooEarlyWaits)
{
	FFightLevel Level(1, 60);
	Level.StartRound();
	APG2BoxerFight& Player = Level.GetPlayer();
	Player.InputClinch();
	Player.ChangeHealth(false, 10.0f);
	EXPECT_FALSE(Player.CanStartClinch());
}

/** One who gets up has enough health to go on, and stands a step away from the other one. */
TEST(FightState, TheFightGoesOnAfterAKnockdown)
{
	FFightLevel Level(1, 60);
	Level.StartRound();
	APG2BoxerFight& Opponent = Level.GetOpponent();
	Opponent.ChangeMaxHealth(false, Opponent.TotalHealth * 0.1f);
	Opponent.ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
	Level.Game.Tick(4.0f, 0.05f);
	ASSERT_TRUE(Level.Fight->Knockdown->IsActive());
	Level.Fight->Knockdown->FinishMinigame(1);
	Level.Game.Tick(0.1f, 0.05f);
	EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Fight);
	EXPECT_FALSE(Level.Fight->Knockdown->IsActive());
	EXPECT_FALSE(Opponent.bKnockedDown);
	EXPECT_EQ(Level.GetPlayer().FightStatistic.OpponentsKDs, 1);
	EXPECT_GE(Opponent.Health, Opponent.TotalHealth * 0.3f);
	EXPECT_NEAR((Opponent.GetActorLocation() - Level.GetPlayer().GetActorLocation()).Size(), 200.0f, 25.0f);
}

TEST(FightState, WhoStaysDownHasLost)
{
	for (const bool bPlayer : {true, false})
	{
		FFightLevel Level(3, 60);
		Level.StartRound();
		APG2BoxerFight& Downed = bPlayer ? Level.GetPlayer() : Level.GetOpponent();
		Downed.ServerSetKnockdownHit(FVector::ZeroVector, 1, false, false);
		Level.Game.Tick(4.0f, 0.05f);
		Level.Fight->Knockdown->FinishMinigame(0);
		EXPECT_EQ(Level.Fight->FightState, EFightState::FS_Summary);
		EXPECT_EQ(Level.GetResult(), bPlayer ? EFightResult::EFR_LoseByKD : EFightResult::EFR_WinByKD);
	}
}

TEST(FightState, TheJuryCounts)
{
	FFightLevel Level;
	FFightStatistic& Player = Level.GetPlayer().FightStatistic;
	FFightStatistic& Opponent = Level.GetOpponent().FightStatistic;
	const struct
	{
		int32 PlayerPunches, OpponentPunches, PlayerKDs, OpponentKDs;
		int32 PlayerScore, OpponentScore;
		EFightResult Result;
	} Cases[] = {
		{20, 10, 0, 0, 10, 9, EFightResult::EFR_Win},
		{10, 20, 0, 0, 9, 10, EFightResult::EFR_Lose},
		{10, 10, 0, 0, 10, 10, EFightResult::EFR_Draw},
		{5, 50, 1, 0, 10, 8, EFightResult::EFR_Win},
		{50, 5, 1, 3, 7, 10, EFightResult::EFR_Lose},
	};
	for (const auto& Case : Cases)
	{
		Player = Opponent = FFightStatistic();
		Player.PunchLanded = static_cast<uint16>(Case.PlayerPunches);
		Opponent.PunchLanded = static_cast<uint16>(Case.OpponentPunches);
		Player.OpponentsKDs = static_cast<uint8>(Case.PlayerKDs);
		Opponent.OpponentsKDs = static_cast<uint8>(Case.OpponentKDs);
		Level.Fight->SetJuryPoints();
		EXPECT_EQ(Player.RoundJuryScore, Case.PlayerScore);
		EXPECT_EQ(Opponent.RoundJuryScore, Case.OpponentScore);
		EXPECT_EQ(Player.FightResult, Case.Result);
	}

	// He who hit twice as well is angry, whoever won.
	Player.ThrowedPunches = Opponent.ThrowedPunches = 100;
	Player.PunchLanded = 50;
	Opponent.PunchLanded = 25;
	EXPECT_EQ(Level.Fight->GetBoxerRoundResult(false), EBoxerRoundResult::EBRR_Angry);
	Opponent.PunchLanded = 40;
	Level.GetPlayer().Health = Level.GetPlayer().TotalHealth = Level.GetOpponent().Health = 100.0f;
	Level.GetOpponent().TotalHealth = 100.0f;
	EXPECT_EQ(Level.Fight->GetBoxerRoundResult(false), EBoxerRoundResult::EBRR_Normal);
	EXPECT_EQ(Level.Fight->GetBoxerRoundResult(true), EBoxerRoundResult::EBRR_Tired);
}

/** The view stays with a boxer who is down, whatever the fight camera asks for. */
TEST(FightState, TheGreetingIsSeenFromItsFirstPictureOn)
{
	FFightLevel Level;
	Level.GoTo(EFightState::FS_PreFight);
	Level.Game.Tick(0.5f, 0.05f);
	Level.GoTo(EFightState::FS_Greeting);
	Level.Game.Tick(0.05f);
	// Where the player walks the camera looks, and he hasn't walked to the middle of the ring.
	ASSERT_TRUE(Level.GetPlayer().GetBoxerFightAnimInstance());
	EXPECT_EQ(Level.GetPlayer().GetBoxerFightAnimInstance()->WalkSpeed, 0.0f);
	const APG2CameraFight& Camera = *Level.Fight->DefaultCamera;
	const FVector ToOpponent = Level.GetOpponent().GetActorLocation() - Camera.GetActorLocation();
	EXPECT_GT(Camera.GetActorRotation().Vector() | ToOpponent.GetSafeNormal(), 0.9f);
}

TEST(FightState, CamerasFollowTheFall)
{
	FFightLevel Level;
	Level.GoTo(EFightState::FS_Fight);
	APG2PlayerController* Player = Cast<APG2PlayerController>(Level.Game.GetWorld()->GetFirstPlayerController());
	const FViewTargetTransitionParams Cut;
	APG2BoxerFight& Opponent = Level.GetOpponent();
	Player->SetCameraState(&Opponent, ECameraState::CS_Falling, Cut);
	Opponent.bKnockedDown = true;
	Player->SetCameraState(&Opponent, ECameraState::CS_CameraFight, Cut);
	EXPECT_EQ(Player->CurrentCameraState, ECameraState::CS_Falling);
	Opponent.bKnockedDown = false;
	Player->SetCameraState(&Opponent, ECameraState::CS_CameraFight, Cut);
	EXPECT_EQ(Player->CurrentCameraState, ECameraState::CS_CameraFight);
	EXPECT_EQ(Player->GetViewTarget(), Level.Fight->DefaultCamera);

	// Whoever paid to get up may fall once more, and is looked at again.
	APG2BoxerFight& Fallen = Level.GetPlayer();
	Fallen.KDcounter = 3;
	Player->SetCameraState(&Fallen, ECameraState::CS_Falling, Cut);
	APG2CameraFightKD& Camera = *Level.Fight->FallingCamera;
	Camera.SetActorLocationAndRotation(Fallen.GetActorLocation() + FVector(300.0f, 0.0f, 0.0f), FRotator());
	Camera.Tick(0.1f);
	EXPECT_LT(Camera.GetActorRotation().Vector().X, -0.9f);

	// The next round is seen from where every round is.
	Player->SetCameraState(&Opponent, ECameraState::CS_Falling, Cut);
	Level.GetPlayer().PrepareRound(1);
	EXPECT_EQ(Player->CurrentCameraState, ECameraState::CS_CameraFight);
}
