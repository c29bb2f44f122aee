#pragma once

#include "Career/PG2CareerSettings.h"
#include "PG2NewCareer.generated.h"

class FCareerSection;
class UPG2ControllerCareer;
class UPG2ControllerOnlineSettings;
class UPG2GameInstance;
class UPG2PlayerProfile;

/** A lesson that is played as a fight, and what the fighter gets for it. */
struct FPG2NewCareerTutorialInfo
{
	ENewCareerNavigationTarget Target = ENewCareerNavigationTarget::NavigationTarget_WorldMap;
	/** Its fight among the tutorial fights, and the number under which the profile remembers it. */
	int32 Order = 0;
	ENewCareerTutorialRewardType RewardType = ENewCareerTutorialRewardType::RewardType_Health;
	int32 RewardAmount = 0;
	bool bCompleted = false;
	/** The setting that may change the reward. */
	FString ConfigKey;
};

/**
 * The career as a whole: its chapters, and how far the player has come in them. There are two tables of chapters, the
 * career itself and the career night; one of them is selected, and all places are meant in that one. Places count from
 * 0, and outside the table the answer is 0, false or null.
 */
UCLASS()
class UPG2NewCareer : public UObject
{
	GENERATED_BODY()

public:
	void Initialize(UPG2GameInstance* InGameInstance);
	/** Carries over what the player won in the first campaign. */
	void OnProfileLoaded(UPG2PlayerProfile* Profile);
	/** The player's group may fight elsewhere. */
	void ApplyArenaOverrides();

	// What the configuration allows

	bool IsNewCareerEnabled() const { return NewCareerEnabled; }
	bool IsNewCampaignEnabled() const { return NewCampaignEnabled; }
	bool IsNewCampaignTutorialEnabled() const { return NewCampaignTutorialEnabled; }
	bool IsCareerNightEnabled() const { return CareerNightEnabled; }
	bool AreTutorialsEnabled() const { return TutorialsEnabled; }
	bool IsTournamentEnabled() const { return TournamentEnabled; }
	float GetNewCampaignExpMultiplier() const;

	// Chapters and stages

	/** Of the selected table. */
	const TArray<FCareerChapterSettings>& GetChapters() const;
	const FCareerChapterSettings* FindChapter(int32 Chapter) const;
	const FCareerStageSettings* FindStage(int32 Chapter, int32 Stage) const;
	const FCareerEventSettings* FindTier(int32 Chapter, int32 Stage, int32 Tier) const;
	int32 GetChapterCount() const { return GetChapters().Num(); }
	int32 GetStageCount(int32 Chapter, bool bIncludeSideEvents) const;
	int32 GetTierFightCount(int32 Chapter, int32 Stage, int32 Tier) const;
	/** INDEX_NONE without one. */
	int32 GetFirstSideEventIndex(int32 Chapter) const;
	/** The picture of a stage by its place in the whole career; empty beyond the last. */
	FString GetStageTileItem(int32 Index) const;
	/** Continents that the settings add have no pictures of their own. */
	FString GetStageBackground(int32 Chapter, int32 Stage) const;

	bool IsSecondTableActive() const { return CareerNightEnabled && CareerNightSelected; }
	/** Where the profile notes that the player has paid for the chapter's premium stage. The night has its own. */
	int32 GetPremiumStagePlace(int32 Chapter) const
	{
		return IsSecondTableActive() ? Chapter + FirstPremiumStageOfNight : Chapter;
	}
	void SetSecondTable(bool bSelected);

	// How far the player has come

	/** Fights won of a tier, never more than there are. */
	int32 GetStageTierProgress(int32 Chapter, int32 Stage, int32 Tier) const;
	void SetTierProgress(int32 Chapter, int32 Stage, int32 Tier, int32 Count);
	/** Of the two outer tiers; the one in between is either won or not. */
	int32 GetStageProgress(int32 Chapter, int32 Stage) const;
	int32 GetChapterProgress(int32 Chapter) const;
	int32 GetTableProgress() const;
	float GetCompletionRatio(bool bSecondTable);

	bool IsStageWon(int32 Chapter, int32 Stage) const;
	bool IsStageUnlocked(int32 Chapter, int32 Stage) const;
	/** Its last regular stage is won. */
	bool IsChapterCompleted(int32 Chapter) const;
	bool IsPreviousChapterWon(int32 Chapter) const;
	/** The number of the furthest regular stage that is open. */
	int32 GetCareerProgress() const;
	void ResetCachedProgress() { CachedProgress = 0; }
	struct FStagePlace
	{
		int32 Chapter = 0;
		int32 Stage = 0;
	};
	FStagePlace GetLastUnlockedStage() const;
	/** From the beginning to the first one that isn't won. */
	int32 CountCompletedStages() const;
	bool IsCareerNightUnlocked();
	/** The first career is won and the second one open, whichever is selected. */
	bool IsFirstTableFinished();

	/** Whom to fight next; INDEX_NONE in a tier without opponents. */
	int32 GetNextOpponentIndex(int32 Chapter, int32 Stage, int32 Tier) const;
	int32 GetCurrentOpponentIndex() const;
	/** The main fight once it is open, before that the tier with fewer wins; INDEX_NONE when all are won. */
	int32 GetNextTier(int32 Chapter, int32 Stage) const;
	/** What can be won in the career, and opens with its stages unless that is left out. */
	TArray<FString> GetCareerItemIds(bool bExcludeStageUnlocks) const;

	/** A star that was just won, for the stage's menu to show. The middle tier has none. False takes it back. */
	void SetPendingResult(bool bPending, int32 Chapter, int32 Stage, int32 Tier);
	bool IsPendingResult(int32 Chapter, int32 Stage) const;
	int32 GetPendingResultValue() const { return PendingTier; }

	// The running fight

	/** Is it one of the tables? */
	bool IsRegularStageFight() const;
	bool IsCurrentCareerEventTutorial() const;

	// Ways through the career's menu

	void NavigateTo(ENewCareerNavigationTarget Target);
	/** Shows the pre-fight panel for a tier, or the map for chapter -1. */
	void OpenStage(int32 Chapter, int32 Stage, int32 Tier);
	void OpenTutorialFight(ENewCareerNavigationTarget Target);

	const TArray<FCareerEventSettings>& GetTutorialFights() const { return TutorialFights; }
	/** In which the menu offers them. */
	static TArray<ENewCareerNavigationTarget> GetTutorialOrder();
	int32 GetCompletedTutorialCount() const;
	bool IsTutorialCompleted(ENewCareerNavigationTarget Target) const;
	void MarkTutorialCompleted(ENewCareerNavigationTarget Target);
	/** Once after the lesson; the map then asks how the player wants to parry. */
	bool ConsumeParryJustLearnt() { return std::exchange(bParryJustLearnt, false) && !bParryChosen; }
	/** He was asked in the lesson already. */
	void OnParryChosen() { bParryChosen = true; }
	FPG2NewCareerTutorialInfo GetTutorialInfo(ENewCareerNavigationTarget Target) const;
	/** NavigationTarget_TutorialMAX unless the coming fight is a lesson. */
	ENewCareerNavigationTarget GetCurrentTutorialTarget() const;
	/** INDEX_NONE unless the coming fight is a lesson. */
	int32 GetCurrentTutorialFightIndex() const;
	/** Somebody in this stage does what the player hasn't learnt yet. */
	bool IsTutorialRequired(int32 Chapter, int32 Stage) const;

	/** Nobody, without a name, when the section has no such opponent. */
	FEventOpponent ReadOpponent(const FString& Section, const FString& Key, const FString& AppearancePrefix);

private:
	friend class UPG2ControllerCareer;

	/** As the tables write it. */
	struct FOpponentLook
	{
		FString Morphs;
		FString Items;
	};

	TWeakObjectPtr<UPG2GameInstance> GameInstance;
	TMap<ENewCareerNavigationTarget, FPG2NewCareerTutorialInfo> TutorialInfos;
	/** 0 until it is worked out. */
	mutable int32 CachedProgress = 0;
	bool bResultPending = false;
	FStagePlace PendingPlace;
	int32 PendingTier = 0;

	bool NewCareerEnabled = false;
	bool NewCampaignEnabled = false;
	bool NewPostFightEnabled = false;
	bool CareerNightEnabled = false;
	bool CareerNightSelected = false;
	bool NewCampaignTutorialEnabled = false;
	bool TutorialsEnabled = false;
	bool bParryJustLearnt = false;
	bool bParryChosen = false;
	bool TournamentEnabled = false;

	TArray<FCareerChapterSettings> Chapters;
	TArray<FCareerChapterSettings> CareerNightChapters;
	TArray<FCareerEventSettings> TutorialFights;
	/** Looks that opponents of the career night may borrow. */
	TArray<FOpponentLook> AppearancePool;
	uint32 BoxersDefaultApperanceSeed = 0;

	const UPG2ControllerOnlineSettings& GetSettings() const;
	UPG2PlayerProfile* GetProfile() const;
	UPG2ControllerCareer* GetController() const;

	void ReadFlags();
	/** Some players fight elsewhere. */
	void ReadTutorialInfos();
	void ReadSingleChapterTable();
	void ReadChapterTable(
		TArray<FCareerChapterSettings>& OutTable, const FString& SectionPrefix, const FString& FallbackPrefix);
	void ReadChapters(TArray<FCareerChapterSettings>& OutTable, const FString& SectionPrefix,
		const FString& FallbackPrefix, bool bShortKeys, const FString& DefaultReward);
	FCareerStageSettings ReadStage(
		const FCareerSection& Section, const FString& Key, bool bShortKeys, const FString& DefaultReward);
	FCareerEventSettings ReadTier(const FCareerSection& Section, const FString& Key, bool bShortKeys);
	void ReadTutorialFights();
	/**
	 * Model is another opponent, who gives him what he lacks: "C3.S01_T1_B2" is one of the third chapter, and so is
	 * "Chapter3.S01_T1_B2" in the first table.
	 */
	FOpponentLook ReadLook(
		const FCareerSection& Section, const FString& Key, const FString& Model, const FString& AppearancePrefix);
	void BorrowLook(FOpponentLook& Look);

	bool FindFurthestStage(FStagePlace& OutPlace) const;
	bool IsSideEventUnlocked(int32 Chapter, int32 Stage) const;

	void MigrateLegacyProgress();
	void CompletePreviousStage(int32 Chapter, int32 Stage);
	void SetStageProgressFraction(float Fraction, int32 Chapter, int32 Stage);
	void SplitStageProgress(int32 Chapter, int32 Stage, int32 Wins);

	void EnterMode(ECareerEventType Type) const;
	void ShowPanel(const TCHAR* MenuName) const;
	void ShowFight(const FCareerEventSettings& Fight) const;
};
