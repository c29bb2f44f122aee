#pragma once

#include "World/Actor.h"
#include "GameState.generated.h"

/** What everybody in a level may know about the game that is played there. */
UCLASS()
class AGameState : public AActor
{
	GENERATED_BODY()

public:
	AGameState() { SetReplicates(true); }
};
