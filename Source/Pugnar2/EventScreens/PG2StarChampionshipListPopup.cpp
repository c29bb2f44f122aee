#include "EventScreens/PG2StarChampionshipListPopup.h"

#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "ProfilePages/PG2PanelNewProfile.h"

UPG2ControllerStarChampionship& UPG2StarChampionshipListPopup::GetChampionship() const
{
	return *GetPG2GameInstance()->GetControllerStarChampionshipOpenClass();
}

void UPG2StarChampionshipListPopup::NativeConstruct()
{
	Super::NativeConstruct();
	UPG2ControllerStarChampionshipMaster* Master = GetPG2GameInstance()->GetControllerStarChampionshipMaster();
	const auto Refresh = [this](EStarChampionshipClass Class, bool bRefreshes)
	{
		if (bRefreshes && Class == GetChampionship().GetChampionshipClass())
			FillEntries();
	};
	Master->OnScoresRequestFinished.AddWeakLambda(this, Refresh);
	// The player's own fights take place after the others' scores have come.
	Master->RoundProcessedEvent.AddWeakLambda(
		this, [Refresh](EStarChampionshipClass Class, bool bProcessing) { Refresh(Class, !bProcessing); });
	FillEntries();
	GetChampionship().RefreshLeaderboard();
}

void UPG2StarChampionshipListPopup::Report(APG2HUD& HUD, const TCHAR* Event, const TCHAR* Decision)
{
	HUD.GetGameInstance<UPG2GameInstance>()->GetControllerStarChampionshipMaster()->OnReport.Broadcast(
		Event, {.Texts = {{TEXT("source"), TEXT("StarChampionshipMainScreen")}, {TEXT("decision"), Decision}}});
}

void UPG2StarChampionshipListPopup::OnCloseRequested()
{
	Report(*GetHUD(), GetReportName(), TEXT("Exit"));
	Super::OnCloseRequested();
}

void UPG2StarChampionshipListPopup::NativeDestruct()
{
	if (UPG2ControllerStarChampionshipMaster* Master = GetPG2GameInstance()->GetControllerStarChampionshipMaster())
	{
		Master->OnScoresRequestFinished.RemoveAll(this);
		Master->RoundProcessedEvent.RemoveAll(this);
	}
	Super::NativeDestruct();
}

void UPG2StarChampionshipListPopup::RemoveEntriesFrom(int32 Index)
{
	while (EntriesScrollBox->GetChildrenCount() > Index)
		EntriesScrollBox->RemoveChildAt(EntriesScrollBox->GetChildrenCount() - 1);
}

FLinearColor UPG2StarChampionshipListPopup::GetLineColor(int32 Index)
{
	return Index % 2 == 0 ? FLinearColor(0.01f, 0.015f, 0.035f, 0.9f) : FLinearColor(0.035f, 0.05f, 0.1f, 0.9f);
}

void UPG2StarChampionshipListPopup::OpenProfile(APG2HUD& HUD, int32 AccountId, const TCHAR* From, const TCHAR* Event)
{
	if (AccountId < 1 || !HUD.GetGameInstance<UPG2GameInstance>()->GetControllerProfileInfo()->IsNewProfileEnabled())
		return;
	Report(HUD, Event, TEXT("GoToPlayer"));
	HUD.GetPopupController()->ClosePopup(HUD.GetPopupController()->GetTopPopup());
	UPG2PanelNewProfile::Open(HUD, AccountId, From);
}
