#pragma once

#include "Menu/PG2CareerCarouselMenuSlotContentEvent.h"
#include "PG2CareerCarouselMenuSlotContentBoxingNight.generated.h"

/** Nights full of fights, for belts. */
UCLASS()
class UPG2CareerCarouselMenuSlotContentBoxingNight : public UPG2CareerCarouselMenuSlotContentEvent
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* Bar1TextRef;
	UPROPERTY() UPG2TextBlock* Bar2TextRef;
	// clang-format on

	UPG2CareerCarouselMenuSlotContentBoxingNight();

protected:
	virtual FString GetLockText() const override;
	virtual void Refresh() override;
};
