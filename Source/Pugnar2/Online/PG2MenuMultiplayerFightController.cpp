#include "Online/PG2MenuMultiplayerFightController.h"

#include "Career/PG2PanelMenuCarrierFight.h"
#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/OnScreenMessages.h"
#include "Events/PG2ControllerTournaments.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Online/GhostOpponent.h"
#include "Online/PG2MultiplayerCache.h"
#include "Online/PG2MultiplayerManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "Shared/GameText.h"
#include "TWIOSPlatformMisc.h"

namespace
{
const TCHAR* const GhostFileSection = TEXT("ControllerServer.Ghost");
const TCHAR* const GhostRemoteSection = TEXT("KELP.Configurations");

/** The remote configuration goes before the file's. */
int32 ReadNumber(
	const UPG2GameInstance& Game, const TCHAR* Key, const TCHAR* FileSection, const TCHAR* RemoteSection, int32 Default)
{
	GConfig->GetInt(FileSection, Key, Default, GGameIni);
	return Game.GetControllerOnlineSettings()->GetInt(Key, RemoteSection, Default);
}

int32 ReadMatchNumber(const UPG2GameInstance& Game, const TCHAR* Key, int32 Default)
{
	return ReadNumber(Game, Key, TEXT("PVP"), TEXT("KelpMultiplayerServerConfig"), Default);
}

int32 ReadGhostNumber(const UPG2GameInstance& Game, const TCHAR* Key, int32 Default)
{
	return ReadNumber(Game, Key, GhostFileSection, GhostRemoteSection, Default);
}

bool ReadGhostFlag(const UPG2GameInstance& Game, const TCHAR* Key)
{
	bool bFlag = false;
	GConfig->GetBool(GhostFileSection, Key, bFlag, GGameIni);
	return Game.GetControllerOnlineSettings()->GetBool(Key, GhostRemoteSection, bFlag);
}

FGameEventParam Number(const TCHAR* Name, int32 Value)
{
	return {.Name = Name, .StringValue = FString::FromInt(Value)};
}
}

void UPG2MenuMultiplayerFightController::Init(UPG2GameInstance& InGame, UPG2PanelMenuCarrierFight* InPanel)
{
	Game = &InGame;
	Panel = InPanel;
	if (InGame.GetMultiplayerManager())
		GetManager().OnMultiplayerErrorEvent.AddUObject(this, &UPG2MenuMultiplayerFightController::OnMatchmakingError);
	InGame.OnApplicationWillDeactivate.AddUObject(this, &UPG2MenuMultiplayerFightController::OnDeactivated);
}

void UPG2MenuMultiplayerFightController::OnDeactivated()
{
	if (!IsSearching())
		return;
	CountCancelled();
	Panel->PrepareOnlineFight();
}

UPG2ControllerServer& UPG2MenuMultiplayerFightController::GetServer() const
{
	return *Game->GetControllerServer();
}

UPG2MultiplayerManager& UPG2MenuMultiplayerFightController::GetManager() const
{
	return *Game->GetMultiplayerManager();
}

bool UPG2MenuMultiplayerFightController::IsTournament() const
{
	return Panel->GetFightType() == ECareerEventType::CareerEventType_Tournament;
}

void UPG2MenuMultiplayerFightController::PrepareForSearch()
{
	Cleanup();
	State = EState::Ready;
}

void UPG2MenuMultiplayerFightController::Cleanup()
{
	State = EState::Idle;
	++SearchNumber;
	GetManager().ResetMatch();
}

void UPG2MenuMultiplayerFightController::CancelSearch()
{
	if (IsSearching())
		CountCancelled();
	if (State != EState::Idle)
		Cleanup();
}

int32 UPG2MenuMultiplayerFightController::GetSearchSeconds() const
{
	return FMath::TruncToInt(FClock::GetSeconds() - SearchStartTime);
}

void UPG2MenuMultiplayerFightController::CountCancelled() const
{
	TArray<FGameEventParam> Params = {Number(TEXT("Time for cancel"), GetSearchSeconds())};
	Game->GetControllerGameEvents()->GetEventsList()->SendMatchmaking(
		IsTournament() ? EGameEvent::TournamentSearchCancelled : EGameEvent::SearchCancelled, Params);
}

void UPG2MenuMultiplayerFightController::CountFound(UPG2PlayerProfile& Opponent) const
{
	const int32 OwnRating = Game->GetPlayerProfile()->GetCurrentFighter()->GetEloRating();
	TArray<FGameEventParam> Params = {Number(TEXT("Time for connection"), GetSearchSeconds()),
		Number(TEXT("Matchmaking2"), OwnRating - Opponent.GetCurrentFighter()->GetEloRating())};
	Game->GetControllerGameEvents()->GetEventsList()->SendMatchmaking(
		IsTournament() ? EGameEvent::TournamentGhostFound : EGameEvent::GhostFound, Params, &Opponent);
}

void UPG2MenuMultiplayerFightController::StartSearch()
{
	if (State != EState::Ready)
		return;
	State = EState::Searching;
	SearchStartTime = FClock::GetSeconds();
	if (Game->GetIsLowEndDevice())
		return OnMatchmakingError(EMultiplayerError::Low_End_Device);
	if (FTWIOSPlatformMisc::IsConnectedWithIPv6())
		return OnMatchmakingError(EMultiplayerError::Connected_With_Ipv6);

	const UPG2FighterProfile& Fighter = *Game->GetPlayerProfile()->GetCurrentFighter();
	GetManager().GetCache()->PlayerRating = Fighter.GetEloRating();
	if (IsTournament())
	{
		const FPG2Tournament* Tournament = Game->GetControllerTournaments()->FindActiveTournament();
		if (!Tournament)
			return Panel->PrepareOnlineFight();
		return GetManager().StartTournamentMatchmaking(
			Tournament->Id, ReadMatchNumber(*Game, TEXT("MatchTournamentTimeout"), 60));
	}
	const int32 Rating = GetManager().GetMatchmakingRating(Fighter, GetManager().GetStreak());
	const float Share = Game->GetControllerOnlineSettings()->GetFloat(
		TEXT("MMEloDeltaModifier"), TEXT("KelpMultiplayerServerConfig"), 0.1f);
	const int32 Delta =
		FMath::TruncToInt(static_cast<float>(Rating) * Share) + ReadMatchNumber(*Game, TEXT("MatchPlayerEloDelta"), 50);
	GetManager().StartEloMatchmaking(Rating, Delta, ReadMatchNumber(*Game, TEXT("MatchPerEloIncrease"), 50),
		ReadMatchNumber(*Game, TEXT("MatchPerEloIncreaseTime"), 15),
		ReadMatchNumber(*Game, TEXT("MatchPerEloIncreaseCount"), 2));
}

void UPG2MenuMultiplayerFightController::ReportPvpError(const FString& Name) const
{
	constexpr float Seconds = 60.0f;
	Game->GetControllerAnalytics()->LogEvent(TEXT("[Ingame] Menu PVP error"), {.Texts = {{TEXT("ErrorType"), Name}}});
	FOnScreenMessages::Get().Add(
		Seconds, FColor::White, FString::Printf(TEXT("###   [Ingame] Menu PVP error: %s   ###"), *Name));
}

void UPG2MenuMultiplayerFightController::Fail(const TCHAR* Name, bool bNobodyThere)
{
	ReportPvpError(Name);
	Cleanup();
	Panel->ShowPvpErrorPopup(bNobodyThere && IsTournament() ? GetText(TEXT("TOURNAMENTS"), TEXT("POP_NPF"))
															: GetText(TEXT("ERRORMESSAGES"), TEXT("CONNECTION")));
}

void UPG2MenuMultiplayerFightController::OnMatchmakingError(EMultiplayerError Error)
{
	if (State != EState::Searching)
		return;
	ReportPvpError(UPG2MultiplayerManager::GetErrorName(Error));
	State = EState::LoadingOpponent;
	GetServer().SetOpponentAccountId(0);
	RequestGhosts();
}

void UPG2MenuMultiplayerFightController::RequestGhosts()
{
	constexpr int32 TournamentRange = 25;
	if (!GetServer().IsCheckedIn())
		return Fail(TEXT("GetPlayerSurroundings_Fail_1"));
	// Only the room that the player has joined has a board.
	const FPG2Tournament* Tournament = IsTournament()
		? Game->GetControllerTournaments()->GetTournaments(ETournamentRequestStrategy::ETRS_GetOnly)
		: nullptr;
	const bool bByStrength = ReadGhostFlag(*Game, TEXT("UseMMRForGettingGhosts"));
	const int32 RatedBoardId = bByStrength ? ReadGhostNumber(*Game, TEXT("GhostBoardId"), 2000)
										   : GetServer().GetLeaderboardsManager()->GetPVPLeaderboard()->GetBoardId();
	const int32 BoardId = Tournament ? Tournament->BoardId : RatedBoardId;
	const int32 Range = Tournament
		? TournamentRange
		: ReadGhostNumber(*Game, bByStrength ? TEXT("GhostMMRRange") : TEXT("GhostELORange"), 25);
	const auto OnLoaded = [this, Search = SearchNumber](
							  const FString&, const FLeaderboardEntries& Entries, bool bSuccess)
	{
		if (Search == SearchNumber)
			OnSurroundingsReceived(Entries, bSuccess);
	};
	GetServer().GetLeaderboardsManager()->RequestLeaderboard(
		TEXT("Ghosts"), BoardId, Range, false, FOnLeaderboardLoaded::CreateWeakLambda(this, OnLoaded));
}

void UPG2MenuMultiplayerFightController::OnSurroundingsReceived(const FLeaderboardEntries& Entries, bool bSuccess)
{
	if (State != EState::LoadingOpponent)
		return;
	FLeaderboardEntries Others = Entries;
	const int32 OwnId = GetServer().GetAccountId();
	Others.RemoveAll([OwnId](const TSharedPtr<FLeaderboardEntry>& Entry) { return Entry->AccountId == OwnId; });
	// The player is one of them.
	if (!bSuccess || Entries.Num() < 2 || Others.IsEmpty())
		return Fail(TEXT("GetPlayerSurroundings_Fail_2"), bSuccess);
	const FLeaderboardEntry& Opponent = *Others[FMath::RandHelper(Others.Num())];
	OpponentName = Opponent.Player ? Opponent.Player->Name : FString();
	GetServer().SetOpponentAccountId(Opponent.AccountId);
	if (IsTournament())
		Game->GetControllerTournaments()->StoreTournamentFightInfo(Opponent.Score);
	const auto OnLoaded = [this, Search = SearchNumber](UPG2PlayerProfile* Profile, bool bLoaded)
	{
		if (Search == SearchNumber)
			OnOpponentProfileLoaded(Profile, bLoaded);
	};
	Game->GetProfilesManager()->GetPlayerProfileInTurn(
		Opponent.AccountId, FPG2OnProfileDownloaded::CreateWeakLambda(this, OnLoaded));
}

void UPG2MenuMultiplayerFightController::OnOpponentProfileLoaded(UPG2PlayerProfile* Profile, bool bSuccess)
{
	if (State != EState::LoadingOpponent)
		return;
	if (!bSuccess || !Profile || !Profile->GetCurrentFighter())
		return Fail(TEXT("OnProfileLoaded_Fail_1"));
	if (Profile->GetAccountId() == 0 || Profile->GetCurrentFighter()->GetName() == TEXT("Enemy"))
		MakeFighter(*Profile);
	ReplaceTieInItems(*Game->GetControllerItems(), *Profile->GetCurrentFighter());
	GetManager().GetCache()->OpponentRating = Profile->GetCurrentFighter()->GetEloRating();
	State = EState::OpponentReady;
	Panel->ShowPvpOpponent(MakeGhostOpponent(*Game, *Profile));
	CountFound(*Profile);
}

void UPG2MenuMultiplayerFightController::MakeFighter(UPG2PlayerProfile& Profile) const
{
	const int32 OwnSum = Game->GetPlayerProfile()->GetCurrentFighter()->GetScaledStatsSum();
	Profile.RandomizeCurrentFighter(OwnSum / TrainedStatCount);
	if (!OpponentName.IsEmpty())
		Profile.GetCurrentFighter()->SetName(OpponentName);
}
