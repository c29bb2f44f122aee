#pragma once

#include "Fight/PG2FightTypes.h"
#include "Online/MultiplayerConfig.h"
#include "PG2MultiplayerRatingSystem.generated.h"

/** Works out how a fight between two players changes a rating. */
UCLASS()
class UPG2MultiplayerRatingSystem : public UObject
{
	GENERATED_BODY()

public:
	FMatchmakingRatingConfig Config;

	/** The streak counts wins in a row, or losses below 0. Even a defeat can help against somebody much stronger. */
	int32 ComputeRatingChange(int32 Rating, int32 OpponentRating, int32 Streak, EFightResult Result) const;
	/** Who wins again and again meets stronger opponents, and the other way round. */
	int32 GetAdjustedRating(int32 Rating, int32 Streak) const;

private:
	struct FLeague
	{
		float KFactor;
		float WinKOS;
		float WinS;
		float DrawS;
		float LoseS;
	};
	FLeague GetLeague(float Rating) const;
	/** 5 is the lowest, 0 is above them all. */
	int32 GetBronzeGroup(float Rating) const;
};
