#include "EventScreens/PG2PanelRoadToGlory.h"

#include "EventScreens/PG2ControllerRoadToGloryWidgets.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/PG2RTGMainScreenWidget.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"

void UPG2PanelRoadToGlory::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	GetGameInstance()->GetControllerRoadToGloryWidgets()->CreateMainWidget();
	GetGameInstance()->GetControllerRoadToGlory()->OnReport.Broadcast(TEXT("menu.roadToGlory"), {});
}

void UPG2PanelRoadToGlory::OnHide()
{
	if (UPG2ControllerRoadToGloryWidgets* Widgets = GetGameInstance()->GetControllerRoadToGloryWidgets())
		Widgets->ReleaseMainWidget();
}

void UPG2PanelRoadToGlory::OnProfileReplaced()
{
	OnHide();
	GetGameInstance()->GetControllerRoadToGloryWidgets()->CreateMainWidget();
}

void UPG2PanelRoadToGlory::OnProfileChanged()
{
	// The boxing pass brings tokens, too, and can be opened over it.
	if (UPG2RTGMainScreenWidget* Widget = GetGameInstance()->GetControllerRoadToGloryWidgets()->RoadToGloryMainWidget)
		Widget->Refresh();
}
