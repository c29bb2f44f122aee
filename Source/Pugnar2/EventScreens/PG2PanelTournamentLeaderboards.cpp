#include "EventScreens/PG2PanelTournamentLeaderboards.h"

#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Controls/TournamentGround.h"
#include "Events/PG2ControllerTournaments.h"
#include "EventScreens/PG2FrameTournamentLeaderboards.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2FrameLeaderboards.h"
#include "MenuHUD/PG2HUD.h"
#include "Shared/GameText.h"

UPG2ControllerTournaments* UPG2PanelTournamentLeaderboards::GetTournaments() const
{
	return GetGameInstance()->GetControllerTournaments();
}

void UPG2PanelTournamentLeaderboards::Build()
{
	GetAssets()->AppendLayoutPanelTournamentsStandings(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle* Frame =
		UPG2ControlRectangle::Create(this, TEXT("area_big_main_frame_standings"), PaletteBlack);
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	AddTournamentGround(*Frame);
	Logo = UPG2ControlImageContent::Create(this, TEXT("area_tournament_icon_standings"));
	Logo->Alpha = 0.25f;
	UTWHUDTextBox* Header =
		UTWHUDTextBox::Create(this, TEXT("area_header_standings"), GetText(TEXT("TOURNAMENTS"), TEXT("TOUR_STAND")),
			{.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});
	Header->ScaleWidthByHUDFactor();
	ListBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_scroll_list_standings"));
	ListBox->ScaleWidthByHUDFactor();
	Rows = UPG2FrameLeaderboards::Create(ListBox);
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this, NAME_None);
	LoadingIndicator->AlignTo(ListBox, {0.5f, 0.5f}, {0.5f, 0.5f});
	MakeBackButton(TEXT("area_btn_back"), GetText(TEXT("CUSTOMIZATION"), TEXT("BACK")));
}

void UPG2PanelTournamentLeaderboards::OnShow()
{
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	if (!Tournaments.IsPlayerInCurrentTournament())
		return HandleBack();
	Tournaments.OnLeaderboard.AddUObject(this, &UPG2PanelTournamentLeaderboards::OnAnswer);
	Tournaments.OnPlayerData.AddUObject(this, &UPG2PanelTournamentLeaderboards::OnPlayerData);
	Tournaments.OnTournamentList.AddUObject(this, &UPG2PanelTournamentLeaderboards::OnTournamentsChanged);
	Tournaments.OnPlayerTournaments.AddUObject(this, &UPG2PanelTournamentLeaderboards::OnTournamentsChanged);
	PlaceRequests = 0;
	Logo->ShowPicture(Tournaments.GetActiveTournament()->Logo);
	SetLoading(false);
	if (Tournaments.IsLeaderboardFresh())
		FillRows();
	else
		RequestRows();
}

void UPG2PanelTournamentLeaderboards::SetLoading(bool bLoading) const
{
	ListBox->SetActive(!bLoading);
	LoadingIndicator->SetActive(bLoading);
}

void UPG2PanelTournamentLeaderboards::RequestRows() const
{
	if (LoadingIndicator->bActive)
		return;
	SetLoading(true);
	GetTournaments()->GetTournamentEntry(ETournamentRequestStrategy::ETRS_RequestOnly);
}

void UPG2PanelTournamentLeaderboards::OnHide()
{
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	for (FPG2OnTournamentAnswer* Event : {&Tournaments.OnLeaderboard, &Tournaments.OnPlayerData,
			 &Tournaments.OnTournamentList, &Tournaments.OnPlayerTournaments})
		Event->RemoveAll(this);
}

void UPG2PanelTournamentLeaderboards::HandleBack()
{
	GetNavigation()->OpenPanel(TEXT("tournaments"));
}

void UPG2PanelTournamentLeaderboards::OnAnswer(bool bSuccess)
{
	SetLoading(false);
	if (!bSuccess)
		return;
	FillRows();
	AskForPlace();
}

void UPG2PanelTournamentLeaderboards::OnTournamentsChanged(bool bSuccess)
{
	if (!GetTournaments()->IsPlayerInCurrentTournament())
		return HandleBack();
	// Whoever comes back to the game sees how everybody has boxed since.
	if (bSuccess)
		RequestRows();
}

void UPG2PanelTournamentLeaderboards::OnPlayerData(bool bSuccess)
{
	// He may have another place now, among others.
	if (bSuccess && !GetTournaments()->IsLeaderboardFresh())
		RequestRows();
}

void UPG2PanelTournamentLeaderboards::AskForPlace()
{
	constexpr int32 MostRequests = 5;
	const FPG2Standing* Player = GetTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
	if ((!Player || Player->Position < 0) && PlaceRequests++ < MostRequests)
		GetTournaments()->GetTournaments(ETournamentRequestStrategy::ETRS_RequestOnly);
}

void UPG2PanelTournamentLeaderboards::FillRows()
{
	constexpr int32 RowsAbove = 3;
	const TArray<FPG2Standing>* Entries =
		GetTournaments()->GetTournamentEntry(ETournamentRequestStrategy::ETRS_GetOnly);
	const FPG2Standing* Player = GetTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
	const FTournamentSettings* Settings = GetTournaments()->GetActiveTournament();
	if (!Entries || Entries->IsEmpty() || !Settings)
		return;
	Rows->Fill<UPG2FrameTournamentLeaderboards>(*Entries,
		[Settings](UPG2FrameTournamentLeaderboards& Row, const FPG2Standing& Entry)
		{ Row.SetData(Entry, Settings->Reward1stRange); });
	const int32 First = Player ? Player->Position - (*Entries)[0].Position - RowsAbove : 0;
	ListBox->ScrollToDistance(Rows->GetRowHeight() * static_cast<float>(FMath::Clamp(First, 0, Entries->Num() - 1)));
}
