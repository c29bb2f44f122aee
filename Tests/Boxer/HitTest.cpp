#include "FightTuning/FightTuning.h"
#include "Boxer/RingFixture.h"
#include "Fight/PG2PlayerController.h"
#include "Fight/PG2Ring.h"
#include "World/PhysicalMaterial.h"

namespace
{
constexpr int32 Head = SurfaceType1;
constexpr int32 Body = SurfaceType2;
constexpr int32 Guard = SurfaceType3;

/** A throws a punch that costs 20 health, and it arrives there. */
void Punch(FRingFixture& Game, EActionType Attack, int32 Surface = Head, float Charge = 0.0f)
{
	Game.A->MultiSetAction(Attack);
	Game.A->AttackDetail = FAttackDetail();
	Game.A->AttackDetail.Damage = 20.0f;
	Game.A->SetAttackWindow(true, false);
	Game.A->MultiHitAction(FVector(), static_cast<uint8>(Surface), Charge);
}

void RaiseGuard(APG2BoxerFight& Boxer, float Lean, float Height)
{
	Boxer.MultiSetAction(EActionType::AT_Block);
	Boxer.BlockDirection = FVector2D(Lean, Height);
}
}

TEST(Hit, GuardsStopWhatTheyMeet)
{
	struct FCase
	{
		EActionType Attack;
		float Lean;
		float Height;
		bool bStrict;
		bool bBlocked;
	};
	using enum EActionType;
	const FCase Cases[] = {
		{AT_AttackHookLeftHead, -0.3f, 1.0f, false, true},
		{AT_AttackHookLeftHead, -0.3f, 1.0f, true, false},
		{AT_AttackJabLeftHead, -0.3f, 1.0f, true, true},
		{AT_AttackHookRightHead, -0.3f, 1.0f, false, false},
		{AT_AttackHookLeftBody, 0.0f, 1.0f, false, false},
		{AT_AttackHookLeftBody, 0.0f, -1.0f, false, true},
		{AT_AttackJabLeftHead, 0.0f, 0.6f, false, false},
	};
	FRingFixture Game;
	for (const FCase& Case : Cases)
	{
		RaiseGuard(*Game.B, Case.Lean, Case.Height);
		Game.B->bStrictSideBlock = Case.bStrict;
		EXPECT_EQ(Game.B->IsPunchBlocked(Case.Attack, 0.9f), Case.bBlocked) << static_cast<int32>(Case.Attack);
	}
}

TEST(Hit, CostsHealthOnce)
{
	FRingFixture Game;
	Punch(Game, EActionType::AT_AttackJabLeftHead);
	EXPECT_NEAR(Game.B->Health, 80.0f, 0.01f);
	EXPECT_FALSE(Game.A->bAttackWindowOpen);
	EXPECT_EQ(Game.A->ComboCounter, 1);
	EXPECT_EQ(Game.A->FightStatistic.PunchLanded, 1);
	EXPECT_EQ(Game.A->FightStatistic.ThrowedPunches, 1);

	// Boosts add up; one for combos counts from their second punch on.
	FFightModifier& Modifiers = Game.A->FighterProfile->GetModifiers();
	Modifiers.ComboDmgPercent = 1.5f;
	Modifiers.DmgLeftHandPercent = 1.25f;
	Modifiers.DmgHookValue = 4.0f;
	Game.A->ComboCounter = 0;
	Punch(Game, EActionType::AT_AttackHookLeftHead);
	EXPECT_NEAR(Game.B->Health, 50.0f, 0.01f);
	Punch(Game, EActionType::AT_AttackJabRightHead);
	EXPECT_NEAR(Game.B->Health, 20.0f, 0.01f);
}

TEST(Hit, GivesStaminaBackInLongCombos)
{
	FRingFixture Game;
	Game.A->MaxStamina = Game.A->TotalStamina = 100.0f;
	Game.A->Stamina = 10.0f;
	for (int32 Hit = 1; Hit < STAMINA_COMBO_REGEN_BONUS_THRESHOLD; ++Hit)
		Game.A->MultiExtendCombo();
	EXPECT_EQ(Game.A->Stamina, 10.0f);
	Game.A->MultiExtendCombo();
	EXPECT_NEAR(Game.A->Stamina, 10.0f + 100.0f * STAMINA_COMBO_REGEN_BONUS, 0.01f);
}

TEST(Hit, WearsTheGuardDown)
{
	FRingFixture Game;
	float Leaked = 0.0f;
	Game.B->OnGuardLeaked.AddLambda([&](APG2BoxerFight*, float Damage) { Leaked += Damage; });
	for (int32 Hit = 1; Hit <= BLOCK_POINTS_BASE; ++Hit)
	{
		RaiseGuard(*Game.B, 0.0f, 1.0f);
		Punch(Game, EActionType::AT_AttackJabLeftHead, Guard);
		EXPECT_EQ(Game.B->BlockHits, Hit);
	}
	EXPECT_EQ(Game.B->Health, 100.0f);
	EXPECT_EQ(Game.B->BlocksHeld, BLOCK_POINTS_BASE);
	EXPECT_EQ(Leaked, 0.0f);

	RaiseGuard(*Game.B, 0.0f, 1.0f);
	Punch(Game, EActionType::AT_AttackJabLeftHead, Guard);
	EXPECT_NEAR(Game.B->Health, 100.0f - 20.0f * BLOCK_BREAK_DAMAGE_SCALE, 0.01f);
	EXPECT_NEAR(Leaked, 100.0f - Game.B->Health, 0.01f);
	EXPECT_EQ(Game.B->BlockHits, 0);
	EXPECT_TRUE(IsHitAction(Game.B->Action));
}

TEST(Hit, IsParriedInTime)
{
	FRingFixture Game;
	RaiseGuard(*Game.B, 0.0f, 1.0f);
	Game.B->PerfectBlockState = EPerfectBlock::PB_Pending;
	Punch(Game, EActionType::AT_AttackHookRightHead, Guard, HAYMAKER_CHARGE_TIME);
	EXPECT_EQ(Game.B->Health, 100.0f);
	EXPECT_EQ(Game.B->PerfectBlocks, 1);
	EXPECT_EQ(Game.B->PerfectBlockState, EPerfectBlock::PB_Active);
	EXPECT_EQ(Game.A->Action, EActionType::AT_AttackParryJabRight);
}

TEST(Hit, HurtsMoreWhoLeansIntoItWhileHeDoes)
{
	FRingFixture Game;
	Game.A->MultiSetAction(EActionType::AT_AttackHookLeftHead);
	Game.B->OnTouchDrag(FVector(1.0f, 0.0f, 2.0f));
	EXPECT_GT(Game.B->ParrySide, 0.0f);
	Game.B->OnTouchDrag(FVector(0.0f, 0.0f, 2.0f));
	EXPECT_EQ(Game.B->ParrySide, 0.0f);
}

TEST(Hit, MeetsAGuestsGuardWhereHeHoldsIt)
{
	FRingFixture Game;
	for (APG2BoxerFight* Each : {Game.A, Game.B})
		Game.GetWorld()->SpawnActor<APG2PlayerController>()->Possess(Each);
	ASSERT_FALSE(Game.B->IsLocalPlayer());
	// He says it once, and no punch is on its way yet.
	Game.B->ServerHoldParry(1.0f);
	Game.Tick(0.02f);
	EXPECT_EQ(Game.B->ParrySide, 0.0f);
	Game.A->MultiSetAction(EActionType::AT_AttackHookLeftHead);
	Game.Tick(0.02f);
	EXPECT_GT(Game.B->ParrySide, 0.0f);
	Game.B->ServerHoldParry(0.0f);
	Game.Tick(0.02f);
	EXPECT_EQ(Game.B->ParrySide, 0.0f);
}

TEST(Hit, MissesTireAndEndTheCombo)
{
	FRingFixture Game;
	Punch(Game, EActionType::AT_AttackJabLeftHead);
	Game.A->MultiSetAction(EActionType::AT_AttackJabLeftHead);
	Game.A->AttackDetail.StaminaCost = 10.0f;
	const float Stamina = Game.A->Stamina;
	Game.A->SetAttackWindow(true, false);
	Game.A->SetAttackWindow(false, true);
	Game.A->SetAttackWindow(false, true);
	EXPECT_NEAR(Game.A->Stamina, Stamina - 10.0f * STAMINA_HIT_MISSED_COST, 0.01f);
	EXPECT_EQ(Game.A->ComboCounter, 0);
	EXPECT_EQ(Game.A->FightStatistic.LeftHeadJabMiss, 1);
}

TEST(Hit, DazesAndStuns)
{
	FRingFixture Game;
	Game.B->Consciousness = 20.0f;
	Punch(Game, EActionType::AT_AttackJabLeftHead);
	EXPECT_TRUE(Game.B->bEscapeState);
	EXPECT_EQ(Game.B->Stamina, 0.0f);
	EXPECT_FALSE(Game.B->bStunned);

	// A dazed boxer suffers twice, and half of what is left of his senses stays.
	Punch(Game, EActionType::AT_AttackJabLeftHead);
	EXPECT_NEAR(Game.B->Health, 80.0f - 20.0f * ESCAPE_DAMAGE_RECEIVE_SCALE, 0.01f);
	Game.B->ServerSetStunState(true);
	EXPECT_FALSE(Game.B->CanAct());
	const float Before = Game.B->Consciousness;
	EXPECT_TRUE(Game.B->ConsumeTap());
	EXPECT_GT(Game.B->Consciousness, Before);
	Game.B->SetStunState(true);
	EXPECT_FALSE(Game.B->bStunned);
	EXPECT_FALSE(Game.B->ConsumeTap());
}

TEST(Hit, HurtsTheFace)
{
	FRingFixture Game;
	for (int32 Jab = 0; Jab < 3; ++Jab)
		Punch(Game, EActionType::AT_AttackJabLeftHead, Head, HAYMAKER_CHARGE_TIME);
	EXPECT_TRUE(Game.B->FighterProfile->bNoseBroken);
	EXPECT_EQ(Game.B->FighterProfile->NoseDamage, 3.0f * BPP_JAB_HM_VALUE);
	Punch(Game, EActionType::AT_AttackUppercutLeftBody, Body);
	EXPECT_EQ(Game.B->FighterProfile->MouthDamage, 0.0f);
}

TEST(Knockdown, GoesFromTheFallToTheCount)
{
	FRingFixture Game;
	Game.B->Health = 10.0f;
	Punch(Game, EActionType::AT_AttackHookRightHead);
	EXPECT_EQ(Game.B->Health, 0.0f);
	Game.Tick(1.0f, 0.1f);
	EXPECT_TRUE(Game.B->bKnockedDown);
	EXPECT_EQ(Game.B->Action, EActionType::AT_KnockdownRagdoll);
	EXPECT_TRUE(IsKnockdownSpectatorAction(Game.A->Action));
	EXPECT_FALSE(Game.A->CanAct());

	Game.Tick(3.0f, 0.1f);
	EXPECT_TRUE(Game.Knockdown->IsActive());
	EXPECT_EQ(Game.Knockdown->GetKnockedDownBoxer(), Game.B);
	EXPECT_EQ(Game.B->KDcounter, 1);
	EXPECT_EQ(Game.B->Action, EActionType::AT_KnockdownGetUp);

	Game.Knockdown->FinishMinigame(1);
	Game.B->FinishKnockdownRecovery();
	EXPECT_FALSE(Game.B->bKnockedDown);
	EXPECT_TRUE(Game.B->CanAct());
	EXPECT_TRUE(Game.A->CanAct());
	EXPECT_EQ(Game.B->Health, Game.B->MaxHealth);
}

TEST(Knockdown, GoesAlongTheRopes)
{
	FRingFixture Game;
	Game.Fight->Ring = Game.GetWorld()->SpawnActor<APG2Ring>();
	Game.A->SetActorLocation(FVector(140.0f, 0.0f, 0.0f));
	Game.B->SetActorLocation(FVector(215.0f, 0.0f, 0.0f));
	Game.B->Health = 10.0f;
	Punch(Game, EActionType::AT_AttackHookRightHead);
	EXPECT_FALSE(Game.Fight->Ring->IsRoomBehind(Game.B->GetActorTransform(), 100.0f));
	Game.Tick(1.6f, 0.05f);
	EXPECT_EQ(Game.B->Action, EActionType::AT_KnockdownRagdoll);
	EXPECT_TRUE(Game.Fight->Ring->IsRoomBehind(Game.B->GetActorTransform(), 100.0f));
}

TEST(ActionQueue, KnowsWhatMayFollow)
{
	struct FCase
	{
		EActionType Current;
		EActionType Requested;
		bool bAllowed;
	};
	using enum EActionType;
	const FCase Cases[] = {
		{AT_KnockdownRagdoll, AT_KnockdownGetUp, true},
		{AT_KnockdownRagdoll, AT_ActionNone, false},
		{AT_TPose, AT_KnockdownRagdoll, false},
		{AT_TPose, AT_GreetingPlayer01, true},
		{AT_AttackClinch, AT_KnockdownRagdoll, true},
		{AT_ClinchAttacker, AT_ClinchOutAttacker, true},
		{AT_ClinchAttacker, AT_HitHeadLeft, false},
		{AT_AttackClinch, AT_SpecialMoveDefender01, true},
		{AT_AttackClinch, AT_AttackJabLeftHead, false},
		{AT_AttackJabLeftHead, AT_ClinchDefender, true},
		{AT_AttackJabLeftHead, AT_AttackHookLeftHead, false},
		{AT_AttackJabLeftHead, AT_Block, true},
		{AT_Block, AT_BlockOut, true},
		{AT_BlockOut, AT_AttackJabLeftHead, true},
		{AT_ActionNone, AT_AttackJabLeftHead, true},
		{AT_HitHeadLeft, AT_ActionNone, false},
		{AT_RoundEnd01, AT_Block, false},
	};
	FRingFixture Game;
	for (const FCase& Case : Cases)
		EXPECT_EQ(Game.A->CanPlayActionNow(Case.Current, Case.Requested), Case.bAllowed)
			<< static_cast<int32>(Case.Current) << " to " << static_cast<int32>(Case.Requested);
}

TEST(ActionQueue, APunchCancelledIntoABlockIsPaidAgain)
{
	FRingFixture Game;
	Game.A->SetNextAction(EActionType::AT_AttackHookLeftHead);
	ASSERT_EQ(Game.A->Action, EActionType::AT_AttackHookLeftHead);
	const float Stamina = Game.A->Stamina;
	Game.A->SetNextAction(EActionType::AT_Block);
	EXPECT_EQ(Game.A->Action, EActionType::AT_Block);
	EXPECT_LT(Game.A->Stamina, Stamina);

	// A guard stays up for a moment, then it comes down as asked.
	Game.A->ServerSetAction(EActionType::AT_BlockOut);
	EXPECT_EQ(Game.A->Action, EActionType::AT_Block);
	Game.Tick(0.2f, 0.05f);
	EXPECT_EQ(Game.A->Action, EActionType::AT_BlockOut);
}
