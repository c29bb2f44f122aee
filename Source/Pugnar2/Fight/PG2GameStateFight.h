#pragma once

#include "Fight/PG2FightStatistic.h"
#include "World/GameState.h"
#include "World/TimerManager.h"
#include "PG2GameStateFight.generated.h"

class ACameraActor;
class AMatineeActor;
class APG2BoxerFight;
class APG2CameraFight;
class APG2CameraFightKD;
class APG2EntranceManager;
class APG2FightClinchMinigame;
class APG2FightKDMinigame;
class APG2PlayerController;
class APG2Ring;
class APG2TutorialManager;
class UPG2ControllerSound;
class UPG2GameInstance;

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FGameplayActionDispatcher, uint8, Action);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_ThreeParams(FFightStateChanged, uint8, StateIndex, bool, force, bool, onlyBroadcast);
DECLARE_DYNAMIC_MULTICAST_DELEGATE(FFightEvent);

/**
 * The course of a fight: entrance, greeting, rounds by the clock, breaks, knockdowns and clinches that outlast the
 * clock, and the end. The level's content hears of each change through OnFightStateChanged and answers with
 * ChangeStateEventCodeSide.
 */
UCLASS()
class APG2GameStateFight : public AGameState
{
	GENERATED_BODY()

public:
	APG2GameStateFight();

	/** What the boxers do, as EGameplayAction. */
	UPROPERTY(BlueprintAssignable)
	FGameplayActionDispatcher OnGameplayAction;
	UPROPERTY(BlueprintAssignable)
	FFightEvent OnEndStage0;
	UPROPERTY(BlueprintAssignable)
	FFightEvent OnStage0ShouldPrepare;
	UPROPERTY(BlueprintAssignable)
	FFightEvent OnStage0ForceLoad;
	/** Shown in breaks and before the fight only. */
	UPROPERTY(BlueprintReadWrite)
	TArray<AActor*> BreakActors;

	UPROPERTY(BlueprintReadOnly, Replicated)
	EFightState FightState = EFightState::FS_Loading;
	UPROPERTY(BlueprintReadOnly, Replicated)
	EFightState PreviousFightState = EFightState::FS_Loading;
	/** From 0. */
	UPROPERTY(BlueprintReadOnly, Replicated, meta = (ClampMin = "0", ClampMax = "99"))
	int32 RoundIndex = 0;
	/** Seconds since the round began. */
	UPROPERTY(BlueprintReadOnly, Replicated, meta = (ClampMin = "0", ClampMax = "3600"))
	int32 RoundTime = 0;
	UPROPERTY(BlueprintAssignable)
	FFightStateChanged OnFightStateChanged;

	UPROPERTY(BlueprintReadOnly, Replicated)
	APG2BoxerFight* Boxer1;
	UPROPERTY(BlueprintReadOnly, Replicated)
	APG2BoxerFight* Boxer2;
	UPROPERTY(BlueprintReadOnly)
	APG2Ring* Ring;
	UPROPERTY(BlueprintReadOnly, Replicated)
	APG2FightClinchMinigame* Clinch;
	UPROPERTY(BlueprintReadOnly, Replicated)
	APG2FightKDMinigame* Knockdown;
	/** Null outside tutorial fights. */
	UPROPERTY(BlueprintReadOnly)
	APG2TutorialManager* TutorialManager;
	UPROPERTY(BlueprintReadOnly, ReplicatedUsing = OnRep_FightConfig)
	FFightConfig FightConfig;
	UPROPERTY(BlueprintReadOnly)
	APG2CameraFight* DefaultCamera;
	UPROPERTY(BlueprintReadOnly)
	APG2CameraFightKD* FallingCamera;
	UPROPERTY(BlueprintReadWrite)
	ACameraActor* ReplayCamera;

	UPROPERTY(BlueprintAssignable)
	FFightEvent OnAIKnockedDown;
	/** The player didn't want to see the entrance or the break. */
	UPROPERTY(BlueprintAssignable)
	FFightEvent OnPlayerSkip;
	UPROPERTY(BlueprintReadOnly)
	EEntrancePhase EntrancePhase = EEntrancePhase::EP_ArenaShowing;
	UPROPERTY(BlueprintReadOnly)
	APG2EntranceManager* EntrancesManager;

	/** Custom fight modes listen to the rounds. */
	FFightEvent OnRoundStart;
	FFightEvent OnRoundEnd;

	virtual void BeginPlay() override;
	virtual void Tick(float DeltaSeconds) override;
	virtual void Destroyed() override;

	// --- Who fights ---

	UFUNCTION(BlueprintCallable)
	void SetFight(APG2BoxerFight* FirstBoxer, APG2BoxerFight* SecondBoxer, APG2Ring* RingActor,
		APG2FightClinchMinigame* ClinchActor, APG2FightKDMinigame* KnockdownActor, APG2CameraFight* FightCamera,
		APG2CameraFightKD* KnockdownCamera, APG2TutorialManager* TutManager);
	/** The one at the screen plays this one. */
	UFUNCTION(BlueprintPure)
	APG2BoxerFight* GetBoxerPlayer() const;
	UFUNCTION(BlueprintPure)
	APG2BoxerFight* GetBoxerOpponent() const;
	UFUNCTION(BlueprintPure)
	APG2Ring* GetRing() const { return Ring; }
	UFUNCTION(BlueprintPure)
	const FFightConfig& GetFightConfig() const { return FightConfig; }
	UFUNCTION(BlueprintPure)
	bool IsFightPossible() const { return Boxer1 && Boxer2; }
	/** Against another player, or what that one left behind. */
	bool IsPvP() const;
	/** The very first fight, which teaches. */
	UFUNCTION(BlueprintPure)
	bool GetIsInStage0() const;

	// --- The phases ---

	UFUNCTION(BlueprintCallable)
	void ChangeFightState(EFightState GameState) { MultiChangeFightState(GameState, false); }
	UFUNCTION()
	void OnRep_FightConfig();
	/** Nothing leads out of the summary, nor into the same phase again, unless it is forced. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiChangeFightState(EFightState GameState, bool force);
	/** What the game itself does when a phase begins. */
	UFUNCTION(BlueprintCallable)
	void ChangeStateEventCodeSide(EFightState GameState, bool force);
	/** A player has loaded the level, or wants to go on. With two of them, both have to. */
	UFUNCTION(Server, Reliable)
	void ServerSynchronizeLoading();
	/** False for a player who has said it in this phase already. */
	bool TakeReadiness(const APG2PlayerController& Player);
	UFUNCTION(Server, Reliable)
	void ServerSkipStep();
	UFUNCTION(NetMulticast, Reliable)
	void MultiSkipStep();

	/** The player has seen enough of what is shown now, or all of it. Another player may need longer. */
	void RequestSkip();
	/** The one at the other machine still has to come, or to choose. */
	bool IsWaitingForOtherPlayer() const;
	/** The arena is open, and nobody has found it, or got through its door. */
	bool IsWaitingForGuest() const;
	/**
	 * The player at the other machine is gone, or only his line: what has begun is over, and the rest is fought with
	 * the computer.
	 */
	void GoOnAlone(bool bOtherHasLeft);
	/** The other player was gone before the first round, and the computer boxes for him. */
	bool HasStandIn() const { return bStandIn; }
	/** Nobody knows whose line broke: who is down has lost, and otherwise the jury decides. */
	void EndUnfinished();
	/** The one at the other machine has given up. */
	void WinBySurrender();
	/** The player of this machine gives up, and the other one is told. */
	void Surrender();
	/** Who boxes at the other machine, as its game sends him. */
	void SetOpponentFighter(const FString& PackedProfile);

	/** A round is being fought, or what is left of it. */
	bool IsRoundInProgress() const;
	/** Somebody is being counted. */
	bool IsKnockdownActive() const;
	bool IsRoundRunning() const { return FightState == EFightState::FS_Fight; }
	/** Seconds; 0 outside rounds. */
	int32 GetRemainingRoundTime() const;
	/** From 0 to 1; 0 outside rounds. */
	float GetRoundProgress() const;
	void AddRoundTime(int32 Seconds) { RoundTime = FMath::Min(FightConfig.RoundLength, RoundTime + Seconds); }
	void ForceFinishRound();
	void EndFightAsLoss();
	void PlayGongSound();
	/** For lessons. */
	void SetRoundClockFrozen(bool bFrozen) { bRoundClockFrozen = bFrozen; }
	bool IsRoundClockFrozen() const { return bRoundClockFrozen; }

	// --- Points and results ---

	/** Closes the records of the round. The jury only speaks unless it is for the statistics alone. */
	void UpdateRoundStatistics(bool bStatisticsOnly);
	UFUNCTION()
	void SetJuryPoints();
	UFUNCTION(BlueprintCallable)
	EBoxerRoundResult GetBoxerRoundResult(bool ForLocalPlayer) const;
	/** To a guest: the host has told it. */
	bool IsResultKnown() const { return bResultKnown; }

	// --- Knockdowns and clinches ---

	void OnClinchStarted();
	void OnClinchFinished();
	void OnKnockdownStarted();
	void OnKnockdownFinished();
	/** The boxer is up again: the fight goes on in the middle of the ring. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiKnockdownSucceded();
	/** The boxer was counted out. */
	UFUNCTION(NetMulticast, Reliable)
	void MultiKnockdownFailed();
	/** The player doesn't want to wait for the opponent. */
	UFUNCTION(BlueprintCallable)
	void OnAIGetUpSkipped() { ScheduleOpponentGetUp(0.2f); }
	/** What follows a clinch or a knockdown is on its way. */
	bool IsFollowUpPending() const;

	// --- Entrance, see APG2EntranceManager ---

	UFUNCTION(BlueprintCallable)
	APG2EntranceManager* SpawnEntranceManager();
	UFUNCTION(BlueprintCallable)
	void EntrancePhaseFinished(EEntrancePhase Phase);
	UFUNCTION(BlueprintCallable)
	void SkipMatinees();
	UFUNCTION(BlueprintCallable)
	void SetCurrentActiveMatineeAndPlay(AMatineeActor* Matinee);
	UFUNCTION(Server, Reliable)
	void ServerPauseMatinee(bool NewIsPaused);
	UFUNCTION(NetMulticast, Reliable)
	void MultiPauseMatinee(bool NewIsPaused);

	// --- Fades; all times in seconds ---

	UFUNCTION(BlueprintCallable)
	void SetupFades(float fadeInTime, float fadeStillTime, float fadeOutTime, bool doFade);
	UFUNCTION(BlueprintCallable)
	void FadeStillAndIn(float fadeInTime, float fadeStillTime);
	UFUNCTION(BlueprintCallable)
	void FadeInClearTimer();
	void FadeIn();
	void FadeOut();

	UFUNCTION(BlueprintImplementableEvent)
	void EventPlayerIsCountedStart();

	// --- What developers type ---

	UFUNCTION(Exec)
	void CrowdRemove();
	UFUNCTION(Exec)
	void SwapProfiles();
	/** From 0 a fight camera; below, a state of the player's camera. */
	UFUNCTION(Exec)
	void SetCamera(int32 Index);
	UFUNCTION(Exec)
	void SetRounds(int32 Length, int32 Count);
	UFUNCTION(BlueprintCallable)
	void SetFightersToTPose();
	void RequestCrowdRemovalCheck() { bCrowdRemovalPending = true; }

private:
	UPROPERTY()
	AMatineeActor* ActiveMatinee;

	float FadeInTime = 0.5f;
	float FadeStillTime = 1.0f;
	float FadeOutTime = 0.5f;

	FTimerHandle RoundTimerHandle;
	FTimerHandle FadeTimerHandle;
	FTimerHandle FollowUpTimerHandle;
	FTimerHandle SkipStepTimerHandle;

	bool bRoundClockFrozen = false;
	bool bLastRound = false;
	bool bResultKnown = false;
	/** How far the first boxer leads in this round. A guest counts only some of what the jury looks at. */
	UPROPERTY(Replicated)
	float JuryLead = 0.0f;
	/** The line to him has broken, and what he said last holds. */
	bool bHostHasJudged = false;
	bool bStandIn = false;
	bool bCrowdRemovalPending = true;
	bool bMatineePaused = false;
	/** Of those who have to agree that the present phase is over. */
	int32 SynchronizedPlayers = 0;
	TArray<TWeakObjectPtr<const APG2PlayerController>> ReadyPlayers;
	/** This machine's player is one of them. */
	bool bReadyToGoOn = false;

	/** Who gives up may go, whatever the other machine does. */
	void LeaveSilentHost();
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetRoundStatistics(int32 Round, FFightStatistic PlayerStats, FFightStatistic OpponentStats);
	UFUNCTION(NetMulticast, Reliable)
	void MultiSetFightResult(EFightResult FightResultOnServer);
	/** A guest's clock only sounds. */
	void FollowRoundClock();
	void OnPartnerLost();
	void FollowJury();
	void ReportRound(int32 Round) const;
	/** How the player's boxer came out of the count. */
	void ReportKnockdown() const;

	UPG2GameInstance* GetPG2GameInstance() const;
	UPG2ControllerSound* GetSound() const;
	APG2PlayerController* GetPlayerController() const;
	/** The player's boxer comes first. */
	void ForEachBoxer(TFunctionRef<void(APG2BoxerFight&)> Call) const;
	void SetLastFightResult(EFightResult Result) const;
	EFightResult GetLastFightResult() const;

	/** For those who make the game. */
	void LogStep(const TCHAR* Name) const;
	/** Who has come to the ring by its address fights for nothing that was chosen in the menus before. */
	static void ForgetChosenFight(const UPG2GameInstance& Game);
	/** Whoever has found the ring by its address hasn't been told in the menus that a fight begins. */
	void OpenFight() const;
	void LeaveLoading();
	void EnterEntrance();
	/** In a fight that can't wait for him, the player may look at one while something new begins. */
	void CloseMenu() const;
	void EnterGreeting();
	/** In most lessons the player isn't offered any. */
	bool MayOpponentPickBoosts() const;
	void EnterFight();
	void EnterBreak();
	void EnterSummary();
	void ChooseFightCamera();
	void ClearBlood();

	void TickRoundClock();
	void PlayLastSeconds();
	void OnRoundTimeOver();
	bool IsAnybodyDown() const;
	bool IsClinchActive() const;
	void FinishRound();
	void ProcessRoundEnd();
	void ResumeAfterKnockdown();
	void PlaceAfterKnockdown(APG2BoxerFight& Downed, APG2BoxerFight& Standing) const;
	void ShowFightAgain();
	void ScheduleOpponentGetUp(float Delay);
	void SetFadeTimes(float In, float Still, float Out);
	void StartFade(float FromAlpha, float ToAlpha, float Duration) const;
	void HoldBlack(float Seconds);
	void FadeInAfter(float Seconds);
	void FadeFromBlack();
	void CheckCrowdRemoval();
};

/** That of the level in which the object lives; null when nothing is fought there. */
APG2GameStateFight* GetGameStateFight(const UObject* Context);
