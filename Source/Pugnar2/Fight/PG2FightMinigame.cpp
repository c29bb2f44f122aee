#include "Fight/PG2FightMinigame.h"

APG2FightMinigame::APG2FightMinigame()
{
	PrimaryActorTick.bCanEverTick = true;
}

void APG2FightMinigame::Begin()
{
	bActive = true;
	CurrentTime = 0.0f;
	OnStarted.Broadcast();
}

void APG2FightMinigame::End()
{
	if (!bActive)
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
