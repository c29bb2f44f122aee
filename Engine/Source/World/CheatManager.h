#pragma once

#include "Object/Object.h"
#include "CheatManager.generated.h"

/** Console commands for developers. Belongs to a player controller. */
UCLASS()
class UCheatManager : public UObject
{
	GENERATED_BODY()
};
