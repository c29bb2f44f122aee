#pragma once

#include "Career/PG2CareerSettings.h"
#include "Controllers/PG2Controller.h"
#include "Events/PG2LiveOpsTypes.h"
#include "Profile/PG2EconomyEvent.h"
#include "World/TimerManager.h"
#include "PG2ControllerLiveOps.generated.h"

class APG2BoxerFight;
class UPG2ControllerCareer;
class UPG2PlayerProfile;

/** With the index of the task. */
DECLARE_MULTICAST_DELEGATE_TwoParams(FPG2OnLiveOpsTask, const FLiveOpsEvent&, int32);

/**
 * Runs the live event: for some days there are tasks to do all over the game, each with its reward, and in the end a
 * fight for the main one. Whoever knows of something that could be a task reports it here. Tasks count from 0.
 */
UCLASS()
class UPG2ControllerLiveOps : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FPG2OnLiveOpsTask OnTaskProgress;
	/** Another one goes on, or none. */
	FSimpleMulticastDelegate OnEventChanged;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;
	virtual void BeginDestroy() override;
	virtual void OnProfileReplaced() override;

	// The event

	bool IsFeatureEnabled() const { return bFeatureEnabled; }
	int32 GetUnlockInStage() const { return UnlockInStage; }
	const FLiveOpsEvent& GetEvent() const { return Event; }
	/** Seconds since 1970; not above 0 while nobody knows them. */
	int64 GetCurrentTimestamp() const;
	int32 GetSecondsLeft() const;
	int32 GetSecondsToNextEvent() const;
	bool IsEventActive() const { return GetSecondsLeft() > 0; }
	/** Its time is up, or there is nothing left to win. */
	bool IsFinished() const;
	/** Once the career has come far enough, the event begins for the player. False before. */
	bool TryActivate();
	/** The configuration may have another event now. */
	void OnConfigUpdated();
	/** Makes room for the next event. The menu still shows the pictures of this one. */
	void ArchiveFinishedEvent();
	void ResetEvent();
	/** Each answers true only while there is something new since the event was last shown. */
	bool ShouldShowAfterFightPopup();
	/** The event has been shown as it is now. */
	void MarkShown();

	// Tasks

	/** The first open task of that kind takes the amount. False when there is none. */
	bool ReportTaskEvent(ELiveOpsTaskKind Kind, int32 Amount = 1, const FString& Param = FString());
	void AddTaskProgress(int32 TaskIndex, int32 Amount);
	/** Once after each fight. */
	void EvaluateFightTasks();
	/** 0 when no task is of that kind. */
	int32 GetTaskParamInt(ELiveOpsTaskKind Kind);
	/** It has been paid for. */
	void SkipTask(int32 TaskIndex);
	void OnSkipVideoWatched(int32 TaskIndex);
	void SetTaskWUFlag(int32 TaskIndex);
	void SetTaskCTFlag(bool bValue, int32 TaskIndex);
	/** What the player will get when he claims it. */
	void SetTaskReward(int32 TaskIndex, const FString& Reward);
	void ClaimTaskReward(int32 TaskIndex, bool bAutoClaim);
	void ClaimAllCompletedRewards();
	/** Opens a task that waits for its time, or for the one before it. */
	void UpdateTaskUnlockTimer(int32 TaskIndex, bool bPreviousCompleted);

	// The last fight

	void SetFightFeePaid();
	void OnFightFeeVideoWatched();
	void StartLiveOpsFight();
	/** He has handed over the main reward. */
	void OnHostBeaten();

	// Offers

	/** What the screen shows now. */
	FString GetCurrentOffer();
	int32 GetAvailableOfferCount() const { return GetAvailableOffers().Num(); }
	bool CanRefreshOffer() const { return Event.bCanRefreshOffer && GetAvailableOfferCount() > 1; }
	/** There is another one that the player can have. */
	bool HasNextOffer() const { return FindNextOffer() != CurrentOfferIndex; }
	/** To the next one. It has been paid for. */
	void RefreshOffer();

	/** "liveOps_popup" and the like, with the state of all tasks. */
	void SendEventAnalytics(const FString& EventName, const FString& Where) const;

	void DebugSetEndTime(int32 Seconds);
	void DebugCompleteAllTasks();
	/** Counts from 1. */
	void DebugCompleteTask(int32 Number);

private:
	UPROPERTY()
	UPG2ControllerCareer* Career;

	int32 UnlockInStage = 0;
	bool bFeatureEnabled = false;
	ELiveOpsAfterFightPopupMode AfterFightPopupMode = ELiveOpsAfterFightPopupMode::Always;
	/** 0 without an event. */
	int64 EventEnd = 0;
	int64 NextEventStart = 0;
	FLiveOpsEvent Event;
	/** Of the event whose host was challenged last. */
	int64 HostFightEnd = 0;
	TMap<int32, FTimerHandle> UnlockTimers;
	FTimerHandle ScheduleTimer;
	int32 CurrentOfferIndex = 0;
	int32 LastPopupCompletedCount = 0;
	int64 LastPopupTotalProgress = 0;

	UPG2PlayerProfile& GetProfile() const;
	/** Looks again when this event ends, or the next one begins. */
	void FollowSchedule();
	/** Perhaps one goes on by now. */
	void LookForEvent();
	void ReturnToSavedEvent(int64 Now);
	void FindEvent(int64 Now);
	void TakeEvent(const FString& ResourceName, int64 Start, int64 End, const FString& EndText, int64 Now);
	void LoadFromProfile();
	void SaveToProfile();
	void RefreshTaskFromConfig(int32 TaskIndex);
	void UnlockTasks();
	void ClearUnlockTimers();
	int32 GetSecondsUntil(int64 Time) const;

	void OnEconomyEvent(const struct FPG2EconomyEvent& Economy);
	void OnProfileChanged(const struct FProfileChangedEventArgs& Change);
	bool CanTasksProgress();
	bool CanProgress(const FLiveOpsTask& Task) const;
	void CompleteTask(int32 TaskIndex);
	void OnTaskCompletedUnlocks(int32 CompletedIndex);
	FPG2EventParameters MakeReport(int32 TaskIndex = INDEX_NONE) const;
	TArray<FString> GetAvailableOffers() const;
	int32 ChooseOffer(int32 OfferCount);
	/** The present one, when the player can have no other. */
	int32 FindNextOffer() const;
	int32 ChooseOpponentLevel();
};
