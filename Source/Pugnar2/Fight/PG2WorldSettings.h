#pragma once

#include "Fight/PG2SlowMotion.h"
#include "World/WorldSettings.h"
#include "PG2WorldSettings.generated.h"

/** Of all levels of the game. Keeps its own time while the world slows down. */
UCLASS()
class APG2WorldSettings : public AWorldSettings
{
	GENERATED_BODY()

public:
	APG2WorldSettings() { PrimaryActorTick.bCanEverTick = true; }

	FPG2SlowMotion SlowMotion{*this};

	virtual void Tick(float DeltaSeconds) override
	{
		Super::Tick(DeltaSeconds);
		SlowMotion.Tick(DeltaSeconds);
	}
};
