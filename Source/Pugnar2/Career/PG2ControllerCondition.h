#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerCondition.generated.h"

/** Says what a fight costs the player in points of condition. */
UCLASS()
class UPG2ControllerCondition : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Of the fight that the career has chosen. */
	int32 GetFightConditionCost() const;
	/** Of the last fight, until it is taken from the condition back in the menu. Whoever quits the game pays nothing. */
	int32 UnpaidFightCost = 0;
	int64 UnpaidFightStart = 0;
};
