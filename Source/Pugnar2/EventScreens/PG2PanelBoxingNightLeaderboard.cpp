#include "EventScreens/PG2PanelBoxingNightLeaderboard.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "EventScreens/PG2BoxingNightLeaderboardScore.h"
#include "EventScreens/PG2PanelBoxingNight.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2TournamentService.h"
#include "EventScreens/BoxingNightRegions.h"
#include "EventScreens/PG2BoxingNightTimer.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("LEADERBOARDS"), Key);
}
}

void UPG2PanelBoxingNightLeaderboard::Build()
{
	const UPG2HUDAssets& Assets = *GetAssets();
	Assets.FillLayoutPanelBoxingNightLeaderboard(LayoutsArray);
	Assets.FillLayoutTopBar(LayoutsArray);
	MostRows = GetGameInstance()->GetControllerOnlineSettings()->GetInt(
		TEXT("LeaderboardMaxScoreItems"), TEXT("BoxingNightConfig"), 50);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.55f))->SetSize(Size);

	Continent = UTWHUDImage::Create(this, TEXT("Boxing_night_glob_large"));
	Sign = UTWHUDImage::Create(this, TEXT("Boxing_night_interior_international_sign"));
	Title = UTWHUDTextBox::Create(this, TEXT("area_text_boxing_night"), ::GetText(TEXT("CAREER"), TEXT("BOXING NIGHT")),
		{.Font = Assets.FontHandle100, .Alignment = TBA_Centered, .Color = PaletteGold});
	UPG2ControlRectangle* Header = UPG2ControlRectangle::Create(this, TEXT("area_tabel_group"), PaletteBlack);
	Header->ScaleWidthByHUDFactor();
	MakeTileFace(Header);
	MakeHead(TEXT("area_tabel_position"), TEXT("POSITION"));
	MakeHead(TEXT("area_tabel_name_stats"), TEXT("NAME"));
	MakeHead(TEXT("area_tabel_level_sum"), TEXT("LBLEVEL"));
	MakeHead(TEXT("area_tabel_points"), TEXT("TIME"));

	ListBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_leaderboards_list_frame"));
	ListBox->ScaleWidthByHUDFactor();
	MessageText = UTWHUDTextBox::Create(this, TEXT("area_leaderboards_list_frame"),
		::GetText(TEXT("ERRORMESSAGES"), TEXT("FUNCTIONALITY_TEMPORARILY_UNAVAILABLE")),
		{.Font = Assets.FontHandle72, .bWraps = true, .Alignment = TBA_Centered});
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this, TEXT("area_touch_facebook_connect"));
	UPG2ControlButtonRhomboid* Top =
		UPG2ControlButtonRhomboid::Create(this, TEXT("area_btn_top"), GetText(TEXT("TOP")));
	Top->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			const UPG2ControllerBoxingNight* Nights = GetGameInstance()->GetControllerBoxingNight();
			Request(TEXT("BNGetTop"), FPG2StandingsQuery::Top(Nights->GetLeaderboardId(Night), MostRows));
		});
	TopButton = Top;
	MakeBackButton(TEXT("area_btn_back"));
	AskAgainWhenOpen(MessageText);
}

void UPG2PanelBoxingNightLeaderboard::MakeHead(const TCHAR* Area, const TCHAR* Key)
{
	UTWHUDTextBox* Head = UTWHUDTextBox::Create(this, Area, GetText(Key),
		{.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteGrey70});
	Head->ScaleWidthByHUDFactor();
}

void UPG2PanelBoxingNightLeaderboard::OnShow()
{
	const UPG2ControllerBoxingNight* Nights = GetGameInstance()->GetControllerBoxingNight();
	const FBoxingNightRegion& Region = FBoxingNightRegion::Get(*GetGameInstance(), Night);
	Continent->SetImageIndex(GetAssets()->GetImageId(Region.LargeImage), false, true);
	Sign->SetImageIndex(GetAssets()->GetImageId(Region.Sign), false, true);
	Sign->AlignToX(Title, 0.5f, 0.5f);
	const float TitleStart = Title->GetPosition().X + (Title->GetSize().X - Title->GetTextSize().X) / 2.0f;
	Continent->SetPositionX(TitleStart - 1.3f * Continent->GetSize().X);
	Request(TEXT("BNGetPS"), FPG2StandingsQuery::Around(Nights->GetLeaderboardId(Night), MostRows));
}

void UPG2PanelBoxingNightLeaderboard::HandleBack()
{
	UPG2PanelBoxingNight::ShowNight(GetHUD(), Night);
}

void UPG2PanelBoxingNightLeaderboard::Request(const TCHAR* Context, const FPG2StandingsQuery& Query)
{
	IPG2TournamentService* Server = IPG2TournamentService::Get();
	ListBox->SetActive(false);
	MessageText->SetActive(false);
	TopButton->SetActive(Server != nullptr);
	LoadingIndicator->SetActive(Server != nullptr);
	if (!Server)
		return MessageText->SetActive(true);
	Server->RequestStandings(Context, Query,
		[Panel = TWeakObjectPtr<UPG2PanelBoxingNightLeaderboard>(this), Number = ++RequestNumber,
			bFromTop = Query.Kind == FPG2StandingsQuery::EKind::Range](
			bool bSuccess, const TArray<FPG2Standing>& Standings)
		{
			if (!Panel.IsValid() || Panel->RequestNumber != Number)
				return;
			Panel->LoadingIndicator->SetActive(false);
			Panel->MessageText->SetActive(!bSuccess);
			if (!Standings.IsEmpty())
				Panel->ShowStandings(Standings, bFromTop);
		});
}

void UPG2PanelBoxingNightLeaderboard::ShowStandings(const TArray<FPG2Standing>& Standings, bool bFromTop)
{
	constexpr int32 RowsAbove = 2;
	const int32 Count = FMath::Min(Standings.Num(), MostRows);
	const int32 Player = GetPlayerProfile()->GetAccountId();
	int32 Own = 0;
	ListBox->SetActive(true);
	while (Rows.Num() < Count)
		Rows.Add(UPG2BoxingNightLeaderboardScore::Create(ListBox->ScrollArea));
	const float Height = Rows[0]->GetSize().Y;
	for (int32 Index = 0; Index < Rows.Num(); ++Index)
	{
		Rows[Index]->SetActive(Index < Count);
		if (Index >= Count)
			continue;
		Rows[Index]->SetPosition({0.0f, Height * static_cast<float>(Index)});
		Rows[Index]->SetEntry(Standings[Index]);
		if (Standings[Index].AccountId == Player && !bFromTop)
			Own = Index;
	}
	ListBox->ScrollArea->SetSize({ListBox->GetSize().X, Height * static_cast<float>(Count)});
	ListBox->ScrollToDistance(Height * static_cast<float>(FMath::Max(Own - RowsAbove, 0)));
}
