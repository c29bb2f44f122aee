#pragma once

#include "Game/PG2MinigameResult.h"
#include "Training/PG2MinigameTypes.h"
#include "World/Actor.h"
#include "World/TimerManager.h"
#include "PG2MinigameTraining.generated.h"

class APG2BoxerMinigame;
class ASkeletalMeshActor;
class UPG2ControllerSound;
class UPG2FighterProfile;
class UPG2GameInstance;
class UPG2PlayerProfile;
class UPG2TrainingMinigameChallenge;
struct FCareerEventSettings;
struct FMinigameBaseParams;
struct FMinigameRecord;
enum class EActionType : uint8;
enum class EBoostEffect : uint8;
enum class ESounds : uint8;

DECLARE_MULTICAST_DELEGATE_OneParam(FMinigameNumberEvent, int32);
DECLARE_MULTICAST_DELEGATE_OneParam(FMinigameSecondsEvent, float);
DECLARE_MULTICAST_DELEGATE_TwoParams(FMinigameExperienceEvent, int32 Amount, bool bLevelEarned);
DECLARE_MULTICAST_DELEGATE_OneParam(FMinigameGradeEvent, EMinigameInput);
DECLARE_MULTICAST_DELEGATE_OneParam(FMinigameFailEvent, EFailReason);

/**
 * A minigame of the gym. It trains one statistic of the player's fighter: every point of the score is a point of
 * experience. What the three have in common is here: the clock, the score, bonuses, focus, and the way out.
 */
UCLASS(Abstract)
class APG2MinigameTraining : public AActor
{
	GENERATED_BODY()

public:
	APG2MinigameTraining();

	/** That of the level; null where nobody trains. */
	static APG2MinigameTraining* Find(const UObject* Context);

	UPROPERTY()
	APG2BoxerMinigame* Boxer;
	/** What he works on. */
	UPROPERTY()
	ASkeletalMeshActor* Prop;
	UPROPERTY()
	UPG2FighterProfile* TrainedFighterProfile;

	FMinigameNumberEvent OnMultiplierChanged;
	FMinigameNumberEvent OnScoreAdded;
	FMinigameExperienceEvent OnExperienceGained;
	/** Seconds that were won. */
	FMinigameSecondsEvent OnTimeChanged;
	FMinigameGradeEvent OnActionGraded;
	FMinigameFailEvent OnFailed;
	/** In less than a second. */
	FSimpleMulticastDelegate OnSlomoEndsSoon;
	FSimpleMulticastDelegate OnSlomoEnded;
	FSimpleMulticastDelegate OnMinigameStartedEvent;
	FSimpleMulticastDelegate OnTimeOverEvent;
	FSimpleMulticastDelegate OnMinigameExited;

	// --- A run

	/** The boxer and what he works on must be there. */
	virtual void Initialize();
	virtual void StartMinigame();
	/** The time is over, and the player has seen it. */
	virtual void EndMinigame();
	/** Also before the time is over: what was earned until then counts. */
	virtual void ExitMinigame();
	/** What is seen and heard of it only. */
	void EndShow();
	/** The player doesn't want to go on, and so nothing counts. */
	void GiveUp();
	bool IsMinigameStarted() const { return bStarted; }
	bool IsMinigameEnded() const { return bTimeOver; }
	/** An exercise of the career: it earns points, and no experience. */
	bool IsPracticeRun() const { return bPracticeRun; }
	/** While a lesson has the floor there is no play. */
	void SetHeld(bool bNewHeld) { bHeld = bNewHeld; }
	bool IsHeld() const { return bHeld; }
	/** For lessons: nothing runs out, and what is asked for waits until the player does it. */
	void SetPatient(bool bNewPatient);

	virtual void Tick(float DeltaSeconds) override;

	// --- What the career asks for in an exercise

	FSimpleMulticastDelegate OnChallengeSet;
	FSimpleMulticastDelegate OnChallengeCleared;
	/** Null in the gym. */
	const UPG2TrainingMinigameChallenge* GetChallenge() const { return CurrentMinigameChallenge; }
	void SetChallenge(UPG2TrainingMinigameChallenge* Challenge);
	void ClearChallenge();

	// --- Numbers

	int32 GetScore() const { return Score; }
	int32 GetMultiplier() const { return Multiplier; }
	int32 GetMultiplierLimit() const;
	/** Time bonuses make it longer. */
	float GetRemainingTime() const;
	float GetTotalTime() const { return TotalTime; }
	int32 GetStatValue() const { return StatLevelStart + LevelsEarned; }
	/** Towards the next level, from 0 to 1. */
	float GetStatProgress() const;

	virtual EMinigameType GetMinigameKind() const = 0;
	virtual EFighterStat GetTrainedStatistic() const = 0;
	virtual const FMinigameBaseParams& GetParams() const = 0;

	// --- Focus: it fills with good hits, and slows the world down when the player uses it.

	/** From 0 to 1. */
	float GetFocus() const { return Focus; }
	bool IsSlomoActive() const { return SlomoTimeLeft > 0.0f; }
	void UseFocus();

	// --- What the player does

	virtual void OnAreaPressed(bool bLeft) {}
	virtual void OnAreaReleased(bool bLeft) {}
	/** Up and right are above 0. The finger began in that half of the screen. */
	virtual void OnGesture(bool bLeft, const FVector& Direction) {}
	/** A key that throws this punch in fights. */
	virtual void OnPunchKey(EActionType Punch, bool bPressed) {}
	/** The boxer's glove reaches what he works on. */
	virtual void OnBoxerHit() {}
	/** Does what is asked for now, for developers. */
	virtual void HitByItself() {}
	/** The minigame answers by itself, for developers. */
	void SetAutoInput(bool bEnabled) { bAutoInputEnabled = bEnabled; }

protected:
	struct FBonus
	{
		EMinigameBonus Kind = EMinigameBonus::EMB_None;
		float Value = 0.0f;
	};

	bool bAutoInputEnabled = false;
	/** Of answers and moves, for the career's report. */
	FPG2MinigameResult Counts;

	/** Whether the clock runs. */
	bool IsRunning() const { return bStarted && !bTimeOver && !bHeld; }
	bool IsPatient() const { return bPatient; }
	/** Every frame while it does. */
	virtual void Play(float DeltaSeconds) {}
	virtual void OnTimeOver();

	/** How far the difficulty has grown, from 0 to 1. */
	virtual float GetDifficulty() const;
	/** One for all kinds, so that each has its own share of the luck. */
	FBonus DrawBonus() const;
	/** Whether it would be of use now, and he has waited for it. */
	bool CanGive(EMinigameBonus Kind) const;
	float GetBonusProbability(EMinigameBonus Kind) const;
	FBonus MakeBonus(EMinigameBonus Kind) const;
	/** Seconds in a run. */
	virtual float GetTimeBonusLimit() const;
	void ApplyBonus(const FBonus& Bonus);
	/** Points, focus, sound and bonus. A wrong answer takes the multiplier away. */
	void ApplyActionResult(EMinigameInput Grade, const FBonus& Bonus, bool bAward = true);
	void AwardGrade(EMinigameInput Grade, int32 Count = 1);
	int32 GetPoints(EMinigameInput Grade) const;
	void OnActionFailed(EFailReason Reason);

	UPG2GameInstance* GetPG2GameInstance() const;
	UPG2PlayerProfile* GetPlayerProfile() const;
	void PlaySound(ESounds Sound, float Volume = 1.0f) const;
	/** How often the player has done the career's present exercise. */
	int32 GetCareerFight() const;
	/** Empty in the gym. */
	FString GetCareerSettings() const;
	/** One of the career's own numbers, or several. */
	struct FCareerSetting
	{
		FString Key;
		TArray<FString> Values;

		float Get(int32 Index, float Otherwise = 0.0f) const;
	};
	/** "t:30,c3:0;60;40". */
	static TArray<FCareerSetting> ReadCareerSettings(const FString& Text);
	/** "t:30,dt:20": a length of the run and of its growing difficulty. */
	static void ApplyCareerTimes(const FString& Text, FMinigameBaseParams& Params);
	/** Seconds until a bonus may come, by how much of a statistic the fighter has. */
	float GetBonusDelay(float AtMinimum, float AtMaximum, EFighterStat Stat) const;

private:
	bool bInitialized = false;
	bool bStarted = false;
	bool bTimeOver = false;
	/** What the run brought is the fighter's. */
	bool bSettled = false;
	bool bExited = false;
	bool bHeld = false;
	bool bPatient = false;
	bool bPracticeRun = false;
	/** One of those that the fighter has before he must rest. */
	bool bPlayTaken = false;

	/** Of the run's length; below 0 after time bonuses. */
	float ElapsedTime = 0.0f;
	float TotalTime = 0.0f;
	float TimeBonusSeconds = 0.0f;
	FTimerHandle EndTimer;

	int32 Score = 0;
	int32 Multiplier = 1;
	float Focus = 0.0f;
	/** Seconds of the slowed world. */
	float SlomoTimeLeft = 0.0f;
	bool bSlomoEndWarned = false;
	int32 FocusesUsed = 0;
	UPROPERTY()
	UPG2TrainingMinigameChallenge* CurrentMinigameChallenge;
	/** Of the minigame's time, when the multiplier last grew by a bonus. */
	float LastMultiplierTime = 0.0f;

	int32 ExperienceGained = 0;
	int32 LevelsEarned = 0;
	int32 StatLevelStart = 0;
	float StatProgressStart = 0.0f;
	int64 StatExperience = 0;
	int64 StatExperienceNeeded = 0;

	/** Once the clock runs: until then the player may think better of it. */
	void TakePlay();
	void Settle();
	void ReadFighter();
	void CreateChallenge();
	/** What something that the fighter wears gives him; 0 without such a thing. */
	float GetPerk(EBoostEffect Effect) const;
	void AddScore(int32 Points);
	void AddExperience(int32 Amount);
	/** Nobody gets better than that. */
	bool IsFullyTrained() const;
	void AddMultiplier();
	void AddTime(float Seconds);
	void AddFocus(EMinigameInput Grade, int32 Count);
	void UpdateSlomo(float DeltaSeconds);
	void SetWorldSpeed(float Speed) const;
	const FMinigameRecord& GetRecord(const UPG2PlayerProfile& Profile) const;
	bool SubmitScore() const;
	void SendToLeaderboards() const;
	void ReportRun() const;
	const TCHAR* GetReportName() const;
	void ReportGivenUp(const FCareerEventSettings& Tier, int32 Fight) const;
	FMinigameResult MakeResult() const;
	/** The result then tells how far he is. */
	void TrainFighter(FMinigameResult& Result) const;
};
