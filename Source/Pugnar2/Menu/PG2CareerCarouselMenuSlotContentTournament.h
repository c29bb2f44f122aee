#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentTournament.generated.h"

/** The tournament of these days. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentTournament : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	UPG2CareerCarouselMenuSlotContentTournament();

protected:
	virtual FString GetLockText() const override;
	virtual int64 GetSecondsLeft() const override;
};
