#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupBoxingNightFrame.generated.h"

class APG2HUD;
class UPG2ControlButtonRhomboid;
class UPG2ControllerBoxingNight;
class UTWHUDTextBox;

/** What the popups about a run through a boxing night look like. */
UCLASS(Abstract)
class UPG2PopupBoxingNightFrame : public UPG2Popup
{
	GENERATED_BODY()

protected:
	/** With the boxer in the middle, or beside it. */
	void Init(UTWHUDObject* NewParent, bool bCentered);

	APG2HUD* GetHUD() const;
	UPG2ControllerBoxingNight* GetBoxingNight() const;
	UTWHUDTextBox* MakeText(const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color);
	UPG2ControlButtonRhomboid* MakeButton(const TCHAR* Area, const TCHAR* ButtonName, const FString& Caption,
		const FLinearColor& Color, TFunction<void()> OnClicked);
};
