#pragma once

#include "CoreMinimal.h"
#include "TWSaveRecord.h"
#include "PG2MultiplayerCache.generated.h"

/** What a live fight leaves behind if the game ends in the middle of it. */
UCLASS()
class UPG2MultiplayerCache : public UObject, public FTWSaveRecord
{
	GENERATED_BODY()

public:
	int32 PlayerRating = 0;
	int32 OpponentRating = 0;
	int32 StreakValue = 0;

	void Load();
	void Save();
	void MarkFightStarted() { SetFightInProgress(true); }
	void MarkFightFinished() { SetFightInProgress(false); }
	bool IsFightInProgress() const { return bFightInProgress; }

	virtual void SerializeRecord(FArchive& Archive) override;

private:
	/** Files have them, and nobody knows what for. */
	uint8 Reserved[3] = {};
	bool bFightInProgress = false;

	void SetFightInProgress(bool bInProgress);
};
