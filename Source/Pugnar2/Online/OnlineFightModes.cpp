#include "Career/FightMode.h"
#include "Economy/PG2DailyTask.h"
#include "Events/Deeds.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2EconomyEvent.h"
#include "Shared/GameText.h"
#include "Social/PG2ControllerFriends.h"

namespace
{
UPG2ControllerOnlineFight& GetFights(const UPG2GameInstance& Game)
{
	return *Game.GetControllerOnlineFight();
}

FString ReportGivenUp(const UPG2GameInstance& Game, FPG2EventParameters&)
{
	GetFights(Game).ReportGiveUp(Game.GetFightController()->GetCurrentRound() + 1);
	return FString();
}

void TellChallenges(const UPG2GameInstance& Game)
{
	const FOnlineFightRankingRecord Record = GetFights(Game).GetRankingRecord();
	if (Record.Regional.Position < Record.LastRegional.Position)
		Deeds::Tell(&Game, EDeed::RegionalPlacesGained, Record.LastRegional.Position - Record.Regional.Position);
}

void RankFight(const UPG2GameInstance& Game, EFightResult Result)
{
	GetFights(Game).FinishFight(
		Result, FSimpleDelegate::CreateWeakLambda(&GetFights(Game), [&Game] { TellChallenges(Game); }));
}

void PayOnlineFight(UPG2ControllerPostFight& PostFight)
{
	const TCHAR* const Source = TEXT("OnlineFight");
	const UPG2ControllerOnlineFight& Fights = GetFights(*PostFight.GetGameInstance());
	if (IsWin(PostFight.GetSummary().FightResult))
		PostFight.GiveReward(FString::Printf(TEXT("Coins %d"), Fights.GetFightBaseCoins()), Source);
	PostFight.GiveFightPay(Source);
}

void PayFriendFight(UPG2ControllerPostFight& PostFight)
{
	for (const FString& Prize : PostFight.GetGameInstance()->GetFriendsController()->CountFriendFight())
		PostFight.GiveReward(Prize, TEXT("friend_fights"));
}

/** With both boxers' places, which only the online fights know. */
FString ReportOnlineEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters)
{
	GetFights(*PostFight.GetGameInstance()).ReportFightEnd(Parameters);
	return FString();
}
}

extern const FFightMode OnlineFightMode = {
	.Type = ECareerEventType::CareerEventType_OnlineFight,
	.Words = {TEXT("OnlineFights")},
	.ReportName = TEXT("OnlineFight"),
	.RecordPrefix = TEXT("OF"),
	.TitleKey = TEXT("PVP"),
	.bAgainstPlayer = true,
	.bRanked = true,
	.bCanPause = false,
	.Card = ECCMST_ONLINEFIGHTS,
	.Menu = TEXT("onlineFight"),
	.CostKey = TEXT("OnlineFightCost"),
	.GetCostIndex = [](const UPG2GameInstance& Game) { return GetFights(Game).GetRegionalBoardIndex(); },
	.bOpponentsHaveStats = true,
	.Difficulty = EDifficultyFightKind::OnlineFight,
	.bNeedsCareerLessons = true,
	.OnStarting = [](const UPG2GameInstance& Game) { GetFights(Game).NotifyFightStarting(); },
	.IsLostUntilOver = [](const UPG2GameInstance& Game) { return GetFights(Game).IsDisconnectLoss(); },
	.Pay = &PayOnlineFight,
	.Rate = &RankFight,
	.RewardKey = TEXT("PF_OnlineFight"),
	.DailyTask = EDailyTaskType::DT_ONLINE_FIGHT,
	.ReportEnd = &ReportOnlineEnd,
	.ReportGiveUp = &ReportGivenUp,
};

extern const FFightMode FriendsFightMode = {
	.Type = ECareerEventType::CareerEventType_FriendsPVP,
	.ReportName = TEXT("OnlineFriendsPvP"),
	.CountName = TEXT("FriendsPVP"),
	.TitleKey = TEXT("VS"),
	.bAgainstPlayer = true,
	.Menu = TEXT("friends"),
	.MenuAfterwards = TEXT("careerMap"),
	.bNeedsNoCondition = true,
	.bOpponentsHaveStats = true,
	.bNeedsCareerLessons = true,
	.IsLostUntilOver = [](const UPG2GameInstance&) { return false; },
	.Pay = &PayFriendFight,
	.RewardKey = TEXT("PF_FriendsPVP"),
	.DailyTask = EDailyTaskType::DT_FRIENDS,
	.EndEvents = {.Ends = {EGameEvent::FriendFightWon, EGameEvent::FriendFightLost, EGameEvent::FriendFightDrawn},
		.Knockouts = {EGameEvent::FriendFightWonByKnockout, EGameEvent::FriendFightLostByKnockout},
		.AgainstBetter = {EGameEvent::FriendWinOverBetter, EGameEvent::FriendLossToBetter},
		.Opponent = EGameEvent::FriendOpponent},
};
