#pragma once

#include "Server/PG2ServerAccount.h"

/** One line of a leaderboard. */
struct FLeaderboardEntry
{
	int32 AccountId = 0;
	/** From 0; -1 for who isn't ranked. */
	int32 Position = -1;
	int32 Score = 0;
	/** Seconds since 1970; -1 when nobody knows. */
	int64 Time = -1;
	/** Null until somebody looked the player up. */
	TSharedPtr<FServerAccount> Player;
};
using FLeaderboardEntries = TArray<TSharedPtr<FLeaderboardEntry>>;
