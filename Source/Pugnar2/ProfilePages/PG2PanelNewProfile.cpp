#include "ProfilePages/PG2PanelNewProfile.h"

#include "ProfilePages/PG2ControllerNewProfileWidgets.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2NewProfileBaseWidget.h"
#include "Profile/PG2PlayerProfile.h"

bool UPG2PanelNewProfile::Open(const APG2HUD& HUD, int32 AccountId, const FString& From)
{
	const UPG2ControllerProfileInfo* Pages = HUD.GetGameInstance<UPG2GameInstance>()->GetControllerProfileInfo();
	UPG2HUDNavigation* Navigation = HUD.GetNavigation();
	UPG2PanelNewProfile* Panel = Navigation ? Navigation->FindPanel<UPG2PanelNewProfile>() : nullptr;
	if (AccountId < 1 || !Panel || !Pages || !Pages->IsNewProfileEnabled())
		return false;
	Panel->SetProfile(AccountId, From);
	Navigation->ShowPanel(Panel);
	return true;
}

void UPG2PanelNewProfile::Build()
{
	Super::Build();
	// Whoever looks for something in the shop comes back to the same profile.
	const auto OnPanelChanged = [this](UTWHUDObject* Shown, UTWHUDObject*)
	{
		if (Shown != GetNavigation()->GetReturnPanel())
			return;
		RequestedAccountId = INDEX_NONE;
		OpenedFrom.Empty();
	};
	GetNavigation()->OnPanelChanged.AddWeakLambda(this, OnPanelChanged);
}

void UPG2PanelNewProfile::SetProfile(int32 AccountId, const FString& From)
{
	const int32 Before = GetAccountId();
	RequestedAccountId = AccountId;
	OpenedFrom = From;
	if (NewProfileBaseWidget && AccountId != Before)
		NewProfileBaseWidget->Open(AccountId, From);
}

int32 UPG2PanelNewProfile::GetAccountId() const
{
	return RequestedAccountId == INDEX_NONE ? GetPlayerProfile()->GetAccountId() : RequestedAccountId;
}

void UPG2PanelNewProfile::OnShow()
{
	// The profile seen: the top bar needn't point at it any longer.
	UPG2GameInstance& Game = *GetGameInstance();
	GetHUD()->ChangeTopBarState(true);
	GetPlayerProfile()->SetServerValue(EPlayerStep::ProfileSeen, 1);

	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetInteractionEnabled(false, true);
		Scene->ChangeCamera(ECameraTarget::ECT_NewPlayerProfile, false);
		Scene->PlaceBoxerForNewProfile();
	}
	RemoveWidget();
	NewProfileBaseWidget = Game.GetControllerWidgets()->CreateWidget<UPG2NewProfileBaseWidget>(
		Game.GetControllerNewProfileWidgets()->NewProfileBaseWidgetClass, EWA_MainMenu);
	if (NewProfileBaseWidget)
		NewProfileBaseWidget->Open(GetAccountId(), OpenedFrom);
}

void UPG2PanelNewProfile::OnHide()
{
	RemoveWidget();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
	{
		Scene->SetInteractionEnabled(true, true);
		Scene->ChangeCamera(ECameraTarget::ECT_Body, false);
		Scene->RestoreBoxerPlacement();
	}
	GetGameInstance()->GetControllerProfileInfo()->CancelRequest();
	GetGameInstance()->GetControllerProfileInfo()->RestoreMenuBoxer();
}

void UPG2PanelNewProfile::OnProfileChanged()
{
	UPG2ControllerProfileInfo& Pages = *GetGameInstance()->GetControllerProfileInfo();
	if (!NewProfileBaseWidget || !Pages.IsOwnProfile())
		return;
	Pages.BuildBoxers();
	NewProfileBaseWidget->RefreshContent();
}

void UPG2PanelNewProfile::RemoveWidget()
{
	if (NewProfileBaseWidget)
		GetGameInstance()->GetControllerWidgets()->ReleaseWidget(NewProfileBaseWidget);
	NewProfileBaseWidget = nullptr;
}
