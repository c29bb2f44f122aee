#include "PostFight/PG2ControllerPostFight.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"

namespace
{
constexpr int32 NoTimeYet = 999999;

/** How long the rounds were that were fought, in seconds. */
struct FRoundTimes
{
	int32 Total = 0;
	int32 Shortest = 9999;
	bool bNeverHurt = true;
	int32 DisorientedDamage = 0;

	explicit FRoundTimes(const UPG2CurrentFightController& Fight)
	{
		constexpr int32 FullHealth = 99;
		for (int32 Index = 0; Index <= Fight.GetCurrentRound(); ++Index)
		{
			if (!Fight.PlayerRoundStatistics.IsValidIndex(Index))
				return;
			const FFightStatistic& Round = Fight.PlayerRoundStatistics[Index];
			const int32 Seconds = FMath::Max(Fight.ServerFightConfig.RoundLength - Round.Timeleft, 0);
			Total += Seconds;
			Shortest = FMath::Min(Shortest, Seconds);
			bNeverHurt &= Round.Hpleft > FullHealth;
			DisorientedDamage += static_cast<int32>(Round.DamageOnDisorientedOpponent);
		}
	}
};

FString FormatTime(int32 Seconds)
{
	constexpr int32 Minute = 60;
	return Seconds < Minute ? FString::Printf(TEXT("%dS"), Seconds)
							: FString::Printf(TEXT("%dM %02dS"), Seconds / Minute, Seconds % Minute);
}

/** A line that only one kind of exercise has; the others are for all. */
struct FMinigameLine
{
	const TCHAR* Label;
	int16 (*Get)(const FPG2MinigameResult& Result);
	ECareerEventType Exercise = ECareerEventType::CareerEventType_Max;
};

constexpr ECareerEventType Rope = ECareerEventType::CareerEventType_Gym_JumpRope;
constexpr ECareerEventType SpeedBag = ECareerEventType::CareerEventType_Gym_SpeedBag;
constexpr ECareerEventType HeavyBag = ECareerEventType::CareerEventType_Gym_HeavyBag;

#define COUNT(Member) [](const FPG2MinigameResult& Result) { return Result.Member; }
constexpr FMinigameLine MinigameLines[] = {
	{TEXT("PERFECT STRIKE"), COUNT(PerfectStrikes)},
	{TEXT("GOOD STRIKE"), COUNT(GoodStrikes)},
	{TEXT("BARELY STRIKE"), COUNT(BarelyStrikes)},
	{TEXT("MISSES"), COUNT(Misses)},
	{TEXT("LEFT JUMPS"), COUNT(LeftJumps), Rope},
	{TEXT("RIGHT JUMPS"), COUNT(RightJumps), Rope},
	{TEXT("BOTH LEGS JUMPS"), COUNT(BothLegsJumps), Rope},
	{TEXT("LEFT PUNCHES"), COUNT(LeftPunches), SpeedBag},
	{TEXT("RIGHT PUNCHES"), COUNT(RightPunches), SpeedBag},
	{TEXT("BOTH HANDS PUNCHES"), COUNT(BothHandsPunches), SpeedBag},
	{TEXT("2-COMBOS"), COUNT(Combos[0]), HeavyBag},
	{TEXT("3-COMBOS"), COUNT(Combos[1]), HeavyBag},
	{TEXT("4-COMBOS"), COUNT(Combos[2]), HeavyBag},
	{TEXT("5-COMBOS"), COUNT(Combos[3]), HeavyBag},
	{TEXT("6-COMBOS"), COUNT(Combos[4]), HeavyBag},
};
#undef COUNT

void Add(FKeyedRecord& Records, const TCHAR* Key, int32 Amount)
{
	const int64 Sum = static_cast<int64>(Records.GetInt(Key)) + Amount;
	Records.SetInt(Key, static_cast<int32>(FMath::Min<int64>(Sum, MAX_int32)));
}

void KeepMax(FKeyedRecord& Records, const TCHAR* Key, int32 Value)
{
	Records.SetInt(Key, FMath::Max(Records.GetInt(Key), Value));
}

void KeepMin(FKeyedRecord& Records, const TCHAR* Key, int32 Value)
{
	Records.SetInt(Key, FMath::Min(Records.GetInt(Key, NoTimeYet), Value));
}
}

void UPG2ControllerPostFight::AddStatistic(const TCHAR* Label, const FString& Value)
{
	SummaryData.Statistics.Add({GetText(TEXT("POSTFIGHT"), Label), Value});
}

void UPG2ControllerPostFight::BuildStatistics()
{
	if (SummaryData.bIsMinigame)
		BuildMinigameStatistics();
	else
		BuildFightStatistics();
}

void UPG2ControllerPostFight::BuildFightStatistics()
{
	const UPG2CurrentFightController* Fight = GameInstance->GetFightController();
	if (!Fight)
		return;
	const FFightStatistic Total = GetFightTotal();
	const FRoundTimes Times(*Fight);
	SummaryData.Statistics.Empty();
	AddStatistic(TEXT("PUNCHES PERFORMED"), Total.ThrowedPunches);
	AddStatistic(TEXT("PUNCHES LANDED"), FString::Printf(TEXT("%u%%"), Total.PunchLandedPercent));
	AddStatistic(TEXT("MAX COMBO"), Total.MaxComboPunches);
	AddStatistic(TEXT("DEFENSIVE MANOUVERS"), Total.PerformedDodges + Total.BlockUsage + Total.PerformedParry);
	AddStatistic(TEXT("HAYMAKERS"), Total.SuccesfulHaymakers);
	AddStatistic(TEXT("COUNTER PUNCHES"), Total.SuccesfulCounterattacks);
	AddStatistic(TEXT("SUPER FOCUS USES"), Total.SucessfulSuperFocuses);
	AddStatistic(TEXT("SPECIAL MOVE USES"), Total.SuccesfulSpecialMoves);
	AddStatistic(TEXT("OPPONENT'S KNOCKDOWN"), Total.OpponentsKDs);
	AddStatistic(TEXT("FIGHT TIME"), FormatTime(Times.Total));
	if (!FFightMode::Of(SummaryData.EventType).bLesson)
		UpdateLifetimeStatistics();
}

void UPG2ControllerPostFight::UpdateLifetimeStatistics()
{
	const UPG2CurrentFightController& Fight = *GameInstance->GetFightController();
	const FRoundTimes Times(Fight);
	const FFightStatistic Total = GetFightTotal();
	const int32 Round = Fight.GetCurrentRound();
	FKeyedRecord& Records = GetProfile().GetFightStatsData();

	Add(Records, TEXT("HAPL"), Total.PunchLanded);
	Add(Records, TEXT("HAPC"), Total.ThrowedPunches);
	Add(Records, TEXT("COA"), Total.SuccesfulCounterattacks);
	Add(Records, TEXT("SFU"), Total.SucessfulSuperFocuses);
	Add(Records, TEXT("SMU"), Total.SuccesfulSpecialMoves);
	Add(Records, TEXT("DOD"), Total.PerformedDodges);
	Add(Records, TEXT("DEF"), Total.BlockUsage + Total.PerformedParry);
	Add(Records, TEXT("DODO"), Times.DisorientedDamage);
	KeepMax(Records, TEXT("HC"), Total.MaxComboPunches);

	if (!IsWonInRing(SummaryData.FightResult))
		return;
	Add(Records, TEXT("FRW"), Round == 0 ? 1 : 0);
	Add(Records, TEXT("NHPLW"), Times.bNeverHurt ? 1 : 0);
	KeepMin(Records, TEXT("SMW"), Times.Total);
	KeepMin(Records, TEXT("SRW"), Times.Shortest);
	const bool bSpecial = Fight.OpponentRoundStatistics.IsValidIndex(Round)
		&& Fight.OpponentRoundStatistics[Round].bFightEndedWithSpecialMove;
	Add(Records, TEXT("FFWSM"), bSpecial && SummaryData.FightResult == EFightResult::EFR_WinByKD ? 1 : 0);
}

void UPG2ControllerPostFight::BuildMinigameStatistics()
{
	const FPG2MinigameResult& Result = GameInstance->GetMenuManager()->LastMinigameResult;
	const TArray<FCareerMinigameSettings>& Levels = ControllerCareer->GetCurrentStageTier().Minigames;
	const ECareerEventType Exercise = Levels.IsValidIndex(SummaryData.MinigameLevel)
		? Levels[SummaryData.MinigameLevel].EventType
		: ECareerEventType::CareerEventType_Gym;
	SummaryData.Statistics.Empty();
	AddStatistic(TEXT("NUMBER OF POINTS"), Result.Score);
	for (const FMinigameLine& Line : MinigameLines)
	{
		if (Line.Exercise == ECareerEventType::CareerEventType_Max || Line.Exercise == Exercise)
			AddStatistic(Line.Label, Line.Get(Result));
	}
	SummaryData.Statistics.Add({GetText(TEXT("LEADERBOARDS"), TEXT("TIME")), FString::FromInt(Result.Seconds)});
}
