#include "EventScreens/PG2StarChampionshipMainWidget.h"

#include "Events/EventRewards.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"
#include "EventScreens/PG2PanelStarChampionship.h"
#include "EventScreens/PG2PopupStarChampionshipQualifiedWidget.h"
#include "EventScreens/PG2StarChampionshipBoxerListWidget.h"
#include "EventScreens/PG2StarChampionshipBoxerScreenWidget.h"
#include "EventScreens/PG2StarChampionshipEnterScreen.h"
#include "EventScreens/PG2StarChampionshipInfoTile.h"
#include "EventScreens/PG2StarChampionshipLastFightTile.h"
#include "EventScreens/PG2StarChampionshipRulesPopup.h"
#include "EventScreens/PG2StarChampionshipStatsGrouped.h"
#include "EventScreens/PG2StarChampionshipStatsUpgradeWidget.h"
#include "EventScreens/PG2StarChampionshipUpcomingFightTile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "Shared/ServerTime.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/PG2NavBarWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

static const TCHAR* const Texts = TEXT("STAR_CHAMPIONSHIP");

UPG2ControllerStarChampionshipMaster& UPG2StarChampionshipMainWidget::GetMaster() const
{
	return *GetPG2GameInstance()->GetControllerStarChampionshipMaster();
}

UPG2ControllerStarChampionship& UPG2StarChampionshipMainWidget::GetOpenClass() const
{
	return *GetPG2GameInstance()->GetControllerStarChampionshipOpenClass();
}

void UPG2StarChampionshipMainWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	GetMaster().RoundProcessedEvent.AddWeakLambda(this,
		[this](EStarChampionshipClass Class, bool bProcessing)
		{
			if (Class == GetOpenClass().GetChampionshipClass() && !bProcessing)
				RefreshScreen();
		});
	GetMaster().TournamentEndedEvent.AddWeakLambda(this,
		[this](EStarChampionshipClass Class, bool)
		{
			if (Class == GetOpenClass().GetChampionshipClass())
				ShowRewards();
		});
	// One after the other.
	GetHUD()->GetPopupController()->OnPopupClosed.AddWeakLambda(this, [this](bool) { ShowRewards(); });
	// His place may come later than the rest. Another day may have begun while the game slept, or his championship may
	// be over before his next fight.
	GetMaster().ChampionshipDataEvent.AddWeakLambda(this,
		[this](EStarChampionshipClass, bool)
		{
			const UPG2ControllerStarChampionship& Open = GetOpenClass();
			const bool bHasBoxer = Open.HasJoined() || MenuState > EMenuState::Joining;
			if (bHasBoxer && !Open.IsProcessingRound() && !Open.IsRoundUpToDate())
				RestartRoundProcessing();
			ShowPlace();
		});
	// The leaderboard that lies over this screen asks for the newest one, and both show his place.
	GetMaster().OnScoresRequestFinished.AddWeakLambda(this, [this](EStarChampionshipClass, bool) { ShowPlace(); });
	OnClick(RulesButton, &UPG2StarChampionshipMainWidget::OnRulesButtonRealeased);
	SetText(RulesTextRef, GetText(Texts, TEXT("RULES")));
	TDynamicDelegate<void()> Back;
	Back.BindUFunction(this, TEXT("OnBackButtonRealeased"));
	StarChampNavBarRef->BindButtonEvents({Back});
	OnClick(StarChampNavBarRef->Buttons.Last(), &UPG2StarChampionshipMainWidget::OnEnterButtonRealeased);
	ShowNavigation();
	BoxerListWidget->OnBoxerShown.BindUObject(this, &UPG2StarChampionshipMainWidget::ShowBoxer);
	BoxerListWidget->OnBoxerConfirmed.BindUObject(this, &UPG2StarChampionshipMainWidget::RestartRoundProcessing);
	UpcomingFightWidget->OnFightDue.BindUObject(this, &UPG2StarChampionshipMainWidget::RestartRoundProcessing);
	// The first round begins some hours before its first fight.
	if (RoundTimer)
		RoundTimer->OnTimerFinished.AddUObject(this, &UPG2StarChampionshipMainWidget::RestartRoundProcessing);
	// Whoever leads the board, or isn't on it yet, waits for the newest one.
	if (GetOpenClass().IsRoundUpToDate() && GetOpenClass().GetPlayerPosition() >= 1)
		RefreshScreen();
	else
		RestartRoundProcessing();
}

void UPG2StarChampionshipMainWidget::NativeDestruct()
{
	if (UPG2ControllerStarChampionshipMaster* Master = GetPG2GameInstance()->GetControllerStarChampionshipMaster())
	{
		Master->RoundProcessedEvent.RemoveAll(this);
		Master->TournamentEndedEvent.RemoveAll(this);
		Master->ChampionshipDataEvent.RemoveAll(this);
		Master->OnScoresRequestFinished.RemoveAll(this);
	}
	if (GetHUD())
		GetHUD()->GetPopupController()->OnPopupClosed.RemoveAll(this);
	StarChampNavBarRef->Unregister();
	Super::NativeDestruct();
}

void UPG2StarChampionshipMainWidget::RestartRoundProcessing()
{
	SetWaiting(true);
	GetOpenClass().StartRoundProcessing();
	// Without a server there is nothing to wait for.
	if (!GetOpenClass().IsProcessingRound())
		RefreshScreen();
}

void UPG2StarChampionshipMainWidget::SetWaiting(bool bWaiting)
{
	if (DimmImage)
		DimmImage->SetVisibility(bWaiting ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	Show(LoaderImageRef, bWaiting);
}

void UPG2StarChampionshipMainWidget::ShowNavigation() const
{
	constexpr int32 LastRound = UPG2ControllerStarChampionship::LastRound;
	const FString ClassWord = TEXT(" ") + GetText(Texts, TEXT("CLASS"));
	TArray<FString> Captions = {GetText(TEXT("MAIN_MENU"), TEXT("MM BACK")), GetText(Texts, TEXT("OPEN")) + ClassWord,
		GetText(Texts, TEXT("HEAVY WEIGHT")) + ClassWord, TEXT("RAVAVEZ ") + GetText(Texts, TEXT("ONLY")) + ClassWord};
	if (GetOpenClass().HasJoined() && GetOpenClass().GetCurrentDayIndex() > 0)
		Captions.Add(FString::Printf(TEXT("%s %d/%d"), *GetText(Texts, TEXT("ROUND")),
			FMath::Min(GetOpenClass().GetCurrentDayIndex(), LastRound), LastRound));
	StarChampNavBarRef->SetNavBarStrings(Captions);
	// Only the open class has a screen.
	for (UPG2Button* OtherClass : {StarChampNavBarRef->Buttons[2], StarChampNavBarRef->Buttons[3]})
		OtherClass->SetIsEnabled(false);
}

void UPG2StarChampionshipMainWidget::ShowPlace() const
{
	const int32 Place = GetOpenClass().GetPlayerPosition();
	Show(CurrentPlaceRef, GetOpenClass().HasJoined());
	SetText(CurrentPlaceTextRef,
		GetText(Texts, TEXT("CURRENT_POSITION")) + TEXT(": ")
			+ (Place == INDEX_NONE ? FString(TEXT("N/A")) : FString::FromInt(Place + 1)));
}

void UPG2StarChampionshipMainWidget::RefreshScreen()
{
	SetWaiting(false);
	ShowNavigation();
	ShowPlace();
	Show(BoxerScreenWidget, true);
	const bool bJoined = GetOpenClass().HasJoined();
	Show(JoinRef, !bJoined);
	Show(ParticipantRef, bJoined);
	const EMenuState NewState = !bJoined ? EMenuState::Joining
		: GetOpenClass().IsBlocked()	 ? EMenuState::Eliminated
										 : EMenuState::Participant;
	const bool bEnters = std::exchange(MenuState, NewState) != NewState;
	if (bJoined)
		ShowParticipantLayout(bEnters);
	else
	{
		if (bEnters)
			BoxerScreenWidget->StandReady();
		BoxerListWidget->FillBoxerList();
	}
	if (bEnters)
		PlayAnimation(EnterAnimationRef);
	ShowRewards();
	GetPG2GameInstance()->GetControllerStarChampionshipWidgets()->OfferFreeToken();
}

void UPG2StarChampionshipMainWidget::RefreshTokens()
{
	BoxerStatsUpgradeWidget->RefreshTokens();
}

void UPG2StarChampionshipMainWidget::ShowBoxer(const FStarChampionshipBoxer& Boxer)
{
	BoxerScreenWidget->SetBoxer(Boxer);
	StatsGroupedWidget->Build(Boxer.Stats, false);
}

void UPG2StarChampionshipMainWidget::ShowParticipantLayout(bool bEnters)
{
	const UPG2ControllerStarChampionship& Open = GetOpenClass();
	const int32 Round = Open.GetCurrentDayIndex();
	BoxerScreenWidget->SetChampion(GetMaster().FindSCBoxer(Open.GetState().Boxer), Open.IsBlocked());
	BoxerStatsUpgradeWidget->ShowChampion(Open.IsBlocked());
	InfoTileWidget->RefreshTile();
	// Who is out can look at the board again when it is nearly decided.
	constexpr int32 LateRound = 5;
	Show(InfoTileWidget, Round >= (Open.IsBlocked() ? LateRound : 1));
	Show(TimerCanvas, Round == 0);
	SetText(RoundTimerTextRef, GetText(Texts, TEXT("ROUND")) + TEXT(" 1"));
	if (RoundTimer)
		RoundTimer->StartTimer(
			static_cast<float>(UPG2ControllerStarChampionshipMaster::GetSecondsToNextDay(ServerTime::GetNow())));
	Show(UpcomingFightWidget, !Open.IsBlocked());
	UpcomingFightWidget->StartCountdown();
	const TArray<FPG2StarChampionshipFightResult> Fights = Open.GetShownFights();
	if (Open.IsBlocked() || Fights.IsEmpty())
		LastFightTileWidget->ShowWaitText(Open.IsBlocked());
	else
		LastFightTileWidget->ShowLastFight(Fights.Last());
	Show(LastFightTileWidget, bEnters || !Open.IsBlocked() || !Fights.IsEmpty());
}

void UPG2StarChampionshipMainWidget::ShowRewards()
{
	// What the next days bring waits until the player has seen this.
	if (GetHUD()->GetPopupController()->IsAnyPopupShown())
		return;
	UPG2ControllerStarChampionship& Open = GetOpenClass();
	const FStarChampionshipState State = Open.GetState();
	if (State.LastTournamentPosition > 0)
	{
		// What the last round has brought belongs to it. Its tokens are worth coins then, as all others.
		const bool bInNext = State.JoinTime > State.LastTournamentEndTime;
		const TArray<FString> OfRound = bInNext ? TArray<FString>() : Open.ClaimDayReward();
		TArray<FString> Rewards = Open.ClaimTournamentRewards();
		for (const FString& Reward : OfRound)
			AddUpReward(Rewards, Reward);
		UPG2PopupStarChampionshipQualifiedWidget::Open(*GetHUD(), 0, State.LastTournamentPosition, Rewards);
	}
	else if (!State.DayRewardToClaim.IsEmpty())
		UPG2PopupStarChampionshipQualifiedWidget::Open(
			*GetHUD(), State.LastQualifiedRoundNumber, State.LastQualifiedDayPosition, Open.ClaimDayReward());
	BoxerStatsUpgradeWidget->RefreshTokens();
}

void UPG2StarChampionshipMainWidget::OnBackButtonRealeased()
{
	if (UPG2PanelStarChampionship* Panel = GetHUD()->GetNavigation()->FindPanel<UPG2PanelStarChampionship>())
		Panel->HandleBack();
}

void UPG2StarChampionshipMainWidget::OnEnterButtonRealeased()
{
	if (MenuState != EMenuState::None)
		PlayAnimation(EnterAnimationRef);
}

void UPG2StarChampionshipMainWidget::OnRulesButtonRealeased()
{
	UPG2StarChampionshipRulesPopup::Open(*GetHUD());
}
