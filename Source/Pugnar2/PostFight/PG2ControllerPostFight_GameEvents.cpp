#include "PostFight/PG2ControllerPostFight.h"

#include "Career/FightMode.h"
#include "Core/DateTime.h"
#include "Events/Deeds.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fight/PG2GameModeController.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "Marketing/PG2GameEventsList.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/ServerTime.h"
#include "Store/PG2VipManager.h"

namespace
{
/** Every fight sends them, in the order in which it is settled. */
constexpr EGameEvent SettledEvents[] = {
	EGameEvent::SpecialMoveChosen, EGameEvent::SpecialMoveTrained, EGameEvent::BoostsRerolled};

enum class EOutcome : uint8
{
	Win,
	Loss,
	Draw
};
constexpr int32 OutcomeCount = 3;
constexpr EGameEvent OutcomeEvents[OutcomeCount] = {
	EGameEvent::FightWon, EGameEvent::FightLost, EGameEvent::FightDrawn};

EOutcome GetOutcome(EFightResult Result)
{
	if (IsWin(Result))
		return EOutcome::Win;
	return Result == EFightResult::EFR_Draw ? EOutcome::Draw : EOutcome::Loss;
}

bool IsBetterInEverything(const UPG2FighterProfile& Fighter, const UPG2FighterProfile& Other)
{
	return Fighter.GetStrengthWithBonus() > Other.GetStrengthWithBonus()
		&& Fighter.GetStaminaWithBonus() > Other.GetStaminaWithBonus()
		&& Fighter.GetSpeedWithBonus() > Other.GetSpeedWithBonus();
}

/** Whatever else was counted in a row begins anew. */
template <size_t Count>
void BreakOtherRows(UPG2ControllerGameEvents& Events, const EGameEvent (&Rows)[Count], size_t Now)
{
	for (size_t Index = 0; Index < Count; ++Index)
	{
		if (Index != Now)
			Events.RemoveOccurrencesOfType(Rows[Index]);
	}
}

template <size_t Count>
void CountInRow(UPG2ControllerGameEvents& Events, const EGameEvent (&Rows)[Count], size_t Now)
{
	BreakOtherRows(Events, Rows, Now);
	if (Now < Count)
		Events.SendEvent(Rows[Now]);
}

void CountKind(UPG2ControllerGameEvents& Events, const FFightEndEvents& Kind, EFightResult Result,
	const UPG2FighterProfile& Fighter, const UPG2FighterProfile* Opponent)
{
	const size_t Outcome = static_cast<size_t>(GetOutcome(Result));
	if (Kind.Ends[Outcome] == EGameEvent::None)
		return;
	Events.SendEvent(Kind.Ends[Outcome]);
	if (Outcome < std::size(Kind.Knockouts))
	{
		if (IsKnockout(Result))
			Events.SendEvent(Kind.Knockouts[Outcome]);
		if (Opponent && IsBetterInEverything(*Opponent, Fighter))
			Events.SendEvent(Kind.AgainstBetter[Outcome]);
	}
	CountInRow(Events, Kind.Rows, Outcome);
	if (Kind.Opponent == EGameEvent::None)
		return;
	const UPG2GameInstance& Game = *Events.GetGameInstance();
	const TCHAR* const Usual = Game.GetGameModeController()->IsGhostOpponent() ? TEXT("ghost") : TEXT("real player");
	const FString Player = Game.GetIsLowEndDevice() ? TEXT("lowend") : Usual;
	Events.GetEventsList()->SendLeagueEvent(EGameEvent::LeagueFight, Player);
	Events.GetEventsList()->SendLeagueEvent(Kind.Opponent, Player);
}

/** Once for each tournament. Whoever boxes against strangers while there is one has taken part. */
void CountContender(const UPG2GameInstance& Game)
{
	FKeyedRecord& LiveOpsData = Game.GetPlayerProfile()->GetLiveOpsData();
	if (LiveOpsData.GetInt(TEXT("ParticipateInTournament")) != 0)
		return;
	LiveOpsData.SetInt(TEXT("ParticipateInTournament"), 1);
	Deeds::Tell(&Game, EDeed::TournamentEntered);
}

/** Wins, losses and draws in a row, for as long as the player stays in a chapter. */
void CountInChapter(
	UPG2ControllerGameEvents& Events, UPG2ControllerAnalyticsHelper& Helper, EOutcome Outcome, int32 Chapter)
{
	constexpr EGameEvent ChapterRows[OutcomeCount] = {
		EGameEvent::ChapterWinInRow, EGameEvent::ChapterLossInRow, EGameEvent::ChapterDrawInRow};
	if (Helper.GetLastFightChapter() != Chapter)
	{
		for (const EGameEvent Row : ChapterRows)
			Events.RemoveOccurrencesOfType(Row);
		Helper.SetLastFightChapter(Chapter);
	}
	CountInRow(Events, ChapterRows, static_cast<size_t>(Outcome));
	for (int32 Index = 0; Index < OutcomeCount; ++Index)
		Helper.SetOutcomeStreak(Index, Index == static_cast<int32>(Outcome) ? Helper.GetOutcomeStreak(Index) + 1 : 0);
}
}

void UPG2ControllerPostFight::CountForAdverts(UPG2ControllerGameEvents& Controller) const
{
	// Exercises as well: adverts that are due after some fights come after them, too.
	Controller.SendEvent(EGameEvent::FightOfThisRun);
	Controller.SendEvent(EGameEvent::FightSinceAdvert);
	constexpr int64 Minute = 60;
	const int64 Interval = Minute
		* GameInstance->GetControllerOnlineSettings()->GetInt(
			TEXT("AfterFightInterstitialResetInterval"), TEXT("AdsConfigPostFight"));
	const int64 LastAdvert = GetProfile().GetLastAfterFightInterstitialTime();
	const int64 Now = FDateTime::UtcNow().ToUnixTimestamp();
	if (Interval > 0 && LastAdvert > 0 && Now - ServerTime::GetPast(LastAdvert, Now) > Interval)
		Controller.RemoveOccurrencesOfType(EGameEvent::FightSinceAdvert);
}

void UPG2ControllerPostFight::CountFight()
{
	UPG2ControllerGameEvents* Controller = GameInstance->GetControllerGameEvents();
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Controller || !Fighter)
		return;
	const UPG2GameEventsList& Events = *Controller->GetEventsList();
	const EFightResult Result = SummaryData.FightResult;
	const FFightMode& Mode = FFightMode::Of(SummaryData.EventType);
	if (!Mode.bShowsResult)
		CountForAdverts(*Controller);
	if (Result == EFightResult::EFR_None || SummaryData.bIsMinigame)
		return;
	const UPG2CurrentFightController& Fight = *GameInstance->GetFightController();
	const UPG2PlayerProfile* Other = GameInstance->GetOpponentProfile();
	const bool bMatch = SummaryData.EventType == ECareerEventType::CareerEventType_PVP
		|| SummaryData.EventType == ECareerEventType::CareerEventType_FriendsPVP;
	GameInstance->GetControllerAnalytics()->SetUserProperty(TEXT("Player Played against VIP"),
		bMatch && Other && UPG2VipManager::IsProfileVip(*Other) ? TEXT("1") : TEXT("0"));
	Events.SendFightResult(Result, Fight.GetFightStatisticTotal(), *Fighter, Fight.GetCurrentRound() + 1);
	CountOutcome(*Controller, *Fighter);

	const bool bAgainstStranger = Mode.EndEvents.Ends[0] == EGameEvent::OnlineFightWon;
	if (bAgainstStranger)
		CountContender(*GameInstance);
	CountKind(*Controller, Mode.EndEvents, Result, *Fighter, Other ? Other->GetCurrentFighter() : nullptr);
	if (bAgainstStranger && IsWonInRing(Result))
		GameInstance->GetControllerAnalytics()->SetUserProperty(
			TEXT("PvP Accumulated Wins"), FString::FromInt(Controller->SumCountsOfType(EGameEvent::OnlineFightWon)));
	if (Mode.bBoss && IsWin(Result))
		Events.SendChapterEvent(1, SummaryData.Chapter);
	if (UPG2ControllerAnalyticsHelper* Helper = GameInstance->GetControllerAnalyticsHelper())
		CountInChapter(*Controller, *Helper, GetOutcome(Result), SummaryData.Chapter);
	for (const EGameEvent Event : SettledEvents)
		Events.SendEvent(Event);
}

void UPG2ControllerPostFight::CountOutcome(UPG2ControllerGameEvents& Controller, const UPG2FighterProfile& Fighter)
{
	const UPG2GameEventsList& Events = *Controller.GetEventsList();
	const EFightResult Result = SummaryData.FightResult;
	const EOutcome Outcome = GetOutcome(Result);
	BreakOtherRows(Controller, OutcomeEvents, static_cast<size_t>(Outcome));
	if (Outcome == EOutcome::Win)
		Events.SendFightClassAndItems(Fighter);
	else if (Outcome == EOutcome::Loss)
		Events.SendFightClass(Fighter);
	else
		Events.SendPostFightEvent();
	if (Result == EFightResult::EFR_WinByKD)
		Events.SendEvent(EGameEvent::FightWonByKnockout);
	if (Result == EFightResult::EFR_LoseByKD)
		Events.SendEvent(EGameEvent::FightLostByKnockout);
	Events.SendEvent(EGameEvent::FightSettled);

	// The second and the third in a row are worth a word.
	const auto IsRowToldOf = [](int32 Count) { return Count == 2 || Count == 3; };
	const int32 Wins = Controller.SumCountsOfType(EGameEvent::FightWon);
	const int32 Losses = Controller.SumCountsOfType(EGameEvent::FightLost);
	if (IsRowToldOf(Wins))
		Events.SendFightCount(Wins);
	else if (IsRowToldOf(Losses))
		Events.SendFightCountAlt(Losses);
}
