#include "Career/FightMode.h"
#include "Events/PG2ControllerLiveOps.h"
#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
void PayChallenge(UPG2ControllerPostFight& PostFight)
{
	if (IsWin(PostFight.GetSummary().FightResult))
		PostFight.GiveStake(TEXT("LiveOps"));
	// Only the first victory over him has a prize.
	if (!PostFight.GetSummary().RewardItemText.IsEmpty())
	{
		PostFight.GetGameInstance()->GetControllerLiveOps()->OnHostBeaten();
		FKeyedRecord& Records = PostFight.GetGameInstance()->GetPlayerProfile()->GetFightStatsData();
		Records.SetInt(TEXT("LOCC"), Records.GetInt(TEXT("LOCC")) + 1);
	}
	PostFight.GiveFightPay(TEXT("LiveOpsFight"));
}

void AddEvent(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	const FLiveOpsEvent& Event = Game.GetControllerLiveOps()->GetEvent();
	Parameters.Texts.Add(TEXT("title"), Event.Title);
	Parameters.Texts.Add(TEXT("endDate"), Event.EndTimeText);
}

FString ReportChallengeStart(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	AddEvent(Game, Parameters);
	return TEXT("liveOps_startFight");
}

FString ReportChallengeEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters)
{
	AddEvent(*PostFight.GetGameInstance(), Parameters);
	return TEXT("liveOps_endFight");
}
}

/** The fight at the end of a live event. */
extern const FFightMode LiveOpsMode = {
	.Type = ECareerEventType::CareerEventType_LiveOps,
	.Words = {TEXT("LiveOps")},
	.ReportName = TEXT("LiveOps"),
	.CountName = TEXT("LiveOps"),
	.bNamedByFight = true,
	.Card = ECCMST_LIVEOPS,
	// The event itself is a popup over it.
	.Menu = TEXT("mainHub"),
	.Enter = [](const UPG2GameInstance& Game, const FFightMode&)
	{ Game.GetControllerLiveOpsWidgets()->ShowEvent(TEXT("Carousel")); },
	.ShowNews = [](const UPG2GameInstance& Game, bool bFought)
	{ Game.GetControllerLiveOpsWidgets()->ShowEvent(bFought ? TEXT("LiveOpsFight") : TEXT("PreFight")); },
	.CostKey = TEXT("LiveOpsFightCost"),
	.bOpponentsHaveStats = true,
	.Difficulty = EDifficultyFightKind::Challenges,
	.bNeedsCareerLessons = true,
	.Pay = &PayChallenge,
	.RewardKey = TEXT("PF_LiveOps"),
	.ReportStart = &ReportChallengeStart,
	.ReportEnd = &ReportChallengeEnd,
	.ReportGiveUp = [](const UPG2GameInstance&, FPG2EventParameters&) { return FString(TEXT("liveOps_giveUp")); },
};
