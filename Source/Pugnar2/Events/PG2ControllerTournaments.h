#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Function.h"
#include "Core/Optional.h"
#include "Events/PG2TournamentService.h"
#include "Events/PG2TournamentTypes.h"
#include "Fight/PG2FightTypes.h"
#include "Marketing/GameEvents.h"
#include "Server/PG2TimeLocks.h"
#include "Shared/PG2GameEventParam.h"
#include "World/TimerManager.h"
#include "PG2ControllerTournaments.generated.h"

class UPG2ControllerServer;
class UPG2PlayerProfile;
struct FEventOpponent;
struct FKeyedRecord;

DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnTournamentAnswer, bool);

/**
 * The weekly tournaments: everybody collects points in fights against ghosts, and the best places are rewarded. The
 * server runs them; without it there are none. Each answer is announced, whether it was good or not.
 */
UCLASS()
class UPG2ControllerTournaments : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FPG2OnTournamentAnswer OnTournamentList;
	FPG2OnTournamentAnswer OnPlayerTournaments;
	FPG2OnTournamentAnswer OnTournamentJoined;
	FPG2OnTournamentAnswer OnLeaderboard;
	FPG2OnTournamentAnswer OnPlayerData;
	FPG2OnTournamentAnswer OnTournamentEnded;

	/** Null before there is one. */
	static UPG2ControllerTournaments* Get();

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Online) override;
	virtual void BeginDestroy() override;

	/** The player is known to the server. */
	void OnCheckedIn();

	/** The player has come far enough in the career. */
	bool IsUnlocked() const;

	// The running tournament

	/** Null without one. */
	const FTournamentSettings* GetActiveTournament() const { return FindActiveTournament() ? &Settings : nullptr; }
	const FPG2Tournament* FindActiveTournament(ETournamentRequestStrategy Strategy);
	const FPG2Tournament* FindActiveTournament() const;
	int64 GetTournamentSecondsLeft() const;
	int64 GetJoinSecondsLeft() const;

	// The player's part in it. Answers are null before the server has given them

	const FPG2Tournament* GetTournaments(ETournamentRequestStrategy Strategy);
	const TArray<FPG2Standing>* GetTournamentEntry(ETournamentRequestStrategy Strategy);
	const FPG2Standing* GetTournamentData(ETournamentRequestStrategy Strategy);
	bool IsPlayerInCurrentTournament() const;
	/** Not older than a minute. */
	bool IsLeaderboardFresh() const { return !Standings.IsEmpty() && IsFresh(StandingsTime); }
	/** Into the league that fits the fighter. False when nothing was asked of the server. */
	bool JoinTournament(int32 TournamentId);
	/** False for who hasn't joined. */
	bool AddTournamentPoints(int32 Points);
	void ResetJoinedTournament();

	/** What the menus lead to: the last reward, the running tournament, or the way into it. */
	void Enter();
	/** On the career's map: what the last one has brought, or now and then that the running one waits. */
	void ShowNews();
	/** Against the next better one. False before the standings are known. */
	bool StartFight();
	/** The custom mode of the fight that was chosen last; empty unless it is one of a tournament with its own rules. */
	FString GetFightRules() const;
	/** For the fight that was stored last. */
	int32 GetPointsChange(EFightResult Result) const;
	const FTournamentFightCache& GetFightRecord() const { return FightCache; }
	bool StoreTournamentFightInfo(int32 OpponentPoints);
	/** Whoever leaves the game in the middle owes the points of a defeat. */
	void OnFightStarting() { OwePoints(EFightResult::EFR_Lose); }
	void RankFight(EFightResult Result);
	/** What the last fight has changed; nothing when the tournament was over. */
	TOptional<int32> GetPointsOfFight() const { return PointsOfFight; }

	// What it brings

	/** The server has closed a tournament. The place counts from 0. */
	void OnTournamentEndMessage(const FPG2Tournament& Tournament, int32 Score, int32 Place);
	bool IsRewardWaiting() const;
	/** Once, and also when its time has run out while the player looked at it. */
	void ClaimReward(const FTournamentEndSettings& End);
	/** The player sees his place. */
	void CountPlace(int32 Place) const;
	FTournamentEndSettings GetTournamentEndSettings() const;
	/** "Sun 01.03" */
	static FString GetTimeText(int64 Seconds);
	/** One that a tournament's settings name. It may have come with them. */
	FString GetNamedText(const FString& Key) const;
	/** In English, for reports. */
	FString GetScreenName(const FPG2Tournament& Tournament) const;

	/** Counts what the player does in tournaments. */
	void Count(EGameEvent GameEvent, const TArray<FGameEventParam>& Parameters = {}) const;

private:
	void CountEnd(const FPG2Tournament& Tournament, int32 Score, int32 Place, int32 RewardTier) const;

	/** Of the active tournament. */
	FTournamentSettings Settings;
	FTournamentFightCache FightCache;
	TOptional<int32> PointsOfFight;
	bool bFirstCheckInDone = false;
	TArray<FPG2Tournament> Tournaments;
	TOptional<FPG2Tournament> Joined;
	TArray<FPG2Standing> Standings;
	TOptional<FPG2Standing> PlayerData;
	double StandingsTime = 0.0;
	FTimerHandle StartTimer;
	FTimerHandle RetryTimer;
	FRetryPause ListPause;
	FRetryPause FuturePause;
	FRetryPause PlayerPause;
	FTimerHandle PointsTimer;
	int32 FightsAtLastReminder = 0;

	UPG2PlayerProfile& GetProfile() const;
	/** To what the server tells by itself. */
	void Listen(UPG2ControllerServer& Server);
	template <typename Answer>
	TFunction<void(bool, const TArray<Answer>&)> Bind(
		void (UPG2ControllerTournaments::*Handler)(bool, const TArray<Answer>&));
	/** For standings of the tournament that the player is in now. When he is in another one by then, that is asked. */
	IPG2TournamentService::FOnStandings BindForBoard(
		void (UPG2ControllerTournaments::*Handler)(bool, const TArray<FPG2Standing>&),
		void (UPG2ControllerTournaments::*AskAgain)());
	FEventOpponent MakeOpponent(const FPG2Standing& Rival) const;
	void ClearReward();
	void GiveSpecialReward(const FString& Ids) const;
	/** They stand in the profile until the server can be told. */
	void OwePoints(EFightResult Result);
	void SendOwedPoints();
	FKeyedRecord& GetOwedPoints() const;
	static bool IsFresh(double Time);
	bool IsUsable(const FPG2Tournament& Tournament) const;
	FTournamentSettings ReadSettings(const FString& Section) const;

	void RequestList();
	void RequestPlayerTournaments();
	/** Until the answers are there, the tournament is closed to the player. */
	void AskAgainLater(FRetryPause& Pause);
	void RequestStandings();
	void RequestPlayerData();
	/** Asks for the player's place as soon as his points have arrived. */
	void FollowPoints();
	void OnListAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found);
	void OnFutureAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found);
	void OnPlayerAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found);
	void OnJoinAnswer(bool bSuccess, const TArray<FPG2Tournament>& Found);
	void OnStandingsAnswer(bool bSuccess, const TArray<FPG2Standing>& Found);
	void OnPlayerDataAnswer(bool bSuccess, const TArray<FPG2Standing>& Found);
	void SchedulePushes() const;
	void Notify(const TCHAR* Name, bool bEnabled, const FString& TextKey, int64 Seconds) const;
};
