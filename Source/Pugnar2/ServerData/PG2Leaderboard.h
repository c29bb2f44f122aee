#pragma once

#include "Core/Archive/Archive.h"
#include "CoreMinimal.h"
#include "Server/PG2ServerRecords.h"
#include "Server/PG2TimeLocks.h"
#include "TWSaveRecord.h"
#include "PG2Leaderboard.generated.h"

class UPG2LeaderboardsManager;

DECLARE_DELEGATE_ThreeParams(
	FOnLeaderboardLoaded, const FString& Context, const FLeaderboardEntries& Entries, bool bSuccess);

/** Scores on their way to the server; they have a file, so that none is lost. */
struct FScoreQueue final : FTWSaveRecord
{
	TArray<int32> Pending;
	/** Sent, but not confirmed yet. */
	TArray<int32> Sending;
	/** They may have arrived, if the player doesn't have this score any more. */
	bool bUnanswered = false;
	int32 ScoreBefore = 0;

	virtual void SerializeRecord(FArchive& Archive) override
	{
		Archive << Pending << Sending;
		// Older games end here.
		if (!Archive.IsLoading() || !Archive.AtEnd())
			Archive << bUnanswered << ScoreBefore;
	}
};

/**
 * One leaderboard of the server: reads parts of it, and brings the player's scores there. One request runs at a time; a
 * request that can't be made is answered at once, with nothing.
 */
UCLASS(Abstract)
class UPG2Leaderboard : public UObject
{
	GENERATED_BODY()

public:
	bool RequestTop(const FString& Context, int32 Count, const FOnLeaderboardLoaded& OnLoaded);
	/** Who isn't ranked gets the first lines, or the last ones. */
	bool RequestAroundPlayer(
		const FString& Context, int32 Count, bool bTopWhenUnranked, const FOnLeaderboardLoaded& OnLoaded);

	/** It is being asked, or takes scores. */
	bool IsBusy() const { return bBusy; }
	void AddScore(int32 Score);
	/** Or the server hasn't confirmed them yet. */
	bool HasUnsentScores() const { return !Queue.Pending.IsEmpty() || !Queue.Sending.IsEmpty(); }
	/** Sends what waits. */
	void Tick();

	/** Puts the latest score that the server has confirmed into a list that may not know it yet. */
	void KeepOwnScore(FLeaderboardEntries& Entries);

	int32 GetBoardId() const { return BoardId; }
	const FLeaderboardEntry& GetOwnEntry() const { return OwnEntry; }
	/** -1 for who isn't ranked. */
	int32 GetPlayerPosition() const { return OwnEntry.Position; }
	/** From now on the scores are his; those of an earlier run are sent, too. */
	void SetPlayer(int32 AccountId);
	/** The server told it. */
	virtual void SetOwnEntry(const FLeaderboardEntry& Entry);

protected:
	/** By these the server's records tell the queries apart. */
	struct FQueryIds
	{
		uint8 Top = 0;
		uint8 AroundPlayer = 0;
		uint8 AroundPlayerOrTop = 0;
	};
	FQueryIds QueryIds;
	/** The server adds to the score whatever comes, so that nothing may come twice. Elsewhere the best counts. */
	bool bIsSum = false;

	UPROPERTY()
	UPG2LeaderboardsManager* Manager;

	/** The file of the queue is named so, and after the player. Accepted scores go to Game Center, too, if it knows the
	 * board. */
	void Setup(UPG2LeaderboardsManager* InManager, int32 InBoardId, const FString& InFilePrefix,
		const FString& InGameCenterName = FString());
	bool Request(const FString& Context, const FScoreQuery& Query, const FOnLeaderboardLoaded& OnLoaded);
	virtual void OnScoreConfirmed(int32 Value) {}

private:
	int32 BoardId = 0;
	FString FilePrefix;
	FString GameCenterName;
	FLeaderboardEntry OwnEntry;
	FScoreQueue Queue;
	bool bBusy = false;
	/** What the server has of the player. */
	bool bScoreKnown = false;
	FRetryPause SendPause;

	FString GetQueueFileName() const;
	void SaveQueue();
	/** What has already arrived isn't sent again. */
	void AskForOwnScore();
	void OnOwnScoreKnown(int32 Score);
	void SendScores();
	void OnScoresSent(const TArray<FScoreSubmitResult>& Results, bool bSuccess);
};
