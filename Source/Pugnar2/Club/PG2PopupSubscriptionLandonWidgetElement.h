#pragma once

#include "Club/PG2PopupSubscriptionWidgetElement.h"
#include "PG2PopupSubscriptionLandonWidgetElement.generated.h"

/** A plan of the club in red and green. The whole tile leads on, and its button only says so. */
UCLASS()
class UPG2PopupSubscriptionLandonWidgetElement : public UPG2PopupSubscriptionWidgetElement
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2Image* BackgroundChangeableLeftImageRef;
	/** For plans that are free at first. */
	UPROPERTY()
	UWidget* YellowBadgeCanvasPanelRef;
	UPROPERTY()
	UPG2TextBlock* YellowBadgeTrialTextRef;

	virtual void SetMostPopular(bool bNewMostPopular) override;
	virtual void SetBestValue(bool bNewBestValue) override;
	virtual void SetOfferData(const FSubscriptionPlanOffer& Offer) override;

protected:
	virtual void UpdateSelectionVisuals() override;

private:
	bool bMostPopularShown = false;
	bool bBestValueShown = false;
};
