#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentBoxingNight.generated.h"

/** Nights full of fights, for belts. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentBoxingNight : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentBoxingNight();

protected:
	virtual FString GetLockText() const override;
};
