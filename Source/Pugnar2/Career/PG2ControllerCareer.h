#pragma once

#include "Career/PG2CareerConfig.h"
#include "Career/PG2CareerSettings.h"
#include "Controllers/PG2Controller.h"
#include "Core/Optional.h"
#include "PG2ControllerCareer.generated.h"

class UPG2FighterProfile;
class UPG2NewCareer;
class UPG2PlayerProfile;
struct FCustomizable;

/** Something to tell the services that count what players do. */
struct FPG2CareerReport
{
	FString Name;
	/** Empty for an event without a number. */
	FString Parameter;
	int32 Value = 0;
	/** It shows where the player came from, and isn't for our own statistics. */
	bool bAttribution = false;
};
DECLARE_MULTICAST_DELEGATE_OneParam(FPG2OnCareerReport, const FPG2CareerReport&);

/**
 * Knows which fight the player has chosen, in the career or elsewhere, and carries it from the map through the fight to
 * the reward. Chapters, stages and tiers count from 0 in the manager's selected table; INDEX_NONE is none of them.
 */
UCLASS()
class UPG2ControllerCareer : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2NewCareer* newCareerManager;
	UPROPERTY()
	bool SkipBoostScreen;

	FPG2OnCareerReport OnCareerReport;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	/** The stages stay as they were when the game began: screens and fights hold on to them. */
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	virtual void OnProfileReplaced() override;

	UPG2NewCareer* GetNewCareerManager() const { return newCareerManager; }
	const FCareerConfig& GetCareerConfig() const { return CareerConfig; }
	bool IsNewCampaignEnabled() const;
	UPG2FighterProfile* GetCurrentFighter() const;

	// The chosen fight

	int32 GetCurrentChapterIndex() const { return CurrentChapter; }
	int32 GetCurrentStageIndex() const { return CurrentStage; }
	int32 GetCurrentTierIndex() const { return CurrentTier; }
	/** Has the stage's content loaded when it is another one than before. */
	void SetCurrentStage(int32 Chapter, int32 Stage);
	void SetCurrentTierIndex(int32 Tier);
	/** Moves on to the stage that the last win has opened. */
	void AdvanceToNextStage();

	/** A fight of another mode takes the place of the career's. */
	void SetCurrentEventOverride(const FCareerEventSettings& Event);
	void ClearEventOverride() { EventOverride.Reset(); }
	/** Null without one. */
	const FCareerEventSettings* GetEventOverride() const { return EventOverride ? &*EventOverride : nullptr; }
	bool HasEventOverride() const { return GetEventOverride() != nullptr; }

	/** The chosen stage is none of the career's but a tournament's, or a friend's. */
	bool IsTournamentStageSelected() const { return IsChosenOutside(ECareerEventType::CareerEventType_Tournament); }
	bool IsFriendsFightStageSelected() const { return IsChosenOutside(ECareerEventType::CareerEventType_FriendsPVP); }

	// What the configuration says of a stage. There is always an answer, if only an empty one

	const FCareerStageSettings& GetStageInfo(int32 Chapter, int32 Stage) const;
	const FCareerEventSettings& GetStageData(int32 Chapter, int32 Stage, int32 Tier) const;
	const FCareerEventSettings& GetCurrentStageTier() const;
	/** Null outside the table. */
	const FCareerChapterSettings* GetChapterInfo(int32 Chapter) const;
	int32 GetChapterCount() const;
	int32 GetStageCount(int32 Chapter, bool bIncludeSideEvents) const;

	// How far the player has come

	bool IsStageUnlocked(int32 Chapter, int32 Stage) const;
	bool IsNextStageUnlocked() const;
	bool IsChapterUnlocked(int32 Chapter) const;
	int32 GetLastUnlockedChapter() const;
	// By day, whichever career is selected: the night begins at the first continent again.
	int32 GetFurthestContinent() const;
	/** One more than the last continent's when the career is won. */
	int32 GetCompletedChapterCount() const;

	/** Lessons and tournaments that are played elsewhere don't count unless asked for. */
	int32 GetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier, bool bIgnoreRedirect = false) const;
	int32 GetStageStars(int32 Chapter, int32 Stage) const;
	int32 GetStageMaxStars(int32 Chapter, int32 Stage) const;
	int32 GetChapterStars(int32 Chapter) const;
	int32 GetChapterMaxProgress(int32 Chapter) const;
	int32 GetTotalStars() const;
	int32 GetMaxStars() const;
	int32 CountCompletedStages() const;
	int32 GetCurrentStageProgressNumber() const;
	/** Of both tables together. */
	int32 GetTotalCareerProgress() const;
	/** "12", or "27_premium" for a side event. */
	FString GetCurrentStageId() const;
	/** How much condition the career allows; below 1 it says nothing about that. */
	int32 ComputeMaxEnergy() const;
	void InvalidateProgressCaches();
	void ResetStarCaches() { TotalStarsCache = MaxStarsCache = INDEX_NONE; }

	/** How statistics call it. */
	static FString GetCareerEventTypeName(ECareerEventType Type);

	// One fight from beginning to end

	/** Gives the copy of an opponent the statistics for the coming fight. Those of some events follow the player's. */
	void PrepareOpponent(FEventOpponent& Opponent, int32 Index, bool bOffline = false);
	/** Counts the fight as lost until it is over, so that leaving the game saves nobody's record. */
	void OnFightStarting();
	/** It has begun, and nobody has ended it yet. */
	bool IsFightOpen() const { return bFightOpen; }
	/** False for a fight that has ended before, or that never was one. */
	bool CloseFight() { return std::exchange(bFightOpen, false); }
	/**
	 * What a victory in the chosen fight brings besides the usual pay, the prize last. The screen before the fight
	 * promises it, and it is the one that is given. Nothing for what was won before.
	 */
	TArray<FString> GetStake() const;
	/**
	 * Main fights had no robes as prizes once. Whoever won them then has them coming to him, from the first menu on
	 * that he sees: by then it is clear which of his profiles counts.
	 */
	void OweRobes();
	EFightResult GetLastFightResult() const { return LastFightResult; }
	void SetLastFightResult(EFightResult Result) { LastFightResult = Result; }
	/** After the fight, before its win is recorded. */
	void UpdateCareerProgress();
	/**
	 * A win of the career goes into the profile and may open the next stage. False when there was nothing left to win
	 * in that tier, or the fight was none of the career's. The caller saves.
	 */
	bool RecordStageWin();
	/** The last win was the chapter's end. True once. */
	bool ConsumeChapterJustCompleted() { return std::exchange(bChapterJustCompleted, false); }
	/** The last win was a stage's main fight, and the first one there. True once. */
	bool ConsumeMainFightJustWon() { return std::exchange(bMainFightJustWon, false); }
	void ReportStageUnlocked(int32 StageNumber);
	/** The menu in which the player goes on after a fight of the career; null after any other. */
	const TCHAR* GetMenuAfterFight() const;

	int32 GetFightCoins(int32 Level, EFightResult Result) const;
	int32 GetFightExperience() const;
	int32 GetWinExperience(int32 Experience) const;

	// What the career's stages bring

	/** Tells the fighter's inventory which items the career gives, and where. */
	void RefreshCareerItemStates() const;
	void RefreshSetItemStates() const;
	/** Teaches the fighter the special moves of all open stages, and names them. */
	TArray<FString> UnlockCareerSpecialMoves(bool bIncludeStageUnlocks) const;
	bool IsSuperFocusAvailable() const;
	void CollectSpecialMoveStages(TArray<FString>& OutLockedIds, TMap<FString, int32>& OutStageById) const;

private:
	int32 CurrentChapter = INDEX_NONE;
	int32 CurrentStage = INDEX_NONE;
	int32 CurrentTier = INDEX_NONE;
	EFightResult LastFightResult = EFightResult::EFR_None;
	/** Outlives whoever set it. */
	TOptional<FCareerEventSettings> EventOverride;

	FCareerStageSettings TournamentStage;
	FCareerStageSettings FriendsFightStage;
	FCareerStageSettings FallbackStage;
	FCareerEventSettings DefaultTier;
	FCareerConfig CareerConfig;

	bool bChapterJustCompleted = false;
	bool bMainFightJustWon = false;
	bool bFightOpen = false;
	bool bLossPending = false;
	bool bRobesOwed = false;
	mutable int32 TotalStarsCache = INDEX_NONE;
	mutable int32 MaxStarsCache = INDEX_NONE;
	int32 RegularStageTotal = 0;

	/** What was won in that town before there were any to win. */
	TArray<FString> FindMissingRobes(int32 Chapter, int32 Stage) const;
	bool IsChosenOutside(ECareerEventType Type) const { return EventOverride && EventOverride->EventType == Type; }
	/** The continents of the night count on from those of the day. */
	int32 GetContinentNumber(int32 Chapter) const;
	void TrainBeginner(const UPG2PlayerProfile& Profile) const;
	bool IsRedirected(const FCareerEventSettings& Tier) const;
	bool CountsAsLostUntilOver() const;
	void BookLoss();
	void TakeLossBack();
	/** The last that is open, by day or by night. */
	int32 GetFurthestContinentOfAll() const;
	void CountWin();
	int32 ApplyCampaignMultiplier(int32 Experience) const;
	int32 ReadStatSpec(const FEventOpponent& Opponent, int32 Stat, int32 Basis) const;
	void ReportChapterCompleted() const;
	void Report(const FString& Name, bool bAttribution = false) const;
	FString GetStagePackage() const;
};
