#pragma once

#include "Career/PG2CareerSettings.h"
#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "Online/OnlineFightBoards.h"
#include "Profile/PG2EconomyEvent.h"
#include "World/TimerManager.h"
#include "PG2ControllerOnlineFight.generated.h"

class UPG2ControllerCareer;
class UPG2ControllerOnlineSettings;
class UPG2PlayerProfile;

/** Somebody's place in a ranking. Positions count from 0; -1 is nowhere. */
struct FRankingPlace
{
	int32 Score = 0;
	int32 Position = INDEX_NONE;

	bool operator==(const FRankingPlace&) const = default;
};

/** Whom the player fights. The opponent is a ghost: another player's boxer, as that player fights. */
struct FOnlineFightGhostInfo
{
	FString AIProfile;
	int32 AccountId = 0;
	FRankingPlace Regional;
	FRankingPlace Global;
};

struct FOnlineFightPlayerScoreInfo
{
	FRankingPlace Regional;
	FRankingPlace Global;
	/** What the loss that counts from the fight's beginning has cost. */
	int32 PendingLossPoints = 0;
};

/** The player's places after a fight, and before it. */
struct FOnlineFightRankingRecord
{
	FRankingPlace Regional;
	FRankingPlace LastRegional;
	FRankingPlace Global;
	FRankingPlace LastGlobal;
};

/**
 * Online fights: the search for an opponent near the player's place in the rankings, what a fight changes there, and
 * the rewards when a ranking ends. Without a server they are closed.
 */
UCLASS()
class UPG2ControllerOnlineFight : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void Tick(float DeltaTime) override;

	bool IsFeatureEnabled() const;
	bool IsAvailable() const;
	/** The career has come far enough. */
	bool IsUnlocked() const;
	int32 GetUnlockInStage() const { return UnlockInStage; }

	// Rankings

	FOnlineFightBoards& GetBoards() { return Boards; }
	/** No fights until it is known how the last ranking ended. */
	bool IsRankingUpdating() const;
	bool AreRankingsKnown() const { return Boards.AreRankingsKnown(); }
	/** False before the first fight of a ranking. */
	bool HasJoinedRanking() const { return Boards.GetBoardEndTime(EOnlineFightBoard::Global) > 0; }
	int32 GetRegionalBoardIndex() const { return Boards.GetRegionalBoardIndex(); }
	/** From 1; 0 when nobody knows. */
	int32 GetLastGlobalPos() const { return GetLast(EOnlineFightBoard::Global, TEXT("Pos"), INDEX_NONE) + 1; }
	int32 GetLastRegionalPos() const { return GetLast(EOnlineFightBoard::Regional, TEXT("Pos"), INDEX_NONE) + 1; }
	/** What the player has seen last of a ranking. */
	int32 GetLast(EOnlineFightBoard Board, const TCHAR* Value, int32 Default) const;
	void SetLastPosition(EOnlineFightBoard Board, int32 Position, int32 Score);
	int32 GetWins() const { return GetCount(TEXT("Wins")); }
	int32 GetLosses() const { return GetCount(TEXT("Losses")); }
	int32 GetDraws() const { return GetCount(TEXT("Draws")); }
	FString GetRankingName(int32 BoardIndex) const;
	FString GetRegionalRankingName() const { return GetRankingName(GetRegionalBoardIndex()); }
	/** Empty for a place without one. */
	FString GetRankingReward(EOnlineFightBoard Board, int32 BoardIndex, int32 Position) const;
	FOnlineFightRankingRecord GetRankingRecord() const;

	/** The next ranking that is over and whose reward the player hasn't taken. */
	TOptional<FOnlineFightBoards::FResult> GetUnclaimedResult() const;
	void ClaimRankingReward(const FOnlineFightBoards::FResult& Result);

	// The way to a fight

	/** Shows the panel before the fight, where nobody waits yet. */
	void PrepareOnlineFight();
	/** Tells when the opponent stands there, however long that takes. */
	void FindOpponent(const FSimpleDelegate& OnReady);
	void CancelOpponentSearch();
	const FCareerEventSettings& GetFight() const { return Fight; }
	const FOnlineFightGhostInfo& GetGhostInfo() const { return Ghost; }
	const FOnlineFightPlayerScoreInfo& GetPlayerScoreInfo() const { return Player; }
	int32 GetStartingRankingPoints() const;

	// The fight

	/** The fight that was chosen last is one of these. */
	bool IsOnlineFightInProgress() const;
	/** Seconds until the opponent has seen enough of the entrance, too; 0 when he wants to see all of it. */
	float GetEntranceSkipDelay() const;
	/** From the first bell to the result. */
	bool IsFightRunning() const { return Phase == EPhase::Running; }
	/** Until the line is back. */
	bool IsStandingStill() const { return bStandsStill; }
	/** The two have seen each other. From here on the fight counts as lost, so that nobody gains by leaving it. */
	void NotifyOpponentMet();
	/** Something else has come between them. */
	void NotifyFightCalledOff();
	void NotifyFightStarting();
	/** Whoever loses the connection has lost the fight, too; otherwise it counts for nothing. */
	bool IsDisconnectLoss() const;
	/** The player has been away for too long. */
	bool ShouldEndFight() const { return !SurrenderReason.IsEmpty() && IsOnlineFightInProgress(); }
	void OnFightEndedByTime();
	void ReportGiveUp(int32 Round);
	/** Adds what only online fights have, once the rankings know of the fight. */
	void ReportFightEnd(const FPG2EventParameters& Parameters);
	/** Once for each fight, when it is over. Tells when the rankings know. */
	void FinishFight(EFightResult Result, const FSimpleDelegate& OnDone);
	/** They don't know yet. */
	bool IsBeingRanked() const { return Phase == EPhase::BeingRanked; }
	int32 GetFightBaseCoins() const;

	// What a video brings

	FString GetVideoReward();
	/** Seconds until the next one. */
	int32 GetVideoCooldown() const;
	void GrantVideoReward();

private:
	/** For the places from First up to the one before Second, from 0. */
	struct FRewardRow
	{
		int32 First;
		int32 Second;
		FString Reward;
	};

	UPROPERTY()
	UPG2ControllerCareer* CareerController;
	FOnlineFightBoards Boards;
	/** Whose places these are. */
	int32 AccountId = 0;
	TArray<FRewardRow> GlobalRewards;
	TArray<TArray<FRewardRow>> RegionalRewards;
	int32 UnlockInStage = 4;
	int32 MatchmakingRange = 10;
	bool bMatchmakingWithRegionalPlayers = false;

	FCareerEventSettings Fight;
	FOnlineFightGhostInfo Ghost;
	FOnlineFightPlayerScoreInfo Player;
	FOnlineFightPlayerScoreInfo BeforeFight;
	FSimpleDelegate OnOpponentReady;
	FTimerHandle RetryTimer;
	bool bSearching = false;

	enum class EPhase : uint8
	{
		None,
		/** The fight counts as lost already. */
		OpponentMet,
		Running,
		BeingRanked
	};
	EPhase Phase = EPhase::None;
	bool bStandsStill = false;
	/** In which the fight counts as lost until it is over. */
	TPair<int32, int32> LossRankings = {0, 0};
	/** Waits for the rankings. */
	TOptional<FPG2EventParameters> EndReport;
	/** The connection was lost, and then the fight counts for nothing. */
	bool bNotCounted = false;
	FString SurrenderReason;
	int64 InactiveSince = 0;
	int32 DeactivateTime = 0;

	const UPG2ControllerOnlineSettings& GetSettings() const;
	UPG2PlayerProfile& GetProfile() const;
	int32 GetCount(const TCHAR* Result) const;
	void AddCount(const TCHAR* Result, int32 Change);
	/** The region's piece of a list, or the last one. */
	int32 GetForRegion(const TCHAR* Key, const TCHAR* Default) const;
	TArray<FRewardRow> ReadRewards(const FString& Prefix) const;
	void Report(const TCHAR* Name, const FPG2EventParameters& Parameters = {}) const;
	void AddPlaces(FPG2EventParameters& Parameters) const;

	// The search
	void StartSearch();
	void SearchAgain(bool bForgetBoards);
	void OnRegionalScores(const FLeaderboardEntries& Rows);
	void OnGlobalScores(const FLeaderboardEntries& Rows);
	void PickOpponent(const FLeaderboardEntries& Rows);
	void PickConfiguredGhost();
	FString PickAIProfile() const;
	void OnOpponentProfile(UPG2PlayerProfile* Profile, bool bSuccess);
	FEventOpponent MakeOpponent(const UPG2PlayerProfile& Profile) const;

	// Results
	/** What the rankings change by. Who beats a stronger opponent wins more. */
	int32 ComputePoints(bool bWin) const;
	void SendEndReport();
	void BookLoss();
	/** Returns the points that it has cost. */
	int32 TakeLossBack();
	void AddPoints(int32 Amount, int32 LossBack, const FSimpleDelegate& OnDone);
	/** The world's and the region's, told apart by their ends. */
	TPair<int32, int32> GetRankings() const;
	void RefreshPlaces(const FSimpleDelegate& OnDone);
	/** With that of the server, which may have brought another account. */
	UFUNCTION()
	void OnProfileCompared(bool bChanged, bool bSuccess);
	void OnConnectionChanged(bool bConnected, bool bWaitingForReconnect);
	void OnDeactivated();
	void OnReactivated();
	void UpdateBestPosition(int32 Position);
};
