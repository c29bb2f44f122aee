#include "Boxer/FightFixture.h"
#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFightSteering.h"
#include "Fight/PG2InputComponent.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"

using enum EActionType;

namespace
{

/** The player's boxer, on a screen of 1000 by 1000. */
struct BoxerInput : testing::Test
{
	FFightFixture Game{60.0f};
	APG2BoxerFight& Boxer = *Game.Boxer;
	UPG2InputComponent* Input = nullptr;

	virtual void SetUp() override
	{
		GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
		GEngine->GameViewport->SetViewportSize(FVector2D(1000.0f, 1000.0f));
		UPG2GameInstance* Instance = Cast<UPG2GameInstance>(Game.GetWorld()->GetGameInstance());
		if (!Instance->GetPlayerProfile())
			Instance->SetPlayerProfile(NewObject<UPG2PlayerProfile>(Instance));
		Game.GetWorld()->GetFirstPlayerController()->Possess(&Boxer);
		Input = Cast<UPG2InputComponent>(Boxer.InputComponent);
		ASSERT_NE(Input, nullptr);
	}

	void Choose(uint8 Scheme)
	{
		Cast<UPG2GameInstance>(Game.GetWorld()->GetGameInstance())->GetPlayerProfile()->SetControlScheme(Scheme);
		Boxer.SetupTouchControls();
		Boxer.Action = AT_ActionNone;
		Boxer.Movement = EMovementType::MT_MovementNone;
		Boxer.Haymaker = FHaymakerHandler();
	}
	void Touch(EInputEvent Event, float X, float Y, int32 Finger = 0)
	{
		Input->OnTouch(Event, Finger, FVector(X, Y, 0.0f), 1.0f);
	}
};

}

TEST_F(BoxerInput, SwipesByWayOfPlaying)
{
	struct FCase
	{
		uint8 Scheme;
		float Start;
		float Right;
		float Up;
		EActionType Attack;
		EMovementType Movement = EMovementType::MT_MovementNone;
	};
	const FCase Cases[] = {
		{0, 200.0f, 40.0f, 0.0f, AT_AttackHookLeftHead},
		{0, 200.0f, -40.0f, 0.0f, AT_ActionNone, EMovementType::MT_DodgeMoveLeft},
		{0, 800.0f, 40.0f, 0.0f, AT_ActionNone, EMovementType::MT_DodgeMoveRight},
		{0, 200.0f, 0.0f, 40.0f, AT_AttackUppercutLeftHead},
		{0, 800.0f, 0.0f, -40.0f, AT_AttackUppercutRightBody},
		{2, 200.0f, -40.0f, 0.0f, AT_AttackHookRightHead},
		{2, 800.0f, 40.0f, 0.0f, AT_AttackHookLeftHead},
		{5, 200.0f, -40.0f, 0.0f, AT_ActionNone},
		{1, 800.0f, 40.0f, 0.0f, AT_AttackHookLeftHead},
		{1, 200.0f, -10.0f, 40.0f, AT_AttackUppercutRightHead},
		{255, 200.0f, 40.0f, 0.0f, AT_ActionNone},
	};
	for (const FCase& Case : Cases)
	{
		Choose(Case.Scheme);
		Touch(IE_Pressed, Case.Start, 500.0f);
		Touch(IE_Repeat, Case.Start + Case.Right, 500.0f - Case.Up);
		EXPECT_EQ(Boxer.Haymaker.Action, Case.Attack) << int32(Case.Scheme) << " " << Case.Right;
		EXPECT_EQ(Boxer.Movement, Case.Movement) << int32(Case.Scheme) << " " << Case.Right;
		Touch(IE_Released, Case.Start + Case.Right, 500.0f - Case.Up);
		EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);
		EXPECT_EQ(Boxer.PressedTouchIndex, INDEX_NONE);
	}
}

TEST_F(BoxerInput, HeldTapChargesUnlessTheCareerIsntThere)
{
	Choose(2);
	Touch(IE_Pressed, 200.0f, 500.0f);
	Input->TickTouches(0.3f, false);
	EXPECT_EQ(Boxer.Haymaker.Action, AT_AttackJabLeftHead);
	EXPECT_NE(Boxer.Haymaker.State, EHaymaker::HS_None);
	Touch(IE_Released, 200.0f, 500.0f);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);

	Choose(2);
	Boxer.FeatureMask = ~PG2Features::Haymaker;
	Boxer.PressAttack(AT_AttackJabLeftHead);
	EXPECT_EQ(Boxer.Haymaker.Action, AT_AttackJabLeftHead);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);
}

TEST_F(BoxerInput, ASecondFingerLeavesTheHeldPunchAlone)
{
	Choose(2);
	Touch(IE_Pressed, 200.0f, 500.0f, 0);
	Input->TickTouches(0.3f, false);
	Touch(IE_Pressed, 800.0f, 500.0f, 1);
	Input->TickTouches(0.3f, false);
	Touch(IE_Released, 800.0f, 500.0f, 1);
	EXPECT_EQ(Boxer.Haymaker.Action, AT_AttackJabLeftHead);
	EXPECT_NE(Boxer.Haymaker.State, EHaymaker::HS_None);
	Touch(IE_Released, 200.0f, 500.0f, 0);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);
}

TEST_F(BoxerInput, FingerLetsGoOfWhatItHoldsWhateverItHasDoneSince)
{
	Boxer.FeatureMask = ~PG2Features::AllJumps;
	// It moves itself, or another finger comes nearer.
	for (const int32 Moving : {0, 1})
	{
		Choose(2);
		Touch(IE_Pressed, 100.0f, 500.0f, 0);
		Input->TickTouches(0.3f, false);
		Touch(IE_Pressed, 300.0f, 500.0f, 1);
		Touch(IE_Repeat, 200.0f, 500.0f, Moving);
		Touch(IE_Released, 200.0f, 500.0f, 1);
		EXPECT_NE(Boxer.Haymaker.State, EHaymaker::HS_None);
		Touch(IE_Released, 100.0f, 500.0f, 0);
		EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None) << Moving;
	}
}

TEST_F(BoxerInput, OnlyAQuickFlickOfTheSecondFingerIsAStep)
{
	Game.SetDistance(300.0f);
	// Otherwise two fingers step at once.
	SIDESTEP_CONTROL = 0;
	for (const float Seconds : {0.1f, 0.2f})
	{
		Choose(2);
		Touch(IE_Pressed, 200.0f, 500.0f, 0);
		Input->TickTouches(0.3f, false);
		Touch(IE_Pressed, 800.0f, 500.0f, 1);
		Touch(IE_Repeat, 800.0f, 460.0f, 1);
		Input->TickTouches(0.02f, false);
		// He looks where he would step to.
		Input->TickTouches(Seconds, false);
		Boxer.DodgeSwipeTime += Seconds;
		Touch(IE_Released, 800.0f, 460.0f, 1);
		const bool bSteps = Boxer.Movement == EMovementType::MT_DodgeJump;
		EXPECT_EQ(bSteps, Seconds < 0.15f);
		Touch(IE_Released, 200.0f, 500.0f, 0);
	}
	ResetFightTuningConstants();
}

TEST_F(BoxerInput, GuestLetsGoOfWhatHeHoldsThoughHeHasOnlyHeardOfHisLastPunch)
{
	Choose(2);
	Touch(IE_Pressed, 200.0f, 500.0f);
	Input->TickTouches(0.3f, false);
	ASSERT_EQ(Boxer.Haymaker.Action, AT_AttackJabLeftHead);
	Boxer.Haymaker.Action = AT_AttackHookRightHead;
	Touch(IE_Released, 200.0f, 500.0f);
	EXPECT_NE(Boxer.Haymaker.State, EHaymaker::HS_None) << "The last one was let go long ago.";
}

TEST_F(BoxerInput, APunchThatTurnsIntoAStepCostsNothing)
{
	Choose(0);
	// The last punch isn't over.
	Boxer.Action = AT_AttackJabRightHead;
	Touch(IE_Pressed, 300.0f, 500.0f);
	Input->TickTouches(0.3f, false);
	ASSERT_EQ(Boxer.NextAction, AT_AttackJabLeftHead);
	Touch(IE_Repeat, 100.0f, 500.0f);
	Input->TickTouches(0.1f, false);
	EXPECT_EQ(Boxer.Action, AT_ActionNone);
	EXPECT_EQ(Boxer.AttackDetail.StaminaCost, 0.0f);
}

TEST_F(BoxerInput, TapsHelpAStunnedBoxer)
{
	Choose(0);
	Boxer.bStunned = true;
	Boxer.Consciousness = 0.0f;
	Touch(IE_Pressed, 200.0f, 500.0f);
	Touch(IE_Released, 200.0f, 500.0f);
	EXPECT_GT(Boxer.Consciousness, 0.0f);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);
}

TEST_F(BoxerInput, KeysAndNamesDoTheSame)
{
	Choose(0);
	Input->InputKey(TEXT("SpaceBar"), IE_Pressed);
	EXPECT_EQ(Boxer.Action, AT_Block);
	Input->InputKey(TEXT("SpaceBar"), IE_Released);
	EXPECT_EQ(Boxer.BlockActionPending, AT_BlockOut);

	Boxer.Action = AT_ActionNone;
	Boxer.SetNextActionByName(TEXT("attackhookRIGHTbody"), IE_Pressed);
	EXPECT_EQ(Boxer.Haymaker.Action, AT_AttackHookRightBody);
	Boxer.SetNextActionByName(TEXT("attackhookRIGHTbody"), IE_Released);

	Input->InputKey(TEXT("W"), IE_Pressed);
	Input->TickAxes();
	EXPECT_TRUE(Boxer.MoveVector.Equals(FVector(1.0f, 0.0f, 0.0f)));
	Input->InputKey(TEXT("W"), IE_Released);
	Input->TickAxes();
	EXPECT_TRUE(Boxer.MoveVector.IsZero());
}

TEST_F(BoxerInput, NothingHoldsBackWhoeverWalks)
{
	Choose(2);
	Game.Tick(3.0f, 0.02f);
	const FVector Start = Boxer.GetActorLocation();
	Input->InputKey(TEXT("S"), IE_Pressed);
	Game.Tick(1.0f, 0.02f);
	Input->InputKey(TEXT("S"), IE_Released);
	EXPECT_LT(Boxer.GetActorLocation().X, Start.X - 30.0f);
}

TEST_F(BoxerInput, KeysKeepTheRulesOfTheButtons)
{
	const auto Press = [this](const TCHAR* Key)
	{
		Input->InputKey(Key, IE_Pressed);
		Input->InputKey(Key, IE_Released);
	};
	Choose(2);
	Boxer.SpecialMove = 0.1f;
	for (const TCHAR* Key : {TEXT("C"), TEXT("Zero"), TEXT("One"), TEXT("Two"), TEXT("F6"), TEXT("F12")})
	{
		Press(Key);
		EXPECT_EQ(Boxer.Action, AT_ActionNone) << FString(Key).ToUtf8();
		EXPECT_EQ(Game.Opponent->Action, AT_ActionNone) << FString(Key).ToUtf8();
	}
	Boxer.Health = Boxer.TotalHealth * 0.05f;
	Press(TEXT("C"));
	EXPECT_EQ(Boxer.Action, AT_AttackClinch);

	Choose(2);
	Press(TEXT("Z"));
	EXPECT_EQ(Boxer.FightStatistic.PerformedDodges, 1);
	Choose(2);
	Boxer.FeatureMask = ~PG2Features::DodgeButton;
	Press(TEXT("Z"));
	EXPECT_EQ(Boxer.FightStatistic.PerformedDodges, 1);

	Choose(255);
	Press(TEXT("Two"));
	EXPECT_EQ(Boxer.Action, AT_AttackSpecial);
}

TEST_F(BoxerInput, FastHandsPressTheNextKeyBeforeTheyLetGo)
{
	Choose(2);
	Input->InputKey(TEXT("U"), IE_Pressed);
	Input->InputKey(TEXT("O"), IE_Pressed);
	EXPECT_EQ(Boxer.Haymaker.Action, AT_AttackHookRightHead);
	Input->InputKey(TEXT("U"), IE_Released);
	EXPECT_NE(Boxer.Haymaker.State, EHaymaker::HS_None);
	Input->InputKey(TEXT("O"), IE_Released);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);
}

TEST_F(BoxerInput, ButtonsStepAsideOrLeanAway)
{
	Choose(2);
	Game.SetDistance(300.0f);
	Boxer.DodgeButtonPressed(true);
	EXPECT_EQ(Boxer.Movement, EMovementType::MT_DodgeJump);

	Choose(2);
	Game.SetDistance(60.0f);
	Boxer.PressBlock();
	Boxer.DodgeButtonPressed(true);
	EXPECT_TRUE(Boxer.DodgeAutoActive);
	EXPECT_EQ(Boxer.BlockActionPending, AT_BlockOut);
	EXPECT_EQ(Boxer.FightStatistic.PerformedDodges, 1);
}

TEST(BoxerSteering, KeepsHisDistance)
{
	for (const float Distance : {30.0f, 200.0f})
	{
		FFightFixture Game(Distance);
		Game.Tick(6.0f, 1.0f / 30.0f);
		const float Now = FVector::Dist(Game.Boxer->GetActorLocation(), Game.Opponent->GetActorLocation());
		EXPECT_GT(Now, 55.0f) << Distance;
		EXPECT_LT(Now, 130.0f) << Distance;
	}
}

TEST(BoxerSteering, StaysWhereHeIsPut)
{
	FFightFixture Game(60.0f);
	Game.Tick(0.5f, 1.0f / 30.0f);
	const FVector Aside(0.0f, 150.0f, 0.0f);
	const FVector Place = Game.Boxer->GetActorLocation() + Aside;
	Game.Opponent->TeleportTo(Game.Opponent->GetActorLocation() + Aside, Game.Opponent->GetActorRotation());
	Game.Boxer->TeleportTo(Place, Game.Boxer->GetActorRotation());
	Game.Tick(1.0f, 1.0f / 30.0f);
	EXPECT_LT(FVector::Dist(Game.Boxer->GetActorLocation(), Place), 15.0f);
}

TEST(BoxerSteering, StaysOutOfTheWayOfOneZone)
{
	FFightFixture Game(200.0f);
	Game.Boxer->Steering->Enabled = false;
	Game.Opponent->Steering->Enabled = false;
	Game.Tick(3.0f, 1.0f / 30.0f);
	EXPECT_NEAR(FVector::Dist(Game.Boxer->GetActorLocation(), Game.Opponent->GetActorLocation()), 200.0f, 1.0f);
}
