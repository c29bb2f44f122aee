#pragma once

#include "ServerData/PG2Leaderboard.h"
#include "PG2LeaderboardPVP.generated.h"

class UPG2ELOSynchronizer;

/** Where players of about the same rating meet. */
struct FPVPLeague
{
	/** 1 bronze, 2 silver, 3 gold, 4 above all; 0 for none. */
	uint8 Tier = 0;
	/** From 5, the lowest, to 1. */
	int32 Division = 0;
	int32 MinPoints = 0;
	int32 MaxPoints = 0;

	int32 GetIndex() const { return Tier == 0 ? 0 : Tier * 5 - Division; }
	/** The name of its belt's picture. */
	FString GetBadge() const;
	int32 GetNextThreshold() const { return MaxPoints + 1; }
};

/** Of the ratings from online fights. What it sends are their changes. */
UCLASS()
class UPG2LeaderboardPVP : public UPG2Leaderboard
{
	GENERATED_BODY()

public:
	UPG2LeaderboardPVP* Init(UPG2LeaderboardsManager* InManager);
	void SetELOSynchronizer(UPG2ELOSynchronizer* Synchronizer) { ELOSynchronizer = Synchronizer; }
	virtual void SetOwnEntry(const FLeaderboardEntry& Entry) override;

	/** 0 unless the server knows the player. */
	int32 GetElo() const;
	const FPVPLeague& GetCurrentLeague() const { return GetLeagueForPoints(GetElo()); }
	const FPVPLeague& GetLeagueForPoints(int32 Points) const;

protected:
	virtual void OnScoreConfirmed(int32 Value) override;

private:
	UPROPERTY()
	UPG2ELOSynchronizer* ELOSynchronizer;
	/** From the lowest to the highest. Made when first asked for. */
	mutable TArray<FPVPLeague> Leagues;

	void BuildLeagues() const;
	void SetElo(int32 Elo);
};
