#include "EventScreens/PG2PanelStarChampionship.h"

#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "MenuHUD/PG2VisitedPanel.h"

void UPG2PanelStarChampionship::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	// The profiles of other players are opened from here, and lead back.
	UTWHUDObject* Previous = GetNavigation()->GetPreviousPanel();
	const bool bFromHome = Previous == GetNavigation()->GetReturnPanel();
	if (Previous && (bFromHome || (!ReturnPanel && !Previous->IsA<UPG2VisitedPanel>())))
		ReturnPanel = Previous;
	if (GetGameInstance()->GetControllerStarChampionshipWidgets()->GetOrCreateMainWidget())
		GetGameInstance()->GetControllerStarChampionshipMaster()->OnReport.Broadcast(TEXT("menu.starChampionship"), {});
}

void UPG2PanelStarChampionship::OnHide()
{
	if (UPG2ControllerStarChampionshipWidgets* Widgets = GetGameInstance()->GetControllerStarChampionshipWidgets())
		Widgets->RemoveMainWidget();
}

void UPG2PanelStarChampionship::OpenOnTheWayTo(UTWHUDObject* NextPanel)
{
	ReturnPanel = NextPanel;
	GetNavigation()->ShowPanel(this);
}

void UPG2PanelStarChampionship::HandleBack()
{
	if (ReturnPanel)
		GetNavigation()->ShowPanel(std::exchange(ReturnPanel, nullptr));
	else
		Super::HandleBack();
}
