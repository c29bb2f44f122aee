#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2PopupsAggregatorWidget.generated.h"

class UNamedSlot;
class UPG2Button;
class UPG2DotsContainerWidget;

/** Several popups in one frame, like the pages of a book. */
UCLASS()
class UPG2PopupsAggregatorWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* NextOfferButtonRef;
	UPROPERTY() UPG2Button* PreviousOfferButtonRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UNamedSlot* PopupWidgetRef;
	UPROPERTY() UPG2DotsContainerWidget* PG2DotsContainerRef;
	UPROPERTY(Transient) UPG2UserWidget* CurrentPopup;
	// clang-format on

	/** Null when there are no pages. */
	static UPG2PopupsAggregatorWidget* Open(APG2HUD& HUD, const TArray<UClass*>& Pages);
	/** Its page is made each time it is turned to. */
	void AddPopup(UClass* Class);
	virtual void OnCloseRequested() override { ClosePopup(); }

protected:
	virtual void NativeOnInitialized() override;

private:
	int32 CurrentIndex = 0;
	UPROPERTY()
	TArray<UClass*> PopupClasses;

	void ShowPage(int32 Index);
	// clang-format off
	UFUNCTION() void PreviousOfferButtonReleased() { ShowPage(CurrentIndex - 1); }
	UFUNCTION() void NextOfferButtonReleased() { ShowPage(CurrentIndex + 1); }
	UFUNCTION() void ClosePopup();
	// clang-format on
};
