#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentOnlineFights.generated.h"

/** Fights against other people's boxers, and the place among them. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentOnlineFights : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentOnlineFights();
};
