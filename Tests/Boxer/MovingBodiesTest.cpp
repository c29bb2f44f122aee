#include "Game/PG2GameInstance.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Boxer/RingFixture.h"
#include "Customization/PG2BoxerMenuDummy.h"
#include "Fight/PG2Ring.h"
#include "Object/AssetLoading.h"

namespace
{
/** The boxers have their real bodies, and only their animations decide what touches what. */
struct FMovingFixture : FRingFixture
{
	explicit FMovingFixture(float Distance = 75.0f)
	{
		A->Destroy();
		B->Destroy();
		A = Spawn(0.0f, 0.0f);
		B = Spawn(Distance, 180.0f);
		A->Opponent = B;
		B->Opponent = A;
		Tick(0.4f, 0.02f);
	}

	APG2BoxerFight* Spawn(float X, float Yaw)
	{
		APG2BoxerFight* Boxer = GetWorld()->SpawnActor<APG2BoxerFight>(
			APG2BoxerFight::StaticClass(), FVector(X, 0.0f, 0.0f), FRotator(0.0f, Yaw, 0.0f));
		Boxer->Health = Boxer->MaxHealth = Boxer->TotalHealth = 500.0f;
		Boxer->Stamina = Boxer->MaxStamina = Boxer->TotalStamina = 100.0f;
		Boxer->Consciousness = Boxer->MaxConsciousness = 100.0f;
		Boxer->MultiSetAction(EActionType::AT_ActionNone);
		return Boxer;
	}
	void Punch(EActionType Attack)
	{
		A->ServerSetAction(Attack, IE_Pressed);
		A->ServerSetAction(Attack, IE_Released);
	}
	/** B can't take any more. */
	void Beat(EActionType Attack)
	{
		B->Health = 1.0f;
		for (APG2BoxerFight* Each : {A, B})
			Each->FighterProfile->SetStat(EFighterStat::EFS_Strength, 60);
		Punch(Attack);
	}
	bool WaitFor(const TFunction<bool()>& Condition)
	{
		for (int32 Frame = 0; Frame < 250 && !Condition(); ++Frame)
			Tick(0.02f);
		return Condition();
	}
};
}

TEST(MovingBodies, PunchesReachWhoIsNear)
{
	for (int32 Punch = 0; Punch < 12; ++Punch)
	{
		const EActionType Attack =
			static_cast<EActionType>(static_cast<int32>(EActionType::AT_AttackJabLeftHead) + Punch);
		for (const float Distance : {75.0f, 200.0f})
		{
			FMovingFixture Game(Distance);
			Game.Punch(Attack);
			EXPECT_TRUE(Game.WaitFor([&] { return Game.A->Action == EActionType::AT_ActionNone; }));
			EXPECT_EQ(Game.A->FightStatistic.PunchLanded, Distance < 100.0f ? 1 : 0) << Punch << " at " << Distance;
		}
	}
}

TEST(MovingBodies, ShowWhatTheyPlayFromTheirFirstFrame)
{
	constexpr float Frame = 1.0f / 60.0f;
	FMovingFixture Game;
	APG2BoxerFight* New = Game.Spawn(0.0f, 0.0f);
	New->Mesh->GetAnimInstance()->Montage_Play(
		LoadObject<UAnimMontage>(nullptr, TEXT("/Game/Characters/Boxer/Animations/MenuTattooChest")));
	Game.Tick(Frame);
	const FVector AtFirst = New->GetLeftHandLocation();
	Game.Tick(0.4f, Frame);
	EXPECT_LT(FVector::Dist(AtFirst, New->GetLeftHandLocation()), 3.0f);
}

TEST(MovingBodies, ShowWhatTheyPlayAsSoonAsTheyAreSeen)
{
	FMovingFixture Game;
	APG2BoxerMenuDummy* ForSale = Game.GetWorld()->SpawnActor<APG2BoxerMenuDummy>();
	ForSale->SetShown(false);
	ForSale->PlayIdle();
	ForSale->SetShown(true);
	const FVector AtFirst = ForSale->GetLeftHandLocation();
	Game.Tick(0.4f, 0.02f);
	EXPECT_LT(FVector::Dist(AtFirst, ForSale->GetLeftHandLocation()), 3.0f);
}

TEST(MovingBodies, KeepTheFistWhereItHitForAMoment)
{
	constexpr float Frame = 1.0f / 60.0f;
	FMovingFixture Game;
	const auto GetReach = [&] { return Game.A->GetLeftHandLocation().X - Game.A->GetActorLocation().X; };
	const float InGuard = GetReach();
	Game.Punch(EActionType::AT_AttackJabLeftHead);
	while (Game.A->FightStatistic.PunchLanded == 0)
		Game.Tick(Frame);
	const float AtHit = GetReach();
	EXPECT_GT(AtHit, InGuard + 20.0f);
	Game.Tick(2.0f * Frame, Frame);
	EXPECT_NEAR(GetReach(), AtHit, 3.0f);
	Game.Tick(0.35f, Frame);
	EXPECT_NEAR(GetReach(), InGuard, 5.0f);
}

TEST(MovingBodies, HoldAPunchAtEveryFrameRate)
{
	for (const float Frame : {0.02f, 0.05f})
	{
		// Whoever is stunned takes it back.
		for (const bool bStunned : {false, true})
		{
			FMovingFixture Game;
			Game.A->ServerSetAction(EActionType::AT_AttackHookLeftHead);
			Game.Tick(0.3f, Frame);
			// As after a blow.
			Game.A->AttackElapsed = 0.0f;
			Game.Tick(0.5f, Frame);
			EXPECT_EQ(Game.A->FightStatistic.ThrowedPunches, 0) << Frame;
			Game.A->bStunned = bStunned;
			Game.A->ServerSetAction(EActionType::AT_AttackHookLeftHead, IE_Released);
			Game.Tick(0.5f, Frame);
			EXPECT_EQ(Game.A->FightStatistic.ThrowedPunches, !bStunned) << Frame;
			EXPECT_EQ(Game.A->FightStatistic.PunchLanded, !bStunned) << Frame;
		}
	}
}

TEST(MovingBodies, ParryAJabWithAGuardHeldAsideAtEveryFrameRate)
{
	for (const float FramesPerSecond : {20.0f, 30.0f, 60.0f, 120.0f})
	{
		const float Frame = 1.0f / FramesPerSecond;
		FMovingFixture Game;
		Game.Punch(EActionType::AT_AttackJabLeftHead);
		for (float Time = 0.0f; Time < 0.8f; Time += Frame)
		{
			Game.Tick(Frame, Frame);
			Game.B->OnTouchDrag(FVector(-1.0f, 0.0f, 2.0f));
		}
		EXPECT_EQ(Game.B->PerfectBlocks, 1) << FramesPerSecond;
	}
}

TEST(MovingBodies, LandAHaymakerWithTheNextPunchInTheirHand)
{
	FMovingFixture Game;
	Game.A->ServerSetAction(EActionType::AT_AttackHookLeftHead);
	ASSERT_TRUE(Game.WaitFor([&] { return Game.A->Haymaker.State == EHaymaker::HS_Charged; }));
	Game.A->ServerSetAction(EActionType::AT_AttackHookLeftHead, IE_Released);
	Game.Punch(EActionType::AT_AttackJabRightHead);
	EXPECT_TRUE(Game.WaitFor([&] { return Game.A->FightStatistic.PunchLanded != 0; }));
	EXPECT_EQ(Game.A->FightStatistic.SuccesfulHaymakers, 1);
}

TEST(MovingBodies, HoldEachOtherAndLetGo)
{
	FMovingFixture Game;
	Game.A->Health = 100.0f;
	// Nobody holds who is falling.
	Game.B->GetBoxerFightAnimInstance()->bIsFalling = true;
	Game.A->ServerSetAction(EActionType::AT_AttackClinch);
	EXPECT_TRUE(Game.WaitFor([&] { return Game.A->Action == EActionType::AT_ActionNone; }));

	Game.B->GetBoxerFightAnimInstance()->bIsFalling = false;
	Game.A->ServerSetAction(EActionType::AT_AttackClinch);
	ASSERT_TRUE(Game.WaitFor([&] { return Game.Clinch->IsActive(); }));
	EXPECT_EQ(Game.B->Action, EActionType::AT_ClinchDefender);
	Game.Clinch->Finish();
	Game.A->ServerSetAction(EActionType::AT_ClinchOutAttacker);
	EXPECT_EQ(Game.B->Action, EActionType::AT_ClinchOutDefender);
	const float Health = Game.B->Health;
	Game.Punch(EActionType::AT_AttackHookLeftBody);
	EXPECT_TRUE(Game.WaitFor([&] { return Game.A->CanPlayActionNow(Game.A->Action, EActionType::AT_Block); }));
	EXPECT_GE(Game.B->Health, Health) << "Who lets go doesn't strike.";
}

TEST(MovingBodies, PunchWhomTheyHoldWithABoost)
{
	FMovingFixture Game;
	Game.A->Health = 100.0f;
	Game.A->FighterProfile->GetModifiers().ClinchPunches = 1.0f;
	for (APG2BoxerFight* Each : {Game.A, Game.B})
		Each->FighterProfile->SetStat(EFighterStat::EFS_Strength, 60);
	Game.A->ServerSetAction(EActionType::AT_AttackClinch);
	ASSERT_TRUE(Game.WaitFor([&] { return Game.Clinch->IsActive(); }));
	const float Before = Game.B->Health;
	Game.Punch(EActionType::AT_AttackHookLeftBody);
	EXPECT_TRUE(Game.WaitFor([&] { return Game.A->FightStatistic.PunchInClinch == 1; }));
	EXPECT_LT(Game.B->Health, Before);
}

TEST(MovingBodies, StepAsideJustInTime)
{
	for (const float Delay : {0.0f, 0.6f})
	{
		FMovingFixture Game;
		Game.Punch(EActionType::AT_AttackJabLeftHead);
		Game.Tick(Delay + 0.02f, 0.02f);
		Game.B->DodgeJump(Game.B->GetActorRightVector());
		Game.WaitFor([&] { return Game.B->PerfectDodgesMade != 0; });
		EXPECT_EQ(Game.B->PerfectDodgesMade, Delay == 0.0f) << "after " << Delay;
	}
}

/** Whoever is quick begins in the frame in which his last step ends. */
TEST(MovingBodies, StepAndLungeAgainAtOnce)
{
	FMovingFixture Game;
	const auto HasStepped = [&Game] { return Game.A->Movement == EMovementType::MT_MovementNone; };
	const auto HasLunged = [&Game] { return !Game.B->GetBoxerFightAnimInstance()->AttackJumpActive; };
	for (int32 Time = 0; Time < 3; ++Time)
	{
		Game.A->DodgeJump(Game.A->GetActorRightVector());
		ASSERT_FALSE(HasStepped());
		ASSERT_TRUE(Game.WaitFor(HasStepped)) << "step " << Time;
	}
	for (int32 Time = 0; Time < 3; ++Time)
	{
		Game.B->MultiSetAttackJump(true, 100.0f, true);
		ASSERT_TRUE(Game.WaitFor(HasLunged)) << "lunge " << Time;
	}
	// A guest's line may bring two of them close together.
	Game.B->MultiSetAttackJump(true, 100.0f, true);
	Game.Tick(0.2f, 0.02f);
	Game.B->MultiSetAttackJump(true, 100.0f, false);
	Game.Tick(0.2f, 0.02f);
	EXPECT_FALSE(HasLunged()) << "The second one is seen, too.";
}

TEST(MovingBodies, ParryAgainAsSoonAsTheyHaveParried)
{
	FMovingFixture Game;
	Game.A->PressBlock();
	for (int32 Parry = 0; Parry < 3; ++Parry)
	{
		Game.A->ServerSetAction(EActionType::AT_BlockParryHeadLeft);
		EXPECT_TRUE(Game.WaitFor([&] { return Game.A->Action == EActionType::AT_Block; })) << Parry;
	}
}

TEST(MovingBodies, TryToHoldTheOtherOneAgainAtOnce)
{
	FMovingFixture Game(300.0f);
	for (int32 Try = 0; Try < 3; ++Try)
	{
		Game.A->ServerSetAction(EActionType::AT_AttackClinch);
		ASSERT_EQ(Game.A->Action, EActionType::AT_AttackClinch);
		EXPECT_TRUE(Game.WaitFor([&] { return Game.A->Action == EActionType::AT_ActionNone; })) << Try;
	}
}

TEST(MovingBodies, NoStepAsideIsPerfectThatEndsInThePunch)
{
	int32 Hits = 0;
	for (const EActionType Attack : {EActionType::AT_AttackHookLeftHead, EActionType::AT_AttackUppercutLeftHead})
	{
		for (float Delay = 0.0f; Delay < 0.3f; Delay += 0.04f)
		{
			FMovingFixture Game;
			Game.Punch(Attack);
			Game.Tick(Delay + 0.02f, 0.02f);
			Game.B->DodgeJump(Game.B->GetActorRightVector());
			Game.Tick(1.5f, 0.02f);
			Hits += Game.B->HitsTaken != 0.0f;
			EXPECT_FALSE(Game.B->HitsTaken != 0.0f && Game.B->PerfectDodgesMade != 0) << "after " << Delay;
		}
	}
	EXPECT_GT(Hits, 0);
}

TEST(MovingBodies, DodgeOnlyThePunchThatComesMeanwhile)
{
	for (const float Pause : {0.0f, 1.0f})
	{
		FMovingFixture Game;
		// With the settings of the pictures, a dodge waits for a punch.
		Game.A->GetGameInstance<UPG2GameInstance>()->InitControllers();
		Game.B->DodgeButtonPressed(true);
		Game.Tick(Pause + 0.02f, 0.02f);
		Game.Punch(EActionType::AT_AttackJabLeftHead);
		Game.WaitFor([&] { return Game.B->PerfectDodgesMade != 0 || Game.B->HitsTaken != 0.0f; });
		EXPECT_EQ(Game.B->PerfectDodgesMade, Pause == 0.0f) << "after " << Pause;
	}
}

TEST(MovingBodies, CounterOnceTheDodgeIsSeen)
{
	FMovingFixture Game;
	Game.A->GetGameInstance<UPG2GameInstance>()->InitControllers();
	Game.B->DodgeButtonPressed(true);
	Game.Tick(0.02f, 0.02f);
	Game.Punch(EActionType::AT_AttackJabLeftHead);
	Game.WaitFor([&] { return Game.B->PerfectDodgesMade != 0; });
	Game.Tick(0.16f, 0.02f);
	Game.B->ServerSetAction(EActionType::AT_AttackJabRightHead, IE_Pressed);
	Game.B->ServerSetAction(EActionType::AT_AttackJabRightHead, IE_Released);
	Game.WaitFor([&] { return Game.B->FightStatistic.SuccesfulCounterattacks != 0; });
	EXPECT_EQ(Game.B->FightStatistic.SuccesfulCounterattacks, 1);
}

TEST(MovingBodies, PerformSpecialMoves)
{
	FMovingFixture Game;
	Game.A->ServerSetAction(EActionType::AT_AttackSpecial);
	ASSERT_TRUE(Game.WaitFor([&] { return Game.A->bSpecialMoveRunning; }));
	EXPECT_EQ(Game.B->Action, EActionType::AT_SpecialMoveDefender01);
	EXPECT_TRUE(Game.WaitFor([&] { return !Game.A->bSpecialMoveRunning; }));
	EXPECT_LT(Game.B->Health, 500.0f);
	EXPECT_EQ(Game.A->FightStatistic.SuccesfulSpecialMoves, 1);
}

TEST(MovingBodies, FallToSpecialMoves)
{
	FMovingFixture Game;
	Game.B->Health = 1.0f;
	Game.A->ServerSetAction(EActionType::AT_AttackSpecial);
	EXPECT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_KnockdownRagdoll; }));
	EXPECT_TRUE(Game.B->FightStatistic.bFightEndedWithSpecialMove);
	EXPECT_TRUE(Game.WaitFor([&] { return IsKnockdownSpectatorAction(Game.A->Action); }));
	EXPECT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_KnockdownGetUp; }));
	Game.B->FinishKnockdownRecovery();
	EXPECT_FALSE(Game.B->IsInKnockdown());
}

TEST(MovingBodies, FallWhenTheyAreBeaten)
{
	FMovingFixture Game;
	Game.Beat(EActionType::AT_AttackHookRightHead);
	EXPECT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_KnockdownRagdoll; }));
	EXPECT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_KnockdownGetUp; }));
	EXPECT_TRUE(Game.Knockdown->IsActive());
}

TEST(MovingBodies, LieWhereTheyFellWhenCountedOut)
{
	FMovingFixture Game;
	Game.Beat(EActionType::AT_AttackHookRightHead);
	ASSERT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_KnockdownGetUp; }));
	const FTransform Lying = Game.B->GetActorTransform();
	Game.B->ServerFinishKnockdownGetUp(false, false);
	EXPECT_EQ(Game.B->GetActorLocation(), Lying.GetLocation());
	EXPECT_EQ(Game.B->GetActorRotation(), Lying.Rotator());
}

TEST(MovingBodies, FallAsTheyWereHit)
{
	using EFall = APG2FightKDMinigame::EFall;
	const struct
	{
		EActionType Punch;
		EFall Fall;
		/** Where the head lies, seen from the hips. */
		FVector Head;
	} Cases[] = {
		{EActionType::AT_AttackUppercutRightHead, EFall::OnTheBack, -FVector::ForwardVector},
		{EActionType::AT_AttackHookLeftHead, EFall::OnTheSide, -FVector::RightVector},
		{EActionType::AT_AttackHookRightHead, EFall::OnTheSide, FVector::RightVector},
		{EActionType::AT_AttackHookRightBody, EFall::OnTheSide, FVector::ForwardVector},
	};
	for (const auto& Case : Cases)
	{
		FMovingFixture Game;
		Game.Fight->Ring = Game.GetWorld()->SpawnActor<APG2Ring>();
		Game.Beat(Case.Punch);
		ASSERT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_KnockdownGetUp; }));
		EXPECT_EQ(Game.Knockdown->GetFall(), Case.Fall) << static_cast<int32>(Case.Punch);
		const FVector Way = Game.B->GetHeadLocation() - Game.B->Mesh->GetBoneLocation(TEXT("b_pelvis"));
		const FVector Side = Game.B->GetActorRotation().RotateVector(Case.Head);
		EXPECT_GT(Way.GetSafeNormal() | Side, 0.6f) << static_cast<int32>(Case.Punch);
	}
}

/** There are many ways to take one, with room behind him and without. */
TEST(MovingBodies, ComeRoundFromEveryBlow)
{
	FMovingFixture Game;
	Game.Fight->Ring = Game.GetWorld()->SpawnActor<APG2Ring>();
	UPG2BoxerFighterAnimInstance* Anim = Game.B->GetBoxerFightAnimInstance();
	for (int32 Blow = 0; Blow < 150; ++Blow)
	{
		const EActionType Punch =
			static_cast<EActionType>(static_cast<int32>(EActionType::AT_AttackJabLeftHead) + Blow % 12);
		const FTransform Place(FRotator::ZeroRotator, FVector(Blow / 12 % 2 == 0 ? 0.0f : 900.0f, 0.0f, 0.0f));
		Game.B->MultiSetAction(Anim->ChooseHitReaction(Place, Punch, false));
		const int32 Way = Anim->RandomHitAnim;
		ASSERT_TRUE(Game.WaitFor([&] { return Game.B->Action == EActionType::AT_ActionNone; }))
			<< "punch " << Blow % 12 << ", way " << Way;
	}
}

TEST(MovingBodies, StopAtTheBellAndAreFreeForTheNextRound)
{
	FMovingFixture Game;
	Game.A->PrepareRound(0);
	Game.A->MultiSetAction(EActionType::AT_ActionNone);
	Game.A->ServerSetFocusState(true);
	EXPECT_GT(Game.A->GetModifiers().DmgHeadPercent, 1.0f);
	Game.Punch(EActionType::AT_AttackHookLeftHead);
	Game.A->SetNextAction(EActionType::AT_AttackJabRightHead);
	ASSERT_EQ(Game.A->Action, EActionType::AT_AttackHookLeftHead);
	Game.A->OnRoundEnded(0);
	Game.B->OnRoundEnded(0);
	EXPECT_TRUE(IsRoundEnd(Game.A->Action));
	EXPECT_TRUE(IsRoundEnd(Game.B->Action));

	Game.A->PrepareRound(1);
	EXPECT_EQ(Game.A->GetModifiers().DmgHeadPercent, 1.0f);
	Game.A->SetNextAction(EActionType::AT_GreetingPlayer06);
	EXPECT_EQ(Game.A->Action, EActionType::AT_GreetingPlayer06);
}

TEST(MovingBodies, DashNoFurtherThanTheRopesWhenTheBellRings)
{
	FMovingFixture Game;
	Game.Fight->Ring = Game.GetWorld()->SpawnActor<APG2Ring>();
	Game.A->SetActorLocation(FVector(-200.0f, 0.0f, 0.0f));
	Game.A->DodgeJump(FVector(-1.0f, 0.0f, 0.0f));
	// When he is fastest.
	Game.Tick(0.06f, 0.02f);
	Game.Fight->FightState = EFightState::FS_Break;
	Game.A->OnRoundEnded(0);
	Game.Tick(1.0f, 0.02f);
	EXPECT_LT(Game.A->GetActorLocation().X, -240.0f);
	EXPECT_TRUE(Game.Fight->Ring->IsPointInside(Game.A->GetActorLocation()));
}
