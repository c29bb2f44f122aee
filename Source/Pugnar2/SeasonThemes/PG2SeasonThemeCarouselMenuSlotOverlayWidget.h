#pragma once

#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "UMG/Common/PG2UserWidget.h"
#include "PG2SeasonThemeCarouselMenuSlotOverlayWidget.generated.h"

/** Decorates a card of the game modes. */
UCLASS()
class UPG2SeasonThemeCarouselMenuSlotOverlayWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UFUNCTION(BlueprintImplementableEvent)
	void OverlaySet(ECareerCarouselMenuSlotType InSlotType);

	UFUNCTION(BlueprintPure)
	ECareerCarouselMenuSlotType GetSlotType() const { return SlotType; }
	virtual void SetSlotType(ECareerCarouselMenuSlotType InSlotType)
	{
		SlotType = InSlotType;
		OverlaySet(InSlotType);
	}

private:
	ECareerCarouselMenuSlotType SlotType = ECCMST_EMPTY;
};
