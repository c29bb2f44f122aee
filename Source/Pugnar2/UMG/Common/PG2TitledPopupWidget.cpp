/*
 * Makes a popup of the given class and presents it, or hands back null when none was made; its
 * close button is bound once, at initialization.
 */
#include "UMG/Common/PG2TitledPopupWidget.h"

#include "Game/PG2GameInstance.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"

UPG2TitledPopupWidget* UPG2TitledPopupWidget::OpenPopup(APG2HUD& HUD, UClass* WidgetClass)
{
	UPG2TitledPopupWidget* Popup = Make<UPG2TitledPopupWidget>(&HUD, WidgetClass);
	if (Popup)
		Popup->Present();
	return Popup;
}

void UPG2TitledPopupWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(CloseButtonRef, &UPG2TitledPopupWidget::CloseButtonReleased);
}
