#include "Career/PG2PanelMenuCarrierFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2FrameCenterBackground.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Events/PG2ControllerTournaments.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2ControlSpecialMoveIcon.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2TopBarWidget.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/OnlineFightConfig.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Online/PG2MenuMultiplayerFightController.h"
#include "Online/PG2MultiplayerCache.h"
#include "Online/PG2MultiplayerManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Shared/GameText.h"

namespace
{
constexpr float CountDownSeconds = 6.0f;

const TCHAR* const LeagueRecord = TEXT("League");
const TCHAR* const RatingKey = TEXT("Rating");

const UPG2LeaderboardPVP& GetRatings(const UPG2GameInstance& Game)
{
	return *Game.GetControllerServer()->GetLeaderboardsManager()->GetPVPLeaderboard();
}

FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("CAREER"), Key);
}

/** Before the first fight of the day, those that the player has seen last. */
FOnlineFightRankingRecord GetOwnPlaces(const UPG2ControllerOnlineFight& Online)
{
	FOnlineFightRankingRecord Record = Online.GetRankingRecord();
	if (Record.Global.Position >= 0)
		return Record;
	const auto GetLast = [&Online](EOnlineFightBoard Board) {
		return FRankingPlace{Online.GetLast(Board, TEXT("Score"), 0), Online.GetLast(Board, TEXT("Pos"), INDEX_NONE)};
	};
	Record.Global = GetLast(EOnlineFightBoard::Global);
	Record.Regional = GetLast(EOnlineFightBoard::Regional);
	return Record;
}
}

bool UPG2PanelMenuCarrierFight::IsOnlineFight() const
{
	return GetMode().bRanked;
}

bool UPG2PanelMenuCarrierFight::IsPvpFight() const
{
	return Fight.Opponents.IsEmpty() && GetMode().bMatched;
}

UPG2MenuMultiplayerFightController& UPG2PanelMenuCarrierFight::GetMultiplayerMenuController()
{
	if (!MultiplayerMenuController)
	{
		MultiplayerMenuController = NewObject<UPG2MenuMultiplayerFightController>(this);
		MultiplayerMenuController->Init(*GetGameInstance(), this);
	}
	return *MultiplayerMenuController;
}

void UPG2PanelMenuCarrierFight::PrepareOnlineFight()
{
	// Whoever was found for a fight that didn't begin is gone.
	if (OnlineSearch == EOnlineSearch::Found && GetMode().bMatched)
	{
		Fight.Opponents.Empty();
		GetCareer()->SetCurrentEventOverride(Fight);
	}
	const bool bSearches = IsOnlineFight() || IsPvpFight();
	SetOnlineFightLock(false);
	OnlineSearch = bSearches ? EOnlineSearch::Idle : EOnlineSearch::None;
	bOpponentReady = false;
	StopPvpCountdown();
	BackButton->SetActive(true);
	ButtonFight->SetActive(true);
	ButtonFight->Enable();
	ShowOpponentSide(!bSearches);
	if (!bSearches)
		return;
	if (IsOnlineFight())
	{
		const UPG2ControllerOnlineFight& Online = *GetGameInstance()->GetControllerOnlineFight();
		return CenterBackground->SetOnlineFightsTile(FString(), GetOwnPlaces(Online), Online.GetRegionalRankingName());
	}
	GetMultiplayerMenuController().PrepareForSearch();
	if (!ShowOwnPlace())
		CenterBackground->SetNotice(Fight.DisplayName, FString(), FString());
}

bool UPG2PanelMenuCarrierFight::ShowOwnPlace()
{
	if (GetMode().bRated)
	{
		const UPG2LeaderboardPVP& Ratings = GetRatings(*GetGameInstance());
		const int32 Before = GetPlayerProfile()->GetNamedRecord(LeagueRecord).GetInt(RatingKey, Ratings.GetElo());
		CenterBackground->SetLeague(Ratings.GetCurrentLeague(), Ratings.GetElo(), Before);
		return true;
	}
	UPG2ControllerTournaments* Tournaments = GetGameInstance()->GetControllerTournaments();
	if (Fight.EventType != ECareerEventType::CareerEventType_Tournament || !Tournaments
		|| !Tournaments->GetActiveTournament())
		return false;
	const FPG2Standing* Own = Tournaments->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
	if (!Own || Own->Position < 0)
		return false;
	CenterBackground->SetTournament(
		Tournaments->GetActiveTournament()->Logo, Own->Position + 1, Own->Score, GetPlayerProfile());
	return true;
}

void UPG2PanelMenuCarrierFight::CheckTournament()
{
	const UPG2ControllerTournaments* Tournaments = GetGameInstance()->GetControllerTournaments();
	if (Fight.EventType != ECareerEventType::CareerEventType_Tournament || !Tournaments
		|| OnlineSearch == EOnlineSearch::Found)
		return;
	if (!Tournaments->IsPlayerInCurrentTournament())
		return Leave(false);
	// No fight begins that can't end in time.
	if (Tournaments->GetJoinSecondsLeft() <= 0)
		CenterBackground->SetActive(false);
}

void UPG2PanelMenuCarrierFight::ShowOpponentSide(bool bShown)
{
	PanelStatsP2->SetActive(bShown);
	OpponentMove->Parent->SetActive(bShown);
	if (OpponentPicture)
		OpponentPicture->SetActive(bShown);
	if (IsValid(OpponentBoxer))
		OpponentBoxer->SetActorHiddenInGame(!bShown);
	ShowBlackBoxer(!bShown);
}

void UPG2PanelMenuCarrierFight::StartOnlineFightCountdown()
{
	if (OnlineSearch != EOnlineSearch::Idle)
		return;
	const UPG2ControllerOnlineSettings& Settings = *GetGameInstance()->GetControllerOnlineSettings();
	const int32 Least = Settings.GetInt(TEXT("EstimatedTimeMin"), OnlineFightConfig::Section, 5);
	const int32 Most = Settings.GetInt(TEXT("EstimatedTimeMax"), OnlineFightConfig::Section, 10);
	SearchTime = static_cast<float>(FMath::RandRange(Least, FMath::Max(Least, Most)));
	// Nobody believes in an estimate that is always right.
	FoundAt = FMath::FRandRange(-0.1f, 0.5f) * SearchTime;
	OnlineSearch = EOnlineSearch::Searching;
	SetOnlineFightLock(true);
	ButtonFight->Disable();
	ButtonFight->SetActive(false);
	if (GetMode().bRated)
		GetPlayerProfile()->GetNamedRecord(LeagueRecord).SetInt(RatingKey, GetRatings(*GetGameInstance()).GetElo());
	if (IsPvpFight())
	{
		CenterBackground->SetSearch(INDEX_NONE);
		return GetMultiplayerMenuController().StartSearch();
	}
	OnOnlineFightCountdownUpdate();
	GetGameInstance()->GetControllerOnlineFight()->FindOpponent(
		FSimpleDelegate::CreateWeakLambda(this, [this] { bOpponentReady = true; }));
}

void UPG2PanelMenuCarrierFight::OnOnlineFightCountdownUpdate()
{
	CenterBackground->SetSearch(FMath::Max(FMath::TruncToInt(SearchTime), 0));
	if (SearchTime > FoundAt || !bOpponentReady)
		return;
	SetupOpponentProfile();
	ShowFoundOpponent();
	UPG2ControllerOnlineFight& Online = *GetGameInstance()->GetControllerOnlineFight();
	Online.NotifyOpponentMet();
	const FOnlineFightGhostInfo& Ghost = Online.GetGhostInfo();
	// What his last fight has changed is nobody's business.
	CenterBackground->SetOnlineFightsTile(GetText(TEXT("OPPONENT_RANKINGS")),
		{Ghost.Regional, Ghost.Regional, Ghost.Global, Ghost.Global}, Online.GetRegionalRankingName());
}

void UPG2PanelMenuCarrierFight::ShowFoundOpponent()
{
	OnlineSearch = EOnlineSearch::Found;
	ShowEvent();
	if (!ShowOwnPlace())
		CenterBackground->SetNotice(FString(), FString(), FString());
	ShowOpponentSide(true);
	BackButton->SetActive(false);
	StartPvpCountdown();
}

void UPG2PanelMenuCarrierFight::ShowPvpOpponent(const FEventOpponent& Ghost)
{
	FCareerEventSettings Found = Fight;
	Found.Opponents = {Ghost};
	GetCareer()->SetCurrentEventOverride(Found);
	SetFightInfo(Found);
	SetupOpponentProfile();
	ShowFoundOpponent();
	PanelStatsP2->ShowRating(GetGameInstance()->GetMultiplayerManager()->GetCache()->OpponentRating);
}

void UPG2PanelMenuCarrierFight::ShowPvpErrorPopup(const FString& Message)
{
	PrepareOnlineFight();
	UPG2SimpleMessagePopupWidget* Popup = GetHUD()->ShowMessagePopup(
		false, {{SMK_Message, Message}, {SMK_CenterButton, GetText(TEXT("ERRORMESSAGES"), TEXT("EMSG OK"))}});
	if (Popup)
		Popup->OnClosed.BindWeakLambda(this,
			[this]
			{
				if (GetNavigation()->GetCurrentPanel() == this)
					Leave(false);
			});
}

void UPG2PanelMenuCarrierFight::StopOnlineSearch()
{
	UPG2ControllerOnlineFight* Online = GetGameInstance()->GetControllerOnlineFight();
	// Another fight may have been chosen already, so its kind tells nothing.
	if (OnlineSearch == EOnlineSearch::Searching)
		Online->CancelOpponentSearch();
	// Only for another menu, which nobody can open himself now. Whoever ends the game has lost.
	else if (OnlineSearch == EOnlineSearch::Found && GetNavigation()->GetCurrentPanel() == this)
		Online->NotifyFightCalledOff();
	if (MultiplayerMenuController)
		MultiplayerMenuController->CancelSearch();
	OnlineSearch = EOnlineSearch::None;
	SetOnlineFightLock(false);
	StopPvpCountdown();
	ButtonFight->SetActive(true);
}

void UPG2PanelMenuCarrierFight::SetOnlineFightLock(bool bLocked)
{
	if (bLocked)
		ButtonSpecialMove->Disable();
	else
		ButtonSpecialMove->Enable();
	if (UPG2TopBarWidget* TopBar = GetNavigation()->TopBar)
		TopBar->SetDimRequest(bLocked, TEXT("OnlineFightLock"));
}

void UPG2PanelMenuCarrierFight::StartPvpCountdown()
{
	CountDown = CountDownSeconds;
	CountDownText->SetText(FString::FromInt(FMath::CeilToInt(CountDown)));
	CountDownText->SetActive(true);
}

void UPG2PanelMenuCarrierFight::StopPvpCountdown()
{
	CountDown = 0.0f;
	CountDownText->SetActive(false);
}

void UPG2PanelMenuCarrierFight::TickOnlineFight(float DeltaSeconds)
{
	if (OnlineSearch == EOnlineSearch::Searching && IsOnlineFight())
	{
		constexpr float Patience = 30.0f;
		SearchTime -= DeltaSeconds;
		if (SearchTime > -Patience || bOpponentReady || IsPvpFight())
			OnOnlineFightCountdownUpdate();
		else
		{
			GetGameInstance()->GetControllerOnlineFight()->CancelOpponentSearch();
			ShowPvpErrorPopup(GetText(TEXT("ERRORMESSAGES"), TEXT("CONNECTION")));
		}
	}
	// Fights of a ranking that is over count for nobody.
	if (OnlineSearch == EOnlineSearch::Idle && IsOnlineFight()
		&& GetGameInstance()->GetControllerOnlineFight()->IsRankingUpdating())
		return Leave(false);
	if (CountDown <= 0.0f)
		return;
	const int32 Before = FMath::CeilToInt(CountDown);
	CountDown -= DeltaSeconds;
	const int32 Now = FMath::CeilToInt(CountDown);
	// The last second is for the look at the opponent.
	CountDownText->SetText(FString::FromInt(Now - 1));
	CountDownText->SetActive(Now > 1);
	if (Now != Before && Now > 0)
		InterfaceSound::Play(TEXT("CUE_timeOutAlert"));
	if (CountDown > 0.0f)
		return;
	if (MultiplayerMenuController)
		MultiplayerMenuController->Cleanup();
	Leave(true);
}
