#include "Animation/CurveFloat.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/Notifies/PG2NotifyFinish.h"
#include "Boxer/Notifies/PG2TimedHaymaker.h"
#include "Boxer/Notifies/PG2TimedMoveCurve.h"
#include "Boxer/PG2BoxerFight.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Object/StrongObjectPtr.h"
#include "Support/GameFixture.h"

namespace
{
constexpr const char* Ring = R"({ "worldSettings": "PG2WorldSettings", "actors": [
	{ "class": "PG2BoxerFight", "name": "A" },
	{ "class": "PG2BoxerFight", "name": "B", "root": { "RelativeLocation": [90, 0, 0] } } ] })";

struct FBoxerFixture : FGameFixture
{
	APG2BoxerFight* Boxer;
	UPG2BoxerFighterAnimInstance* Anim;

	FBoxerFixture()
	{
		Start<UGameInstance>(WriteLevel(TEXT("Ring"), Ring));
		Boxer = FindActor<APG2BoxerFight>(TEXT("A"));
		Boxer->Opponent = FindActor<APG2BoxerFight>(TEXT("B"));
		Boxer->Opponent->Opponent = Boxer;
		if (!Boxer->Mesh->SkeletalMesh)
			Boxer->Mesh->SetSkeletalMesh(NewObject<USkeletalMesh>());
		Boxer->Mesh->SetAnimInstanceClass(UPG2BoxerFighterAnimInstance::StaticClass());
		Anim = Boxer->GetBoxerFightAnimInstance();
	}
};
}

TEST(BoxerAnimation, HeadGivesWayToAPunchAndComesBack)
{
	FBoxerFixture Game;
	Game.Tick(0.1f, 0.02f);
	Game.Anim->ApplyHitImpulse(EHitSpring::Head, EActionType::AT_AttackHookLeftHead, 1.0f);
	Game.Tick(0.06f, 0.02f);
	EXPECT_GT(Game.Anim->HeadHitRotation.Yaw, 5.0f);
	Game.Tick(2.0f, 0.02f);
	EXPECT_LT(FMath::Abs(Game.Anim->HeadHitRotation.Yaw), 1.5f);
	Game.Anim->ApplyHitImpulse(EHitSpring::Head, EActionType::AT_AttackHookRightHead, 100.0f);
	Game.Tick(0.06f, 0.02f);
	EXPECT_NEAR(Game.Anim->HeadHitRotation.Yaw, Game.Anim->MinHeadPhysicsDeviation.Y, 15.0f);
}

TEST(BoxerAnimation, ReactsToThePunchButNeverTwiceTheSame)
{
	FBoxerFixture Game;
	const auto React = [&Game](EActionType Punch, bool bIntoDodge)
	{ return Game.Anim->ChooseHitReaction(FTransform(), Punch, bIntoDodge); };
	EXPECT_EQ(React(EActionType::AT_AttackHookRightBody, true), EActionType::AT_HitDodgeRight);
	EXPECT_EQ(React(EActionType::AT_AttackHookRightBody, false), EActionType::AT_HitBodyRight);
	EXPECT_EQ(React(EActionType::AT_AttackUppercutLeftHead, true), EActionType::AT_HitHeadFront);
	for (int32 Time = 0; Time < 30; ++Time)
	{
		const int32 Last = Game.Anim->RandomHitAnim;
		React(EActionType::AT_AttackHookLeftHead, false);
		EXPECT_NE(Game.Anim->RandomHitAnim, Last);
		EXPECT_LE(Game.Anim->RandomHitAnim, 3);
	}
}

TEST(BoxerAnimation, GuardGoesWhereThePunchComesFrom)
{
	FBoxerFixture Game;
	Game.Boxer->Action = EActionType::AT_Block;
	Game.Boxer->Opponent->Action = EActionType::AT_AttackHookRightHead;
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Game.Anim->BlockHandsPosition, FVector2D(1.0f, 1.0f));
	Game.Boxer->Opponent->Action = EActionType::AT_AttackHookLeftBody;
	Game.Tick(0.5f, 0.05f);
	EXPECT_EQ(Game.Anim->BlockHandsPosition, FVector2D(-0.5f, -1.0f));
	Game.Boxer->Action = EActionType::AT_ActionNone;
	Game.Tick(0.05f);
	EXPECT_EQ(Game.Anim->BlockHandsPosition, FVector2D(0.0f, 1.0f));
}

TEST(BoxerAnimation, PunchesTakeTurnsInTwoSlots)
{
	FBoxerFixture Game;
	Game.Anim->Action = EActionType::AT_AttackJabLeftHead;
	Game.Anim->SwapAttackSlot();
	EXPECT_EQ(Game.Anim->Attack1Action, EActionType::AT_AttackJabLeftHead);
	Game.Anim->SetAttackBlendOut(0.1f, 0.0f);
	Game.Anim->Action = EActionType::AT_AttackJabRightHead;
	Game.Anim->SwapAttackSlot();
	EXPECT_EQ(Game.Anim->Attack2Action, EActionType::AT_AttackJabRightHead);
	EXPECT_EQ(Game.Anim->Attack1Action, EActionType::AT_AttackJabLeftHead);
	Game.Tick(0.06f);
	EXPECT_NEAR(Game.Anim->Attack1BlendOutTime, 0.04f, 0.001f);
	Game.Tick(0.06f);
	EXPECT_EQ(Game.Anim->Attack1BlendOutTime, 0.0f);
}

TEST(BoxerNotifies, AnimationMovesTheBoxerAlongItsCurve)
{
	FBoxerFixture Game;
	const TStrongObjectPtr<UPG2TimedMoveCurve> Window(NewObject<UPG2TimedMoveCurve>());
	Window->MovementOrientation = FVector(-1.0f, 0.0f, 0.0f);
	Window->MovementCurve = NewObject<UCurveFloat>();
	Window->MovementCurve->FloatCurve.Keys = {{0.0f, 0.0f}, {0.4f, 100.0f}};
	const float Start = Game.Boxer->GetActorLocation().X;
	Window->NotifyBegin(Game.Boxer->Mesh, nullptr, 0.5f);
	for (int32 Frame = 0; Frame < 10; ++Frame)
	{
		Window->NotifyTick(Game.Boxer->Mesh, nullptr, 0.05f);
		Game.Tick(0.05f);
	}
	Window->NotifyEnd(Game.Boxer->Mesh, nullptr);
	EXPECT_NEAR(Game.Boxer->GetActorLocation().X, Start - 100.0f, 0.5f);
}

TEST(BoxerNotifies, HeldPunchWaitsAtTheEndOfItsWindow)
{
	FBoxerFixture Game;
	Game.Boxer->Haymaker = {EHaymaker::HS_Pending, EHaymakerHandle::HHS_Release, EActionType::AT_AttackHookLeftHead};
	const TStrongObjectPtr<UPG2TimedHaymaker> Window(NewObject<UPG2TimedHaymaker>());
	Window->NotifyBegin(Game.Boxer->Mesh, nullptr, 0.4f);
	EXPECT_EQ(Game.Boxer->Haymaker.State, EHaymaker::HS_Active);
	EXPECT_FLOAT_EQ(Game.Boxer->AttackDuration, 0.4f);
	Window->NotifyTick(Game.Boxer->Mesh, nullptr, 0.1f);
	EXPECT_GT(Game.Boxer->AttackPlayRate, 0.0f);
	Window->NotifyEnd(Game.Boxer->Mesh, nullptr);
	EXPECT_EQ(Game.Boxer->AttackPlayRate, 0.0f);
}
