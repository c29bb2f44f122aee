#include "Social/PG2PanelFriends.h"

#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2PanelNewProfile.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"

void UPG2PanelFriends::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	// A friend's profile is only a visit.
	UTWHUDObject* Previous = GetNavigation()->GetPreviousPanel();
	if (!Cast<UPG2PanelNewProfile>(Previous))
		PreviousPanel = Previous;
	GetGameInstance()->GetControllerFriendsWidgets()->CreateMainPanel();
}

void UPG2PanelFriends::OnHide()
{
	CloseWidget();
	GetGameInstance()->GetFriendsController()->ClearProfileRequests();
	GetGameInstance()->GetControllerProfileInfo()->RestoreMenuBoxer();
}

void UPG2PanelFriends::Destroy()
{
	CloseWidget();
	Super::Destroy();
}

void UPG2PanelFriends::CloseWidget() const
{
	if (UPG2ControllerFriendsWidgets* Widgets = GetGameInstance()->GetControllerFriendsWidgets())
		Widgets->CloseMainPanel();
}

void UPG2PanelFriends::HandleBack()
{
	if (PreviousPanel)
		GetNavigation()->ShowPanel(PreviousPanel);
	else
		Super::HandleBack();
}
