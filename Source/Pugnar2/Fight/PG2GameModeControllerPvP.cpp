#include "Fight/PG2GameModeControllerPvP.h"

#include "Fight/PG2GameStateFight.h"
#include "Game/PG2GameInstance.h"
#include "Online/PG2MultiplayerManager.h"
#include "World/World.h"

void UPG2GameModeControllerPvP::Init(UPG2GameInstance* InGameInstance)
{
	Super::Init(InGameInstance);
	const UWorld* World = GameInstance->GetWorld();
	bLive = World && World->GetNetMode() != NM_Standalone;
}

bool UPG2GameModeControllerPvP::EndsFightItself() const
{
	// Alone, or with a ghost, nobody has to be told.
	return bLive && GameInstance->GetWorld()->GetNetMode() != NM_Standalone;
}

void UPG2GameModeControllerPvP::OnFightStarted()
{
	Follow(bLive);
}

void UPG2GameModeControllerPvP::OnFightFinished()
{
	Follow(false);
}

void UPG2GameModeControllerPvP::OnOpponentSurrendered()
{
	if (APG2GameStateFight* Fight = GetGameStateFight(GameInstance))
		Fight->WinBySurrender();
}

void UPG2GameModeControllerPvP::OnBackToMenu()
{
	Follow(false);
	if (bLive)
		GameInstance->GetMultiplayerManager()->DestroySession();
}

void UPG2GameModeControllerPvP::Follow(bool bFollow)
{
	UPG2MultiplayerManager& Manager = *GameInstance->GetMultiplayerManager();
	Manager.OnMultiplayerErrorEvent.RemoveAll(this);
	GameInstance->OnApplicationWillDeactivate.RemoveAll(this);
	if (!bFollow)
		return;
	Manager.OnMultiplayerErrorEvent.AddUObject(this, &UPG2GameModeControllerPvP::OnMultiplayerError);
	GameInstance->OnApplicationWillDeactivate.AddUObject(this, &UPG2GameModeControllerPvP::OnSuspended);
}

void UPG2GameModeControllerPvP::OnMultiplayerError(EMultiplayerError Error)
{
	// Without the service that joins the two machines, each is alone.
	GameInstance->CleanupNetworking();
}

void UPG2GameModeControllerPvP::OnSuspended()
{
	UPG2MultiplayerManager::ShutdownOnSuspend(true);
}
