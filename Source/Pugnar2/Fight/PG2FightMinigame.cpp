#include "Fight/PG2FightMinigame.h"

APG2FightMinigame::APG2FightMinigame()
{
	PrimaryActorTick.bCanEverTick = true;
	SetReplicates(true);
}

void APG2FightMinigame::Begin()
{
	bActive = true;
	CurrentTime = 0.0f;
	OnStarted.Broadcast();
}

void APG2FightMinigame::OnRep_Active()
{
	if (!bActive)
		OnFinished.Broadcast();
}

void APG2FightMinigame::End()
{
	// A guest hears of it from the host.
	if (!bActive || !HasAuthority())
		return;
	bActive = false;
	OnFinished.Broadcast();
}

void APG2FightMinigame::Tick(float DeltaSeconds)
{
	Super::Tick(DeltaSeconds);
	if (!bActive)
		return;
	CurrentTime += DeltaSeconds;
	Play(DeltaSeconds);
}
