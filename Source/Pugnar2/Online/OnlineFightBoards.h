#pragma once

#include "Core/Optional.h"
#include "Object/DelegateMacros.h"
#include "Server/PG2TimeLocks.h"
#include "ServerData/PG2LeaderboardEntry.h"

class UPG2ControllerServer;
class UPG2GameInstance;
struct FKeyedRecord;

/** The two rankings that each player is in. */
enum class EOnlineFightBoard : uint8
{
	Global,
	/** Of the part of the world to which the career has led. */
	Regional
};
inline constexpr EOnlineFightBoard OnlineFightBoardKinds[] = {EOnlineFightBoard::Global, EOnlineFightBoard::Regional};

DECLARE_DELEGATE_ThreeParams(FOnRankingScores, EOnlineFightBoard Board, bool bTop, const FLeaderboardEntries& Rows);

/**
 * The rankings of online fights, on the server's leaderboards. A ranking runs for some days; then the server tells how
 * it ended, and the next request joins the new one.
 *
 * Requests wait in a queue until the server has answered them, however long that takes.
 */
class FOnlineFightBoards : FNoncopyable
{
public:
	void Init(UPG2GameInstance& InGameInstance);
	void Tick(float DeltaTime);

	void QueueTopScores(EOnlineFightBoard Board, int32 Count, const FOnRankingScores& OnScores);
	/** The player is in the middle. */
	void QueueSurroundingsScores(EOnlineFightBoard Board, int32 Count, const FOnRankingScores& OnScores);
	void QueuePlayerScore(EOnlineFightBoard Board, const FOnRankingScores& OnScores);
	/** What a fight has changed. It arrives once, also when the game ends or the connection breaks meanwhile. */
	void AddPoints(int32 GlobalPoints, int32 RegionalPoints, const FSimpleDelegate& OnDone);
	/** Nobody looks at the lists any longer, and nobody needs to join for them. What a fight has changed goes on. */
	void ClearRequests();
	/** Another account has other places and points. Its own, if it was here before, wait in its profile. */
	void BeginAnew();
	/** They may have ended without the game's knowledge: the next request joins again. */
	void ForgetBoards();

	int32 GetBoardId(EOnlineFightBoard Board) const { return GetNumber(Board, TEXT("BoardId")); }
	/** Seconds since 1970; 0 before the player has joined. */
	int32 GetBoardEndTime(EOnlineFightBoard Board) const { return GetNumber(Board, TEXT("EndTime")); }
	/** Seconds in which fights still count; below 0 once they don't. */
	int32 GetSecondsLeft(EOnlineFightBoard Board) const;
	/** Joined before, but the server counts what everybody has reached. */
	bool IsUpdating(EOnlineFightBoard Board) const;
	int32 GetRegionalBoardIndex() const;
	/** False while the account may still be in a ranking that a profile before this one has joined. */
	bool AreRankingsKnown() const;

	/** Of a ranking that is over; nothing when the player has no place in one, or has taken the reward. */
	struct FResult
	{
		EOnlineFightBoard Board = EOnlineFightBoard::Global;
		int32 BoardIndex = 0;
		/** From 0. */
		int32 Position = 0;
		int32 Score = 0;
		/** Tells one ranking from the next. */
		int32 EndTime = 0;
	};
	TOptional<FResult> GetResult(EOnlineFightBoard Board) const;
	void ForgetResult(EOnlineFightBoard Board);

	/** "Global" or "Regional", and what is to be kept about it in the profile. */
	static FString GetKey(EOnlineFightBoard Board, const TCHAR* Value);

private:
	enum class EKind : uint8
	{
		Join,
		TopScores,
		Surroundings,
		PlayerScore,
		AddScore
	};
	enum class EState : uint8
	{
		Queued,
		Sent,
		Failed,
		Completed
	};
	struct FOnlineFightKELPRequest
	{
		int32 Id = 0;
		EKind Kind = EKind::Join;
		EOnlineFightBoard Board = EOnlineFightBoard::Global;
		/** How many lines, or how many points. */
		int32 Value = 0;
		FOnRankingScores OnScores;
		FSimpleDelegate OnDone;
		EState State = EState::Queued;
		FRetryPause Pause;
		/** These points may have been sent before, and no answer came. */
		bool bMayHaveArrived = false;
	};
	/** An answer that still counts for a while. */
	struct FOnlineFightKELPRequestCache
	{
		EKind Kind;
		EOnlineFightBoard Board;
		int32 Value;
		int64 ExpiryTime;
		FLeaderboardEntries Rows;
	};

	UPG2GameInstance* GameInstance = nullptr;
	TArray<FOnlineFightKELPRequest> Requests;
	TArray<FOnlineFightKELPRequestCache> Cache;
	int32 RequestCounter = 0;
	float CheckTimer = 0.0f;
	/** The player's, by board, as the server has told them last. */
	TArray<int32> OwnScores = {0, 0};
	bool bPointsResumed = false;

	UPG2ControllerServer& GetServer() const;
	FKeyedRecord& GetRecord() const;
	int32 GetNumber(EOnlineFightBoard Board, const TCHAR* Value) const;
	bool IsJoined(EOnlineFightBoard Board) const;
	int32 FindRegion() const;
	/** As seconds. */
	int32 ReadMinutes(const TCHAR* Key, int32 Default) const;

	FOnlineFightKELPRequest& Add(EKind Kind, EOnlineFightBoard Board, int32 Value);
	/** Null for one that was given up meanwhile. */
	FOnlineFightKELPRequest* Find(int32 Id);
	/** The next ones to be sent, or null. */
	const FOnlineFightKELPRequest* FindPoints() const;
	void Process(int32 Id);
	void SetState(int32 Id, EState State);
	void RequireJoin(EOnlineFightBoard Board);

	/** False when the server takes no requests now. */
	bool Send(const FOnlineFightKELPRequest& Request);
	bool SendJoin(const FOnlineFightKELPRequest& Request);
	bool SendAddScore(const FOnlineFightKELPRequest& Request);
	bool AskWhetherPointsArrived(const FOnlineFightKELPRequest& Request);
	void OnPointsArrived(int32 Id, int32 NewScore);
	bool SendQuery(const FOnlineFightKELPRequest& Request);
	bool AnswerFromCache(const FOnlineFightKELPRequest& Request);
	void OnRows(int32 Id, const FLeaderboardEntries& Rows, bool bSuccess);
	void OnJoined(int32 Id, int32 BoardId, int32 EndTime);
	/** Who is new there begins with some points. */
	bool SendStartingScore(int32 Id, int32 BoardId, int32 EndTime);
	void RememberBoard(int32 Id, int32 BoardId, int32 EndTime);

	// Points stay in the profile until the server has confirmed them: the end of their ranking, the score before them,
	// and one change after the other.
	TArray<int32> GetUnsentPoints(EOnlineFightBoard Board) const;
	void SetUnsentPoints(EOnlineFightBoard Board, const TArray<int32>& Points);
	/** Those of an earlier game. */
	void ResumePoints();
	/** False while the profile of the account that has just checked in is on its way. */
	bool IsOwnProfile() const;

	void OnTournamentEnded(const FJsonObject& Json, int32 Score, int32 Position);
	void CheckForMissedEnds();
	void CheckForOldRankings();
	void KeepResult(EOnlineFightBoard Board, int32 BoardIndex, int32 Position, int32 Score, int64 EndTime);
	/** The ranking is over. */
	void Leave(EOnlineFightBoard Board);
};
