#include "EventScreens/PG2PanelTournaments.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Controls/ButtonShine.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTimer.h"
#include "Controls/TournamentGround.h"
#include "EventScreens/PG2ControlTournamentProgressBar.h"
#include "EventScreens/PG2ControlTournamentRewards.h"
#include "Events/PG2ControllerTournaments.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"

namespace
{
constexpr int32 TierCount = 4;
constexpr int32 PlaceCount = 100;

FString GetText(const FString& Key)
{
	return ::GetText(TEXT("TOURNAMENTS"), Key);
}
}

UPG2ControllerTournaments* UPG2PanelTournaments::GetTournaments() const
{
	return GetGameInstance()->GetControllerTournaments();
}

void UPG2PanelTournaments::Build()
{
	GetAssets()->AppendLayoutPanelTournamentsStandings(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle* Frame = UPG2ControlRectangle::Create(this, TEXT("area_big_main_frame"), PaletteBlack);
	Frame->ScaleWidthByHUDFactor();
	MakeTileFace(Frame);
	AddTournamentGround(*Frame);
	constexpr FLinearColor Shade(0.0f, 0.0f, 0.0f, 0.4f);
	UPG2ControlRectangle* Header = UPG2ControlRectangle::Create(this, TEXT("area_header_gradient"), Shade);
	Header->SetVerticalGradient(Shade.CopyWithNewOpacity(0.0f), Shade);
	Header->ScaleWidthByHUDFactor();
	UPG2ControlRectangle::Create(this, TEXT("area_des_shadow"), Shade)->ScaleWidthByHUDFactor();
	// However wide the screen is, the picture stays at the left edge of the frame, and the texts at its right one.
	UTWHUDObject* Edges = UTWHUDObject::Create(this, TEXT("area_big_main_frame"));
	Edges->ScaleWidthByHUDFactor();
	MakeTexts(Edges);
	MakeSpecialReward(Edges);
	ProgressBar = UPG2ControlTournamentProgressBar::Create(this);
	for (int32 Tier = 0; Tier < TierCount; ++Tier)
		Rewards.Add(UPG2ControlTournamentRewards::Create(this, Tier));
	MakeButtons(Frame);
}

void UPG2PanelTournaments::MakeTexts(UTWHUDObject* Edges)
{
	const UPG2HUDAssets& Assets = *GetAssets();
	const auto MakeText = [Edges](const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color)
	{
		return UTWHUDTextBox::Create(Edges, Area, Text,
			{.Font = Font, .Alignment = TBA_Centered, .Color = Color, .AdjustPosition = EHOAP_RIGHT});
	};
	Icon = UPG2ControlImageContent::Create(Edges, TEXT("area_tournament_icon"));
	Icon->AnchorLeftToParentLayout();
	// The place box needs the room below.
	const FVector2D IconSize = Icon->GetSize();
	Icon->SetSize(IconSize * 0.75f);
	Icon->SetPositionX(Icon->GetPosition().X + IconSize.X * 0.125f);
	HeaderText = MakeText(TEXT("area_text_header"), FString(), Assets.FontHandle100, PaletteGold);
	OverText = MakeText(TEXT("area_text_header_timer"), GetText(TEXT("TOUR_CPTS")), Assets.FontHandle52, PaletteGrey70);
	MakeText(TEXT("area_text_des1"), GetText(TEXT("POP_JOIN_2")), Assets.FontHandle52, PaletteWhite);
	MakeText(TEXT("area_text_des2"), GetText(TEXT("POP_JOIN_3")), Assets.FontHandle52, PaletteGrey70);
	JoinTimer =
		UPG2ControlTimer::Create(Edges, TEXT("area_text_header_timer"), PaletteWhite, false, TBA_Centered, 0.0f);
	JoinTimer->AnchorRightToParentLayout();
	JoinTimer->SetSeparator(TEXT(":"));
	JoinTimer->SetPrefix(GetText(TEXT("TOUR_TIMER")) + TEXT(" "));
	JoinTimer->OnTimerFinished.AddWeakLambda(this, [this](UPG2ControlTimer*) { CloseFights(true); });
}

void UPG2PanelTournaments::MakeSpecialReward(UTWHUDObject* Edges)
{
	const UPG2HUDAssets& Assets = *GetAssets();
	BoxerImage = UPG2ControlImageContent::Create(Edges, TEXT("area_irish_boxer"));
	BoxerImage->AnchorLeftToParentLayout();
	SpecialRewardGroup = UTWHUDObject::Create(this, TEXT("area_splendor"));
	UTWHUDImage::Create(SpecialRewardGroup, TEXT("area_splendor"), Assets.GetImageId(TEXT("IT_background_splendor")))
		->Alpha = 0.5f;
	const int32 Leaves = Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold"));
	UTWHUDImage::Create(SpecialRewardGroup, TEXT("area_laur_icon4_l"), Leaves)->bFlipX = true;
	UTWHUDImage::Create(SpecialRewardGroup, TEXT("area_laur_icon4_r"), Leaves);
	UTWHUDTextBox::Create(SpecialRewardGroup, TEXT("area_text_special_reward_desc"), GetText(TEXT("TOUR_FIRST_PRIZE")),
		{.Font = Assets.FontHandle40, .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteWhite});
	SpecialRewardText = UTWHUDTextBox::Create(SpecialRewardGroup, TEXT("area_text_special_reward"), FString(),
		{.Font = Assets.FontHandle32, .bWraps = true, .Alignment = TBA_Centered, .Color = PaletteGold});
}

void UPG2PanelTournaments::MakeButtons(const UTWHUDObject* Frame)
{
	MakeBackButton(TEXT("area_btn_back"), GetText(TEXT("CUSTOMIZATION"), TEXT("BACK")))->AlignToX(Frame, 0.0f, 0.0f);
	MakeFightButton();
	FightButton->AlignToX(Frame, 1.0f, 1.0f);
	LeaderboardsButton = UPG2ControlButtonRhomboid::Create(
		this, TEXT("area_btn_leaderboards"), GetText(TEXT("TRAINING"), TEXT("LEADERBOARDS")));
	LeaderboardsButton->AlignToX(FightButton, 0.0f, 1.1f);
	LeaderboardsButton->OnReleased.AddWeakLambda(this,
		[this](UTWHUDButton*)
		{
			GetTournaments()->Count(EGameEvent::TournamentStandings);
			GetNavigation()->OpenPanel(TEXT("tournamentLeaderboards"));
		});
}

void UPG2PanelTournaments::MakeFightButton()
{
	FightButton = UTWHUDButton::Create(this, TEXT("area_btn_fight_icon"));
	FightButton->ReleaseSoundIndex = GetAssets()->FindSound(TEXT("CUE_GUI_FIGHT"));
	UTWHUDImage* Face = UTWHUDImage::Create(FightButton, NAME_None);
	Face->SetSize(FightButton->GetSize());
	Face->SetImageIndex(GetAssets()->GetImageId(TEXT("IT_fight_button")));
	AddShine(*FightButton);
	UTWHUDTextBox* Caption = UTWHUDTextBox::Create(FightButton, NAME_None, GetText(TEXT("MAIN_MENU"), TEXT("MM FIGHT")),
		{.Font = GetAssets()->FontHandle72, .Alignment = TBA_Centered});
	Caption->SetSize(FightButton->GetSize());
	FightButton->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { StartFight(); });
}

void UPG2PanelTournaments::PressFightButton()
{
	if (FightButton->IsEnabled())
		FightButton->OnReleased.Broadcast(FightButton);
}

void UPG2PanelTournaments::StartFight()
{
	bFightWanted = !GetTournaments()->StartFight();
	if (bFightWanted)
		GetTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_RequestOnly);
}

void UPG2PanelTournaments::OnShow()
{
	GetHUD()->ChangeTopBarState(true);
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	const FTournamentSettings* Settings = Tournaments.GetActiveTournament();
	if (!Settings || !Tournaments.IsPlayerInCurrentTournament())
		return HandleBack();
	Tournaments.OnLeaderboard.AddUObject(this, &UPG2PanelTournaments::OnAnswer);
	Tournaments.OnPlayerData.AddUObject(this, &UPG2PanelTournaments::OnAnswer);
	Tournaments.OnTournamentList.AddUObject(this, &UPG2PanelTournaments::OnAnswer);
	Tournaments.OnPlayerTournaments.AddUObject(this, &UPG2PanelTournaments::OnAnswer);
	bFightWanted = false;
	ShowFace();
	HeaderText->SetText(Tournaments.GetNamedText(Settings->TextName));
	ShowRewards();
	Tournaments.Count(EGameEvent::TournamentEntered);

	const float Seconds = static_cast<float>(Tournaments.GetJoinSecondsLeft());
	CloseFights(Seconds <= 0.0f);
	JoinTimer->SetTime(Seconds);
	JoinTimer->Resume();
	LeaderboardsButton->Enable();
	GetGameInstance()->GetTimerManager().SetTimer(EndTimer,
		FTimerDelegate::CreateWeakLambda(this, [this] { LeaderboardsButton->Disable(); }),
		static_cast<float>(Tournaments.GetTournamentSecondsLeft()));
	ShowPlace();
	Tournaments.GetTournamentData(ETournamentRequestStrategy::ETRS_RequestOnly);
}

void UPG2PanelTournaments::OnHide()
{
	JoinTimer->Pause();
	GetGameInstance()->GetTimerManager().ClearTimer(EndTimer);
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	for (FPG2OnTournamentAnswer* Event : {&Tournaments.OnLeaderboard, &Tournaments.OnPlayerData,
			 &Tournaments.OnTournamentList, &Tournaments.OnPlayerTournaments})
		Event->RemoveAll(this);
}

void UPG2PanelTournaments::HandleBack()
{
	// The map knows whether its modes were open. After a fight it hasn't been there yet.
	if (GetNavigation()->GetReturnPanel() == GetNavigation()->FindPanelByMenuName(TEXT("careerMap")))
		return Super::HandleBack();
	GetGameInstance()->GetControllerCareer()->GetNewCareerManager()->NavigateTo(
		ENewCareerNavigationTarget::NavigationTarget_NewCareerMenu);
}

void UPG2PanelTournaments::ShowFace()
{
	const FTournamentSettings& Settings = *GetTournaments()->GetActiveTournament();
	const bool bBoxer = Settings.IsNewTournamentType != 0;
	Icon->SetActive(!bBoxer);
	BoxerImage->SetActive(bBoxer);
	SpecialRewardGroup->SetActive(bBoxer && !Settings.SpecialReward.IsEmpty());
	if (bBoxer)
		BoxerImage->ShowPicture(Settings.PromotionalBackground);
	else
		Icon->ShowPicture(Settings.Logo);
	SpecialRewardText->SetText(GetTournaments()->GetNamedText(Settings.TextSpecialReward));
}

void UPG2PanelTournaments::ShowRewards()
{
	const FTournamentSettings& Settings = *GetTournaments()->GetActiveTournament();
	const int32 LastPlaces[] = {
		PlaceCount, Settings.Reward3rdRange, Settings.Reward2ndRange, Settings.Reward1stRange, 0};
	ProgressBar->SetPlaceThresholds(LastPlaces[0], LastPlaces[1], LastPlaces[2], LastPlaces[3]);
	for (int32 Tier = 0; Tier < TierCount; ++Tier)
	{
		Rewards[Tier]->SetPlaceRange(LastPlaces[Tier], LastPlaces[Tier + 1] + 1);
		Rewards[Tier]->SetRewards(Settings.GetReward(TierCount - Tier));
	}
}

void UPG2PanelTournaments::ShowPlace()
{
	constexpr float Duration = 0.5f;
	const FPG2Standing* Player = GetTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
	const bool bPlace = Player && Player->Position >= 0;
	ProgressBar->SetAvatar(GetPlayerProfile());
	if (bPlace)
		ProgressBar->SetProgress(Player->Position + 1, Player->Score, Duration);
	else
		ProgressBar->Reset();
	for (int32 Tier = 0; Tier < TierCount; ++Tier)
		Rewards[Tier]->SetHighlighted(bPlace && Tier == ProgressBar->GetSegment());
}

void UPG2PanelTournaments::OnAnswer(bool bSuccess)
{
	if (!GetTournaments()->IsPlayerInCurrentTournament())
		return HandleBack();
	if (!bSuccess)
		return;
	ShowPlace();
	if (bFightWanted && GetTournaments()->StartFight())
		bFightWanted = false;
}

void UPG2PanelTournaments::CloseFights(bool bClosed)
{
	JoinTimer->SetActive(!bClosed);
	OverText->SetActive(bClosed);
	FightButton->Alpha = bClosed ? 0.5f : 1.0f;
	if (bClosed)
		FightButton->Disable();
	else
		FightButton->Enable();
}
