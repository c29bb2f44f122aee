#include "Animation/SkeletalMesh.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/FightFixture.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2SpecialMove.h"
#include "Object/AssetLoading.h"
#include "World/Ticker.h"

namespace
{

constexpr float Step = 1.0f / 30.0f;

/** With the bodies, animations and numbers that ship. */
struct Sparring : testing::Test
{
	FFightFixture Game;

	virtual void SetUp() override
	{
		UPG2GameInstance* Instance = Cast<UPG2GameInstance>(Game.GetWorld()->GetGameInstance());
		for (int32 Frame = 0; Frame < 3; ++Frame)
			FTicker::GetCoreTicker().Tick(0.1f);
		Instance->InitControllers();
		FMath::RandInit(1);
		Game.Fight->FightConfig.RoundLength = 1000;
		for (APG2BoxerFight* Boxer : {Game.Boxer, Game.Opponent})
		{
			for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
				Boxer->FighterProfile->SetStat(static_cast<EFighterStat>(Stat), 66);
			Boxer->Mesh->SetAnimInstanceClass(nullptr);
			Boxer->Mesh->SetSkeletalMesh(LoadObject<USkeletalMesh>(
				nullptr, TEXT("/Game/Characters/Boxer/Customization/Body/SK_BoxerBodyWhite_00")));
			Boxer->RefreshFightStats(4);
			Boxer->PrepareRound(0);
			Boxer->Action = EActionType::AT_ActionNone;
		}
	}
	virtual void TearDown() override { ResetFightTuningConstants(); }

	/** How long it takes until somebody lies down, in seconds. */
	float Fight(float MostSeconds, const TFunction<void(float)>& Play = nullptr)
	{
		float Time = 0.0f;
		for (; Time < MostSeconds && !Game.Boxer->bKnockedDown && !Game.Opponent->bKnockedDown; Time += Step)
		{
			if (Play)
				Play(Time);
			Game.Tick(Step, Step);
		}
		return Time;
	}
};

}

TEST_F(Sparring, TwoMindsFight)
{
	for (APG2BoxerFight* Boxer : {Game.Boxer, Game.Opponent})
	{
		Boxer->AILoadProfile(TEXT("Core=5; Aggression=7; Block=5; Parry=3; Dodge=4; Attack=6; Dash=3; Side=3"), false);
		Boxer->AISetMode(EAIMode::AILM_Play, true);
	}
	EXPECT_GT(Fight(60.0f), 15.0f);
	for (const APG2BoxerFight* Boxer : {Game.Boxer, Game.Opponent})
	{
		EXPECT_GT(Boxer->FightStatistic.PunchLanded, 3);
		EXPECT_LT(Boxer->Health, Boxer->TotalHealth);
		EXPECT_LT(Boxer->GetActorLocation().Size2D(), 400.0f);
	}
}

TEST_F(Sparring, TheComputerParries)
{
	Game.Opponent->AILoadProfile(TEXT("Core=5; Aggression=2; Parry=10; PerfectParry=10"), false);
	Game.Opponent->AISetMode(EAIMode::AILM_Play, true);
	int32 Parried = 0;
	for (float Time = 0.0f; Time < 40.0f; Time += Step)
	{
		if (FMath::Fmod(Time, 1.2f) < Step)
		{
			Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead);
			Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead, IE_Released);
		}
		Game.Tick(Step, Step);
		Game.Boxer->ChangeHealth(false, Game.Boxer->TotalHealth);
		Game.Boxer->ChangeStamina(false, Game.Boxer->TotalStamina);
		Game.Opponent->ChangeHealth(false, Game.Opponent->TotalHealth);
		Parried = Game.Opponent->PerfectBlocks;
	}
	EXPECT_GE(Parried, 3);
}

TEST_F(Sparring, PunchesTireOneAndFellTheOther)
{
	float LeastStamina = Game.Boxer->TotalStamina;
	const auto Punch = [&](float Time)
	{
		LeastStamina = FMath::Min(LeastStamina, Game.Boxer->Stamina);
		if (FMath::Fmod(Time, 0.4f) >= Step)
			return;
		Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead);
		Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead, IE_Released);
	};
	const float Time = Fight(120.0f, Punch);
	EXPECT_TRUE(Game.Opponent->bKnockedDown);
	EXPECT_GT(Time, 10.0f);
	EXPECT_LT(LeastStamina, 0.8f * Game.Boxer->TotalStamina);
}

TEST_F(Sparring, GoesTheSameWayAtAnyFrameRate)
{
	// Whether the tenth punch of a combo still comes in time to give stamina back is a matter of luck.
	STAMINA_COMBO_REGEN_BONUS_THRESHOLD = 0;
	TArray<int32> Punches;
	TArray<float> Damage;
	TArray<float> Stamina;
	for (const float FramesPerSecond : {30.0f, 60.0f, 120.0f})
	{
		FMath::RandInit(1);
		for (APG2BoxerFight* Boxer : {Game.Boxer, Game.Opponent})
		{
			Boxer->PrepareRound(0);
			Boxer->MultiSetAction(EActionType::AT_ActionNone);
			Boxer->FightStatistic = FFightStatistic();
		}
		const float Frame = 1.0f / FramesPerSecond;
		float NextPunch = 0.5f;
		for (float Time = 0.0f; Time < 15.0f; Time += Frame)
		{
			if (Time >= NextPunch)
			{
				NextPunch += 0.9f;
				Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead);
				Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead, IE_Released);
			}
			Game.Tick(Frame, Frame);
			// Whether a boxer is dazed now or a punch later is a matter of luck.
			Game.Opponent->ChangeConsciousness(false, Game.Opponent->MaxConsciousness);
		}
		Punches.Add(Game.Boxer->FightStatistic.PunchLanded);
		Damage.Add(static_cast<float>(Game.Boxer->FightStatistic.DealedDamage) / static_cast<float>(Punches.Last()));
		Stamina.Add(Game.Boxer->Stamina / Game.Boxer->TotalStamina);
	}
	for (int32 Rate = 1; Rate < Damage.Num(); ++Rate)
	{
		// One punch more or less may fall into the time.
		EXPECT_NEAR(Punches[Rate], Punches[0], 1);
		EXPECT_NEAR(Damage[Rate], Damage[0], 0.03f * Damage[0]);
		EXPECT_NEAR(Stamina[Rate], Stamina[0], 0.1f);
	}
}

TEST_F(Sparring, HeldPunchWaitsAndHitsHarder)
{
	const auto GetDamage = [&](float HoldTime)
	{
		Game.Tick(2.0f, Step);
		const float Before = Game.Opponent->Health;
		Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead);
		Game.Tick(HoldTime, Step);
		EXPECT_GE(Game.Opponent->Health, Before);
		Game.Boxer->ServerSetAction(EActionType::AT_AttackHookLeftHead, IE_Released);
		Game.Tick(1.0f, Step);
		return Before - Game.Opponent->Health;
	};
	const float Quick = GetDamage(0.05f);
	EXPECT_GT(Quick, 0.0f);
	EXPECT_GT(GetDamage(HAYMAKER_CHARGE_TIME + 0.5f), 1.5f * Quick);
}

TEST_F(Sparring, EachLevelOfASpecialMoveAddsWhatItPromises)
{
	Game.Boxer->FighterProfile->AddSpecialMove(TEXT("SpecialMove_01"));
	ASSERT_TRUE(Game.Boxer->FighterProfile->EquipSpecialMove(TEXT("SpecialMove_01")));
	const FSpecialMove& Move = *Game.Boxer->FighterProfile->GetEquippedSpecialMove();
	const auto GetDamage = [&](int32 Level)
	{
		Game.Tick(2.0f, Step);
		Game.Opponent->ChangeMaxHealth(false, Game.Opponent->TotalHealth);
		Game.Opponent->ChangeHealth(false, Game.Opponent->TotalHealth);
		Game.Boxer->TestSpecialMove(1, Level, 1);
		Game.Boxer->ServerSetAction(EActionType::AT_AttackSpecial, IE_Released);
		Game.Tick(5.0f, Step);
		return Game.Opponent->TotalHealth - Game.Opponent->Health;
	};
	float Before = GetDamage(1);
	ASSERT_GT(Before, 0.0f);
	for (int32 Level = 2; Level <= 3; ++Level)
	{
		const float Damage = GetDamage(Level);
		EXPECT_NEAR(Damage / Before - 1.0f, Move.GetDamageGain(Level - 1), 0.05f) << Level;
		Before = Damage;
	}
}

TEST_F(Sparring, ASpecialMoveCostsNothingUntilItCanBegin)
{
	using enum EActionType;
	APG2BoxerFight& Boxer = *Game.Boxer;
	Boxer.FighterProfile->AddSpecialMove(TEXT("SpecialMove_01"));
	ASSERT_TRUE(Boxer.FighterProfile->EquipSpecialMove(TEXT("SpecialMove_01")));
	Boxer.FeatureMask = ~0;
	Boxer.SpecialMoveLevel = 3;
	Boxer.SpecialMove = 0.34f;
	for (const EActionType Busy : {AT_SpecialMoveDefender01, AT_ClinchDefender, AT_AttackClinch, AT_KnockdownGetUp})
	{
		Boxer.Action = Busy;
		Boxer.InputSpecialMove();
		EXPECT_GT(Boxer.SpecialMove, 0.0f) << static_cast<int32>(Busy);
	}
	Boxer.Action = AT_ActionNone;
	Boxer.bStunned = true;
	Boxer.InputSpecialMove();
	EXPECT_GT(Boxer.SpecialMove, 0.0f);
	Boxer.bStunned = false;
	// One of them is beaten, and his legs give way.
	for (const APG2BoxerFight* Beaten : {Game.Boxer, Game.Opponent})
	{
		Beaten->GetBoxerFightAnimInstance()->bIsFalling = true;
		Boxer.InputSpecialMove();
		EXPECT_GT(Boxer.SpecialMove, 0.0f);
		Beaten->GetBoxerFightAnimInstance()->bIsFalling = false;
	}
	// The bell waits for the other one.
	Boxer.Action = AT_AttackHookLeftHead;
	Game.Fight->RoundTime = Game.Fight->FightConfig.RoundLength;
	Boxer.InputSpecialMove();
	EXPECT_GT(Boxer.SpecialMove, 0.0f);
	Game.Fight->RoundTime = 0;
	Boxer.Action = AT_ActionNone;

	// A sidestep comes first, and the next taps don't take the move's place.
	Boxer.Movement = EMovementType::MT_DodgeMoveLeft;
	Boxer.InputSpecialMove();
	EXPECT_EQ(Boxer.SpecialMove, 0.0f);
	for (const EActionType Next : {AT_AttackJabLeftHead, AT_Block, AT_BlockOut, AT_ActionNone})
		Boxer.ServerSetAction(Next);
	Boxer.OnMovementFinished();
	EXPECT_EQ(Boxer.Action, AT_AttackSpecial);
}
