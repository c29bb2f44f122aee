#pragma once

#include "ServerData/PG2Leaderboard.h"
#include "PG2LeaderboardsManager.generated.h"

class UPG2ControllerServer;
class UPG2ELOSynchronizer;
class UPG2LeaderboardMiniGame;
class UPG2LeaderboardPVP;
class UPG2LeaderboardTournament;

struct FLeaderboardConfig
{
	int32 BoardId = 0;
	FString GameCenterName;
};

/** Owns all leaderboards, and knows everybody who was on one of them. */
UCLASS()
class UPG2LeaderboardsManager : public UObject
{
	GENERATED_BODY()

public:
	UPG2LeaderboardsManager* Init(UPG2ControllerServer* InServer);
	/** While checked in, and the profile is known. */
	void Tick(float DeltaTime);
	/** Another session, or another device has played: everything is asked for anew. */
	void Reset();
	/** The player's own lines are there. */
	bool IsReady() const { return bBoardsReady; }

	UPG2LeaderboardPVP* GetPVPLeaderboard() const { return PVPLeaderboard; }
	UPG2LeaderboardMiniGame* GetJumpingRopeLeaderboard() const { return MiniGameLeaderboards[0]; }
	UPG2LeaderboardMiniGame* GetHeavyBagLeaderboard() const { return MiniGameLeaderboards[1]; }
	UPG2LeaderboardMiniGame* GetSpeedBagLeaderboard() const { return MiniGameLeaderboards[2]; }
	UPG2LeaderboardMiniGame* GetTotalLeaderboard() const { return MiniGameLeaderboards[3]; }
	/** Made when first asked for. */
	UPG2LeaderboardTournament* GetLeaderboard(int32 TournamentId);
	UPG2ELOSynchronizer* GetELOSynchronizer() const { return ELOSynchronizer; }
	UPG2ControllerServer* GetServer() const { return Server; }
	/** Null for who was on no leaderboard yet. */
	TSharedPtr<FServerAccount> FindPlayer(int32 AccountId) const { return Players.FindRef(AccountId); }

	/** The lines of one board, with their players. Of any number of requests at a time. */
	bool RequestEntries(const FString& Context, const FScoreQuery& Query, const FOnLeaderboardLoaded& OnLoaded);
	/** Of any board, around the player. One request at a time. */
	bool RequestLeaderboard(const FString& Context, int32 BoardId, int32 Count, bool bTopWhenUnranked,
		const FOnLeaderboardLoaded& OnLoaded);
	FLeaderboardConfig ReadConfig(const FString& Prefix, const TCHAR* RemoteKey) const;

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
	UPROPERTY()
	UPG2LeaderboardPVP* PVPLeaderboard;
	UPROPERTY()
	TArray<UPG2LeaderboardMiniGame*> MiniGameLeaderboards;
	UPROPERTY()
	TMap<int32, UPG2LeaderboardTournament*> Tournaments;
	UPROPERTY()
	UPG2ELOSynchronizer* ELOSynchronizer;

	TMap<int32, TSharedPtr<FServerAccount>> Players;
	bool bLoadingPlayers = false;
	bool bLoadingBoard = false;
	bool bBoardsReady = false;
	float RetryTimer = 0.0f;
	FRetryPause PlayersPause;

	void RequestPlayers();
	void OnPlayersLoaded(const TArray<FScoreAnswer>& Answers, bool bSuccess);
	TArray<UPG2Leaderboard*> GetOwnBoards() const;
};
