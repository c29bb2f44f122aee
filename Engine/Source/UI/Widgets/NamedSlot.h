#pragma once

#include "UI/Widgets/ContentWidget.h"
#include "NamedSlot.generated.h"

/** A place that a design leaves free, for a widget that comes while the game runs. */
UCLASS()
class UNamedSlot : public UContentWidget
{
	GENERATED_BODY()
};
