#include "Fight/PG2GameStateFight.h"

#include "Boxer/PG2BoxerFight.h"
#include "Core/OnScreenMessages.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "FightTuning/PG2ControllerGameState.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerGameEvents.h"
#include "PostFight/PG2ControllerPostFight.h"
#include "Training/PG2TutorialManager.h"

namespace
{
constexpr int32 FullPoints = 10;

float GetShare(float Mine, float Other)
{
	return (Mine + 1.0f) / (Mine + Other + 2.0f);
}

/** What one boxer did better than the other: punches, defence, damage, and not having to hold on. */
float GetJuryShares(const FFightStatistic& Mine, const FFightStatistic& Other)
{
	const auto GetPunches = [](const FFightStatistic& Statistic)
	{ return Statistic.PunchLanded + 2 * (Statistic.SuccesfulHaymakers + Statistic.SuccesfulCounterattacks); };
	const auto GetDefence = [](const FFightStatistic& Statistic)
	{ return Statistic.PerfectDodges + Statistic.SuccesfulParry; };
	const auto GetDamage = [](const FFightStatistic& Statistic)
	{ return Statistic.DealedDamage + 200u * Statistic.SucessfulSuperFocuses; };
	return GetShare(GetPunches(Mine), GetPunches(Other)) + GetShare(GetDefence(Mine), GetDefence(Other))
		+ GetShare(Other.ClinchInitation, Mine.ClinchInitation) + GetShare(GetDamage(Mine), GetDamage(Other));
}

/** Above 0 for whoever wins the round. */
float GetLead(const FFightStatistic& Mine, const FFightStatistic& Other)
{
	const int32 KnockdownLead = Mine.OpponentsKDs - Other.OpponentsKDs;
	return KnockdownLead != 0 ? static_cast<float>(KnockdownLead)
							  : GetJuryShares(Mine, Other) - GetJuryShares(Other, Mine);
}

void SetRoundWinner(FFightStatistic& Winner, FFightStatistic& Loser, bool bKeepResult)
{
	const int32 KnockdownLead = Winner.OpponentsKDs - Loser.OpponentsKDs;
	Winner.RoundJuryScore = FullPoints;
	Loser.RoundJuryScore = static_cast<uint8>(FMath::Max(FullPoints - 1 - KnockdownLead, 0));
	if (bKeepResult)
		return;
	Winner.FightResult = EFightResult::EFR_Win;
	Loser.FightResult = EFightResult::EFR_Lose;
}

/** What a guest has when his host has this. */
EFightResult GetOtherSide(EFightResult Result)
{
	switch (Result)
	{
	case EFightResult::EFR_Lose:
		return EFightResult::EFR_Win;
	case EFightResult::EFR_Win:
	case EFightResult::EFR_WinBySurrender:
		return EFightResult::EFR_Lose;
	case EFightResult::EFR_WinByKD:
		return EFightResult::EFR_LoseByKD;
	case EFightResult::EFR_LoseByKD:
		return EFightResult::EFR_WinByKD;
	default:
		return Result;
	}
}

float GetAccuracy(const FFightStatistic& Statistic)
{
	return Statistic.ThrowedPunches > 0
		? static_cast<float>(Statistic.PunchLanded) / static_cast<float>(Statistic.ThrowedPunches)
		: 0.0f;
}
}

void APG2GameStateFight::ProcessRoundEnd()
{
	ForEachBoxer(
		[this](APG2BoxerFight& Boxer)
		{
			Boxer.RecordPlayStyle();
			Boxer.OnRoundEnded(RoundIndex);
		});
	UpdateRoundStatistics(false);
	OnRoundEnd.Broadcast();
	if (HasAuthority())
		return ReportRound(RoundIndex);
	// What his host says of both boxers comes behind the bell.
	GetWorldTimerManager().SetTimerForNextTick([this, Round = RoundIndex] { ReportRound(Round); });
}

void APG2GameStateFight::ReportRound(int32 Round) const
{
	const UPG2GameInstance* Game = GetPG2GameInstance();
	UPG2ControllerGameEvents* Events = Game ? Game->GetControllerGameEvents() : nullptr;
	const UPG2ControllerGameState* Notes = Game ? Game->GetControllerGameState() : nullptr;
	const bool bLesson = TutorialManager && TutorialManager->GetTutorialType() != APG2TutorialManager::FirstFightType;
	if (!Events || !Notes || !IsFightPossible() || bLesson)
		return;
	const APG2BoxerFight& Player = *GetBoxerPlayer();
	const auto Param = [](const TCHAR* Name, const FString& Text)
	{ return FGameEventParam{.Name = Name, .StringValue = Text}; };
	Events->RegisterEventOccurrence(EGameEvent::RoundEnded,
		{Param(TEXT("Health of player"), FString::Printf(TEXT("%f"), Player.Health)),
			Param(TEXT("Type of bought boost"), Notes->GetValue(TEXT("LastBoughtBoost"), TEXT("None"))),
			Param(TEXT("Number of KD"), FString::FromInt(Player.KDcounter)),
			Param(TEXT("Number of Opponent KD"), FString::FromInt(Player.Opponent->KDcounter)),
			Param(TEXT("RoundIndex"), FString::FromInt(Round + 1))});
}

void APG2GameStateFight::UpdateRoundStatistics(bool bStatisticsOnly)
{
	if (!IsFightPossible() || !HasAuthority())
		return;
	ForEachBoxer(
		[this](APG2BoxerFight& Boxer)
		{
			const float HealthLeft = Boxer.TotalHealth > 0.0f ? Boxer.Health / Boxer.TotalHealth * 100.0f : 0.0f;
			Boxer.FightStatistic.AddEvent(Boxer.Opponent, EStatisticAction::ESA_HPLeftBonus, HealthLeft);
			Boxer.FightStatistic.MaxComboPunches = Boxer.MaxComboCount;
			Boxer.FightStatistic.ReceivedDamage = Boxer.Opponent->FightStatistic.DealedDamage;
			Boxer.FightStatistic.Timeleft = static_cast<uint16>(FMath::Max(FightConfig.RoundLength - RoundTime, 0));
		});
	if (bStatisticsOnly)
		return;
	SetJuryPoints();
	MultiSetRoundStatistics(RoundIndex, GetBoxerPlayer()->FightStatistic, GetBoxerOpponent()->FightStatistic);
}

void APG2GameStateFight::FollowJury()
{
	if (IsFightPossible() && HasAuthority())
		JuryLead = GetLead(Boxer1->FightStatistic, Boxer2->FightStatistic);
}

void APG2GameStateFight::SetJuryPoints()
{
	if (!IsFightPossible())
		return;
	FFightStatistic& Player = GetBoxerPlayer()->FightStatistic;
	FFightStatistic& Opponent = GetBoxerOpponent()->FightStatistic;
	if (IsKnockout(Player.FightResult) || Player.FightResult == EFightResult::EFR_WinBySurrender)
		return;

	if (!bHostHasJudged)
		FollowJury();
	const float Lead = GetBoxerPlayer() == Boxer1 ? JuryLead : -JuryLead;
	const bool bKeepResult = IsKnockout(GetLastFightResult());
	if (Lead > 0.0f)
	{
		SetRoundWinner(Player, Opponent, bKeepResult);
	}
	else if (Lead < 0.0f)
	{
		SetRoundWinner(Opponent, Player, bKeepResult);
	}
	else
	{
		Player.RoundJuryScore = Opponent.RoundJuryScore = FullPoints;
		Player.FightResult = Opponent.FightResult = EFightResult::EFR_Draw;
	}
	Player.BoxerRoundResult = GetBoxerRoundResult(true);
	Opponent.BoxerRoundResult = GetBoxerRoundResult(false);
}

EBoxerRoundResult APG2GameStateFight::GetBoxerRoundResult(bool ForLocalPlayer) const
{
	constexpr float AngryRatio = 1.8f;
	constexpr float FreshHealth = 0.3f;
	const APG2BoxerFight* Boxer = ForLocalPlayer ? GetBoxerPlayer() : GetBoxerOpponent();
	const APG2BoxerFight* Other = ForLocalPlayer ? GetBoxerOpponent() : GetBoxerPlayer();
	if (!Boxer || !Other)
		return EBoxerRoundResult::EBRR_None;

	const float Mine = GetAccuracy(Boxer->FightStatistic);
	const float Others = GetAccuracy(Other->FightStatistic);
	if (FMath::Max(Mine, Others) > AngryRatio * FMath::Min(Mine, Others))
		return EBoxerRoundResult::EBRR_Angry;
	const bool bWon = Boxer->FightStatistic.RoundJuryScore > Other->FightStatistic.RoundJuryScore;
	return bWon && Boxer->Health > FreshHealth * Boxer->TotalHealth ? EBoxerRoundResult::EBRR_Normal
																	: EBoxerRoundResult::EBRR_Tired;
}

void APG2GameStateFight::MultiSetRoundStatistics_Implementation(
	int32 Round, FFightStatistic PlayerStats, FFightStatistic OpponentStats)
{
	// To a guest, the host's player is the opponent.
	if (!HasAuthority())
	{
		std::swap(PlayerStats, OpponentStats);
		// His buttons and his longest combo are counted where he plays.
		const APG2BoxerFight& Own = *GetBoxerPlayer();
		PlayerStats.PerformedDodges += Own.FightStatistic.PerformedDodges;
		PlayerStats.BlockUsage += Own.FightStatistic.BlockUsage;
		PlayerStats.MaxComboPunches = Own.MaxComboCount;
	}
	if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get())
	{
		Fight->SetRoundStatistics(Round, PlayerStats, OpponentStats);
		if (Round >= FightConfig.RoundsCount - 1 || IsKnockout(GetLastFightResult()))
			Fight->ComputeFightTotals();
	}
	// The next round begins with empty hands.
	ForEachBoxer([](APG2BoxerFight& Boxer) { Boxer.FightStatistic = FFightStatistic(); });
}

void APG2GameStateFight::MultiSetFightResult_Implementation(EFightResult FightResultOnServer)
{
	bResultKnown = true;
	const bool bOtherGaveUp = GetLastFightResult() == EFightResult::EFR_WinBySurrender;
	if (!HasAuthority())
		FOnScreenMessages::Get().Add(5.0f, FColor::Red, TEXT("Client receive stats"));
	if (!HasAuthority() && !bOtherGaveUp)
		SetLastFightResult(GetOtherSide(FightResultOnServer));
	// It may have been cut short, and then nobody has summed it up.
	if (UPG2CurrentFightController* Fight = UPG2CurrentFightController::Get())
		Fight->ComputeFightTotals();
	const UPG2GameInstance* Game = GetPG2GameInstance();
	if (UPG2ControllerPostFight* PostFight = Game ? Game->GetControllerPostFight() : nullptr)
		PostFight->EndFight();
}
