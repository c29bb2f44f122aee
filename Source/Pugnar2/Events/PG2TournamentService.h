#pragma once

#include "Core/Function.h"
#include "Core/String.h"

struct FPG2TournamentLeague
{
	int32 Id = 0;
	/** All that a fighter's statistics may come to. */
	int32 StatsLimit = 0;
};

/** A tournament as the server tells of it. -1 and empty texts stand for what it didn't say; times are its seconds. */
struct FPG2Tournament
{
	int32 Id = -1;
	int32 BoardId = -1;
	int32 LeagueId = -1;
	FString Name;
	int64 StartTime = -1;
	int64 EndTime = -1;
	/** For who has joined: when the fights of his room count. */
	int64 RoomStartTime = -1;
	int64 RoomEndTime = -1;
	/** Nobody can join in the last seconds. */
	int32 TimeBuffer = -1;
	/** Until then the winners can take what they won. */
	int64 RewardExpirationDate = -1;
	/** The section of the configuration that describes it. */
	FString ResId;
	FString TournamentType;
	/** Which of several that run side by side. */
	FString TournamentClass;
	TArray<FPG2TournamentLeague> Leagues;

	/** One tournament may have a room after the other. */
	int64 GetRoomStart() const { return RoomStartTime >= 0 ? RoomStartTime : StartTime; }
	int64 GetRoomEnd() const { return RoomEndTime >= 0 ? RoomEndTime : EndTime; }
	bool IsRoomOpen(int64 Time) const { return GetRoomStart() <= Time && Time <= GetRoomEnd(); }
};

/** One line of a leaderboard. */
struct FPG2Standing
{
	int32 AccountId = 0;
	/** From 0; -1 for nobody's. */
	int32 Position = -1;
	int32 Score = 0;
	FString Name;
	int32 Level = 0;
	/** The picture that he has chosen; empty for everybody's. */
	FString Avatar;
};

/** Which lines of a leaderboard are wanted. */
struct FPG2StandingsQuery
{
	enum class EKind
	{
		/** From a position on; 0 for the best. */
		Range,
		/** The player in the middle. */
		AroundPlayer,
		Player
	};
	int32 BoardId = 0;
	EKind Kind = EKind::Range;
	int32 First = 0;
	int32 Count = 0;

	static FPG2StandingsQuery OfPlayer(int32 Board) { return {Board, EKind::Player, 0, 1}; }
	static FPG2StandingsQuery Around(int32 Board, int32 Count) { return {Board, EKind::AroundPlayer, 0, Count}; }
	static FPG2StandingsQuery Top(int32 Board, int32 Count) { return {Board, EKind::Range, 0, Count}; }
	static FPG2StandingsQuery Range(int32 Board, int32 First, int32 Count)
	{
		return {Board, EKind::Range, First, Count};
	}
};

/** A fight of the star championship, as its players tell each other. */
struct FPG2StarChampionshipMessage
{
	int32 Class = 0;
	int32 SenderId = 0;
	int32 ReceiverId = 0;
	/** Of the week, from Sunday on. */
	int32 Day = 0;
	/** The sender's: 0 lost, 1 won, 2 drawn. */
	int32 Result = 0;
	int64 Time = 0;

	bool operator==(const FPG2StarChampionshipMessage&) const = default;
};

/**
 * What tournaments and leaderboards need of the game's server. Answers come on a later frame. The context is a name for
 * the request in the server's log. Without a server there is none of this, and the modes that live on it stay closed.
 */
class IPG2TournamentService
{
public:
	using FOnTournaments = TFunction<void(bool bSuccess, const TArray<FPG2Tournament>& Tournaments)>;
	using FOnStandings = TFunction<void(bool bSuccess, const TArray<FPG2Standing>& Standings)>;

	/** Null without a server, or while the player isn't known to it. */
	static IPG2TournamentService* Get();
	/** The server's connection puts itself here, and takes itself away. */
	static void Set(IPG2TournamentService* Service);

	virtual ~IPG2TournamentService() = default;

	virtual void ListTournaments(const FString& Context, FOnTournaments OnAnswer) = 0;
	/** Those that begin until then. */
	virtual void ListFutureTournaments(const FString& Context, int64 Until, FOnTournaments OnAnswer) = 0;
	/** Those that the player has joined. */
	virtual void ListPlayerTournaments(const FString& Context, FOnTournaments OnAnswer) = 0;
	/** Answers with the joined one alone. The second number is a league, or a price. */
	virtual void JoinTournament(const FString& Context, int32 Id, int32 Choice, FOnTournaments OnAnswer) = 0;
	virtual void RequestStandings(const FString& Context, const FPG2StandingsQuery& Query, FOnStandings OnAnswer) = 0;
	/** To what the player has; it may be negative. */
	virtual void AddScore(int32 BoardId, int32 Points) = 0;
	virtual void SendStarChampionshipMessage(const FPG2StarChampionshipMessage& Message) = 0;
};
