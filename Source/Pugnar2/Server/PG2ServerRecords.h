#pragma once

#include "ServerData/PG2LeaderboardEntry.h"

class FTimeLockManager;

/** One message of the player's inbox, coming or going. */
struct FServerMessage
{
	/** The server's; empty for one that isn't kept there. */
	FString Id;
	/** Who sent it, or who shall get it. */
	int32 AccountId = 0;
	FString Type;
	TSharedPtr<FJsonObject> Body;
	int64 Time = 0;
	/** The server keeps it until the player comes. */
	bool bMd = false;

	static TSharedPtr<FServerMessage> Read(const FJsonObject& Json, const FTimeLockManager& Clock);
	void Write(FJsonObject& Json) const;
};
using FServerMessages = TArray<TSharedPtr<FServerMessage>>;

struct FServerEvent
{
	int32 Id = 0;
	FString Type;
	FString Name;
	TSharedPtr<FJsonObject> Config;
	int64 StartTime = 0;
	int64 EndTime = 0;
};

/** A player's profile, as the server keeps it. */
struct FServerPackage
{
	int32 AccountId = 0;
	/** Null for a damaged one. */
	TSharedPtr<FJsonObject> Package;
	/** The server has heard of the player, but has nothing of him. */
	bool bEmpty = false;
};

/** Which lines of which leaderboards are wanted. */
struct FScoreQuery
{
	/** The answer has it, too. */
	uint8 Id = 0;
	/** 'r' for a range, 'p' for the player alone, 'f' for the player's friends. */
	TCHAR Type = 'p';
	TArray<int32> BoardIds;
	/** The first position of a range: a number, or an expression that the server works out. */
	FString From;
	FString Count;

	static FScoreQuery Range(uint8 Id, int32 BoardId, const FString& From, int32 Count);
	/** With the player in the middle; who isn't ranked gets the first lines or the last ones. */
	static FScoreQuery AroundPlayer(uint8 Id, int32 BoardId, int32 Count, bool bTopWhenUnranked);
	static FScoreQuery Player(uint8 Id, const TArray<int32>& BoardIds) { return {Id, 'p', BoardIds}; }
	static FScoreQuery Friends(uint8 Id, int32 BoardId) { return {Id, 'f', {BoardId}}; }

	TSharedPtr<FJsonObject> ToJson() const;
};

/** By these the server's records tell what is asked of tournaments and rankings. */
namespace TournamentQuery
{
inline constexpr uint8 Top = 12;
inline constexpr uint8 Range = 13;
inline constexpr uint8 AroundPlayer = 14;
inline constexpr uint8 Player = 16;
}

struct FScoreBoard
{
	int32 BoardId = 0;
	int32 Size = 0;
	FLeaderboardEntries Entries;
};

struct FScoreAnswer
{
	/** That of the query. */
	int32 Id = 0;
	TArray<FScoreBoard> Boards;
};

struct FScoreSubmission
{
	int32 BoardId = 0;
	int32 Value = 0;
};

/** What a board has now. */
struct FScoreSubmitResult
{
	int32 BoardId = 0;
	int32 Value = 0;
	int64 Time = 0;
};
