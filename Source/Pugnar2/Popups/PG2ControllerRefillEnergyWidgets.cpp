#include "Popups/PG2ControllerRefillEnergyWidgets.h"

#include "Game/PG2GameInstance.h"
#include "Popups/PG2PopupRefillEnergyWidget.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

bool UPG2ControllerRefillEnergyWidgets::IsEnabled() const
{
	return GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("NewEnergyPopup"), TEXT("EnergyConfig"));
}

void UPG2ControllerRefillEnergyWidgets::Open(UPG2PopupConditionRefill& Keeper)
{
	if (!PopupConditionWidget)
		PopupConditionWidget = UPG2PopupWidget::Make<UPG2PopupRefillEnergyWidget>(GameInstance->GetMenuHUD());
	if (!PopupConditionWidget)
		return;
	PopupConditionWidget->Setup(&Keeper);
	PopupConditionWidget->Present();
}
