#pragma once

#include "CoreMinimal.h"
#include "PG2ELOSynchronizer.generated.h"

class UPG2LeaderboardsManager;

/** The player's rating in online fights. It changes when the server has counted a fight. */
UCLASS()
class UPG2ELOSynchronizer : public UObject
{
	GENERATED_BODY()

public:
	UPG2ELOSynchronizer* SetOwner(UPG2LeaderboardsManager* Manager)
	{
		Owner = Manager;
		return this;
	}

	int32 GetElo() const { return Elo; }
	/** After a fight; never below 0. */
	void ApplyEloChange(int32 Delta);
	void SetElo(int32 Value);

private:
	UPROPERTY()
	UPG2LeaderboardsManager* Owner;
	int32 Elo = 0;

	/** The fighter shows it. */
	void SyncToProfile() const;
};
