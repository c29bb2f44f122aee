#include "UMG/Common/PG2TitledPopupWidget.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "UMG/Common/PG2Button.h"

UPG2TitledPopupWidget* UPG2TitledPopupWidget::OpenPopup(APG2HUD& HUD, UClass* WidgetClass)
{
	UPG2ControllerWidgets* Widgets = HUD.GetGameInstance<UPG2GameInstance>()->GetControllerWidgets();
	auto* Popup = Widgets ? Widgets->CreateWidget<UPG2TitledPopupWidget>(WidgetClass, EWA_Popup) : nullptr;
	if (Popup)
		HUD.GetPopupController()->PresentPopup(Popup);
	return Popup;
}

void UPG2TitledPopupWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	if (CloseButtonRef)
		CloseButtonRef->OnClicked.AddUniqueDynamic(this, &UPG2TitledPopupWidget::CloseButtonReleased);
}

void UPG2TitledPopupWidget::Close()
{
	GetHUD()->GetPopupController()->ClosePopup(this);
	GetPG2GameInstance()->GetControllerWidgets()->ReleaseWidget(this);
}
