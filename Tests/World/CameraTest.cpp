/*
 * Checks the player's camera manager: blending between view targets, fading and shaking. A helper
 * starts an empty level with two cameras 100 units apart along Y, with angles of 50 and 70
 * degrees, and looks through the left one. The tests then give an order through the player or the
 * manager, tick the game by a known time and compare the view with the value worked out by hand.
 */
#include "Support/GameFixture.h"
#include "World/CameraActor.h"
#include "World/PlayerCameraManager.h"
#include "World/PlayerController.h"
#include "World/TestActors.h"

namespace
{
/** A level with two cameras that look the same way, a metre apart. */
struct FTwoCameras
{
	FGameFixture Game;
	ACameraActor* Left;
	ACameraActor* Right;
	APlayerController* Player;
	APlayerCameraManager* Manager;

	FTwoCameras()
	{
		Game.Start(Game.WriteLevel(TEXT("Cameras"), "{}"));
		Left = Game.GetWorld()->SpawnActor<ACameraActor>();
		Right = Game.GetWorld()->SpawnActor<ACameraActor>(ACameraActor::StaticClass(), FVector(0.0f, 100.0f, 0.0f));
		Left->GetCameraComponent()->SetFieldOfView(50.0f);
		Right->GetCameraComponent()->SetFieldOfView(70.0f);
		Player = Game.GetWorld()->GetFirstPlayerController();
		Manager = Player->PlayerCameraManager;
		Player->SetViewTarget(Left);
		// The manager takes over the new target's view during a tick, so the tests begin with the
		// left camera's values.
		Game.Tick(0.1f);
	}
};
}

TEST(Camera, BlendsFromOneTargetToTheNext)
{
	FTwoCameras Level;
	EXPECT_FLOAT_EQ(Level.Manager->GetFOVAngle(), 50.0f);

	Level.Player->SetViewTargetWithBlend(Level.Right, 1.0f);
	EXPECT_EQ(Level.Player->GetViewTarget(), Level.Right);
	Level.Game.Tick(0.25f);
	// A quarter of the blend is done: 0.25 * 100 = 25 along Y, and 50 + 0.25 * 20 = 55 degrees.
	EXPECT_NEAR(Level.Manager->GetCameraLocation().Y, 25.0f, 0.1f);
	EXPECT_NEAR(Level.Manager->GetFOVAngle(), 55.0f, 0.1f);

	// Turning round halfway goes on from where the view is.
	Level.Player->SetViewTargetWithBlend(Level.Left, 1.0f);
	Level.Game.Tick(0.5f);
	// The blend back started at 25, not at 100, and is half done: 25 / 2 = 12.5.
	EXPECT_NEAR(Level.Manager->GetCameraLocation().Y, 12.5f, 0.1f);
	Level.Game.Tick(0.5f);
	EXPECT_FLOAT_EQ(Level.Manager->GetCameraLocation().Y, 0.0f);

	Level.Left->Destroy();
	Level.Game.Tick(0.1f);
	// With its target destroyed, the player becomes his own view target.
	EXPECT_EQ(Level.Player->GetViewTarget(), Level.Player);
}

TEST(Camera, FadesAndHolds)
{
	FTwoCameras Level;
	const auto FadeAfter = [&Level](float Seconds)
	{
		Level.Game.Tick(Seconds);
		return Level.Manager->GetFade().GetAmount();
	};
	Level.Manager->StartCameraFade(0.2f, 1.0f, 1.0f, FLinearColor::Black, true);
	EXPECT_FLOAT_EQ(FadeAfter(0.0f), 0.2f);
	// Half of the way from 0.2 to 1: 0.2 + 0.5 * 0.8 = 0.6.
	EXPECT_FLOAT_EQ(FadeAfter(0.5f), 0.6f);
	EXPECT_FLOAT_EQ(FadeAfter(1.0f), 1.0f);
	// The last argument of the fade makes it stay at its end value however long it lasts.
	EXPECT_FLOAT_EQ(FadeAfter(9.0f), 1.0f);

	Level.Manager->StartCameraFade(1.0f, 0.5f, 1.0f, FLinearColor::Black);
	EXPECT_FLOAT_EQ(FadeAfter(0.5f), 0.75f);
	// Without holding, the fade goes away when its time is over: the amount is 0 and not the 0.5
	// it was heading for.
	EXPECT_FLOAT_EQ(FadeAfter(0.5f), 0.0f);
}

TEST(Camera, ShakesAndComesToRest)
{
	FTwoCameras Level;
	Level.Player->ClientPlayCameraShake(UTestShake::StaticClass(), 5.0f);

	float Highest = 0.0f;
	for (int32 Frame = 0; Frame < 20; ++Frame)
	{
		Level.Game.Tick(0.01f);
		Highest = FMath::Max(Highest, Level.Manager->GetCameraLocation().Z);
	}
	// The scale of 5 is the most the shake may lift the camera; more than 2 proves that it moved
	// at all.
	EXPECT_GT(Highest, 2.0f);
	EXPECT_LE(Highest, 5.0f);
	Level.Game.Tick(0.1f);
	EXPECT_FLOAT_EQ(Level.Manager->GetCameraLocation().Z, 0.0f);
}
