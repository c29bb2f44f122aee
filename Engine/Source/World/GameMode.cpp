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

APlayerController* AGameMode::SpawnPlayer(UWorld& World, bool bRemote) const
{
	APlayerController* Player = World.SpawnActor<APlayerController>(PlayerControllerClass);
	if (!Player)
		return nullptr;
	Player->SetIsLocal(!bRemote);
	if (!bRemote)
		Player->SetHUD(HUDClass);
	return Player;
}

APlayerController* AGameMode::Login(bool bRemote)
{
	APlayerController* Player = SpawnPlayer(*GetWorld(), bRemote);
	if (!Player)
		return nullptr;
	if (APawn* Pawn = GetWorld()->SpawnActor<APawn>(DefaultPawnClass))
		Player->Possess(Pawn);
	PostLogin(Player);
	return Player;
}

void AGameMode::Logout(APlayerController* Player)
{
	Player->Destroy();
}

void AGameMode::StartMatch()
{
	bMatchStarted = true;
	HandleMatchHasStarted();
}
