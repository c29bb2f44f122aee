#include "Online/PG2PanelOnlineFight.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDImage.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFightWidgets.h"

void UPG2PanelOnlineFight::Build()
{
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
}

void UPG2PanelOnlineFight::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	// Whatever is opened from here leads back here first.
	const FString Previous = GetNavigation()->GetMenuName(GetNavigation()->GetPreviousPanel());
	if (Previous == TEXT("mainHub") || Previous == TEXT("careerMap"))
		ReturnPanel = GetNavigation()->GetPreviousPanel();
	GetGameInstance()->GetControllerOnlineFightWidgets()->OpenLeaderboards(this);
}

void UPG2PanelOnlineFight::OnHide()
{
	if (UPG2ControllerOnlineFightWidgets* Widgets = GetGameInstance()->GetControllerOnlineFightWidgets())
		Widgets->CloseLeaderboards();
}

void UPG2PanelOnlineFight::OnProfileReplaced()
{
	GetGameInstance()->GetControllerOnlineFightWidgets()->OpenLeaderboards(this);
}

void UPG2PanelOnlineFight::HandleBack()
{
	GetNavigation()->ShowPanel(ReturnPanel ? ReturnPanel : GetNavigation()->FindPanelByMenuName(TEXT("careerMap")));
}
