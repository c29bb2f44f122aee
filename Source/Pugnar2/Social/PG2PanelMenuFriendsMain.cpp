#include "Social/PG2PanelMenuFriendsMain.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlNavigationBar.h"
#include "Core/Config/ConfigCache.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Social/FriendsUI.h"
#include "Social/PG2PanelMenuFriendsLastPlayed.h"
#include "Social/PG2PanelMenuFriendsList.h"

static constexpr uint8 Facebook = static_cast<uint8>(ESocialServiceType::SST_Facebook);

bool UPG2PanelMenuFriendsMain::CanInvite(const UPG2GameInstance& Game)
{
	const TCHAR* const Key = TEXT("FacebookFriendsInvitationsEnabled");
	bool bEnabled = true;
	GConfig->GetBool(TEXT("ControllerServer.Friends"), Key, bEnabled, GGameIni);
	return Game.GetControllerOnlineSettings()->GetBool(Key, TEXT("KELP.Configurations"), bEnabled);
}

void UPG2PanelMenuFriendsMain::Build()
{
	GetAssets()->FillLayoutPanelMenuFriendsMain(LayoutsArray);
	GetAssets()->FillLayoutControlNavigationBar(LayoutsArray);
	GetAssets()->AppendLayoutPanelCreditsOptions(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
	KeepTogether();
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	const FString FriendsTab = FriendsUI::GetText(TEXT("FRFRIENDS"));
	const FString InviteTab = CanInvite(*GetGameInstance()) ? FriendsUI::GetText(TEXT("FRINV")) : FString();
	TabBar = UPG2ControlNavigationBar::Create(this, FriendsTab, InviteTab);
	TabBar->OnTabChanged.AddWeakLambda(this, [this, InviteTab](FName Tab) { ShowTab(Tab.ToString() == InviteTab); });
	FriendsListPanel = UPG2PanelMenuFriendsList::Create(this);
	InvitePanel = UPG2PanelMenuFriendsInvite::Create(this);
	LastPlayedPanel = UPG2PanelMenuFriendsLastPlayed::Create(this);
	const UTWHUDButton* Back = MakeBackButton(TEXT("area_btn_back"));
	LoginButton = UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_google_play_loguot_login"), FString());
	LoginButton->SetColor(PaletteDarkGrey);
	// Both lists have something where the area is.
	LoginButton->SetPositionX(Back->GetPosition().X + 1.1f * Back->GetSize().X);
	LoginButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnLoginClicked(); });
	if (UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer())
		Server->OnSocialServiceStateChanged.AddWeakLambda(this, [this](const auto&...) { RefreshLoginButton(); });
}

void UPG2PanelMenuFriendsMain::ShowTab(bool bInvite)
{
	TabBar->Select(*FriendsUI::GetText(bInvite ? TEXT("FRINV") : TEXT("FRFRIENDS")));
	const bool bInviteOthers = bInvite && InvitePanel->ListPeople();
	FriendsListPanel->SetActive(!bInvite);
	InvitePanel->SetActive(bInviteOthers);
	LastPlayedPanel->SetActive(bInvite && !bInviteOthers);
	FriendsUI::TellDevelopers(!bInvite ? TEXT("Friends") : bInviteOthers ? TEXT("Invite") : TEXT("LastPlayed"));
	if (!bInvite)
		FriendsListPanel->OnShow();
	else if (!bInviteOthers)
		LastPlayedPanel->ListPeople();
}

/** The list needs the whole screen. */
static void ShowBoxer(bool bVisible)
{
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->SetBoxerVisible(bVisible);
}

void UPG2PanelMenuFriendsMain::OnShow()
{
	ShowBoxer(false);
	GetHUD()->ChangeTopBarState(true);
	RefreshLoginButton();
	ShowFriendsTab();
}

void UPG2PanelMenuFriendsMain::OnHide()
{
	ShowBoxer(true);
	FriendsListPanel->OnHide();
	InvitePanel->OnHide();
	LastPlayedPanel->OnHide();
}

void UPG2PanelMenuFriendsMain::OnProfileReplaced()
{
	// Gifts may have been sent or taken there.
	if (FriendsListPanel->bActive)
		FriendsListPanel->OnShow();
}

void UPG2PanelMenuFriendsMain::RefreshLoginButton()
{
	const UPG2ControllerServer& Server = *GetGameInstance()->GetControllerServer();
	const ESocialServiceState State = Server.GetSocialServiceState(Facebook);
	const TCHAR* const Key =
		State == ESocialServiceState::ESSS_LoggedIn ? TEXT("LOG_OUT_FB_FRIENDS") : TEXT("LOG_IN_FB_FRIENDS");
	LoginButton->SetActive(State != ESocialServiceState::ESSS_NotAvailable);
	LoginButton->SetCaption(GetText(TEXT("CAREER"), Key) + TEXT(" <icon_social_facebook>"));
}

void UPG2PanelMenuFriendsMain::OnLoginClicked()
{
	UPG2ControllerServer& Server = *GetGameInstance()->GetControllerServer();
	if (!Server.IsCheckedIn())
		return;
	if (Server.IsLoggedIn(Facebook))
		Server.LogOut(Facebook);
	else
		Server.LogIn(Facebook);
}
