#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2OffersAggregatorWidget.generated.h"

class UHorizontalBox;
class UNamedSlot;
class UPG2Button;
class UPG2OfferBaseWidget;

/** The offers that are open to the player, one at a time. Those that he has begun to watch videos for come first. */
UCLASS()
class UPG2OffersAggregatorWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* NextOfferButtonRef;
	UPROPERTY() UPG2Button* PreviousOfferButtonRef;
	UPROPERTY() UNamedSlot* OfferWidgetRef;
	UPROPERTY() UHorizontalBox* DotsContainerRef;
	UPROPERTY() UPG2OfferBaseWidget* CurrentOfferWidget;
	// clang-format on

	/** Closes again when there is less to see than two offers. */
	void Open();
	virtual void OnCloseRequested() override;
	virtual void OnPopupClosed() override;

private:
	TArray<FString> OfferNames;
	int32 CurrentIndex = 0;

	void ShowCurrentOffer();
	void MarkDot();
	void Turn(int32 Step);
	UFUNCTION()
	void NextOfferButtonReleased() { Turn(1); }
	UFUNCTION()
	void PreviousOfferButtonReleased() { Turn(-1); }
};
