#include "Popups/PG2ControllerRefillEnergyWidgets.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Popups/PG2PopupRefillEnergyWidget.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

bool UPG2ControllerRefillEnergyWidgets::IsEnabled() const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("NewEnergyPopup"), TEXT("EnergyConfig"));
}

void UPG2ControllerRefillEnergyWidgets::Open(UPG2PopupConditionRefill& Keeper)
{
	UPG2ControllerWidgets* Widgets = GameInstance->GetControllerWidgets();
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!Widgets || !HUD)
		return;
	// Who goes elsewhere leaves it behind.
	if (!PopupConditionWidget)
		PopupConditionWidget =
			Widgets->CreateWidget<UPG2PopupRefillEnergyWidget>(UPG2PopupRefillEnergyWidget::StaticClass(), EWA_Popup);
	if (!PopupConditionWidget)
		return;
	PopupConditionWidget->Setup(&Keeper);
	HUD->GetPopupController()->PresentPopup(PopupConditionWidget);
}

void UPG2ControllerRefillEnergyWidgets::Close()
{
	UPG2PopupRefillEnergyWidget* const Popup = std::exchange(PopupConditionWidget, nullptr);
	if (!Popup)
		return;
	if (APG2HUD* HUD = GameInstance->GetMenuHUD())
		HUD->GetPopupController()->ClosePopup(Popup);
	GameInstance->GetControllerWidgets()->ReleaseWidget(Popup);
}
