#include "EventScreens/PG2ControllerBoxingPassWidgets.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "EventScreens/PG2BoxingPassBase.h"
#include "EventScreens/PG2BoxingPassReward.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"

UPG2ControllerBoxingPassWidgets::UPG2ControllerBoxingPassWidgets()
{
	BoxingPassWidgetClass = UPG2BoxingPassBase::StaticClass();
	BoxingPassRewardWidgetClass = UPG2BoxingPassReward::StaticClass();
}

void UPG2ControllerBoxingPassWidgets::ShowMainWidget()
{
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (BoxingPassMainWidget || !HUD || !GameInstance->GetControllerBoxingPass()->UpdateSeason())
		return;
	BoxingPassMainWidget =
		GameInstance->GetControllerWidgets()->CreateWidget<UPG2BoxingPassBase>(BoxingPassWidgetClass, EWA_Popup);
	if (BoxingPassMainWidget)
		HUD->GetPopupController()->PresentPopup(BoxingPassMainWidget);
}

void UPG2ControllerBoxingPassWidgets::ReleaseMainWidget()
{
	UPG2BoxingPassBase* Popup = std::exchange(BoxingPassMainWidget, nullptr);
	if (APG2HUD* HUD = GameInstance->GetMenuHUD())
		HUD->GetPopupController()->ClosePopup(Popup);
	GameInstance->GetControllerWidgets()->ReleaseWidget(Popup);
}
