#include "PostFight/PG2ControllerPostFight.h"

#include "Career/CareerFightReport.h"
#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Items/PG2SpecialMove.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
/** The order in which statistics are told. */
constexpr EFighterStat ReportedStats[] = {
	EFighterStat::EFS_Health, EFighterStat::EFS_Strength, EFighterStat::EFS_Stamina, EFighterStat::EFS_Speed};

constexpr uint16 FFightStatistic::*LeftPunches[] = {&FFightStatistic::LeftHeadJab, &FFightStatistic::LeftHeadHook,
	&FFightStatistic::LeftHeadUpper, &FFightStatistic::LeftBodyJab, &FFightStatistic::LeftBodyHook,
	&FFightStatistic::LeftBodyUpper};
constexpr uint16 FFightStatistic::*RightPunches[] = {&FFightStatistic::RightHeadJab, &FFightStatistic::RightHeadHook,
	&FFightStatistic::RightHeadUpper, &FFightStatistic::RightBodyJab, &FFightStatistic::RightBodyHook,
	&FFightStatistic::RightBodyUpper};
constexpr uint16 FFightStatistic::*Defences[] = {
	&FFightStatistic::PerformedDodges, &FFightStatistic::BlockUsage, &FFightStatistic::PerformedParry};

template <size_t Count>
FString JoinCounts(const FFightStatistic& Statistic, uint16 FFightStatistic::*const (&Members)[Count])
{
	TArray<FString> Counts;
	for (const auto Member : Members)
		Counts.Add(FString::FromInt(Statistic.*Member));
	return FString::Join(Counts, TEXT(";"));
}

FString JoinStats(const UPG2PlayerProfile* Profile, int32 (UPG2FighterProfile::*GetStat)(EFighterStat) const)
{
	const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
	TArray<FString> Stats;
	for (const EFighterStat Stat : ReportedStats)
		Stats.Add(FString::FromInt(Fighter ? (Fighter->*GetStat)(Stat) : 0));
	return FString::Join(Stats, TEXT(","));
}

FString GetResultWord(EFightResult Result)
{
	if (IsWin(Result))
		return TEXT("Win");
	return Result == EFightResult::EFR_Lose || Result == EFightResult::EFR_LoseByKD ? TEXT("Lose") : TEXT("Draw");
}
}

void UPG2ControllerPostFight::ReportFight()
{
	FPG2EventParameters Parameters = GetReportParameters();
	if (!SummaryData.bIsMinigame)
		AddRingParameters(Parameters);
	const FString Event = FFightMode::Of(SummaryData.EventType).ReportEnd(*this, Parameters);
	if (!Event.IsEmpty())
		OnReport.Broadcast(Event, Parameters);
}

FPG2EventParameters UPG2ControllerPostFight::GetReportParameters() const
{
	FPG2EventParameters Parameters;
	if (const UPG2ControllerDevicePerformance* Performance = GameInstance->GetControllerDevicePerformance())
		Parameters.Integers.Add(TEXT("fps"), FMath::RoundToInt(Performance->GetFramesPerSecond()));
	Parameters.Texts.Add(TEXT("results"), GetResultWord(SummaryData.FightResult));
	Parameters.Integers.Add(TEXT("fightXp"), SummaryData.CoinsOfFight);
	Parameters.Integers.Add(TEXT("rewardXp"), SummaryData.TotalCoins - SummaryData.CoinsOfFight);
	Parameters.Integers.Add(
		TEXT("subscriptionXp"), SummaryData.bSubscriptionActive ? SummaryData.SubscriptionExperience : 0);
	const UPG2CurrentFightController* Fight = GameInstance->GetFightController();
	Parameters.Texts.Add(TEXT("entranceSkip"), Fight && Fight->WasEntranceSkipped() ? TEXT("Yes") : TEXT("No"));
	const UPG2FighterProfile* Fighter = GetProfile().GetCurrentFighter();
	if (!Fighter)
		return Parameters;
	using ESlot = ECustomizableAppearanceType;
	Parameters.Texts.Add(TEXT("GearGloves_GearShorts_GearShoes"),
		Fighter->GetEquippedItemUID(ESlot::ECAT_Gloves) + TEXT(",") + Fighter->GetEquippedItemUID(ESlot::ECAT_Pants)
			+ TEXT(",") + Fighter->GetEquippedItemUID(ESlot::ECAT_Boots));
	const FSpecialMove* Move = Fighter->GetEquippedSpecialMove();
	Parameters.Texts.Add(TEXT("BoxerSkin_SpecialMove"),
		Fighter->GetEquippedItemUID(ESlot::ECAT_Body) + TEXT(",") + (Move ? Move->SpecialMoveUID : FString()));
	return Parameters;
}

void UPG2ControllerPostFight::AddRingParameters(FPG2EventParameters& Parameters) const
{
	const UPG2CurrentFightController* Fight = GameInstance->GetFightController();
	if (!Fight)
		return;
	const FFightStatistic Total = GetFightTotal();
	int32 Seconds = 0, OwnKnockdowns = 0;
	for (int32 Round = 0; Round <= Fight->GetCurrentRound() && Fight->PlayerRoundStatistics.IsValidIndex(Round);
		 ++Round)
	{
		Seconds += Fight->ServerFightConfig.RoundLength - Fight->PlayerRoundStatistics[Round].Timeleft;
		OwnKnockdowns += Fight->OpponentRoundStatistics[Round].OpponentsKDs;
	}
	Parameters.Integers.Add(TEXT("rounds"), Fight->GetCurrentRound() + 1);
	Parameters.Integers.Add(TEXT("time"), Seconds);
	Parameters.Texts.Add(TEXT("knockdowns"), FString::Printf(TEXT("%d;%d"), OwnKnockdowns, Total.OpponentsKDs));
	Parameters.Texts.Add(
		TEXT("Player_Health_Strength_Stamina_Speed"), JoinStats(&GetProfile(), &UPG2FighterProfile::GetStatValue));
	Parameters.Texts.Add(TEXT("Opponent_Health_Strength_Stamina_Speed"),
		JoinStats(GameInstance->GetOpponentProfile(), &UPG2FighterProfile::GetScaledStat));
	if (const UPG2FighterProfile* Opponent = GameInstance->GetOpponentProfile()->GetCurrentFighter())
		Parameters.Texts.Add(TEXT("opponentAIProfile"), Opponent->AIPersonality);
	Parameters.Integers.Add(TEXT("specialMoveCounter"), Total.SuccesfulSpecialMoves);
}

FString UPG2ControllerPostFight::DescribeRounds() const
{
	const UPG2CurrentFightController* Fight = GameInstance->GetFightController();
	TArray<FString> Rounds;
	for (int32 Round = 0;
		 Fight && Round <= Fight->GetCurrentRound() && Fight->PlayerRoundStatistics.IsValidIndex(Round); ++Round)
		Rounds.Add(FString::Printf(TEXT("%d-%d"), Fight->PlayerRoundStatistics[Round].RoundJuryScore,
			Fight->OpponentRoundStatistics[Round].RoundJuryScore));
	return FString::Join(Rounds, TEXT(";"));
}

void UPG2ControllerPostFight::AddCareerParameters(FPG2EventParameters& Parameters) const
{
	Parameters.Texts.Add(TEXT("currentStage"), ControllerCareer->GetCurrentStageId());
	Parameters.Integers.Add(TEXT("tileIndex"), SummaryData.Tier + 1);
	if (!SummaryData.bIsMinigame)
	{
		const FFightStatistic Total = GetFightTotal();
		CareerFightReport::AddType(*ControllerCareer, Parameters);
		Parameters.Integers.Add(TEXT("currentFight"), SummaryData.StageLevel + 1);
		Parameters.Texts.Add(TEXT("leftPunches"), JoinCounts(Total, LeftPunches));
		Parameters.Texts.Add(TEXT("rightPunches"), JoinCounts(Total, RightPunches));
		Parameters.Texts.Add(TEXT("dodgesDefences"), JoinCounts(Total, Defences));
		Parameters.Texts.Add(TEXT("fightInfo"), DescribeRounds());
		return;
	}

	const FPG2MinigameResult& Result = GameInstance->GetMenuManager()->LastMinigameResult;
	const FCareerMinigameSettings& Exercise =
		ControllerCareer->GetCurrentStageTier().Minigames[SummaryData.MinigameLevel];
	Parameters.Integers.Add(TEXT("score"), Result.Score);
	Parameters.Integers.Add(TEXT("scoreTarget"), Exercise.Value);
	Parameters.Integers.Add(TEXT("fails"), Result.Misses);
	Parameters.Integers.Add(TEXT("perfectCount"), Result.PerfectStrikes);
	Parameters.Integers.Add(TEXT("greatCount"), Result.GoodStrikes);
	Parameters.Integers.Add(TEXT("barelyCount"), Result.BarelyStrikes);
	Parameters.Integers.Add(TEXT("time"), Result.Seconds);
	if (const TCHAR* const Name = FFightMode::Of(Exercise.EventType).ExerciseName)
		Parameters.Texts.Add(TEXT("fightType"), Name);
	Parameters.Integers.Add(TEXT("currentFight"), SummaryData.MinigameLevel + 1);
}
