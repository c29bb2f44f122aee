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
	/** He has as much, or never tires. */
	bool IsPlayerRested() const;

private:
	/** As the settings have it. */
	int32 ReadFightConditionCost() const;
};
