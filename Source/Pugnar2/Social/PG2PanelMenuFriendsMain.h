#pragma once

#include "MenuHUD/PG2MenuPanel.h"
#include "PG2PanelMenuFriendsMain.generated.h"

class UPG2ControlButtonRhomboid;
class UPG2ControlNavigationBar;
class UPG2GameInstance;
class UPG2PanelMenuFriendsInvite;
class UPG2PanelMenuFriendsLastPlayed;
class UPG2PanelMenuFriendsList;

/** The screen of friends for games without the newer one: those who play, and those who could be invited. */
UCLASS()
class UPG2PanelMenuFriendsMain : public UPG2MenuPanel
{
	GENERATED_BODY()

public:
	/** The server's settings say whether friends at the social network can be invited. */
	static bool CanInvite(const UPG2GameInstance& Game);

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void OnProfileReplaced() override;

	void ShowFriendsTab() { ShowTab(false); }
	void ShowInviteTab() { ShowTab(true); }

private:
	// clang-format off
	UPROPERTY() UPG2ControlNavigationBar* TabBar;
	UPROPERTY() UPG2PanelMenuFriendsList* FriendsListPanel;
	UPROPERTY() UPG2PanelMenuFriendsInvite* InvitePanel;
	/** Beneath the same tab, while there is nobody else to invite. */
	UPROPERTY() UPG2PanelMenuFriendsLastPlayed* LastPlayedPanel;
	UPROPERTY() UPG2ControlButtonRhomboid* LoginButton;
	// clang-format on

	void ShowTab(bool bInvite);
	void RefreshLoginButton();
	void OnLoginClicked();
};
