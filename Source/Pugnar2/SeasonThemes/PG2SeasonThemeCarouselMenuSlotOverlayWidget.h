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

	virtual void SetSlotType(ECareerCarouselMenuSlotType InSlotType) { OverlaySet(InSlotType); }
};
