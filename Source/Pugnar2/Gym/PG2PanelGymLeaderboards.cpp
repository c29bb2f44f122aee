#include "Gym/PG2PanelGymLeaderboards.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlNavigationBar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2FrameGymLeaderboards.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2FrameLeaderboards.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2LeaderboardMiniGame.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("LEADERBOARDS"), Key);
}

void UPG2PanelGymLeaderboards::Build()
{
	GetAssets()->FillLayoutControlNavigationBar(LayoutsArray);
	GetAssets()->FillLayoutPanelGymLeaderboards(LayoutsArray);
	for (const TCHAR* Key : {TEXT("TOTAL"), TEXT("HEAVY_BAG"), TEXT("JUMPING_ROPE"), TEXT("SPEED_BAG")})
		Captions.Add(GetText(Key));
	BoardBar = UPG2ControlNavigationBar::Create(this, Captions[0], Captions[1], Captions[2], Captions[3]);
	BoardBar->Select(*Captions[0]);
	BoardBar->OnTabChanged.AddWeakLambda(this,
		[this](FName Tab)
		{
			BoardBar->Select(Tab);
			Choose(Captions.IndexOfByKey(Tab.ToString()), Part);
		});
	MakeHeads();
	ListBox = UPG2ControlStandardScrollbox::Create(this, TEXT("area_leaderboards_list_frame"));
	ListBox->ScaleWidthByHUDFactor();
	Rows = UPG2FrameLeaderboards::Create(ListBox);
	MessageText = UTWHUDTextBox::Create(this, TEXT("area_leaderboards_list_frame"), FString(),
		{.Font = GetAssets()->FontHandle72, .bWraps = true, .Alignment = TBA_Centered});
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this, TEXT("area_touch_facebook_connect"));
	LoadingIndicator->ShowLoadingCircle();
	MakePartButtons();
	AskAgainWhenOpen(MessageText);
	bWantsTick = true;
}

void UPG2PanelGymLeaderboards::MakeHeads()
{
	constexpr const TCHAR* Heads[][2] = {{TEXT("area_tabel_position"), TEXT("POSITION")},
		{TEXT("area_tabel_name"), TEXT("NAME")}, {TEXT("area_tabel_level_sum"), TEXT("LBLEVEL")},
		{TEXT("area_tabel_points"), TEXT("POINTS")}};
	UPG2ControlRectangle* Header = UPG2ControlRectangle::Create(this, TEXT("area_header"), PaletteBlack);
	Header->ScaleWidthByHUDFactor();
	MakeTileFace(Header);
	for (const auto& [Area, Key] : Heads)
		UTWHUDTextBox::Create(this, Area, GetText(Key),
			{.Font = GetAssets()->FontHandle40, .Alignment = TBA_Centered, .Color = PaletteGrey70});
}

void UPG2PanelGymLeaderboards::MakePartButtons()
{
	constexpr const TCHAR* Buttons[PartCount][2] = {{TEXT("area_btn_top"), TEXT("TOP")},
		{TEXT("area_btn_leaderboards"), TEXT("ALL")}, {TEXT("area_btn_friends"), TEXT("FRIENDS")}};
	for (int32 Index = 0; Index < PartCount; ++Index)
	{
		PartButtons.Add(UPG2ControlButtonRhomboid::Create(this, Buttons[Index][0], GetText(Buttons[Index][1])));
		PartButtons.Last()->OnReleased.AddWeakLambda(this,
			[this, Index](UTWHUDButton*)
			{
				constexpr const TCHAR* Names[PartCount] = {TEXT("Top"), TEXT("All"), TEXT("Friends")};
				GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(
					FString::Printf(TEXT("[MENU] Click on %s in minigame Leaderboards"), Names[Index]));
				Choose(Board, Index);
			});
	}
}

void UPG2PanelGymLeaderboards::OnShow()
{
	Request();
}

UPG2LeaderboardMiniGame* UPG2PanelGymLeaderboards::GetBoard() const
{
	const UPG2LeaderboardsManager* Boards = GetGameInstance()->GetControllerServer()->GetLeaderboardsManager();
	UPG2LeaderboardMiniGame* const InOrder[] = {Boards->GetTotalLeaderboard(), Boards->GetHeavyBagLeaderboard(),
		Boards->GetJumpingRopeLeaderboard(), Boards->GetSpeedBagLeaderboard()};
	return InOrder[Board];
}

void UPG2PanelGymLeaderboards::Choose(int32 NewBoard, int32 NewPart)
{
	Board = NewBoard;
	Part = NewPart;
	ListBox->ScrollToDistance(0.0f);
	Request();
}

void UPG2PanelGymLeaderboards::Request()
{
	for (int32 Index = 0; Index < PartCount; ++Index)
		PartButtons[Index]->SetColor(Index == Part ? PaletteRed : PaletteGrey24);
	ListBox->SetActive(false);
	MessageText->SetActive(false);
	LoadingIndicator->SetActive(true);
	++RequestNumber;
	bWaitsForBoard = true;
}

void UPG2PanelGymLeaderboards::Tick(float DeltaSeconds)
{
	// Who comes from his training may find that it still takes his score.
	if (!bWaitsForBoard || GetBoard()->IsBusy())
		return;
	bWaitsForBoard = false;
	Ask();
}

void UPG2PanelGymLeaderboards::Ask()
{
	constexpr int32 MostRows = 50;
	const TCHAR* const Context = TEXT("GymLeaderboards");
	const FOnLeaderboardLoaded OnLoaded = FOnLeaderboardLoaded::CreateWeakLambda(this,
		[this, Number = RequestNumber](const FString&, const FLeaderboardEntries& Entries, bool bSuccess)
		{
			if (Number == RequestNumber)
				Show(Entries, bSuccess);
		});
	if (Part == Top)
		GetBoard()->RequestTop(Context, MostRows, OnLoaded);
	else if (Part == All)
		GetBoard()->RequestAroundPlayer(Context, MostRows, true, OnLoaded);
	else
		GetBoard()->RequestFriends(Context, OnLoaded);
}

void UPG2PanelGymLeaderboards::ScrollToPlayer(const FLeaderboardEntries& Entries)
{
	constexpr int32 RowsAbove = 3;
	const int32 PlayerId = GetGameInstance()->GetPlayerProfile()->GetAccountId();
	const int32 Own = Entries.IndexOfByPredicate(
		[PlayerId](const TSharedPtr<FLeaderboardEntry>& Entry) { return Entry->AccountId == PlayerId; });
	ListBox->ScrollToDistance(Rows->GetRowHeight() * static_cast<float>(FMath::Max(Own - RowsAbove, 0)));
}

void UPG2PanelGymLeaderboards::Show(const FLeaderboardEntries& Entries, bool bSuccess)
{
	LoadingIndicator->SetActive(false);
	Rows->Fill<UPG2FrameGymLeaderboards>(Entries,
		[this](UPG2FrameGymLeaderboards& Row, const TSharedPtr<FLeaderboardEntry>& Entry)
		{ Row.SetData(Entry, *Rows->ServerController->GetCustomDataManager()); });
	ListBox->SetActive(Rows->bFilled);
	if (Part != Top)
		ScrollToPlayer(Entries);
	MessageText->SetActive(!Rows->bFilled);
	MessageText->SetText(bSuccess ? GetText(TEXT("NOBODY_TRAINED"))
								  : ::GetText(TEXT("ERRORMESSAGES"), TEXT("FUNCTIONALITY_TEMPORARILY_UNAVAILABLE")));
}
