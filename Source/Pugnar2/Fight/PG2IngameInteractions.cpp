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

static void Say(const TCHAR* Text, float Seconds, const FColor& Color)
{
	FOnScreenMessages::Get().Add(static_cast<uint64>(-1), Seconds, Color, Text);
}

void APG2IngameInteractions::ResumeFromPause()
{
	Say(TEXT("APG2EntranceManager::SetPause()- on received deactivate event"), 5.0f, FColor::Red);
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
	Say(TEXT("APG2EntranceManager::ServerSetPause_Implementation()"), 5.0f, FColor::Red);
	MultiSetPause(newIsPaused, ByServer);
	Say(ByServer ? TEXT("ServerSetPause from local player") : TEXT("ServerSetPause from client player"), 4.0f,
		FColor::Cyan);
}

void APG2IngameInteractions::MultiSetPause_Implementation(bool newIsPaused, bool ByServer)
{
	if (UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get())
		Manager->bPaused = newIsPaused;
	Say(TEXT("APG2EntranceManager::MultiSetPause_Implementation()"), 5.0f, FColor::Red);
	Say(TEXT("MultiSetPause"), 4.0f, FColor::Cyan);
	if (APlayerController* Player = GetWorld()->GetFirstPlayerController())
		Player->SetPause(newIsPaused);
}

void APG2IngameInteractions::OnFightStateChanged(EFightState NewState)
{
	UPG2InteractionsManager* Manager = UPG2InteractionsManager::Get();
	if (Manager && Manager->Interactions && NewState == EFightState::FS_Fight)
		Manager->bFightStarted = true;
}
