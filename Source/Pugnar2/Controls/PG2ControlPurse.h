#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlPurse.generated.h"

class UPG2ControlAnalogCounter;
enum class ECurrencyType : uint8;

/** What the player could pay with in a fight: coins, diamonds and tickets, on the areas of the screen that it is for.
 */
UCLASS()
class UPG2ControlPurse : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlPurse* Create(UTWHUDObject* Parent);

	void Refresh(bool bInstant);
	/** There isn't enough of it. */
	void Blink(ECurrencyType Currency);

private:
	UPROPERTY()
	TArray<UPG2ControlAnalogCounter*> Counters;
};
