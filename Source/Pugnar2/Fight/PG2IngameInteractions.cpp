#include "Fight/PG2IngameInteractions.h"

#include "Fight/PG2GameStateFight.h"
#include "Fight/PG2InteractionsManager.h"
#include "Game/PG2GameInstance.h"
#include "World/PlayerController.h"
#include "World/World.h"

void APG2IngameInteractions::BeginPlay()
{
	Super::BeginPlay();
	if (UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get())
	{
		Manager->Interactions = this;
		Manager->bInteractionsReady = true;
	}
	if (UPG2GameInstance* Game = GetGameInstance<UPG2GameInstance>())
		Game->OnNetworkingCleanedUp.AddUObject(this, &APG2IngameInteractions::ResumeFromPause);
}

void APG2IngameInteractions::ResumeFromPause()
{
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (Fight
		&& (Fight->FightState == EFightState::FS_Entrance || Fight->FightState == EFightState::FS_PreFight
			|| Fight->FightState == EFightState::FS_Break))
		ServerSetPause(false, true);
}

void APG2IngameInteractions::ServerSetPause_Implementation(bool newIsPaused, bool ByServer)
{
	MultiSetPause(newIsPaused, ByServer);
}

void APG2IngameInteractions::MultiSetPause_Implementation(bool newIsPaused, bool ByServer)
{
	if (UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get())
		Manager->bPaused = newIsPaused;
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetPause(newIsPaused);
}

void APG2IngameInteractions::OnFightStateChanged(EFightState NewState)
{
	UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get();
	if (Manager && Manager->Interactions && NewState == EFightState::FS_Fight)
		Manager->bFightStarted = true;
}
