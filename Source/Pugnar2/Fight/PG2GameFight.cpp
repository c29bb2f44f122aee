#include "Fight/PG2GameFight.h"

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "World/World.h"

APG2GameFight::APG2GameFight()
{
	GameStateClass = APG2GameStateFight::StaticClass();
}

APG2GameStateFight* APG2GameFight::GetGameStateFight() const
{
	return GetWorld()->GetGameState<APG2GameStateFight>();
}

void APG2GameFight::GetBoxers(APG2BoxerFight*& OutFirst, APG2BoxerFight*& OutSecond) const
{
	if (const APG2GameStateFight* Fight = GetGameStateFight())
	{
		OutFirst = Fight->Boxer1;
		OutSecond = Fight->Boxer2;
	}
}

FString APG2GameFight::PreLogin() const
{
	const APG2GameStateFight* Fight = GetGameStateFight();
	const bool bWaits = Fight && Fight->IsFightPossible() && Fight->FightState == EFightState::FS_Loading;
	return bWaits ? FString() : FString(TEXT("The fight has begun."));
}
