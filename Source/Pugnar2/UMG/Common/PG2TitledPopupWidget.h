#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2TitledPopupWidget.generated.h"

class UPG2TextBlock;

/** What most popups have in common: a title, and a button that closes them. */
UCLASS(Abstract)
class UPG2TitledPopupWidget : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	// clang-format on

	UFUNCTION()
	void CloseButtonReleased() { OnCloseRequested(); }
	virtual void OnCloseRequested() override { Dismiss(); }

protected:
	virtual void NativeOnInitialized() override;
	/** Null where the menus can't show it. */
	static UPG2TitledPopupWidget* OpenPopup(APG2HUD& HUD, UClass* WidgetClass);
};
