#include "Career/FightMode.h"
#include "Career/PG2CareerConfig.h"
#include "Economy/PG2DailyTask.h"
#include "Events/PG2ControllerTournaments.h"
#include "EventScreens/PG2PopupTournamentsPostFight.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerMarketingAnalyticsAttribution.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Shared/GameText.h"
#include "Shared/PG2Utils.h"
#include "Store/PG2StoreUtils.h"

namespace
{
bool IsSeenFromTheSide(const UPG2GameInstance& Game)
{
	const FTournamentSettings* Tournament = Game.GetControllerTournaments()->GetActiveTournament();
	return Tournament && Tournament->IsSideCameraActive;
}

FString GetGhosts(const UPG2GameInstance& Game)
{
	const FTournamentSettings* Tournament = Game.GetControllerTournaments()->GetActiveTournament();
	return Tournament ? Tournament->AllGhosts : FString();
}

/** Whoever wins gets half as much again. */
FString RaiseReward(const FString& Reward)
{
	constexpr float WinFactor = 1.5f;
	FString Kind, Amount;
	if (!Reward.Split(TEXT(" "), &Kind, &Amount) || !Amount.IsNumeric())
		return Reward;
	return Kind + TEXT(" ")
		+ FString::FromInt(FMath::TruncToInt(static_cast<float>(PG2StoreUtils::GetRewardAmount(Reward)) * WinFactor));
}

void CountFight(const UPG2GameInstance& Game, EFightResult Result)
{
	const TCHAR* const Word = IsWin(Result) ? TEXT("Win")
		: Result == EFightResult::EFR_Draw	? TEXT("Draw")
											: TEXT("Lose");
	Game.GetControllerTournaments()->Count(EGameEvent::TournamentFightEnded,
		{{.Name = TEXT("fightResult"), .StringValue = Word},
			{.Name = TEXT("fightResultKD"), .StringValue = IsKnockout(Result) ? TEXT("1") : TEXT("0")}});
	if (UPG2ControllerMarketingAnalyticsAttribution* Attribution = Game.GetControllerMarketingAnalyticsAttribution())
		Attribution->SendEvent(TEXT("gameplay_online"));
}

void PayTournamentFight(UPG2ControllerPostFight& PostFight)
{
	const UPG2GameInstance& Game = *PostFight.GetGameInstance();
	const EFightResult Result = PostFight.GetSummary().FightResult;
	for (const FString& Part :
		PG2Utils::SplitString(Game.GetControllerTournaments()->GetFightRecord().BaseMatchReward, TEXT(";"), true, true))
	{
		const bool bExperience = PG2StoreUtils::ParseRewardType(Part) == EPG2RewardType::XP;
		PostFight.KeepReward(
			IsWin(Result) ? RaiseReward(Part) : Part, bExperience ? TEXT("TournamentFight") : TEXT("Tournament"));
	}
	CountFight(Game, Result);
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
	.bAgainstPlayer = true,
	.GetGhosts = &GetGhosts,
	.bMatched = true,
	.Card = ECCMST_TOURNAMENT,
	.Menu = TEXT("tournaments"),
	.bPlayedElsewhere = true,
	.Enter = [](const UPG2GameInstance& Game, const FFightMode&) { Game.GetControllerTournaments()->Enter(); },
	.ShowNews = &ShowResult,
	.CostKey = TEXT("TournamentFightCost"),
	.Difficulty = EDifficultyFightKind::Tournament,
	.bNeedsCareerLessons = true,
	.OnStarting = [](const UPG2GameInstance& Game) { Game.GetControllerTournaments()->OnFightStarting(); },
	.GetRules = [](const UPG2GameInstance& Game) { return Game.GetControllerTournaments()->GetFightRules(); },
	.IsSeenFromTheSide = &IsSeenFromTheSide,
	.Pay = &PayTournamentFight,
	.Rate = [](const UPG2GameInstance& Game, EFightResult Result)
	{ Game.GetControllerTournaments()->RankFight(Result); },
	.bShowsResult = true,
	.RewardKey = TEXT("PF_Tournament"),
	.CoinPercent = &FCareerConfig::TournamentBaseRewardMultiplier,
	.ExperiencePercent = &FCareerConfig::TournamentBaseRewardMultiplier,
	.DailyTask = EDailyTaskType::DT_TOURNAMENT,
	.StartEvent = EGameEvent::OnlineFightStarted,
	.KindEvent = EGameEvent::TournamentFightStarted,
	.EndEvents = OnlineEnds,
};
