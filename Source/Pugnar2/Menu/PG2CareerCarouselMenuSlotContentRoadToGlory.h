#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentRoadToGlory.generated.h"

/** A championship of one's own choice. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentRoadToGlory : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentRoadToGlory();

protected:
	virtual FString GetLockText() const override;
	virtual int64 GetSecondsLeft() const override;
};
