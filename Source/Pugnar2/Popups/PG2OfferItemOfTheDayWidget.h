#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2OfferItemOfTheDayWidget.generated.h"

class UPG2NewsBarContentItemOfTheDay;

/** The item of the day comes up by itself, on the days that the configuration names. */
UCLASS()
class UPG2OfferItemOfTheDayWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2NewsBarContentItemOfTheDay* ItemOfTheDayWidget;
	UPROPERTY()
	UPG2Button* CloseButtonRef;

	/** Does nothing on a day without one. */
	static void Open(APG2HUD& HUD, const FString& Place);

	UFUNCTION()
	void CloseButtonReleased() { Close(TEXT("Exit")); }
	virtual void OnCloseRequested() override { CloseButtonReleased(); }
	virtual void OnProfileReplaced() override;

private:
	FString Place;

	void SetUp();
	void Close(const TCHAR* Decision);
};
