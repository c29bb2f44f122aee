#include "EventScreens/PG2PopupTournamentsJoin.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlTimer.h"
#include "Controls/RewardLook.h"
#include "Events/PG2ControllerTournaments.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Palette.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"

void UPG2PopupTournamentsJoin::Open(APG2HUD& HUD)
{
	UPG2PopupTournamentsJoin* Popup = NewObject<UPG2PopupTournamentsJoin>();
	Popup->Init(HUD.GetPopupController());
	HUD.GetPopupController()->ShowPopup(Popup);
}

FString UPG2PopupTournamentsJoin::ChooseText(const TCHAR* OwnKey, const TCHAR* UsualKey) const
{
	const FPG2Tournament* Tournament = std::as_const(*GetTournaments()).FindActiveTournament();
	return GetTournaments()->GetNamedText(
		Owner->GetGameInstance<UPG2GameInstance>()->GetControllerOnlineSettings()->GetString(
			OwnKey, Tournament->ResId, UsualKey));
}

void UPG2PopupTournamentsJoin::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	bArcade = GetTournaments()->GetActiveTournament()->IsNewTournamentType != 0;
	if (bArcade)
		UPG2HUDAssets::Get()->AppendLayoutPopupTournamentFreeEntry(LayoutsArray);
	else
		UPG2HUDAssets::Get()->AppendLayoutPopupTournamentJoin(LayoutsArray);
	MakeFrame(TEXT("area_popup_join_bg"), ChooseText(TEXT("SIGNIN_TITLEBAR"), TEXT("POP_JOIN_1")));
	if (bArcade)
		MakeArcadeContent();
	else
		MakeContent();
	MakeTimer();
	JoinButton = MakeButton(bArcade ? TEXT("area_btn_free_entry") : TEXT("area_btn_claim"), TEXT("BtnJoinTournament"),
		ChooseText(TEXT("SIGNIN_BUTTON_TEXT"), TEXT("TOUR_BUTTON")), [this] { OnSignInClicked(); });
	LoadingIndicator = UPG2ControlLoadingIndicator::Create(this, NAME_None);
	LoadingIndicator->AlignTo(JoinButton, {0.5f, 0.5f}, {0.5f, 0.5f});
	MakeExit();
	GetTournaments()->OnTournamentJoined.AddUObject(this, &UPG2PopupTournamentsJoin::OnJoinResult);
	SetWaiting(false);
}

void UPG2PopupTournamentsJoin::MakeExit()
{
	UTWHUDButton* Exit = UTWHUDButton::Create(this, TEXT("area_icon_x"));
	Exit->Name = TEXT("BtnCloseTournament");
	const float Margin = Exit->GetSize().X;
	Exit->SetTouchMargins(Margin, Margin, Margin, Margin);
	UTWHUDImage::Create(Exit, TEXT("area_icon_x"), UPG2HUDAssets::Get()->GetImageId(TEXT("IT_icon_x")));
	Exit->OnReleased.AddWeakLambda(this, [this](UTWHUDButton*) { OnCloseRequested(); });
}

void UPG2PopupTournamentsJoin::MakeContent()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const FTournamentSettings& Settings = *GetTournaments()->GetActiveTournament();
	for (const TCHAR* Area : {TEXT("area_shadow4"), TEXT("area_shadow3")})
		MakeShade(Area);
	MakeGlow(TEXT("area_glow_area_icon"));
	MakePrize(TEXT("area_reward_icon"));
	const int32 Leaves = Assets.GetImageId(TEXT("IT_icon_prize_leaves_gold"));
	UTWHUDImage::Create(this, TEXT("area_laur_icon_1"), Leaves)->bFlipX = true;
	UTWHUDImage::Create(this, TEXT("area_laur_icon_2"), Leaves);
	MakeText(TEXT("area_text_des1"), ChooseText(TEXT("SIGNIN_TOURDESC_L1"), TEXT("POP_JOIN_2")), Assets.FontHandle40,
		PaletteWhite);
	MakeText(TEXT("area_text_des2"), ChooseText(TEXT("SIGNIN_TOURDESC_L2"), TEXT("POP_JOIN_3")), Assets.FontHandle40,
		PaletteGrey70);
	MakeText(TEXT("area_text_win_prizes_des"), ChooseText(TEXT("SIGNIN_PRIZE_TEXT"), TEXT("POP_JOIN_4")),
		Assets.FontHandle72, PaletteGold);
	UPG2ControlImageContent::Create(this, TEXT("area_tournament_icon"))->ShowPicture(Settings.Logo);
}

void UPG2PopupTournamentsJoin::MakeArcadeContent()
{
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	for (const TCHAR* Area : {TEXT("area_shadow4"), TEXT("area_shadow5")})
		MakeShade(Area);
	UPG2ControlImageContent* Boxer = UPG2ControlImageContent::Create(this, TEXT("area_irish_boxer"));
	// He stands on the bar with the time.
	Boxer->SetSize(Boxer->GetSize() * FVector2D(1.0f, 0.94f));
	Boxer->ShowPicture(GetTournaments()->GetActiveTournament()->PromotionalBackground);
	MakeGlow(TEXT("area_glow_area_icon"));
	MakePrize(TEXT("arcade_tournament_big_reward"));
	for (const TCHAR* Area : {TEXT("icon_prize_leaves_gold_1"), TEXT("icon_prize_leaves_gold_2")})
		UTWHUDImage::Create(this, Area);
	MakeText(TEXT("area_tournament_description"),
		ChooseText(TEXT("SIGNIN_TOP_DESCRIPTION"), TEXT("NEW_ARCADE_STYLE_TOURNAMENT")), Assets.FontHandle52,
		PaletteWhite);
	MakeText(TEXT("area_text_win_prizes_des"), ChooseText(TEXT("SIGNIN_TOURDESC_L1"), TEXT("POP_JOIN_2")),
		Assets.FontHandle52, PaletteGold);
	MakeText(TEXT("area_text_win_prizes_des2"), ChooseText(TEXT("SIGNIN_TOURDESC_L2"), TEXT("POP_JOIN_3")),
		Assets.FontHandle52, PaletteGold);
	MakeArcadeRewards();
}

void UPG2PopupTournamentsJoin::MakeArcadeRewards()
{
	const FString& First = GetTournaments()->GetActiveTournament()->Reward1st;
	const TArray<FString> Rewards = PG2Utils::SplitString(
		First.IsEmpty() ? FString(TEXT("GoldTicket 5;XP 7000;HardCurrency 12")) : First, TEXT(";"), true, true);
	// Two have places of their own, from right to left.
	const bool bTwo = Rewards.Num() == 2;
	const TCHAR* const Prefix = bTwo ? TEXT("2") : TEXT("");
	for (int32 Index = 0; Index < FMath::Min(Rewards.Num(), 3); ++Index)
	{
		const int32 Place = bTwo ? 2 - Index : Index + 1;
		const FRewardLook Look = FRewardLook::Find(Rewards[Index]);
		UTWHUDImage::Create(this, *FString::Printf(TEXT("area_%sreward_icon_%d"), Prefix, Place))
			->SetImageIndex(UPG2HUDAssets::Get()->GetImageId(
								Look.Type == EPG2RewardType::XP ? TEXT("IT_xp_daily_tasks") : *Look.SmallIcon),
				false, true);
		MakeText(*FString::Printf(TEXT("area_text_value_of_%srewards_%d"), Prefix, Place), Look.GetCaption(),
			UPG2HUDAssets::Get()->FontHandle52, PaletteWhite)
			->SetWordWrap(Look.Item != nullptr);
	}
}

void UPG2PopupTournamentsJoin::MakePrize(const TCHAR* Area)
{
	const FString& Prize = GetTournaments()->GetActiveTournament()->PopupPrizeAsset;
	UPG2ControlImageContent::Create(this, Area)
		->ShowPicture(Prize.Len() < 2 ? FString(TEXT("IT_join_the_tournament_big_reward")) : Prize);
}

void UPG2PopupTournamentsJoin::MakeTimer()
{
	UPG2ControlTimer* Timer = UPG2ControlTimer::Create(this, TEXT("area_text_timer"), PaletteWhite, true, TBA_Centered,
		static_cast<float>(GetTournaments()->GetJoinSecondsLeft()));
	Timer->SetSeparator(TEXT(":"));
	Timer->UnitColorHex = TEXT("ffffff");
	Timer->SetPrefix(TEXT("<color=a0a0a0>") + GetText(TEXT("TOUR_TIMER")) + TEXT(" </color>"));
}

void UPG2PopupTournamentsJoin::SetWaiting(bool bWaiting) const
{
	LoadingIndicator->SetActive(bWaiting);
	JoinButton->Alpha = bWaiting ? 0.5f : 1.0f;
	JoinButton->Caption->SetActive(!bWaiting);
	if (bWaiting)
		JoinButton->Disable();
	else
		JoinButton->Enable();
}

void UPG2PopupTournamentsJoin::OnSignInClicked()
{
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	SendDecision(TEXT("Sign in"));
	if (Tournaments.IsPlayerInCurrentTournament())
		return OnJoinResult(true);
	// Its fights have ended in the meantime, and whoever would have joined is told.
	if (Tournaments.GetJoinSecondsLeft() <= 0)
	{
		Dismiss();
		return Tournaments.Enter();
	}
	SetWaiting(Tournaments.JoinTournament(std::as_const(Tournaments).FindActiveTournament()->Id));
}

void UPG2PopupTournamentsJoin::OnJoinResult(bool bSuccess)
{
	SetWaiting(bSuccess);
	// Over while he was waiting.
	if (!GetTournaments()->GetActiveTournament())
		return OnCloseRequested();
	if (!bSuccess)
		return;
	const FPG2Standing* Player = GetTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
	if (!Player || Player->Position < 0)
		return WaitForPlace();
	StopListening();
	Dismiss();
	GetHUD()->GetNavigation()->OpenPanel(TEXT("tournaments"));
}

void UPG2PopupTournamentsJoin::WaitForPlace()
{
	constexpr float Seconds = 2.0f;
	FTimerManager& Timers = Owner->GetGameInstance<UPG2GameInstance>()->GetTimerManager();
	if (Timers.IsTimerActive(PlaceTimer))
		return;
	GetTournaments()->OnPlayerData.AddUObject(this, &UPG2PopupTournamentsJoin::OnPlayerData);
	GetTournaments()->OnLeaderboard.AddUObject(this, &UPG2PopupTournamentsJoin::OnPlayerData);
	Timers.SetTimer(PlaceTimer,
		FTimerDelegate::CreateWeakLambda(
			this, [this] { GetTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_RequestOnly); }),
		Seconds, true);
}

void UPG2PopupTournamentsJoin::OnPlayerData(bool bSuccess)
{
	if (bSuccess)
		OnJoinResult(true);
}

void UPG2PopupTournamentsJoin::StopListening()
{
	UPG2ControllerTournaments& Tournaments = *GetTournaments();
	for (FPG2OnTournamentAnswer* Event :
		{&Tournaments.OnTournamentJoined, &Tournaments.OnPlayerData, &Tournaments.OnLeaderboard})
		Event->RemoveAll(this);
	Owner->GetGameInstance<UPG2GameInstance>()->GetTimerManager().ClearTimer(PlaceTimer);
}

void UPG2PopupTournamentsJoin::OnHide()
{
	// Whoever is led elsewhere meanwhile stays there.
	StopListening();
	Super::OnHide();
}

void UPG2PopupTournamentsJoin::OnCloseRequested()
{
	SendDecision(TEXT("Cancel"));
	Dismiss();
}

void UPG2PopupTournamentsJoin::SendDecision(const TCHAR* Decision) const
{
	GetTournaments()->Count(bArcade ? EGameEvent::ArcadeTournamentAnswered : EGameEvent::TournamentAnswered,
		{{.Name = TEXT("Decision"), .StringValue = Decision}});
}
