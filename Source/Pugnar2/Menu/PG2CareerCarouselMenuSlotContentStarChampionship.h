#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentStarChampionship.generated.h"

/** A championship in three weights. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentStarChampionship : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentStarChampionship();

protected:
	virtual FString GetLockText() const override;
};
