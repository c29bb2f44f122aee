#include "Fight/PG2Pawn.h"
#include "Fight/PG2PawnMovementComponent.h"
#include "Fight/PG2Ring.h"
#include "Fight/PG2WorldSettings.h"
#include "Shared/PG2Interpolator.h"
#include "Shared/PG2NamedLock.h"
#include "Support/GameFixture.h"
#include "World/BlockingVolume.h"

namespace
{
constexpr const char* Ring = R"({ "worldSettings": "PG2WorldSettings", "actors": [ { "class": "PG2Pawn", "name": "A" },
	{ "class": "PG2Pawn", "name": "B", "root": { "RelativeLocation": [200, 0, 0] } },
	{ "class": "BlockingVolume", "name": "Ropes",
		"root": { "RelativeLocation": [0, 130, 0], "BoxExtent": [300, 10, 100] } },
	{ "class": "PG2Ring", "name": "Ring" } ] })";

struct FPawnFixture : FGameFixture
{
	APG2Pawn* Pawn;
	UPG2PawnMovementComponent* Mover;

	FPawnFixture()
	{
		Start<UGameInstance>(WriteLevel(TEXT("Ring"), Ring));
		Pawn = FindActor<APG2Pawn>(TEXT("A"));
		Mover = Pawn->PG2MovementComponent;
	}
	void Walk(const FVector& Direction, float Seconds)
	{
		for (float Time = 0.0f; Time < Seconds - 0.01f; Time += 0.05f)
		{
			if (!Direction.IsZero())
				Pawn->ServerMoveVector(Direction);
			Tick(0.05f);
		}
	}
};
}

TEST(Pawn, SpeedsUpStopsAndIsHeldByOthers)
{
	FPawnFixture Game;
	Game.Walk(FVector(1.0f, 1.0f, 0.0f), 0.25f);
	EXPECT_NEAR(Game.Mover->Velocity.Size(), 50.0f, 1.0f);
	Game.Walk(FVector(1.0f, 0.0f, 0.0f), 0.5f);
	EXPECT_NEAR(Game.Pawn->GetVelocity().Size(), 100.0f, 0.1f);
	EXPECT_TRUE(Game.Mover->bMovingForward);
	Game.Walk(FVector(), 0.25f);
	EXPECT_TRUE(Game.Mover->Velocity.IsNearlyZero(0.1f));

	// Two people don't stand in the same place, and nobody walks through the ropes but along them.
	Game.Pawn->SetActorLocation(FVector(100.0f, 0.0f, 0.0f));
	Game.Walk(FVector(1.0f, 0.0f, 0.0f), 2.0f);
	EXPECT_NEAR(Game.Pawn->GetActorLocation().X, 144.0f, 0.5f);
	Game.Pawn->SetActorLocation(FVector(-200.0f, 60.0f, 0.0f));
	Game.Walk(FVector(1.0f, 1.0f, 0.0f), 2.0f);
	EXPECT_NEAR(Game.Pawn->GetActorLocation().Y, 92.0f, 0.5f);
	EXPECT_GT(Game.Pawn->GetActorLocation().X, -120.0f);
}

TEST(Pawn, NoticesADoubleMoveOnlyWhenItIsQuick)
{
	FPawnFixture Game;
	int32 Count = 0;
	FVector Wanted;
	Game.Mover->OnDoubleMove.AddLambda(
		[&]
		{
			++Count;
			Wanted = Game.Mover->PendingMoveInput;
		});
	for (const float Pause : {0.1f, 0.5f})
	{
		Game.Walk(FVector(0.0f, -1.0f, 0.0f), 0.1f);
		Game.Walk(FVector(), Pause);
		Game.Walk(FVector(0.0f, -1.0f, 0.0f), 0.1f);
		Game.Walk(FVector(), 1.0f);
		EXPECT_EQ(Count, 1);
		EXPECT_LT(Wanted.Y, -0.5f);
	}
}

TEST(Pawn, WalksOnWhileAGuestsNextPacketIsOnItsWay)
{
	FPawnFixture Game;
	int32 DoubleMoves = 0;
	Game.Mover->OnDoubleMove.AddLambda([&] { ++DoubleMoves; });
	for (int32 Packet = 0; Packet < 10; ++Packet)
	{
		Game.Pawn->ServerMoveVector(FVector(0.0f, -1.0f, 0.0f));
		Game.Mover->bGuestSpoke = true;
		Game.Tick(0.1f, 0.05f);
	}
	EXPECT_NEAR(Game.Mover->Velocity.Size(), Game.Mover->MaxSpeed, 0.1f);
	EXPECT_EQ(DoubleMoves, 0);
	// The line is silent.
	Game.Tick(1.0f, 0.05f);
	EXPECT_TRUE(Game.Mover->Velocity.IsNearlyZero(0.1f));
}

TEST(Ring, KnowsWhatIsInside)
{
	FPawnFixture Game;
	const APG2Ring* Ring = Game.FindActor<APG2Ring>(TEXT("Ring"));
	EXPECT_TRUE(Ring->IsPointInside(FVector(240.0f, -240.0f, 1000.0f)));
	EXPECT_FALSE(Ring->IsPointInside(FVector(260.0f, 0.0f, 0.0f)));
	EXPECT_FALSE(Ring->IsRoomBehind(FTransform(FRotator(0.0f, 180.0f, 0.0f), FVector(230.0f, 0.0f, 0.0f)), 30.0f));
	EXPECT_NEAR(Ring->GetDistanceOutside(FVector(0.0f, 260.0f, 90.0f)), 10.0f, 0.01f);
}

TEST(SlowMotion, SlowsTheWorldButNotEverybody)
{
	FPawnFixture Game;
	APG2WorldSettings* Settings = Cast<APG2WorldSettings>(Game.GetWorld()->GetWorldSettings());
	Settings->SlowMotion.AddExemptActor(Game.Pawn);
	Settings->SlowMotion.Start({.Dilation = 0.2f, .Hold = 1.0f, .BlendIn = 0.1f, .BlendOut = 0.1f}, 20);
	Game.Tick(0.05f);
	EXPECT_NEAR(Settings->TimeDilation, 0.6f, 0.01f);
	Game.Tick(0.5f, 0.05f);
	EXPECT_NEAR(Settings->TimeDilation, 0.2f, 0.001f);
	EXPECT_NEAR(Game.Pawn->CustomTimeDilation, 5.0f, 0.01f);
	EXPECT_EQ(Settings->SlowMotion.SlowMotionId, 20);
	// The menu of a pause comes as fast as always.
	Settings->SlowMotion.ForcedDilation = 1.0f;
	Game.Tick(0.05f);
	EXPECT_FLOAT_EQ(Settings->TimeDilation, 1.0f);
	Settings->SlowMotion.ForcedDilation = -1.0f;
	// The settings' own time runs on as usual, so it lasts as long as it should.
	Game.Tick(0.75f, 0.05f);
	EXPECT_FLOAT_EQ(Settings->TimeDilation, 1.0f);
	EXPECT_EQ(Settings->SlowMotion.SlowMotionId, 0);
	Settings->SlowMotion.RemoveExemptActor(nullptr);
	EXPECT_FLOAT_EQ(Game.Pawn->CustomTimeDilation, 1.0f);
}

TEST(Interpolator, GoesItsWayAndEnds)
{
	float Value = -1.0f;
	FPG2Interpolator Interpolator;
	Interpolator.Init(&Value, EInterpolationType::EIM_SineEaseOut, 0.0f, 10.0f, 10.0f, 1.0f);
	Interpolator.Tick(0.5f);
	EXPECT_NEAR(Value, 7.0710678f, 0.0001f);
	Interpolator.Tick(0.6f);
	EXPECT_FLOAT_EQ(Value, 10.0f);
	EXPECT_TRUE(Interpolator.IsFinished());
}

TEST(NamedLock, OpensWhenNobodyHoldsIt)
{
	FPG2NamedLock Lock;
	FString Journal;
	Lock.OnLockChanged.AddLambda([&Journal](bool bLocked) { Journal += bLocked ? TEXT("closed ") : TEXT("open "); });
	Lock.AddHolder(TEXT("Offer"));
	Lock.AddHolder(TEXT("OFFER"));
	Lock.AddHolder(TEXT("Popup"));
	Lock.RemoveHolder(TEXT("offer"));
	EXPECT_TRUE(Lock.IsLocked());
	Lock.RemoveHolder(TEXT("Popup"));
	Lock.Lock();
	Lock.RemoveHolder(TEXT("nobody"));
	EXPECT_TEXT(Journal, TEXT("closed open closed open "));
}
