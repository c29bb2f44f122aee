#pragma once

#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "Economy/PG2DailyTask.h"
#include "World/TimerManager.h"
#include "PG2ControllerDailyTasks.generated.h"

class APG2BoxerFight;
enum class ECareerEventType : uint8;
enum class EFightResult : uint8;
class UPG2ControllerOnlineSettings;
class UPG2PlayerProfileManager;

/** Which task, how many steps are done, and how many it takes. */
DECLARE_MULTICAST_DELEGATE_ThreeParams(FPG2OnTaskProgress, EDailyTaskType, int32, int32);

enum class EDailyTaskDay : int32
{
	NotStarted,
	Active,
	Expired
};

/**
 * What the player is asked to do today. The rest of the game reports every step with AddProgress; what is counted, and
 * when a new day begins, is up to this. The state lies in the current fighter and is saved with the profile.
 */
UCLASS()
class UPG2ControllerDailyTasks : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	FPG2OnTaskProgress OnTaskProgress;
	/** There may be other rewards to claim. */
	FSimpleMulticastDelegate OnTasksChanged;
	/** A day has begun or ended, or the player is another one. */
	FSimpleMulticastDelegate OnNewTasks;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void OnProfileReplaced() override;

	// For the rest of the game

	/** One step. */
	void AddProgress(EDailyTaskType Type);
	/** For tasks that count points. */
	void AddProgressAmount(EDailyTaskType Type, int32 Amount);
	/** All tasks that a fight as a whole counts for. */
	void ReportFight(ECareerEventType Event, EFightResult Result);
	/** While it is set nothing is saved; fights have better things to do. */
	void SetDirty(bool bNewDirty);

	// For screens

	/** Reads the save, and begins a new day if need be. Menus call it when they open. */
	void Update(bool bSkipRestart);
	void RestartTasks();
	void UpdateUnlocks(bool bInitial);
	int64 GetSecondsLeft() const;
	EDailyTaskDay GetState() const { return State; }
	bool AreTasksEnabled() const { return bTasksEnabled; }

	const TArray<FDailyTaskRewardItem>& GetTasks() const { return Tasks; }
	const FDailyTaskRewardItem* FindTask(EDailyTaskType Type) const;
	int32 GetUnlockedTaskCount() const;
	int32 GetClaimableCount() const { return ClaimableCount; }
	/** What the boxer has and can be made better. */
	TArray<FString> FindUpgradableItems() const;
	/** Where in the career such fights wait: rather in the one that is on the map, and as far as the player has come.
	 */
	TOptional<FDailyTaskStage> FindStageOf(EDailyTaskType Type) const;
	/** Once for each task. False when there is nothing to claim. */
	bool ClaimTask(EDailyTaskType Type, UPG2PlayerProfileManager& Purse);
	/** The player has seen that everything is done. */
	void SetPanelStatus(bool bDone);
	bool GetPanelStatus() const { return bPanelStatus; }

	/** The screen with the tasks covers what is below it. */
	bool IsPanelOpen() const { return bPanelOpen; }
	void SetPanelOpen(bool bNewPanelOpen) { bPanelOpen = bNewPanelOpen; }

	void ScheduleReminder();

private:
	TArray<FDailyTaskRewardItem> Tasks;
	int64 StartTimestamp = 0;
	int64 ExpirationTimestamp = 0;
	/** Where two clocks disagree, the end of these tasks by the one that is ahead. */
	int64 ExpirationAhead = 0;
	EDailyTaskDay State = EDailyTaskDay::NotStarted;
	bool bUserNotified = false;
	/** Once switched off, they stay so until the next start. */
	bool bTasksEnabled = true;
	bool bPanelStatus = false;
	bool bPanelOpen = false;
	bool bDirty = false;
	/** The day begins once the server has told it. */
	bool bWaitsForClock = false;
	bool bLocalPushActive = false;
	int32 LocalPushTimeBeforeEnd = 0;
	int32 ClaimableCount = 0;
	FTimerHandle UpdateTimer;

	const UPG2ControllerOnlineSettings& GetSettings() const;
	FString* GetSavedText() const;
	/** The save was read. */
	bool HasBegun() const { return StartTimestamp != 0; }
	bool LoadState();
	void SaveState();
	void UpdateState();
	void ReadDay(int64 Now);
	/** Of those that were saved. */
	bool AreTodaysTasks(int64 TodaysEnd);
	void ReadTasks();
	bool ReadTask(const FString& Section, FDailyTaskRewardItem& OutTask) const;
	void OnUpdateTimer();
	/** While the game runs. */
	void BeginDay();
	bool IsInRing() const;
	bool IsDayOver() const;

	bool CountsNow();
	bool IsInLesson() const;
	bool IsAvailable(const FDailyTaskRewardItem& Task) const;
	int32 CountTrainableLevels() const;
	int32 CountSpecialMoves() const;
	bool IsEverythingDone() const;
	void CheckAllTasks();
	/** Of all tasks of this type. */
	void CountSteps(EDailyTaskType Type);
	void CountStep(FDailyTaskRewardItem& Task);
	void ReportCompletion(EDailyTaskType Type) const;
	/** How far the player got. */
	void ReportLastDay() const;
	void RefreshClaimableCount();
	/** With what the player's perk adds. */
	int32 GetRewardAmount(const FDailyTaskRewardSlot& Slot) const;
	void GiveReward(UPG2PlayerProfileManager& Purse, const FDailyTaskRewardSlot& Slot) const;
	/** The player sees them in the next menu. */
	void GiveUnclaimedRewards() const;
};
