#include "EventScreens/PG2PanelBoxingNight.h"

#include "EventScreens/PG2BoxingNightMenu.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUDImage.h"
#include "MenuHUD/PG2HUD.h"

void UPG2PanelBoxingNight::Build()
{
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
}

void UPG2PanelBoxingNight::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	if (!BoxingNightUMGPanel)
	{
		BoxingNightUMGPanel = NewObject<UPG2BoxingNightMenu>(this);
		BoxingNightUMGPanel->GameInstance = GetGameInstance();
	}
	BoxingNightUMGPanel->MenuListShow();
}

void UPG2PanelBoxingNight::OnHide()
{
	if (!BoxingNightUMGPanel)
		return;
	BoxingNightUMGPanel->MenuListClose();
	BoxingNightUMGPanel->MenuOpponentClose();
}

void UPG2PanelBoxingNight::OnProfileReplaced()
{
	if (BoxingNightUMGPanel)
		BoxingNightUMGPanel->ShowAnew();
}

void UPG2PanelBoxingNight::HandleBack()
{
	if (BoxingNightUMGPanel)
		BoxingNightUMGPanel->GoBack();
}

static UPG2PanelBoxingNight* FindScreen(const APG2HUD* HUD)
{
	const UPG2HUDNavigation* Navigation = HUD ? HUD->GetNavigation() : nullptr;
	return Navigation ? Navigation->FindPanel<UPG2PanelBoxingNight>() : nullptr;
}

void UPG2PanelBoxingNight::ShowOffer(const APG2HUD* HUD, bool bAfterFight)
{
	const UPG2PanelBoxingNight* Panel = FindScreen(HUD);
	if (Panel && Panel->BoxingNightUMGPanel)
		Panel->BoxingNightUMGPanel->ShowBoxingNightOffer(bAfterFight);
}

bool UPG2PanelBoxingNight::ShowNight(const APG2HUD* HUD, int32 Night)
{
	UPG2PanelBoxingNight* Panel = FindScreen(HUD);
	if (!Panel)
		return false;
	Panel->GetNavigation()->ShowPanel(Panel);
	Panel->BoxingNightUMGPanel->ShowOpponents(Night);
	return true;
}
