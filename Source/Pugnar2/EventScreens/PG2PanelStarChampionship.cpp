#include "EventScreens/PG2PanelStarChampionship.h"

#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "EventScreens/PG2StarChampionshipBoxerListWidget.h"
#include "EventScreens/PG2StarChampionshipMainWidget.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"

void UPG2PanelStarChampionship::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	// A profile or the shop has shown the boxer from elsewhere.
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ResetBoxerAndCamera();
	if (!ReturnPanel)
		ReturnPanel = GetNavigation()->GetReturnPanel();
	if (GetGameInstance()->GetControllerStarChampionshipWidgets()->GetOrCreateMainWidget())
		GetGameInstance()->GetControllerStarChampionshipMaster()->OnReport.Broadcast(TEXT("menu.starChampionship"), {});
}

void UPG2PanelStarChampionship::OnHide()
{
	if (UPG2ControllerStarChampionshipWidgets* Widgets = GetGameInstance()->GetControllerStarChampionshipWidgets())
		Widgets->RemoveMainWidget();
}

void UPG2PanelStarChampionship::OnProfileReplaced()
{
	OnHide();
	GetGameInstance()->GetControllerStarChampionshipWidgets()->GetOrCreateMainWidget();
}

void UPG2PanelStarChampionship::OnProfileChanged()
{
	auto* Widget = GetGameInstance()->GetControllerStarChampionshipWidgets()->StarChampionshipMainWidget;
	if (!Widget)
		return;
	Widget->BoxerListWidget->OnProfileChanged();
	Widget->RefreshTokens();
}

void UPG2PanelStarChampionship::OpenOnTheWayTo(UTWHUDObject* NextPanel)
{
	ReturnPanel = NextPanel;
	GetNavigation()->ShowPanel(this);
}

void UPG2PanelStarChampionship::HandleBack()
{
	GetNavigation()->ShowPanel(ReturnPanel);
}
