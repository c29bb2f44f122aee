#include "Career/FightMode.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "EventScreens/PG2PanelBoxingNight.h"
#include "EventScreens/PG2PopupBoxingNightGiveUp.h"
#include "FightTuning/PG2ControllerGameDifficulty.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2CareerCarouselMenuSlotInterface.h"
#include "MenuHUD/PG2HUD.h"
#include "Popups/PG2PopupController.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Profile/PG2EconomyEvent.h"

namespace
{
UPG2ControllerBoxingNight& GetNights(const UPG2GameInstance& Game)
{
	return *Game.GetControllerBoxingNight();
}

void EnterNights(const UPG2GameInstance& Game, const FFightMode& Mode)
{
	FFightMode::OpenMenu(Game, Mode);
	Game.GetControllerAnalytics()->LogEvent(TEXT("menu_enterBoxingNight"), {});
	UPG2PanelBoxingNight::ShowOffer(Game.GetMenuHUD(), false);
}

/** To the next opponent, or to the last chance. Who hasn't fought chooses among the night's opponents again. */
bool ContinueNight(const UPG2GameInstance& Game, bool bFought)
{
	UPG2ControllerBoxingNight& Nights = GetNights(Game);
	if (!bFought)
		return UPG2PanelBoxingNight::ShowNight(Game.GetMenuHUD(), Nights.GetCurrentNightIndex());
	return !Nights.IsNightJustCompleted() && Nights.StartNight(Nights.GetCurrentNightIndex());
}

void ShowNightNews(const UPG2GameInstance& Game, bool bFought)
{
	if (bFought)
		UPG2PanelBoxingNight::ShowOffer(Game.GetMenuHUD(), true);
	FFightMode::ShowChallenges(Game, bFought);
}

/** The whole night is lost with one fight, so the player is asked once more. */
void AskToGiveUp(APG2HUD& HUD, const TFunction<void()>& GiveUp)
{
	HUD.GetPopupController()->ShowPopup(UPG2PopupBoxingNightGiveUp::Create(HUD.GetPopupController(), GiveUp));
}

void PayNight(UPG2ControllerPostFight& PostFight)
{
	const TCHAR* const Source = TEXT("BoxingNightFight");
	const UPG2ControllerBoxingNight& Nights = GetNights(*PostFight.GetGameInstance());
	FPostFightSummaryData& Summary = PostFight.GetSummary();
	const int32 Night = Nights.GetCurrentNightIndex();
	PostFight.GiveReward(
		FString::Printf(TEXT("Coins %d"), Nights.GetBaseCoinsReward(Night, Summary.FightResult)), Source);
	if (Nights.IsBeltNew())
		Summary.RewardItemText = Nights.GetNight(Night)->BaseRewards[0];
	PostFight.GiveFightPay(Source);
}

FString ReportNightStart(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	Parameters.Integers.Add(TEXT("currentStage"), GetNights(Game).GetCurrentNightIndex() + 1);
	Parameters.Integers.Add(TEXT("currentFight"), GetNights(Game).GetCurrentFightIndex() + 1);
	return TEXT("boxingNight_startFight");
}

FString ReportNightGivenUp(const UPG2GameInstance& Game, FPG2EventParameters& Parameters)
{
	ReportNightStart(Game, Parameters);
	// The night is back at its first fight.
	Parameters.Integers.Add(TEXT("currentFight"), Game.GetControllerPostFight()->GetSummaryData().StageLevel + 1);
	return TEXT("boxingNight_giveUp");
}

FString ReportNightEnd(const UPG2ControllerPostFight& PostFight, FPG2EventParameters& Parameters)
{
	const UPG2ControllerBoxingNight& Nights = GetNights(*PostFight.GetGameInstance());
	const int32 Night = Nights.GetCurrentNightIndex();
	const int32 FightNumber = PostFight.GetSummaryData().StageLevel + 1;
	Parameters.Integers.Add(TEXT("currentStage"), Night + 1);
	Parameters.Integers.Add(TEXT("currentFight"), FightNumber);
	Parameters.Integers.Add(TEXT("lastFight"), FightNumber >= Nights.GetNightOpponentCount(Night) ? 1 : 0);
	Parameters.Integers.Add(TEXT("totalTime"), Nights.GetRunTime() + Parameters.Integers.FindRef(TEXT("time")));
	return TEXT("boxingNight_endFight");
}
}

extern const FFightMode BoxingNightMode = {
	.Type = ECareerEventType::CareerEventType_BoxingNight,
	.Words = {TEXT("BoxingNight")},
	.ReportName = TEXT("BoxingNight"),
	.CountName = TEXT("BoxingNight"),
	.RecordPrefix = TEXT("BN"),
	.TitleKey = TEXT("BOXING NIGHT"),
	.LaserColor = {0.0f, 0.3f, 1.0f},
	.Card = ECCMST_BOXINGNIGHT,
	.Menu = TEXT("boxingNight"),
	.Enter = &EnterNights,
	.Return = &ContinueNight,
	.ShowNews = &ShowNightNews,
	// That is how the configuration spells it.
	.CostKey = TEXT("BooxingNightFightCost"),
	.GetCostIndex = [](const UPG2GameInstance& Game) { return GetNights(Game).GetCurrentNightIndex(); },
	.ChooseOpponent = [](const UPG2GameInstance& Game, int32) { return GetNights(Game).GetCurrentFightIndex(); },
	.bOpponentsHaveStats = true,
	.Difficulty = EDifficultyFightKind::BoxingNight,
	.bNeedsCareerLessons = true,
	.OnOffered = [](const UPG2GameInstance& Game) { GetNights(Game).ShowLastChancePopup(); },
	.OnStarting = [](const UPG2GameInstance& Game) { GetNights(Game).OnFightStarting(); },
	.AskToGiveUp = &AskToGiveUp,
	.OnFinished = [](const UPG2GameInstance& Game) { GetNights(Game).OnFightFinished(); },
	.CountFightsBefore = [](const UPG2GameInstance& Game) { return GetNights(Game).GetCurrentFightIndex(); },
	.Pay = &PayNight,
	.RewardKey = TEXT("PF_BoxingNight"),
	.ReportStart = &ReportNightStart,
	.ReportEnd = &ReportNightEnd,
	.ReportGiveUp = &ReportNightGivenUp,
};
