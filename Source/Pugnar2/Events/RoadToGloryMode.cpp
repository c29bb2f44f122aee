#include "Career/FightMode.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2EconomyEvent.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
void PayRoad(UPG2ControllerPostFight& PostFight)
{
	UPG2ControllerRoadToGlory& Road = *PostFight.GetGameInstance()->GetControllerRoadToGlory();
	FPostFightSummaryData& Summary = PostFight.GetSummary();
	if (IsWonInRing(Summary.FightResult))
	{
		const int32 PointsBefore = Road.GetCurrentPoints();
		PostFight.GiveStake(TEXT("RtgFight"));
		Road.OnFightWon();
		Summary.RoadPoints = Road.GetCurrentPoints() - PointsBefore;
		Summary.bRoadPointsDoubled = Road.IsBoxerOfferOwned();
	}
	PostFight.GiveFightPay(TEXT("RoadToGloryFight"));
}

const UPG2ControllerRoadToGlory& AddRoad(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	const UPG2ControllerRoadToGlory& Road = *Game.GetControllerRoadToGlory();
	Parameters.Texts.Add(TEXT("title"), Road.MakeRTGKey());
	Parameters.Texts.Add(TEXT("boxer"), Road.GetBoxerChosen());
	Parameters.Integers.Add(TEXT("tokenSpend"), Road.GetFightRisk(Road.GetCurrentFightCostLevel()));
	return Road;
}

FString ReportRoadStart(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	const UPG2ControllerRoadToGlory& Road = AddRoad(Game, Parameters);
	Parameters.Integers.Add(TEXT("fightNumber"), Road.GetCurrentFightDifficulty());
	Parameters.Texts.Add(TEXT("endDate"), Game.GetPlayerProfile()->GetRoadToGloryData().Get(TEXT("EndTimestamp")));
	return TEXT("rtg_startFight");
}

FString ReportRoadEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters)
{
	const UPG2ControllerRoadToGlory& Road = AddRoad(*PostFight.GetGameInstance(), Parameters);
	Parameters.Integers.Add(TEXT("fightNumber"), PostFight.GetSummaryData().StageLevel + 1);
	Parameters.Integers.Add(TEXT("points_obtained"), PostFight.GetSummaryData().RoadPoints);
	Parameters.Integers.Add(TEXT("total_points_obtained_left"), Road.GetPoints(false));
	Parameters.Integers.Add(TEXT("total_points_obtained_right"), Road.GetPoints(true));
	// That is how analytics spells it.
	Parameters.Integers.Add(TEXT("rewards_unclocked"), Road.GetCurrentTier());
	return TEXT("rtg_endFight");
}
}

extern const FFightMode RoadToGloryMode = {
	.Type = ECareerEventType::CareerEventType_RoadToGlory,
	.Words = {TEXT("RoadToGlory")},
	.ReportName = TEXT("RoadToGlory"),
	.CountName = TEXT("RoadToGlory"),
	.TitleKey = TEXT("ROAD_TO_GLORY_FIGHT"),
	.Card = ECCMST_ROADTOGLORY,
	.Menu = TEXT("roadToGlory"),
	.CostKey = TEXT("RoadToGloryFightCost"),
	.bOpponentsHaveStats = true,
	.bNeedsCareerLessons = true,
	.OnStarting = [](const UPG2GameInstance& Game) { Game.GetControllerRoadToGlory()->OnFightStarting(); },
	.CountFightsBefore = [](const UPG2GameInstance& Game)
	{ return Game.GetControllerRoadToGlory()->GetCurrentFightDifficulty(); },
	.Pay = &PayRoad,
	.RewardKey = TEXT("PF_RoadToGlory"),
	.ReportStart = &ReportRoadStart,
	.ReportEnd = &ReportRoadEnd,
};
