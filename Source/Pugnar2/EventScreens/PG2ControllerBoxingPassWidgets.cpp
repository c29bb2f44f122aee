#include "EventScreens/PG2ControllerBoxingPassWidgets.h"

#include "Events/PG2ControllerBoxingPass.h"
#include "EventScreens/PG2BoxingPassBase.h"
#include "EventScreens/PG2BoxingPassReward.h"
#include "Game/PG2GameInstance.h"

UPG2ControllerBoxingPassWidgets::UPG2ControllerBoxingPassWidgets()
{
	BoxingPassWidgetClass = UPG2BoxingPassBase::StaticClass();
	BoxingPassRewardWidgetClass = UPG2BoxingPassReward::StaticClass();
}

void UPG2ControllerBoxingPassWidgets::ShowMainWidget()
{
	if (BoxingPassMainWidget || !GameInstance->GetControllerBoxingPass()->UpdateSeason())
		return;
	BoxingPassMainWidget = UPG2PopupWidget::Make<UPG2BoxingPassBase>(GameInstance->GetMenuHUD(), BoxingPassWidgetClass);
	if (BoxingPassMainWidget)
		BoxingPassMainWidget->Present();
}

void UPG2ControllerBoxingPassWidgets::ReleaseMainWidget()
{
	if (BoxingPassMainWidget)
		BoxingPassMainWidget->Dismiss();
}
