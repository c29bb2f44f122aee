#pragma once

#include "ServerData/PG2Leaderboard.h"
#include "PG2LeaderboardTournament.generated.h"

/** Of one tournament. */
UCLASS()
class UPG2LeaderboardTournament : public UPG2Leaderboard
{
	GENERATED_BODY()

public:
	UPG2LeaderboardTournament* Init(UPG2LeaderboardsManager* InManager, int32 TournamentId)
	{
		bIsSum = true;
		QueryIds = {.Top = TournamentQuery::Top,
			.AroundPlayer = TournamentQuery::AroundPlayer,
			.AroundPlayerOrTop = TournamentQuery::AroundPlayer};
		Setup(InManager, TournamentId, FString::Printf(TEXT("LT_%i"), TournamentId));
		return this;
	}
};
