/*
 * Checks how the player controller passes on typed commands and input and how it shares pawns with
 * other controllers. The test classes write what reaches them into journals, and the tests compare
 * these as one joined text, so the order counts as well. Input goes in through the viewport and is
 * handed to the player in the game's next tick.
 */
#include "Support/GameFixture.h"
#include "World/GameViewportClient.h"
#include "World/TestActors.h"

TEST(Player, TypedLinesGoToTheFirstWhoKnowsThem)
{
	FGameFixture Game;
	UTestGameInstance* Instance =
		Game.Start<UTestGameInstance>(Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "TestGameMode" })"));
	ATestPlayer* Player = Cast<ATestPlayer>(Game.GetWorld()->GetFirstPlayerController());
	// Fetched while the player still has the pawn, since its journal is read after they have been
	// parted.
	ATestPawn* Pawn = Player->GetPawn<ATestPawn>();
	// Throws away what was written during the start, so that the journal read at the end holds
	// just the typed line.
	Instance->TakeJournal();

	EXPECT_TRUE(Player->ConsoleCommand(TEXT("Whisper to the player")));
	EXPECT_TRUE(Player->ConsoleCommand(TEXT("Shout at the pawn")));
	// With the pawn gone, the same command finds no taker there and goes on to the game instance.
	Player->UnPossess();
	EXPECT_TRUE(Player->ConsoleCommand(TEXT("Shout at the game")));
	// Nobody knows this command, and the result says so.
	EXPECT_FALSE(Player->ConsoleCommand(TEXT("Mumble")));

	EXPECT_TEXT(FString::Join(Player->Journal, TEXT("; ")), TEXT("player: to the player"));
	EXPECT_TEXT(FString::Join(Pawn->Journal, TEXT("; ")), TEXT("pawn: at the pawn"));
	EXPECT_TEXT(Instance->TakeJournal(), TEXT("game: at the game"));
}

TEST(Player, FingersAndKeysComeInOrderAlsoWhilePaused)
{
	FGameFixture Game;
	Game.Start(Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "TestGameMode" })"));
	GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
	ATestPlayer* Player = Cast<ATestPlayer>(Game.GetWorld()->GetFirstPlayerController());

	GEngine->GameViewport->InputTouch(1, ETouchType::Began, FVector2D(10.0f, 20.0f));
	GEngine->GameViewport->InputKey(EKeys::Android_Back, IE_Pressed);
	GEngine->GameViewport->InputTouch(1, ETouchType::Ended, FVector2D(10.0f, 30.0f));
	// Input is kept until the tick; nothing may reach the player from within the calls above.
	EXPECT_TRUE(Player->Journal.IsEmpty());
	Game.Tick(0.1f);
	// The pause stops the player's ordinary tick but not the input: Enter still arrives, and
	// "paused" stands in place of "tick".
	Player->SetPause(true);
	GEngine->GameViewport->InputKey(EKeys::Enter, IE_Pressed);
	Game.Tick(0.1f);
	EXPECT_TEXT(FString::Join(Player->Journal, TEXT("; ")),
		TEXT("finger 1 0 (10, 20); Android_Back; finger 1 5 (10, 30); tick; Enter; paused"));
}

TEST(Player, APawnHasOneController)
{
	FGameFixture Game;
	Game.Start(Game.WriteLevel(TEXT("Ring"), R"({ "gameMode": "TestGameMode" })"));
	APlayerController* Player = Game.GetWorld()->GetFirstPlayerController();
	APawn* Pawn = Player->GetPawn();
	ASSERT_TRUE(Pawn);
	EXPECT_TRUE(Pawn->IsPlayerControlled());
	EXPECT_EQ(Player->GetViewTarget(), Pawn);

	AController* Opponent = Game.GetWorld()->SpawnActor<AController>();
	// Possessing a pawn that has a controller takes it from the old one, so both sides must be
	// updated together.
	Opponent->Possess(Pawn);
	EXPECT_EQ(Player->GetPawn(), nullptr);
	EXPECT_EQ(Pawn->GetController(), Opponent);
	Pawn->Destroy();
	// Destroying the pawn also clears its controller's link, which would otherwise point to a dead
	// actor.
	EXPECT_EQ(Opponent->GetPawn(), nullptr);
}
