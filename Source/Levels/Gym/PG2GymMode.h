#pragma once

#include "Fight/PG2GameMode.h"
#include "PG2GymMode.generated.h"

/** The gym has one level for all minigames, and each of them has a HUD of its own. */
UCLASS()
class APG2GymMode : public APG2GameMode
{
	GENERATED_BODY()

public:
	virtual void PostInitializeComponents() override;
};
