#include "World/GameMode.h"

#include "World/GameState.h"
#include "World/HUD.h"
#include "World/Pawn.h"
#include "World/PlayerController.h"
#include "World/World.h"

AGameMode::AGameMode()
{
	GameStateClass = AGameState::StaticClass();
	PlayerControllerClass = APlayerController::StaticClass();
	HUDClass = AHUD::StaticClass();
}

void AGameMode::Login()
{
	APlayerController* Player = GetWorld()->SpawnActor<APlayerController>(PlayerControllerClass);
	if (!Player)
		return;

	Player->SetHUD(HUDClass);
	if (APawn* Pawn = GetWorld()->SpawnActor<APawn>(DefaultPawnClass))
		Player->Possess(Pawn);
	PostLogin(Player);
}

void AGameMode::StartMatch()
{
	bMatchStarted = true;
	HandleMatchHasStarted();
}
