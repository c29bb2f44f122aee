#include "Career/FightMode.h"
#include "Career/PG2CareerConfig.h"
#include "Economy/PG2DailyTask.h"
#include "Events/PG2ControllerTournaments.h"
#include "EventScreens/PG2PopupTournamentsPostFight.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "Shared/GameText.h"

namespace
{
bool IsSeenFromTheSide(const UPG2GameInstance& Game)
{
	const FTournamentSettings* Tournament = Game.GetControllerTournaments()->GetActiveTournament();
	return Tournament && Tournament->IsSideCameraActive;
}

FString DescribePlace(const UPG2GameInstance& Game)
{
	const FPG2Standing* Own =
		Game.GetControllerTournaments()->GetTournamentData(ETournamentRequestStrategy::ETRS_GetOnly);
	return Own && Own->Position >= 0
		? FString::Printf(TEXT("#%d  -  %d %s"), Own->Position + 1, Own->Score,
			  *GetText(TEXT("CAREER"), TEXT("CAREER_POINTS")))
		: FString();
}

void ShowResult(const UPG2GameInstance& Game, bool bFought)
{
	if (bFought)
		UPG2PopupTournamentsPostFight::Open(*Game.GetMenuHUD());
}
}

extern const FFightMode TournamentMode = {
	.Type = ECareerEventType::CareerEventType_Tournament,
	.Words = {TEXT("Tournament")},
	.ReportName = TEXT("OnlineTournament"),
	.CountName = TEXT("Tournament"),
	.RecordPrefix = TEXT("TO"),
	.TitleKey = TEXT("PVP"),
	.StakeKey = TEXT("WIN_FOR_POINTS"),
	.DescribeStanding = &DescribePlace,
	.bAgainstPlayer = true,
	.bMatched = true,
	.Card = ECCMST_TOURNAMENT,
	.Menu = TEXT("tournaments"),
	.bPlayedElsewhere = true,
	.Enter = [](const UPG2GameInstance& Game, const FFightMode&) { Game.GetControllerTournaments()->Enter(); },
	.ShowNews = &ShowResult,
	.CostKey = TEXT("TournamentFightCost"),
	.Difficulty = EDifficultyFightKind::Tournament,
	.GetRules = [](const UPG2GameInstance& Game) { return Game.GetControllerTournaments()->GetFightRules(); },
	.IsSeenFromTheSide = &IsSeenFromTheSide,
	.bShowsResult = true,
	.RewardKey = TEXT("PF_Tournament"),
	.CoinPercent = &FCareerConfig::TournamentBaseRewardMultiplier,
	.ExperiencePercent = &FCareerConfig::TournamentBaseRewardMultiplier,
	.DailyTask = EDailyTaskType::DT_TOURNAMENT,
	.StartEvent = 51,
	.KindEvent = 193,
	.EndEvents = {{52, 53, 54}, {61, 62}, {167, 166}, {56, 55}, 175},
};
