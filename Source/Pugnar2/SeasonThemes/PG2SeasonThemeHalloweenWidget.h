#pragma once

#include "SeasonThemes/PG2SeasonThemeOverlayWidget.h"
#include "PG2SeasonThemeHalloweenWidget.generated.h"

class UHorizontalBox;

/** Cobwebs in the corners, and bats. */
UCLASS()
class UPG2SeasonThemeHalloweenWidget : public UPG2SeasonThemeOverlayWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UHorizontalBox* TopHorizontalBoxRef;

protected:
	virtual UWidget* GetTop() const override;
};
