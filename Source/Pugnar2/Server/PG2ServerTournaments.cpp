#include "Server/PG2ServerTournaments.h"

#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2LeaderboardTournament.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "World/Ticker.h"

namespace
{
const TCHAR* const SingleTournament = nullptr;

/** What wasn't sent answers, too, and on a later frame like everything else. */
template <typename Handler>
void FailUnless(bool bSent, const Handler& OnAnswer)
{
	if (!bSent)
		FTicker::GetCoreTicker().ExecuteNextTick([OnAnswer] { OnAnswer(false, {}); });
}
}

FServerTournaments::~FServerTournaments()
{
	if (Get() == this)
		Set(nullptr);
}

FPG2Tournament FServerTournaments::ReadTournament(const FJsonObject& Json, const FTimeLockManager& Clock)
{
	FPG2Tournament Tournament;
	const auto ReadTime = [&Clock](const FJsonObject& From, const TCHAR* Key, int64& OutTime)
	{
		if (From.HasField(Key))
			OutTime = Clock.ParseServerTime(From.TryGetField(Key));
	};
	Json.TryGetNumberField(TEXT("tid"), Tournament.Id);
	Json.TryGetNumberField(TEXT("bid"), Tournament.BoardId);
	Json.TryGetNumberField(TEXT("lid"), Tournament.LeagueId);
	Tournament.Name = Json.GetStringField(TEXT("n"));
	ReadTime(Json, TEXT("st"), Tournament.StartTime);
	ReadTime(Json, TEXT("et"), Tournament.EndTime);
	ReadTime(Json, TEXT("rst"), Tournament.RoomStartTime);
	ReadTime(Json, TEXT("ret"), Tournament.RoomEndTime);
	for (const TSharedPtr<FJsonValue>& League : Json.GetArrayField(TEXT("lgs")))
		Tournament.Leagues.Add(
			{League->AsObject()->GetIntegerField(TEXT("lid")), League->AsObject()->GetIntegerField(TEXT("r"))});

	const FJsonObject& Config = *Json.GetObjectField(TEXT("tcfg"));
	Config.TryGetNumberField(TEXT("buf"), Tournament.TimeBuffer);
	ReadTime(Config, TEXT("rec"), Tournament.RewardExpirationDate);
	Tournament.ResId = Config.GetStringField(TEXT("resid"));
	Tournament.TournamentType = Config.GetStringField(TEXT("TournamentType"));
	Tournament.TournamentClass = Config.GetStringField(TEXT("TournamentClass"));
	return Tournament;
}

TFunction<void(const FString&, const FJsonObject&, bool)> FServerTournaments::Read(
	const TCHAR* ListKey, FOnTournaments OnAnswer) const
{
	const FTimeLockManager& Clock = Server.GetConnection()->GetTimeLocks();
	return [ListKey, OnAnswer, &Clock](const FString&, const FJsonObject& Answer, bool bSuccess)
	{
		TArray<FPG2Tournament> Tournaments;
		if (bSuccess && ListKey == SingleTournament)
			Tournaments.Add(ReadTournament(Answer, Clock));
		else if (bSuccess)
			for (const TSharedPtr<FJsonValue>& Value : Answer.GetArrayField(ListKey))
				Tournaments.Add(ReadTournament(*Value->AsObject(), Clock));
		OnAnswer(bSuccess, Tournaments);
	};
}

void FServerTournaments::ListTournaments(const FString& Context, FOnTournaments OnAnswer)
{
	FailUnless(
		Server.GetServerApi()->ListTournaments(Context, FOnServerJson::CreateLambda(Read(TEXT("trnts"), OnAnswer))),
		OnAnswer);
}

void FServerTournaments::ListFutureTournaments(const FString& Context, int64 Until, FOnTournaments OnAnswer)
{
	const auto KeepEarly = [Until, OnAnswer](bool bSuccess, const TArray<FPG2Tournament>& All)
	{
		TArray<FPG2Tournament> Early = All;
		Early.RemoveAll([Until](const FPG2Tournament& Tournament) { return Tournament.StartTime > Until; });
		OnAnswer(bSuccess, Early);
	};
	FailUnless(Server.GetServerApi()->ListFutureTournaments(Context,
				   FOnServerJson::CreateLambda(Read(TEXT("trnts"), KeepEarly)),
				   Server.GetConnection()->GetTimeLocks().ToServerTime(Until)),
		OnAnswer);
}

void FServerTournaments::ListPlayerTournaments(const FString& Context, FOnTournaments OnAnswer)
{
	// Points may wait there that the last run couldn't send any more.
	const auto OpenBoards = [Boards = Server.GetLeaderboardsManager(), Context, OnAnswer, Count = JoinCount,
								Before = *JoinCount](bool bSuccess, const TArray<FPG2Tournament>& Joined)
	{
		// The player has joined one since, of which this answer needn't know.
		if (bSuccess && *Count != Before && Get())
			return Get()->ListPlayerTournaments(Context, OnAnswer);
		for (const FPG2Tournament& Tournament : Joined)
		{
			if (Tournament.BoardId > 0)
				Boards->GetLeaderboard(Tournament.BoardId);
		}
		OnAnswer(bSuccess, Joined);
	};
	FailUnless(Server.GetServerApi()->GetPlayerTournaments(
				   Context, FOnServerJson::CreateLambda(Read(TEXT("trooms"), OpenBoards))),
		OnAnswer);
}

void FServerTournaments::JoinTournament(const FString& Context, int32 Id, int32 Choice, FOnTournaments OnAnswer)
{
	const auto CountJoined = [OnAnswer, Count = JoinCount](bool bSuccess, const TArray<FPG2Tournament>& Joined)
	{
		*Count += bSuccess;
		OnAnswer(bSuccess, Joined);
	};
	FailUnless(Server.GetServerApi()->JoinTournement(
				   Context, FOnServerJson::CreateLambda(Read(SingleTournament, CountJoined)), Id, Choice),
		OnAnswer);
}

void FServerTournaments::RequestStandings(
	const FString& Context, const FPG2StandingsQuery& Query, FOnStandings OnAnswer)
{
	using enum FPG2StandingsQuery::EKind;
	const FScoreQuery Ask = Query.Kind == Player ? FScoreQuery::Player(TournamentQuery::Player, {Query.BoardId})
		: Query.Kind == AroundPlayer
		? FScoreQuery::AroundPlayer(TournamentQuery::AroundPlayer, Query.BoardId, Query.Count, true)
		: FScoreQuery::Range(Query.First == 0 ? TournamentQuery::Top : TournamentQuery::Range, Query.BoardId,
			FString::FromInt(Query.First), Query.Count);
	const UPG2CustomDataManager* Data = Server.GetCustomDataManager();
	UPG2Leaderboard* Board = Server.GetLeaderboardsManager()->GetLeaderboard(Query.BoardId);
	const auto OnEntries = [Data, Board, OnAnswer](const FString&, const FLeaderboardEntries& Answer, bool bSuccess)
	{
		FLeaderboardEntries Entries = Answer;
		Board->KeepOwnScore(Entries);
		TArray<FPG2Standing> Standings;
		for (const TSharedPtr<FLeaderboardEntry>& Entry : Entries)
		{
			FPG2Standing& Standing = Standings.AddDefaulted_GetRef();
			Standing.AccountId = Entry->AccountId;
			Standing.Position = Entry->Position;
			Standing.Score = Entry->Score;
			if (!Entry->Player)
				continue;
			Standing.Name = Entry->Player->Name;
			if (!Entry->Player->AppData)
				continue;
			Standing.Level = Data->GetLevel(Entry->Player->AppData);
			Standing.Avatar = Data->GetAvatar(Entry->Player->AppData);
		}
		OnAnswer(bSuccess, Standings);
	};
	FailUnless(Server.GetLeaderboardsManager()->RequestEntries(
				   Context, Ask, FOnLeaderboardLoaded::CreateWeakLambda(Board, OnEntries)),
		OnAnswer);
}

void FServerTournaments::AddScore(int32 BoardId, int32 Points)
{
	Server.GetLeaderboardsManager()->GetLeaderboard(BoardId)->AddScore(Points);
}

void FServerTournaments::SendStarChampionshipMessage(const FPG2StarChampionshipMessage& Message)
{
	Server.GetMessagesManager()->GetStarChampionshipMessages()->SendFight(Message);
}
