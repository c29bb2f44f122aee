#include "Boxer/FightFixture.h"
#include "Boxer/PG2BoxerFeatures.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "FightTuning/FightTuning.h"
#include "Fighter/PG2FighterProfile.h"
#include "World/PhysicalMaterial.h"

using enum EActionType;

namespace
{

struct BoxerActions : testing::Test
{
	FFightFixture Game;
	APG2BoxerFight& Boxer = *Game.Boxer;
	APG2BoxerFight& Opponent = *Game.Opponent;

	virtual void TearDown() override { ResetFightTuningConstants(); }

	/** Lets go before the punch is ready to leave, and then plays it. */
	float Throw(EActionType Attack)
	{
		Boxer.Action = AT_ActionNone;
		Boxer.Stamina = 100.0f;
		Boxer.Haymaker = {EHaymaker::HS_Pending, EHaymakerHandle::HHS_Release, Attack};
		Boxer.ServerSetAction(Attack, IE_Released);
		return 100.0f - Boxer.Stamina;
	}

	void HoldGuardAside()
	{
		Boxer.HoldBlock(true);
		Game.Tick(0.2f, 0.02f);
		Boxer.OnTouchDrag(Aside);
		EXPECT_EQ(Boxer.Action, AT_ParryIdle);
	}

	void SlideGuardBack()
	{
		Boxer.OnTouchDrag(Aside);
		Boxer.OnTouchDrag(FVector(0.0f, 0.0f, 2.0f));
	}

	const FVector Aside{1.0f, 0.0f, 2.0f};
};

}

TEST_F(BoxerActions, RepeatedPunchesCostMore)
{
	STAMINA_JAB_BASE_COST_MULTIPLIER_ADD = 0.5f;
	STAMINA_JAB_BASE_COST_MULTIPLIER_MAX = 1.8f;
	const float Cost = Throw(AT_AttackJabLeftHead);
	ASSERT_GT(Cost, 0.0f);
	EXPECT_EQ(Boxer.SameHandCount, 0);
	EXPECT_NEAR(Throw(AT_AttackJabLeftHead) / Cost, 1.5f, 0.3f);
	EXPECT_EQ(Boxer.RepeatCostMultiplier, 1.5f);
	EXPECT_EQ(Boxer.SameHandCount, 1);
	Throw(AT_AttackJabLeftHead);
	EXPECT_EQ(Boxer.RepeatCostMultiplier, 1.8f);
	Throw(AT_AttackHookRightHead);
	EXPECT_EQ(Boxer.RepeatCostMultiplier, 1.0f);
	EXPECT_EQ(Boxer.SameHandCount, 0);
}

TEST_F(BoxerActions, HeldPunchBecomesAHaymaker)
{
	Boxer.ServerSetAction(AT_AttackHookLeftHead);
	EXPECT_NE(Boxer.Haymaker.State, EHaymaker::HS_None);
	Boxer.UpdateHaymakerCharge(HAYMAKER_CHARGE_TIME * 2.0f);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_Charged);
	EXPECT_EQ(Boxer.HaymakerChargeTime, HAYMAKER_CHARGE_TIME);

	// Another punch's finger doesn't let it go, and a sidestep takes the charge.
	Boxer.ServerSetAction(AT_AttackJabLeftHead, IE_Released);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_Charged);
	Boxer.Movement = EMovementType::MT_DodgeMoveLeft;
	Boxer.OnRep_Movement();
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_Active);
	EXPECT_EQ(Boxer.HaymakerChargeTime, 0.0f);

	// The punch waits for the end of the step.
	Boxer.ServerSetAction(AT_AttackHookLeftHead, IE_Released);
	EXPECT_EQ(Boxer.Haymaker.HandleState, EHaymakerHandle::HHS_Apply);
	EXPECT_EQ(Boxer.AttackDetail.Damage, 0.0f);
	Boxer.OnMovementFinished();
	EXPECT_GT(Boxer.AttackDetail.Damage, 0.0f);
	EXPECT_EQ(Boxer.Movement, EMovementType::MT_MovementNone);
}

TEST_F(BoxerActions, GuestSeesAStepThatFollowsTheLastOneAtOnce)
{
	const int32& Steps = Boxer.GetBoxerAnimInstance()->StepCount;
	const FVector Back = Boxer.GetActorForwardVector() * -1.0f;
	Boxer.ServerDodgeJumpVector(Back);
	Boxer.ServerDodgeJumpVector(Back);
	EXPECT_EQ(Steps, 1) << "One at a time.";
	// The host has begun another one, and the news that the first is over are still on their way.
	Boxer.MultiDodgeJumpVector_Implementation(Back);
	EXPECT_EQ(Steps, 2);
}

TEST_F(BoxerActions, StunnedBoxerTakesBackThePunchThatNobodyHolds)
{
	Boxer.ServerSetAction(AT_AttackHookLeftHead);
	Boxer.bStunned = true;
	Boxer.ServerSetAction(AT_AttackHookLeftHead, IE_Released);
	EXPECT_EQ(Boxer.Action, AT_ActionNone);
	EXPECT_EQ(Boxer.Haymaker.State, EHaymaker::HS_None);
	EXPECT_EQ(Boxer.AttackDetail.Damage, 0.0f);
}

TEST_F(BoxerActions, GuardThatWasReleasedDuringAStunOrAStepGoesDownAfterIt)
{
	Boxer.PressBlock();
	ASSERT_EQ(Boxer.Action, AT_Block);
	Boxer.bStunned = true;
	Boxer.Consciousness = -50.0f;
	Game.Tick(0.5f, 0.02f);
	Boxer.ReleaseBlock();
	EXPECT_EQ(Boxer.Action, AT_Block);
	Boxer.Consciousness = Boxer.MaxConsciousness;
	Game.Tick(0.04f, 0.02f);
	EXPECT_EQ(Boxer.Action, AT_BlockOut);

	// Nobody holds the slider any more either.
	Boxer.Action = AT_ParryIdle;
	Boxer.bStunned = true;
	Boxer.ServerSetStunState(false);
	Game.Tick(0.02f);
	EXPECT_EQ(Boxer.Action, AT_BlockOut);

	// And a step aside may take longer than the wish waits.
	Boxer.Action = AT_Block;
	Boxer.ClearNextAction();
	Boxer.Movement = EMovementType::MT_DodgeMoveLeft;
	Boxer.OnMovementFinished();
	Game.Tick(0.02f);
	EXPECT_EQ(Boxer.Action, AT_BlockOut);
}

TEST_F(BoxerActions, GuardThatIsBackInTheMiddleDuringABlowIsUpAfterIt)
{
	HoldGuardAside();
	Boxer.MultiSetAction(AT_HitHeadFrontStrong);
	SlideGuardBack();
	// The blow may take longer than the wish waits.
	Game.Tick(1.0f, 0.02f);
	Boxer.FinishAction(0.0f, 0.0f);
	EXPECT_EQ(Boxer.Action, AT_Block);
}

TEST_F(BoxerActions, GuardThatComesBackDuringAPunchOrAStunIsUpAfterIt)
{
	HoldGuardAside();
	Boxer.ServerSetAction(AT_AttackJabLeftHead);
	Boxer.ServerSetAction(AT_AttackJabLeftHead, IE_Released);
	SlideGuardBack();
	EXPECT_EQ(Boxer.Action, AT_AttackJabLeftHead);
	Boxer.FinishAction(0.0f, 0.0f);
	Game.Tick(0.04f, 0.02f);
	EXPECT_EQ(Boxer.Action, AT_Block);

	Game.Tick(0.2f, 0.02f);
	Boxer.OnTouchDrag(Aside);
	Boxer.MultiSetAction(AT_ActionNone);
	Boxer.bStunned = true;
	SlideGuardBack();
	Boxer.ServerSetStunState(false);
	Game.Tick(0.04f, 0.02f);
	EXPECT_EQ(Boxer.Action, AT_Block);
}

TEST_F(BoxerActions, GuardThatIsReleasedAsideDuringAParryGoesDownAfterIt)
{
	Boxer.HoldBlock(true);
	Boxer.MultiSetAction(AT_BlockParryHeadLeft);
	Boxer.OnTouchDrag(Aside);
	ASSERT_EQ(Boxer.NextAction, AT_ParryIdle);
	Boxer.HoldBlock(false);
	Boxer.FinishAction(0.0f, 0.0f);
	Game.Tick(0.02f);
	EXPECT_EQ(Boxer.Action, AT_BlockOut);
}

TEST_F(BoxerActions, HostHearsWhenAGuestReleasesHisGuard)
{
	Boxer.ServerSetAction(AT_Block);
	Boxer.Action = AT_BlockParryHeadLeft;
	Boxer.ServerSetAction(AT_BlockOut);
	EXPECT_EQ(Boxer.Action, AT_BlockParryHeadLeft);
	Boxer.FinishAction(0.0f, 0.0f);
	EXPECT_EQ(Boxer.Action, AT_ActionNone);

	Boxer.ServerSetAction(AT_Block);
	Boxer.bStunned = true;
	Boxer.ServerSetAction(AT_BlockOut);
	EXPECT_EQ(Boxer.BlockActionPending, AT_BlockOut);
}

TEST_F(BoxerActions, GuardThatIsHeldSinceAStunIsUpWhenAPunchEndsIt)
{
	Boxer.bStunned = true;
	Boxer.PressBlock();
	ASSERT_EQ(Boxer.Action, AT_ActionNone);
	Boxer.ResolveIncomingPunch(FVector::ZeroVector, SurfaceType1, AT_AttackJabLeftHead, FAttackDetail(), 0.0f);
	ASSERT_FALSE(Boxer.bStunned);
	Game.Tick(0.1f, 0.02f);
	EXPECT_EQ(Boxer.Action, AT_Block);
}

TEST_F(BoxerActions, PunchEndsDuringASidestepThoughTheNextOneIsHeld)
{
	Throw(AT_AttackUppercutRightHead);
	Boxer.Action = AT_AttackUppercutRightHead;
	Boxer.ServerSetAction(AT_AttackHookLeftHead);
	Boxer.ClearNextAction();
	Boxer.Movement = EMovementType::MT_DodgeMoveLeft;
	Boxer.FinishAction(0.1f, 0.2f);
	EXPECT_EQ(Boxer.Action, AT_BackToIdle);
	Game.Tick(0.2f, 0.02f);
	EXPECT_EQ(Boxer.Action, AT_ActionNone);
}

TEST_F(BoxerActions, PunchThatNobodyHoldsGoesWithItsOwnNumbers)
{
	Throw(AT_AttackJabLeftHead);
	const float JabDamage = Boxer.AttackDetail.Damage;
	// Two quick ones during a step: the first never begins.
	Boxer.Movement = EMovementType::MT_DodgeMoveLeft;
	for (const EActionType Attack : {AT_AttackJabLeftHead, AT_AttackHookRightHead})
	{
		Boxer.ServerSetAction(Attack);
		Boxer.ServerSetAction(Attack, IE_Released);
	}
	Boxer.OnMovementFinished();
	EXPECT_EQ(Boxer.Action, AT_AttackHookRightHead);
	EXPECT_GT(Boxer.AttackDetail.Damage, JabDamage);

	// A swipe has taken back what a key held, while the next one was waiting.
	Boxer.Haymaker = {EHaymaker::HS_None, EHaymakerHandle::HHS_Apply, AT_ActionNone};
	Boxer.AttackDetail = FAttackDetail();
	Boxer.NextAction = AT_AttackHookLeftHead;
	Boxer.StartNextAction();
	EXPECT_GT(Boxer.AttackDetail.Damage, JabDamage);

	// The same one twice, the first of them held until he steps.
	Boxer.Action = AT_ActionNone;
	Boxer.ServerSetAction(AT_AttackJabLeftHead);
	Boxer.Movement = EMovementType::MT_DodgeMoveLeft;
	Boxer.ServerSetAction(AT_AttackJabLeftHead, IE_Released);
	Boxer.ServerSetAction(AT_AttackJabLeftHead);
	Boxer.ServerSetAction(AT_AttackJabLeftHead, IE_Released);
	Boxer.Stamina = 100.0f;
	Boxer.OnMovementFinished();
	EXPECT_EQ(Boxer.NextAction, AT_AttackJabLeftHead) << "The first isn't cut off.";
	Boxer.FinishAction(0.0f, 0.2f);
	EXPECT_LT(Boxer.Stamina, 100.0f - Boxer.AttackDetail.StaminaCost * 1.9f) << "Each is paid.";
}

TEST_F(BoxerActions, PunchThatNeverBeginsCostsNothing)
{
	// It waits for the end of a step, or of another punch.
	for (const bool bSteps : {true, false})
	{
		Boxer.ResetBoxer();
		Boxer.Action = bSteps ? AT_ActionNone : AT_AttackJabRightHead;
		Boxer.Movement = bSteps ? EMovementType::MT_DodgeMoveLeft : EMovementType::MT_MovementNone;
		Boxer.ServerSetAction(AT_AttackHookLeftHead);
		Boxer.ServerSetAction(AT_AttackHookLeftHead, IE_Released);
		const float Stamina = Boxer.Stamina;
		// He would rather guard himself.
		Boxer.PressBlock();
		if (bSteps)
			Boxer.OnMovementFinished();
		EXPECT_EQ(Boxer.Action, AT_Block);
		EXPECT_EQ(Boxer.Stamina, Stamina) << bSteps;
	}
}

TEST_F(BoxerActions, PunchThatABlowHasEndedCostsNothing)
{
	Boxer.ServerSetAction(AT_AttackHookLeftHead);
	ASSERT_EQ(Boxer.Action, AT_AttackHookLeftHead);
	Boxer.MultiSetAction(AT_HitHeadLeftStrong);
	const float Stamina = Boxer.Stamina;
	Boxer.ServerSetAction(AT_AttackHookLeftHead, IE_Released);
	EXPECT_EQ(Boxer.Stamina, Stamina);
}

TEST_F(BoxerActions, FirstHeldPunchWindsUp)
{
	Boxer.ResetBoxer();
	Boxer.ServerSetAction(AT_AttackHookLeftHead);
	EXPECT_GT(Boxer.GetAttackRate(), 0.0f);
}

TEST_F(BoxerActions, WhoCantPunch)
{
	const auto Punches = [&]
	{
		Boxer.Haymaker = FHaymakerHandler();
		Boxer.ServerSetAction(AT_AttackHookLeftHead);
		return Boxer.Haymaker.State != EHaymaker::HS_None;
	};
	EXPECT_TRUE(Punches());
	Boxer.FeatureMask = ~0x10;
	EXPECT_FALSE(Punches());
	Boxer.FeatureMask = -1;
	Boxer.InputLock = 1.0f;
	EXPECT_FALSE(Punches());
	Boxer.InputLock = 0.0f;
	Game.Fight->FightState = EFightState::FS_Break;
	EXPECT_FALSE(Punches());
}

TEST_F(BoxerActions, GuardLeansOnceForEachPush)
{
	const auto Push = [&](float Side)
	{
		const int32 Before = Boxer.FightStatistic.PerformedParry;
		Boxer.ServerBlockVector(true, Side);
		return Boxer.FightStatistic.PerformedParry - Before;
	};
	Opponent.Action = AT_AttackJabLeftHead;
	EXPECT_EQ(Push(0.4f), 0);
	EXPECT_EQ(Boxer.PerfectBlockState, EPerfectBlock::PB_Open);
	EXPECT_EQ(Push(0.5f), 1);
	EXPECT_EQ(Boxer.PerfectBlockState, EPerfectBlock::PB_Pending);
	EXPECT_EQ(Push(1.0f), 0);
	EXPECT_EQ(Push(-1.0f), 1);
	EXPECT_EQ(Boxer.BlockLean, -1.0f);

	Game.Tick(0.3f);
	EXPECT_EQ(Push(-1.0f), 0);
	EXPECT_EQ(Push(0.0f), 0);
	EXPECT_EQ(Push(-1.0f), 1);
}

TEST_F(BoxerActions, DodgesAgainstWhatComes)
{
	EXPECT_FALSE(Boxer.IsDodgingAttack(AT_AttackJabLeftHead, 0.5f));
	Boxer.DodgeDirection = FVector2D(1.0f, 0.0f);
	EXPECT_TRUE(Boxer.IsDodgingAttack(AT_AttackJabLeftHead, 0.5f));
	EXPECT_FALSE(Boxer.IsDodgingAttack(AT_AttackJabRightHead, 0.5f));
	EXPECT_FALSE(Boxer.IsDodgingAttack(AT_AttackHookLeftHead, 0.5f));
	EXPECT_FALSE(Boxer.IsDodgingAttack(AT_AttackSpecial, 0.5f));

	Boxer.DodgeDirection = FVector2D();
	Opponent.Action = AT_AttackHookLeftHead;
	Boxer.ServerSetDodgeAutoActive(true);
	Boxer.UpdateDodge(0.2f);
	EXPECT_TRUE(Boxer.IsDodgingAttack(AT_AttackHookLeftHead, 0.9f));
	EXPECT_LT(Boxer.Stamina, 100.0f);

	const float Left = Boxer.Stamina;
	Boxer.ServerSetDodgeAutoActive(false);
	Boxer.DodgeInput = FVector2D(1.0f, 1.0f);
	Boxer.UpdateDodge(0.0f);
	EXPECT_TRUE(Boxer.DodgeInput == FVector2D(0.5f, 0.5f));
	EXPECT_EQ(Boxer.Stamina, Left);
}

TEST_F(BoxerActions, PaysForADodgeOnceWhateverItsDirection)
{
	// Then nothing is free.
	PERFECT_DODGE_DEFAULT_TIME_SPACE_JAB = PERFECT_DODGE_DEFAULT_TIME_SPACE_HOOK = 0.0f;
	const auto Dodge = [this](EActionType Attack)
	{
		Boxer.Stamina = Boxer.MaxStamina;
		Boxer.PerfectDodgeState = EPerfectDodge::PD_Open;
		Opponent.Action = Attack;
		Boxer.ServerSetDodgeAutoActive(true);
		Boxer.UpdateDodge(0.02f);
		const float Left = Boxer.Stamina;
		Boxer.ServerSetDodgeAutoActive(false);
		Boxer.UpdateDodge(1.0f);
		return Boxer.MaxStamina - Left;
	};
	const float Back = Dodge(AT_AttackHookLeftHead);
	EXPECT_GT(Back, 0.0f);
	EXPECT_NEAR(Dodge(AT_AttackJabLeftHead), Back, 0.1f);
}

TEST_F(BoxerActions, StepsAsideNearbyAndJumpsElsewhere)
{
	struct FCase
	{
		float Distance;
		FVector Direction;
		EMovementType Expected;
	};
	const FCase Cases[] = {
		{60.0f, FVector(0.0f, -1.0f, 0.0f), EMovementType::MT_DodgeMoveLeft},
		{60.0f, FVector(0.0f, 1.0f, 0.0f), EMovementType::MT_DodgeMoveRight},
		{60.0f, FVector(-1.0f, 0.0f, 0.0f), EMovementType::MT_DodgeJump},
		{60.0f, FVector(1.0f, 0.0f, 0.0f), EMovementType::MT_MovementNone},
		{300.0f, FVector(0.0f, 1.0f, 0.0f), EMovementType::MT_DodgeJump},
	};
	for (const FCase& Case : Cases)
	{
		Game.SetDistance(Case.Distance);
		Boxer.Action = AT_ActionNone;
		Boxer.Movement = EMovementType::MT_MovementNone;
		Boxer.Stamina = 100.0f;
		Boxer.DodgeJump(Case.Direction);
		EXPECT_EQ(Boxer.Movement, Case.Expected) << Case.Distance << " " << Case.Direction.X;
		EXPECT_EQ(Boxer.Stamina < 100.0f, Case.Expected != EMovementType::MT_MovementNone);
	}

	// With the ropes behind him, or before the career has come so far.
	Boxer.Movement = EMovementType::MT_MovementNone;
	Boxer.GetBoxerFightAnimInstance()->IsBlockedByLines = true;
	Boxer.DodgeJump(FVector(-1.0f, 0.0f, 0.0f));
	EXPECT_EQ(Boxer.Movement, EMovementType::MT_MovementNone);
	Boxer.GetBoxerFightAnimInstance()->IsBlockedByLines = false;
	Boxer.FeatureMask = ~PG2Features::JumpAway;
	Boxer.DodgeJump(FVector(-1.0f, 0.0f, 0.0f));
	EXPECT_EQ(Boxer.Movement, EMovementType::MT_MovementNone);
}

TEST_F(BoxerActions, SpecialMoveIsAsLongAsTheRoundLets)
{
	const auto GetPart = [&](int32 SecondsLeft, int32 Wanted)
	{
		Game.SetTimeLeft(SecondsLeft);
		Boxer.ServerSetSpecialMoveInfo(0, Wanted);
		return Boxer.SpecialMovePart;
	};
	EXPECT_EQ(GetPart(60, 2), 2);
	EXPECT_EQ(GetPart(4, 2), 1);
	EXPECT_EQ(GetPart(2, 2), 0);
	EXPECT_EQ(GetPart(1, 2), 2);
}

TEST_F(BoxerActions, ClinchNeedsAReason)
{
	EXPECT_FALSE(Boxer.CanClinch());
	Boxer.Health = 0.22f * Boxer.TotalHealth;
	EXPECT_TRUE(Boxer.CanClinch());
	EXPECT_TRUE(Boxer.CanStartClinch());
	Game.SetTimeLeft(1);
	EXPECT_FALSE(Boxer.CanStartClinch());
	Boxer.FightStatistic.ClinchInitation = 6;
	EXPECT_FALSE(Boxer.CanClinch());
}
