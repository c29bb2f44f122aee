#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerRefillEnergyWidgets.generated.h"

class UPG2PopupConditionRefill;
class UPG2PopupRefillEnergyWidget;

/** Opens the popup in which the player refills his boxer's condition. */
UCLASS()
class UPG2ControllerRefillEnergyWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Null while it isn't open. */
	UPROPERTY(Transient)
	UPG2PopupRefillEnergyWidget* PopupConditionWidget;

	/** Otherwise the keeper of the condition shows its own popup. */
	bool IsEnabled() const;
	void Open(UPG2PopupConditionRefill& Keeper);
};
