#pragma once

#include "World/Actor.h"
#include "WorldSettings.generated.h"

/** What holds for a whole level, above all its time. */
UCLASS()
class AWorldSettings : public AActor
{
	GENERATED_BODY()

public:
	AWorldSettings() { SetReplicates(true); }

	/** How fast time passes in this world. */
	UPROPERTY(Replicated, meta = (ClampMin = "0.01", ClampMax = "10"))
	float TimeDilation = 1.0f;

	/** Timers and ticks stand still, except those that tick even when paused. */
	UPROPERTY(Replicated)
	bool bPaused = false;

	/** Whether `GlobalGravityZ` holds in place of the usual gravity. */
	UPROPERTY()
	bool bGlobalGravitySet = false;
	UPROPERTY()
	float GlobalGravityZ = 0.0f;
};
