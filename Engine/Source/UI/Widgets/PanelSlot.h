#pragma once

#include "Object/Object.h"
#include "PanelSlot.generated.h"

class UPanelWidget;
class UWidget;

/** What a panel knows of one of its children: how it shall be placed. Each kind of panel has its own kind of slot. */
UCLASS(Abstract)
class UPanelSlot : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY(Transient)
	UPanelWidget* Parent;
	UPROPERTY(Transient)
	UWidget* Content;

	/** To be called when members were changed directly. */
	void SynchronizeProperties();
};
