#include "Social/PG2PanelFriends.h"

#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "Social/PG2ControllerFriends.h"
#include "Social/PG2ControllerFriendsWidgets.h"
#include "Social/PG2FriendsMainPanelWidget.h"

void UPG2PanelFriends::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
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

void UPG2PanelFriends::OnProfileReplaced()
{
	// Gifts may have been sent or taken there.
	GetGameInstance()->GetControllerFriendsWidgets()->CreateMainPanel();
}

void UPG2PanelFriends::OnProfileChanged()
{
	if (UPG2FriendsMainPanelWidget* Widget = GetGameInstance()->GetControllerFriendsWidgets()->GetMainPanel())
		Widget->RefreshStats();
}

void UPG2PanelFriends::CloseWidget() const
{
	if (UPG2ControllerFriendsWidgets* Widgets = GetGameInstance()->GetControllerFriendsWidgets())
		Widgets->CloseMainPanel();
}
