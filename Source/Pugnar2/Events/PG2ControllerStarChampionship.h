#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "Profile/PG2CurrencyTypes.h"
#include "Server/PG2TimeLocks.h"
#include "World/TimerManager.h"
#include "PG2ControllerStarChampionship.generated.h"

class UPG2ControllerOnlineSettings;
class UPG2ControllerStarChampionshipMaster;
class UPG2PlayerProfile;

/**
 * One of the star championships: a week in which a boxer fights by himself, a round a day, against those of the other
 * players. The player improves him; who isn't good enough after a day is out. Days of the week count from Sunday,
 * places in the standings from 0. Each of the requests is answered on a later frame, and the master tells what came of
 * it.
 */
UCLASS()
class UPG2ControllerStarChampionship : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** Once; the game has one object for each class. */
	void SetChampionshipClass(EStarChampionshipClass NewClass);
	EStarChampionshipClass GetChampionshipClass() const { return Class; }
	static const TCHAR* GetClassName(EStarChampionshipClass Class);
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void OnProfileReplaced() override { LoadState(); }
	/** Tells other players of their fights, one after the other. */
	virtual void Tick(float DeltaTime) override;
	/** For accounts that are old enough. */
	bool IsAvailable() const;

	// The championship

	void RequestTournaments();
	/** The one that can be joined now; null without one. */
	const FPG2Tournament* GetActiveTournament() const;
	/** False when there is nothing to join. A new championship ends what was left of the old one. */
	bool Join(int32 TournamentId, bool bForce);
	/** The tournament that is open now, with a boxer of the player's choice. */
	bool JoinWith(const FStarChampionshipBoxer& Boxer);
	bool HasJoined() const;
	/** Of the championship that the player is in; 0 without one. */
	int64 GetEndTime() const { return PlayerTournament ? PlayerTournament->GetRoomEnd() : 0; }
	/** Out, until this championship ends. */
	bool IsBlocked() const { return State.bBlocked; }
	/** The last day with fights. */
	static constexpr int32 LastRound = 6;
	/** Since the player joined, from 0. On the day after the last round there are no fights any longer. */
	int32 GetCurrentDayIndex() const;
	/** Whoever has joined late has fewer rounds. */
	bool IsLastRound() const;
	/** Nothing is left but to wait for the next championship. */
	bool AreAllRoundsFought() const;
	/** How many go on today; -1 on the first day, when all do. */
	int32 GetQualifyingPlaces() const;
	bool IsQualified(int32 Rank, int32 Participants, int32 DayIndex) const;
	FString GetRoundReward(int32 JoinDay, int32 Day) const;
	/** Of the round that goes on, or of the first one. */
	FString GetNextRoundReward() const;
	/** Of a day or of a whole championship. */
	bool HasRewardsToClaim() const;
	/** For the last day that the player came through. Gives it once, and returns what it was. */
	TArray<FString> ClaimDayReward();
	/** Places count from 1. */
	TArray<FString> GetTournamentRewards(int32 Place) const;
	/** For the place in the last championship. Gives them once; tokens that are left become coins. */
	TArray<FString> ClaimTournamentRewards();
	/** The server has closed a championship, maybe long ago. The score is packed, the place counts from 0. */
	void OnTournamentEnds(const FPG2Tournament& Ended, int32 Score, int32 Place);

	// The boxer

	const FStarChampionshipState& GetState() const { return State; }
	const TArray<FString>& GetAvailableBoxers() const { return AvailableBoxers; }
	void SetBoxer(const FStarChampionshipBoxer& Boxer);
	void SetBoxerStat(int32 Stat, int32 Value);
	int32 GetBoxerStat(int32 Stat) const;
	/** Not after his last fight. Those of the last round are all decided when the player first looks at it. */
	bool CanBoxerImprove() const;
	/** By coins, diamonds or a video, as often as the day allows. */
	bool CanUpgradeStat(ECurrencyType Payment, int32 Stat) const;
	void ApplyStatUpgrade(int32 Stat, int32 Amount, ECurrencyType Payment);
	/** Once a day, for who has none left; then the day's offer is gone. */
	bool TakeFreeTokenOffer();

	// Rounds

	/** Brings everything up to date and lets the fights take place that are due. */
	void StartRoundProcessing();
	bool IsProcessingRound() const { return bProcessing; }
	/** No fight has become due since the last time. */
	bool IsRoundUpToDate() const;
	const TArray<FPG2Standing>& GetLeaderboard() const { return Leaderboard; }
	/** Until the new one is complete, the old one stays. */
	void RefreshLeaderboard();
	/** The places that count today. */
	int32 GetLeaderboardSize() const;
	/** INDEX_NONE when nobody knows. */
	int32 GetPlayerPosition() const;
	int32 GetFightsUnlocked(int64 Now) const;
	/** Others may have fought the player before his own time for it has come. */
	TArray<FPG2StarChampionshipFightResult> GetShownFights() const;
	/** Another player's boxer has met this one. */
	void OnStarChampionshipMessage(const FPG2StarChampionshipMessage& Message);

	/** 0 lost, 1 won, 2 drawn. Of 100 points between two boxers, each makes one percent. */
	static int32 RollFightResult(int32 StatsSum, int32 OpponentStatsSum);
	static int32 RollMissedFightResult();
	/** Days from one weekday to the next such one. */
	static int32 CountDays(int32 From, int32 To) { return (To - From + 7) % 7; }

	/** Saves the profile. */
	void BuildStateJson(bool bUpload);
	void LoadState();

private:
	/** Lines of the standings that are asked for at once. */
	static constexpr int32 PageSize = 100;
	using EState = EStarChampionshipRoundProcessingState;

	EStarChampionshipClass Class = EStarChampionshipClass::ESCC_NONE;
	FStarChampionshipState State;
	bool bLoaded = false;
	TArray<FString> AvailableBoxers;
	TArray<FString> RoundRewards;
	TArray<FPG2StarChampionshipTournamentReward> TournamentRewards;

	TArray<FPG2Tournament> Tournaments;
	TOptional<FPG2Tournament> PlayerTournament;
	TArray<FPG2Standing> Leaderboard;
	/** The next one, as far as it has come. */
	TArray<FPG2Standing> LoadedLines;
	bool bLoadingLeaderboard = false;
	/** As the server has it, for who hasn't the whole board. */
	FPG2Standing OwnStanding;
	/** What an older profile of this account has reached in the championship that is being joined. */
	int32 ScoreBeforeJoining = 0;
	/** Until the server has answered, nothing is known of the round. */
	bool bJoining = false;

	bool bProcessing = false;
	EState ProcessingState = EState::ESCRPS_NOT_PROCESSED;
	/** Counted since 1970. */
	int64 ProcessedSlot = -1;
	FTimerHandle ListTimer;
	FTimerHandle BoardTimer;
	FRetryPause ListPause;
	FRetryPause PlayerPause;
	FRetryPause BoardPause;
	TArray<FPG2StarChampionshipMessage> OutstandingMessages;
	int64 LastMessageTime = 0;

	UPG2ControllerStarChampionshipMaster& GetMaster() const;
	UPG2PlayerProfile& GetProfile() const;
	const UPG2ControllerOnlineSettings& GetSettings() const;
	/** An answer that comes when the championship is gone changes nothing. */
	template <typename Answer>
	TFunction<void(bool, const TArray<Answer>&)> Bind(
		void (UPG2ControllerStarChampionship::*Handler)(bool, const TArray<Answer>&))
	{
		return [Weak = TWeakObjectPtr<UPG2ControllerStarChampionship>(this), Handler](
				   bool bSuccess, const TArray<Answer>& Answers)
		{
			if (Weak.IsValid())
				(Weak.Get()->*Handler)(bSuccess, Answers);
		};
	}
	/** Of any class. */
	static bool IsStarChampionship(const FPG2Tournament& Tournament);
	bool IsOfOtherClass(const FPG2Tournament& Tournament) const;
	int32 GetToday() const;
	int32 GetJoinDay() const;
	int64 GetFightSlot() const;
	/** Leaves those that the player got, and saves. */
	void GiveRewards(TArray<FString>& Rewards, int32 Round);

	void RequestPlayerTournaments();
	using FRequest = void (UPG2ControllerStarChampionship::*)();
	void AskAgainLater(FRetryPause& Pause, FTimerHandle& Timer, FRequest Request);
	void OnTournaments(bool bSuccess, const TArray<FPG2Tournament>& Found);
	void OnPlayerTournaments(bool bSuccess, const TArray<FPG2Tournament>& Found);
	/** The championship that the player's boxer is in, and not out of. */
	bool IsOwn(int32 TournamentId, int64 EndTime) const;

	/** The account had no championship before this profile. */
	void FinishAccountCheck();
	void OnJoined(bool bSuccess, const TArray<FPG2Tournament>& Joined);
	void RequestNextLines();
	void OnLeaderboard(bool bSuccess, const TArray<FPG2Standing>& Standings);
	void RequestOwnStanding();
	void OnOwnStanding(bool bSuccess, const TArray<FPG2Standing>& Standings);
	int32 FindOwnLine() const;

	void FinishProcessing(bool bUpload);
	void ProcessRound();
	void ProcessMessages();
	/** Ends the days that are over; those who didn't come had luck or not. False for who is out. */
	bool CatchUp();
	void RankStandings();
	/** Whoever is good enough has something to claim. */
	void JudgeDay(bool bAllFought);
	void PassRound(int32 Round, int32 Rank);
	void ProcessFights(int32 Count);
	bool IsFitOpponent(const FPG2Standing& Opponent) const;
	void Fight(const FPG2Standing& Opponent);
	void SendScore();
	void AwardTokens();
	/** Who is out can't spend them. */
	void ExchangeUselessTokens();
};
