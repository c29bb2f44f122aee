#pragma once

#include "Career/PG2CareerTypes.h"
#include "Core/Function.h"
#include "Marketing/GameEvents.h"

class APG2HUD;
class UPG2ControllerPostFight;
class UPG2GameInstance;
enum ECareerCarouselMenuSlotType : uint8;
enum class EDailyTaskType : int32;
enum class EDifficultyFightKind : int32;
enum class EMinigameType : uint8;
struct FCareerConfig;
struct FAnalyticsEventValues;
using FPG2EventParameters = FAnalyticsEventValues;

/** What counts how a fight ended. A win comes first, then a loss. */
struct FFightEndEvents
{
	static constexpr EGameEvent None = EGameEvent::None;
	/** The third is a draw. */
	EGameEvent Ends[3] = {None, None, None};
	EGameEvent Knockouts[2] = {None, None};
	/** Against somebody who was better in everything. */
	EGameEvent AgainstBetter[2] = {None, None};
	EGameEvent Rows[2] = {None, None};
	/** Says what kind of player the other one was. */
	EGameEvent Opponent = None;
};

/** Of fights against players who were found for this one. */
inline constexpr FFightEndEvents OnlineEnds = {
	{EGameEvent::OnlineFightWon, EGameEvent::OnlineFightLost, EGameEvent::OnlineFightDrawn},
	{EGameEvent::OnlineFightWonByKnockout, EGameEvent::OnlineFightLostByKnockout},
	{EGameEvent::OnlineWinOverBetter, EGameEvent::OnlineLossToBetter},
	{EGameEvent::OnlineWinInRow, EGameEvent::OnlineLossInRow}, EGameEvent::OnlineOpponent};

/**
 * All that the game asks about one way to fight. There is one for each ECareerEventType, written down where the feature
 * lives; what it leaves out is as in most fights. Others ask it instead of comparing types.
 */
struct FFightMode
{
	ECareerEventType Type = ECareerEventType::CareerEventType_Max;

	/** There is always one, if only one that knows nothing. */
	static const FFightMode& Of(ECareerEventType Type);
	/** The fight that was chosen last: the coming one, the one in the ring, or the one that is just over. */
	static const FFightMode& Chosen(const UPG2GameInstance& Game);
	/** Null for a card that leads to no fight of its own. */
	static const FFightMode* FindByCard(ECareerCarouselMenuSlotType Card);
	/** What a stage of a chapter is called in the configuration. ParseCareerEventType reads other words. */
	static ECareerEventType ParseStageWord(const FString& Text);

	// What it is called

	/** In the configuration. */
	const TCHAR* Words[2] = {};
	/** There, a number follows. */
	bool bNumbered = false;
	/** Among the stages of a chapter. */
	const TCHAR* StageWords[2] = {};
	/** By analytics. */
	const TCHAR* ReportName = TEXT("");
	/** Where fights are counted. */
	const TCHAR* CountName = TEXT("");
	/** Begins its records in the player's profile; empty for what has none. */
	const TCHAR* RecordPrefix = TEXT("");
	/** Before the fight, in the career's texts. Without one, the opponent's name stands there. */
	const TCHAR* TitleKey = nullptr;
	/** Each word has its own line. */
	bool bPosterTitle = false;
	/** The fight brings a title of its own. */
	bool bNamedByFight = false;
	/** The names of both boxers are the title. */
	bool bNamedByBoxers = false;
	/** Of the lights over the ring before the fight. */
	FLinearColor LaserColor = FLinearColor::White;

	// What it is

	/** It teaches, and counts for nothing else. */
	bool bLesson = false;
	/** At the end of a chapter. */
	bool bBoss = false;
	/** The computer leads a boxer that somebody else has made. */
	bool bAgainstPlayer = false;
	/** The section of the settings that says how such boxers fight here; empty for one that holds elsewhere, too. */
	FString (*GetGhosts)(const UPG2GameInstance& Game) = [](const UPG2GameInstance&) { return FString(); };
	/** The result changes the player's place among all others. */
	bool bRanked = false;
	/** The result changes the player's rating. */
	bool bRated = false;
	/** Who has chosen it has no opponent yet: one of his rating is looked for. */
	bool bMatched = false;
	/** Nobody waits for the player. */
	bool bCanPause = true;
	/** An exercise of the gym, which has a name of its own in reports. */
	const TCHAR* ExerciseName = nullptr;
	EMinigameType Exercise{};
	bool IsExercise() const { return ExerciseName != nullptr; }

	// The way there and back

	/** The game mode's card in the menu over the career's map. */
	ECareerCarouselMenuSlotType Card{};
	/** Where it is chosen; null for the career's fights. */
	const TCHAR* Menu = nullptr;
	/** Where the player is once he has fought; null for that menu. */
	const TCHAR* MenuAfterwards = nullptr;
	/** A stage of this kind only leads to the game mode. */
	bool bPlayedElsewhere = false;
	void (*Enter)(const UPG2GameInstance& Game, const FFightMode& Mode) = &OpenMenu;
	/** Back from the ring, or from the screen before it. False when the menu is enough. */
	bool (*Return)(const UPG2GameInstance& Game, bool bFought) = [](const UPG2GameInstance&, bool) { return false; };
	/** Over that menu. */
	void (*ShowNews)(const UPG2GameInstance& Game, bool bFought) = &ShowChallenges;

	// What it costs

	/** An element of a list in "ConditionConfig"; null for fights at the usual price. */
	const TCHAR* CostKey = nullptr;
	int32 (*GetCostIndex)(const UPG2GameInstance& Game) = [](const UPG2GameInstance&) { return 0; };
	int32 UsualCost = 1;
	/** Nobody is too tired for it. */
	bool bNeedsNoCondition = false;

	// The opponent

	/** Of the fight's list. */
	int32 (*ChooseOpponent)(const UPG2GameInstance& Game, int32 Count) = &GetCareerOpponent;
	/** Others get stronger with the player. */
	bool bOpponentsHaveStats = false;
	EDifficultyFightKind Difficulty{};
	/** What the career hasn't taught yet can't be done in the ring. */
	bool bNeedsCareerLessons = false;

	// The fight

	/** The screen before it has come up. */
	void (*OnOffered)(const UPG2GameInstance& Game) = &DoNothing;
	void (*OnStarting)(const UPG2GameInstance& Game) = &DoNothing;
	/** The name of a custom mode; empty for the usual rules. */
	FString (*GetRules)(const UPG2GameInstance& Game) = [](const UPG2GameInstance&) { return FString(); };
	bool (*IsSeenFromTheSide)(const UPG2GameInstance& Game) = &GetCareerCamera;
	/** Whoever leaves the game in the middle has lost. */
	bool (*IsLostUntilOver)(const UPG2GameInstance& Game) = [](const UPG2GameInstance&) { return true; };
	void (*AskToGiveUp)(APG2HUD& HUD, const TFunction<void()>& GiveUp) = [](APG2HUD&, const TFunction<void()>& GiveUp)
	{ GiveUp(); };
	void (*OnGivenUp)(const UPG2GameInstance& Game) = &DoNothing;
	/** Before anything is given for it. */
	void (*OnFinished)(const UPG2GameInstance& Game) = &DoNothing;

	// What it brings

	/** How many fights come before this one, where several follow each other; null for those of the career. */
	int32 (*CountFightsBefore)(const UPG2GameInstance& Game) = nullptr;
	/** Nothing for who has given up. What was promised before the fight stands in the chosen event. */
	void (*Pay)(UPG2ControllerPostFight& PostFight) = [](UPG2ControllerPostFight&) {};
	/** Points that others see, also for who has given up. */
	void (*Rate)(const UPG2GameInstance& Game, EFightResult Result) = [](const UPG2GameInstance&, EFightResult) {};
	/** It shows what it brought by itself, and nothing of the rest follows. */
	bool bShowsResult = false;
	/** Further rewards for each fight, in "Postfight". */
	const TCHAR* RewardKey = nullptr;
	/** Percent of what the career pays; null for all of it. */
	int32 FCareerConfig::*CoinPercent = nullptr;
	int32 FCareerConfig::*ExperiencePercent = nullptr;
	/** For another win over the same opponent; null for the career's. */
	TArray<int32> FCareerConfig::*WinExperience = nullptr;

	// Who is told

	static constexpr EDailyTaskType NoDailyTask = static_cast<EDailyTaskType>(INDEX_NONE);
	EDailyTaskType DailyTask = NoDailyTask;
	bool bDailyTaskNeedsWin = false;
	EGameEvent StartEvent = EGameEvent::SpecialFightStarted;
	EGameEvent KindEvent = EGameEvent::None;
	FFightEndEvents EndEvents;
	/** Each returns what analytics calls the event, or nothing when it has told already. */
	FString (*ReportStart)(const UPG2GameInstance& Game, FPG2EventParameters& Parameters) = &ReportCareerStart;
	FString (*ReportEnd)(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters) = &ReportCareerEnd;
	FString (*ReportGiveUp)(const UPG2GameInstance& Game, FPG2EventParameters& Parameters) = &ReportCareerGiveUp;

	// As most do it

	static void DoNothing(const UPG2GameInstance& Game) {}
	static void OpenMenu(const UPG2GameInstance& Game, const FFightMode& Mode);
	static void ShowChallenges(const UPG2GameInstance& Game, bool bFought);
	static int32 GetCareerOpponent(const UPG2GameInstance& Game, int32 Count);
	static bool GetCareerCamera(const UPG2GameInstance& Game);
	static FString ReportCareerStart(const UPG2GameInstance& Game, FPG2EventParameters& Parameters);
	static FString ReportCareerEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters);
	static FString ReportCareerGiveUp(const UPG2GameInstance& Game, FPG2EventParameters& Parameters);
};
