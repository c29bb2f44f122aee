#pragma once

#include "World/Actor.h"
#include "PG2StartLevel.generated.h"

/** The start map: the loading screen, behind which the game gets ready. */
UCLASS()
class APG2StartLevel : public AActor
{
	GENERATED_BODY()

public:
	virtual void BeginPlay() override;
};
