#pragma once

#include "OfferScreens/PG2OfferBaseWidget.h"
#include "PG2OfferBoxingPassWidget.generated.h"

/** Sells the premium pass. It closes with the season. */
UCLASS()
class UPG2OfferBoxingPassWidget : public UPG2OfferBaseWidget
{
	GENERATED_BODY()

public:
	virtual void SetupOffer(const FOfferRequest& Request) override;

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
};
