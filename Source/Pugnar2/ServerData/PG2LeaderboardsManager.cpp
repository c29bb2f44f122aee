#include "ServerData/PG2LeaderboardsManager.h"

#include "Core/Config/ConfigCache.h"
#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "ServerData/PG2ELOSynchronizer.h"
#include "ServerData/PG2LeaderboardMiniGame.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardTournament.h"

namespace
{
constexpr float RetrySeconds = 5.0f;
constexpr uint8 PlayersQuery = 11;
constexpr uint8 AnyBoardQuery = 17;
}

UPG2LeaderboardsManager* UPG2LeaderboardsManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	ELOSynchronizer = NewObject<UPG2ELOSynchronizer>(this)->SetOwner(this);
	PVPLeaderboard = NewObject<UPG2LeaderboardPVP>(this)->Init(this);
	PVPLeaderboard->SetELOSynchronizer(ELOSynchronizer);
	for (int32 Kind = 0; Kind < UPG2LeaderboardMiniGame::KindCount; ++Kind)
		MiniGameLeaderboards.Add(NewObject<UPG2LeaderboardMiniGame>(this)->Init(this, Kind));
	return this;
}

FLeaderboardConfig UPG2LeaderboardsManager::ReadConfig(const FString& Prefix, const TCHAR* RemoteKey) const
{
	const TCHAR* const Section = TEXT("ControllerServer.Leaderboards");
	FLeaderboardConfig Config;
	GConfig->GetInt(Section, *(Prefix + TEXT("Id")), Config.BoardId, GGameIni);
	GConfig->GetString(Section, *(Prefix + TEXT("GameCenterName")), Config.GameCenterName, GGameIni);
	Config.BoardId = Server->GetGameInstance()->GetControllerOnlineSettings()->GetInt(
		RemoteKey, TEXT("KELP.Configurations"), Config.BoardId);
	return Config;
}

TArray<UPG2Leaderboard*> UPG2LeaderboardsManager::GetOwnBoards() const
{
	TArray<UPG2Leaderboard*> Boards = {PVPLeaderboard};
	for (UPG2LeaderboardMiniGame* Board : MiniGameLeaderboards)
		Boards.Add(Board);
	return Boards;
}

UPG2LeaderboardTournament* UPG2LeaderboardsManager::GetLeaderboard(int32 TournamentId)
{
	UPG2LeaderboardTournament*& Board = Tournaments.FindOrAdd(TournamentId);
	if (!Board)
	{
		Board = NewObject<UPG2LeaderboardTournament>(this)->Init(this, TournamentId);
		Board->SetOwnEntry({Server->GetAccountId()});
	}
	return Board;
}

void UPG2LeaderboardsManager::Reset()
{
	Players.Empty();
	for (UPG2LeaderboardMiniGame* Board : MiniGameLeaderboards)
		Board->ClearFriends();
	for (UPG2Leaderboard* Board : GetOwnBoards())
		Board->SetPlayer(Server->GetAccountId());
	for (const auto& [Id, Board] : Tournaments)
		Board->SetPlayer(Server->GetAccountId());
	bBoardsReady = bLoadingPlayers = bLoadingBoard = false;
	RequestPlayers();
}

void UPG2LeaderboardsManager::Tick(float DeltaTime)
{
	if (!bBoardsReady)
	{
		RetryTimer -= DeltaTime;
		if (!bLoadingPlayers && RetryTimer <= 0.0f && PlayersPause.IsOver(Server->GetDeviceTime()))
			RequestPlayers();
		return;
	}
	for (UPG2Leaderboard* Board : GetOwnBoards())
		Board->Tick();
	for (const auto& [Id, Board] : Tournaments)
		Board->Tick();
}

void UPG2LeaderboardsManager::RequestPlayers()
{
	RetryTimer = RetrySeconds;
	TArray<int32> BoardIds;
	for (const UPG2Leaderboard* Board : GetOwnBoards())
		BoardIds.Add(Board->GetBoardId());
	const auto OnAnswer = [this](const FString&, const TArray<TSharedPtr<FServerAccount>>&,
							  const TArray<FScoreAnswer>& Answers, bool bSuccess)
	{ OnPlayersLoaded(Answers, bSuccess); };
	FServerApi* Api = Server->GetServerApi();
	bLoadingPlayers = Api
		&& Api->GetScores(TEXT("GetPlrs"), FOnScoresReceived::CreateWeakLambda(this, OnAnswer),
			{FScoreQuery::Player(PlayersQuery, BoardIds)});
}

void UPG2LeaderboardsManager::OnPlayersLoaded(const TArray<FScoreAnswer>& Answers, bool bSuccess)
{
	bLoadingPlayers = false;
	if (!bSuccess)
		return PlayersPause.OnFailure(Server->GetDeviceTime());
	PlayersPause.OnSuccess();
	TMap<int32, FLeaderboardEntry> Own;
	for (const FScoreAnswer& Answer : Answers)
	{
		for (const FScoreBoard& Board : Answer.Boards)
		{
			for (const TSharedPtr<FLeaderboardEntry>& Entry : Board.Entries)
				Own.Add(Board.BoardId, *Entry);
		}
	}
	// Who isn't ranked yet still has scores to send.
	const FLeaderboardEntry Unranked = {Server->GetAccountId()};
	for (UPG2Leaderboard* Board : GetOwnBoards())
	{
		const FLeaderboardEntry* Entry = Own.Find(Board->GetBoardId());
		Board->SetOwnEntry(Entry && Entry->AccountId == Unranked.AccountId ? *Entry : Unranked);
	}
	for (const auto& [Id, Board] : Tournaments)
		Board->SetOwnEntry(Unranked);
	bBoardsReady = true;
}

bool UPG2LeaderboardsManager::RequestEntries(
	const FString& Context, const FScoreQuery& Query, const FOnLeaderboardLoaded& OnLoaded)
{
	const auto OnAnswer = [this, OnLoaded](const FString& Name, const TArray<TSharedPtr<FServerAccount>>& Accounts,
							  const TArray<FScoreAnswer>& Answers, bool bSuccess)
	{
		for (const TSharedPtr<FServerAccount>& Account : Accounts)
			Players.Add(Account->AccountId, Account);
		FLeaderboardEntries Entries;
		if (!Answers.IsEmpty() && !Answers[0].Boards.IsEmpty())
			Entries = Answers[0].Boards[0].Entries;
		for (const TSharedPtr<FLeaderboardEntry>& Entry : Entries)
			Entry->Player = FindPlayer(Entry->AccountId);
		OnLoaded.ExecuteIfBound(Name, Entries, bSuccess);
	};
	return Server->IsCheckedIn()
		&& Server->GetServerApi()->GetScores(Context, FOnScoresReceived::CreateWeakLambda(this, OnAnswer), {Query});
}

bool UPG2LeaderboardsManager::RequestLeaderboard(
	const FString& Context, int32 BoardId, int32 Count, bool bTopWhenUnranked, const FOnLeaderboardLoaded& OnLoaded)
{
	const auto OnAnswer = [this, OnLoaded](const FString& Name, const FLeaderboardEntries& Entries, bool bSuccess)
	{
		bLoadingBoard = false;
		OnLoaded.ExecuteIfBound(Name, Entries, bSuccess);
	};
	const FScoreQuery Query = FScoreQuery::AroundPlayer(AnyBoardQuery, BoardId, Count, bTopWhenUnranked);
	if (bLoadingBoard || !RequestEntries(Context, Query, FOnLeaderboardLoaded::CreateWeakLambda(this, OnAnswer)))
	{
		OnLoaded.ExecuteIfBound(Context, {}, false);
		return false;
	}
	bLoadingBoard = true;
	return true;
}
