#include "Fight/PG2ControllerCurrentFight.h"

#include "Career/PG2ControllerCareer.h"
#include "FightTuning/FightTuning.h"
#include "Game/PG2GameInstance.h"

namespace
{
/** Feats that bring experience each time. */
const struct
{
	uint8 FFightStatistic::*Count;
	uint8 FFightStatistic::*Experience;
	const int32& Weight;
} Feats[] = {
	{&FFightStatistic::OpponentsKDs, &FFightStatistic::OpponentsKDsExperience, EXPERIENCE_OPPONENT_KD},
	{&FFightStatistic::SuccesfulHaymakers, &FFightStatistic::SuccesfulHaymakersExperience, EXPERIENCE_HAYMAKER},
	{&FFightStatistic::SuccesfulParry, &FFightStatistic::SuccesfulParryExperience, EXPERIENCE_PARRY},
	{&FFightStatistic::PerfectDodges, &FFightStatistic::PerfectDodgesExperience, EXPERIENCE_PERFECT_DODGE},
	{&FFightStatistic::SucessfulSuperFocuses, &FFightStatistic::SucessfulSuperFocusesExperience,
		EXPERIENCE_SUPER_FOCUS_USED},
	{&FFightStatistic::SuccesfulSpecialMoves, &FFightStatistic::SuccesfulSpecialMovesExperience,
		EXPERIENCE_SPECIAL_MOVE_USED},
	{&FFightStatistic::SuccesfulCounterattacks, &FFightStatistic::SuccesfulCounterattacksExperience,
		EXPERIENCE_COUNTER_ATTACK},
};

void AddExperience(uint8& Experience, int32 Amount)
{
	Experience = static_cast<uint8>(FMath::Min(Experience + Amount, 255));
}

FFightStatistic Sum(const TArray<FFightStatistic>& Rounds)
{
	FFightStatistic Total;
	for (const FFightStatistic& Round : Rounds)
		Total.Merge(Round);
	return Total;
}
}

void UPG2CurrentFightController::ComputeFightTotals()
{
	TotalStatistic = Sum(PlayerRoundStatistics);
	TotalExperience = 0;
	for (const auto& Feat : Feats)
	{
		const int32 Experience = TotalStatistic.*Feat.Count * Feat.Weight;
		AddExperience(TotalStatistic.*Feat.Experience, Experience);
		TotalExperience += Experience;
	}
	AddLandedPercent();
	AddTimeLeft();
	TotalExperience += static_cast<int32>(TotalStatistic.PunchLandedPercent) + TotalStatistic.Hpleft;
	ComputeFightOutcome();
}

void UPG2CurrentFightController::AddLandedPercent()
{
	const float Thrown = TotalStatistic.ThrowedPunches;
	const int32 Percent = Thrown > 0.0f ? FMath::TruncToInt(TotalStatistic.PunchLanded / Thrown * 100.0f) : 0;
	TotalStatistic.PunchLandedPercent = static_cast<uint32>(Percent);
	if (EXPERIENCE_PUNCHES_PER_10P == 0)
		AddExperience(TotalStatistic.PunchLandedExperience, Percent);
	else if (EXPERIENCE_PUNCHES_PER_10P == 1 || EXPERIENCE_PUNCHES_PER_10P == 2)
		AddExperience(TotalStatistic.PunchLandedExperience, Percent / 10);
}

int32 UPG2CurrentFightController::FindLastFoughtRound() const
{
	constexpr int32 MostRounds = 13;
	for (int32 Round = FMath::Min(PlayerRoundStatistics.Num(), MostRounds) - 1; Round > 0; --Round)
	{
		if (PlayerRoundStatistics[Round].Hpleft != 0 || OpponentRoundStatistics[Round].Hpleft != 0)
			return Round;
	}
	return 0;
}

void UPG2CurrentFightController::AddTimeLeft()
{
	if (PlayerRoundStatistics.IsEmpty())
		return;
	const int32 Last = FindLastFoughtRound();
	const int32 RoundsLeft = ServerFightConfig.RoundsCount - 1 - Last;
	TotalStatistic.Hpleft = PlayerRoundStatistics[Last].Hpleft;
	TotalStatistic.Timeleft = static_cast<uint16>(
		FMath::Clamp(RoundsLeft * ServerFightConfig.RoundLength + PlayerRoundStatistics[Last].Timeleft, 0, MAX_uint16));
	AddExperience(TotalStatistic.TimeLeftExperience, TotalStatistic.Timeleft);
}

void UPG2CurrentFightController::ComputeFightOutcome()
{
	UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	// The jury has nothing to say about a fight that is decided.
	if (!Career || Career->GetLastFightResult() != EFightResult::EFR_None)
		return;
	const int32 Player = TotalStatistic.RoundJuryScore;
	const int32 Opponent = Sum(OpponentRoundStatistics).RoundJuryScore;
	Career->SetLastFightResult(Player > Opponent ? EFightResult::EFR_Win
			: Player < Opponent					 ? EFightResult::EFR_Lose
												 : EFightResult::EFR_Draw);
}
