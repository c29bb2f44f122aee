#pragma once

#include "Boxer/PG2BoxerFight.h"
#include "Fight/PG2GameStateFight.h"
#include "Support/GameFixture.h"
#include "World/GameMode.h"
#include "FightFixture.generated.h"

/** A level in which a fight can go on. */
UCLASS()
class ATestFightMode : public AGameMode
{
	GENERATED_BODY()

public:
	ATestFightMode();
};

/** Two boxers who look at each other in the middle of a round. The first one stands in the way of the X axis. */
struct FFightFixture : FGameFixture
{
	APG2GameStateFight* Fight = nullptr;
	APG2BoxerFight* Boxer = nullptr;
	APG2BoxerFight* Opponent = nullptr;

	explicit FFightFixture(float Distance = 80.0f);

	/** The round goes on for so many seconds. */
	void SetTimeLeft(int32 Seconds) { Fight->RoundTime = Fight->FightConfig.RoundLength - Seconds; }
	void SetDistance(float Distance);
};
