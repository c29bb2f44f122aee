#pragma once

#include "World/GameMode.h"
#include "PG2GameMode.generated.h"

/** What the game's levels have in common: who plays them. */
UCLASS()
class APG2GameMode : public AGameMode
{
	GENERATED_BODY()

public:
	APG2GameMode();
};
