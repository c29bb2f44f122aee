#include "Fight/PG2IngameInteractions.h"

#include "Core/OnScreenMessages.h"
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
	FOnScreenMessages::Get().Add(
		5.0f, FColor::Red, TEXT("APG2EntranceManager::SetPause()- on received deactivate event"));
	const APG2GameStateFight* Fight = GetGameStateFight(this);
	if (!Fight
		|| (Fight->FightState != EFightState::FS_Entrance && Fight->FightState != EFightState::FS_PreFight
			&& Fight->FightState != EFightState::FS_Break))
		return;
	ServerSetPause(false, GetNetMode() != NM_Client);
	// The server may be gone already.
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetPause(false);
}

void APG2IngameInteractions::ServerSetPause_Implementation(bool newIsPaused, bool ByServer)
{
	FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("APG2EntranceManager::ServerSetPause_Implementation()"));
	MultiSetPause(newIsPaused, ByServer);
	FOnScreenMessages::Get().Add(4.0f, FColor::Cyan,
		ByServer ? TEXT("ServerSetPause from local player") : TEXT("ServerSetPause from client player"));
}

void APG2IngameInteractions::MultiSetPause_Implementation(bool newIsPaused, bool ByServer)
{
	if (UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get())
		Manager->bPaused = newIsPaused;
	FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("APG2EntranceManager::MultiSetPause_Implementation()"));
	FOnScreenMessages::Get().Add(4.0f, FColor::Cyan, TEXT("MultiSetPause"));
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetPause(newIsPaused);
}

void APG2IngameInteractions::OnFightStateChanged(EFightState NewState)
{
	UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get();
	if (Manager && Manager->Interactions && NewState == EFightState::FS_Fight)
		Manager->bFightStarted = true;
}
