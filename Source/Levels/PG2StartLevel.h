#pragma once

#include "World/Actor.h"
#include "World/TimerManager.h"
#include "PG2StartLevel.generated.h"

class UPG2ControllerGameLaunch;

/** The start map: the loading screen, behind which the game gets ready. */
UCLASS()
class APG2StartLevel : public AActor
{
	GENERATED_BODY()

public:
	virtual void BeginPlay() override;

private:
	FTimerHandle ShownTimer;

	UPG2ControllerGameLaunch* GetLaunch() const;
	void OnShownLongEnough();
};
