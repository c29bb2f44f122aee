#include "Career/FightMode.h"
#include "Career/PG2CareerConfig.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Career/PG2NewCareer.h"
#include "Economy/PG2DailyTask.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Online/PG2MultiplayerManager.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2EconomyEvent.h"

// What is fought in the career, and around it.

namespace
{
constexpr FLinearColor Turquoise(0.0f, 0.9f, 0.9f);
constexpr FFightEndEvents SpecialEnds = {
	.Ends = {EGameEvent::SpecialFightWon, EGameEvent::SpecialFightLost, EGameEvent::SpecialFightDrawn}};

bool CountsWhenOver(const UPG2GameInstance&)
{
	return false;
}

void RateFight(const UPG2GameInstance& Game, EFightResult Result)
{
	UPG2MultiplayerManager& Ratings = *Game.GetMultiplayerManager();
	const UPG2FighterProfile* Opponent = Game.GetOpponentProfile()->GetCurrentFighter();
	if (Opponent)
		Ratings.UpdateRating(*Game.GetPlayerProfile()->GetCurrentFighter(), *Opponent, Ratings.GetStreak(), Result);
	Ratings.ForgetFight();
}

UPG2NewCareer& GetTable(const UPG2GameInstance& Game)
{
	return *Game.GetControllerCareer()->GetNewCareerManager();
}
}

extern const FFightMode LegendaryMode = {
	.Type = ECareerEventType::CareerEventType_Legendary,
	.Words = {TEXT("Reward"), TEXT("LegendaryFight")},
	.ReportName = TEXT("Legendary"),
	.CountName = TEXT("Reward"),
	.TitleKey = TEXT("LEGENDARY FIGHT"),
	.bPosterTitle = true,
	.LaserColor = Turquoise,
	.DailyTask = EDailyTaskType::DT_LEGENDARY_BOSS,
	.bDailyTaskNeedsWin = true,
	.EndEvents = SpecialEnds,
};

extern const FFightMode SuperFightMode = {
	.Type = ECareerEventType::CareerEventType_SuperFight,
	.Words = {TEXT("SuperFight")},
	.ReportName = TEXT("SuperFight"),
	.CountName = TEXT("SuperFight"),
	.TitleKey = TEXT("SUPER FIGHT"),
	.bPosterTitle = true,
	.LaserColor = Turquoise,
	.RewardKey = TEXT("PF_CareerFight"),
	.EndEvents = SpecialEnds,
};

extern const FFightMode StoryMode = {
	.Type = ECareerEventType::CareerEventType_Story,
	.Words = {TEXT("Story")},
	.ReportName = TEXT("Story"),
	.CountName = TEXT("Story"),
	.RewardKey = TEXT("PF_Story"),
	.StartEvent = EGameEvent::StoryFightStarted,
	.KindEvent = EGameEvent::RegularStageFight,
	.EndEvents = {.Ends = {EGameEvent::StoryFightWon, EGameEvent::StoryFightLost, EGameEvent::StoryFightDrawn}},
};

extern const FFightMode BossMode = {
	.Type = ECareerEventType::CareerEventType_StoryBoss,
	.Words = {TEXT("StoryBoss"), TEXT("BossFight")},
	.StageWords = {TEXT("bossfight"), TEXT("boss")},
	.ReportName = TEXT("BossFight"),
	.CountName = TEXT("StoryBoss"),
	.LaserColor = {1.0f, 0.38f, 0.05f},
	.bBoss = true,
	.RewardKey = TEXT("PF_StoryBoss"),
	.DailyTask = EDailyTaskType::DT_LEGENDARY_BOSS,
	.bDailyTaskNeedsWin = true,
	// The event for its start says which boss it is.
	.StartEvent = EGameEvent::None,
	.KindEvent = EGameEvent::ChapterBossFight,
};

extern const FFightMode SideEventMode = {
	.Type = ECareerEventType::CareerEventType_SideEvent,
	.Words = {TEXT("SideEvent")},
	.StageWords = {TEXT("sideevent"), TEXT("premium")},
	.ReportName = TEXT("SideEvent"),
	.CountName = TEXT("SideEvent"),
	.bNamedByBoxers = true,
	.LaserColor = Turquoise,
	.Menu = TEXT("careerMap"),
	.RewardKey = TEXT("PF_SideEvent"),
	.DailyTask = EDailyTaskType::DT_SIDE_EVENT,
};

/** Against somebody of the player's rating. */
extern const FFightMode RatedMode = {
	.Type = ECareerEventType::CareerEventType_PVP,
	.Words = {TEXT("PVP")},
	.ReportName = TEXT("OnlinePvP"),
	.CountName = TEXT("PVP"),
	.TitleKey = TEXT("PVP"),
	.bAgainstPlayer = true,
	.bRated = true,
	.bMatched = true,
	.Rate = &RateFight,
	.RewardKey = TEXT("PF_PVP"),
	.WinExperience = &FCareerConfig::ExpMultiplierPVP,
	.DailyTask = EDailyTaskType::DT_ONLINE_FIGHT,
	.StartEvent = EGameEvent::OnlineFightStarted,
	.KindEvent = EGameEvent::None,
	.EndEvents = OnlineEnds,
};

/** Without the game's server: anybody from the career. */
extern const FFightMode OfflineMode = {
	.Type = ECareerEventType::CareerEventType_Offline,
	.ChooseOpponent = [](const UPG2GameInstance&, int32 Count) { return FMath::RandHelper(Count); },
	.IsLostUntilOver = &CountsWhenOver,
};

// --- The gym

extern const FFightMode GymMode = {
	.Type = ECareerEventType::CareerEventType_Gym,
	.Words = {TEXT("Gym")},
	.StageWords = {TEXT("gym")},
	.ReportName = TEXT("Gym"),
	.CountName = TEXT("Gym"),
	.RewardKey = TEXT("PF_Gym"),
};

extern const FFightMode HeavyBagMode = {
	.Type = ECareerEventType::CareerEventType_Gym_HeavyBag,
	.Words = {TEXT("HeavyBag")},
	.StageWords = {TEXT("heavybag")},
	.ReportName = TEXT("GymHeavyBag"),
	.ExerciseName = TEXT("HeavyBag"),
	.Exercise = EMinigameType::MT_HeavyBag,
	.IsLostUntilOver = &CountsWhenOver,
	.RewardKey = TEXT("PF_Gym"),
};

extern const FFightMode SpeedBagMode = {
	.Type = ECareerEventType::CareerEventType_Gym_SpeedBag,
	.Words = {TEXT("SpeedBag"), TEXT("DoubleEndBag")},
	.StageWords = {TEXT("speedbag")},
	.ReportName = TEXT("GymSpeedBag"),
	.ExerciseName = TEXT("SpeedBag"),
	.Exercise = EMinigameType::MT_SpeedBag,
	.IsLostUntilOver = &CountsWhenOver,
	.RewardKey = TEXT("PF_Gym"),
};

extern const FFightMode JumpRopeMode = {
	.Type = ECareerEventType::CareerEventType_Gym_JumpRope,
	.Words = {TEXT("JumpRope"), TEXT("JumpingRope")},
	.StageWords = {TEXT("jumpingrope")},
	.ReportName = TEXT("GymJumpRope"),
	.ExerciseName = TEXT("JumpingRope"),
	.Exercise = EMinigameType::MT_JumpingRope,
	.IsLostUntilOver = &CountsWhenOver,
	.RewardKey = TEXT("PF_Gym"),
};

// --- Lessons

static bool ReturnToLessons(const UPG2GameInstance& Game, bool bFought)
{
	if (!bFought && !GetTable(Game).AreTutorialsEnabled())
		return false;
	GetTable(Game).NavigateTo(ENewCareerNavigationTarget::NavigationTarget_NewCareerMenu);
	return true;
}

static void OnLessonGivenUp(const UPG2GameInstance& Game)
{
	// The other lessons await him on the map.
	if (GetTable(Game).AreTutorialsEnabled())
		Game.GetControllerCareerCarouselMenu()->SetOpenRequested(true);
}

static void PayLesson(UPG2ControllerPostFight& PostFight)
{
	const UPG2ControllerCareer& Career = *PostFight.GetGameInstance()->GetControllerCareer();
	UPG2NewCareer& Table = *Career.GetNewCareerManager();
	const ENewCareerNavigationTarget Lesson = Table.GetCurrentTutorialTarget();
	// Who repeats it learns nothing new.
	if (Table.IsTutorialCompleted(Lesson))
		return;
	for (const FString& Reward : Career.GetCurrentStageTier().BaseRewards)
		PostFight.GiveReward(Reward, TEXT("Tutorial"));
	Table.MarkTutorialCompleted(Lesson);
}

static FString ReportLessonEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters)
{
	Parameters.Integers.Add(
		TEXT("currentStage"), GetTable(*PostFight.GetGameInstance()).GetCurrentTutorialFightIndex());
	return TEXT("tutorial_endFight");
}

static FString ReportLessonGivenUp(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	// Lessons have no rounds to speak of.
	Parameters.Integers = {{TEXT("currentStage"), GetTable(Game).GetCurrentTutorialFightIndex()}};
	return TEXT("tutorial.giveUp");
}

extern const FFightMode LessonMode = {
	.Type = ECareerEventType::CareerEventType_Tutorial,
	.Words = {TEXT("Tutorial")},
	.bNumbered = true,
	.ReportName = TEXT("Tutorial"),
	.CountName = TEXT("Tutorial"),
	.TitleKey = TEXT("TUTORIAL"),
	.bLesson = true,
	.bPlayedElsewhere = true,
	.Return = &ReturnToLessons,
	.CostKey = TEXT("TutorialFightCost"),
	.UsualCost = 0,
	.bNeedsNoCondition = true,
	.IsLostUntilOver = &CountsWhenOver,
	.OnGivenUp = &OnLessonGivenUp,
	.Pay = &PayLesson,
	.RewardKey = TEXT("PF_Tutorial"),
	.CoinPercent = &FCareerConfig::TutorialBaseRewardMultiplier,
	.ExperiencePercent = &FCareerConfig::TutorialBaseExpMultiplier,
	.ReportEnd = &ReportLessonEnd,
	.ReportGiveUp = &ReportLessonGivenUp,
};
