#include "Fighter/PG2FighterStats.h"

#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2RecordJson.h"

void FFighterStats::SetExperience(int64 Total)
{
	Experience = Total;
	ExperienceLevel = GetLevel();
}

int32 FFighterStats::GetLevel() const
{
	const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get();
	return Ranges ? Ranges->GetLevel(Experience) : ExperienceLevel;
}

int32 FFighterStats::GetStat(EFighterStat Stat) const
{
	constexpr int32 GuardBits = 0x3FF;

	if (Stat == EFighterStat::EFS_FullGuard)
		return FullGuard & GuardBits;
	if (Stat == EFighterStat::EFS_LeakyGuard)
		return LeakyGuard & GuardBits;
	return GetStatAfter(Stat, 0);
}

int32 FFighterStats::GetStatAfter(EFighterStat Stat, int64 FurtherPoints) const
{
	if (!IsTrained(Stat))
		return 0;
	const int32 Index = static_cast<int32>(Stat);
	const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get();
	return Ranges ? Ranges->GetStatLevel(Stat, StatPoints[Index] + FurtherPoints) : StatLevels[Index];
}

void FFighterStats::SetStat(EFighterStat Stat, int32 Level)
{
	if (!IsTrained(Stat))
		return;
	const int32 Index = static_cast<int32>(Stat);
	StatLevels[Index] = Level;
	if (const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get())
		StatPoints[Index] = Ranges->GetStatValueAt(Stat, Level, Ranges->GetTable());
	RaiseStatChanged(Stat);
}

void FFighterStats::SetStatPoints(EFighterStat Stat, int64 Points)
{
	if (!IsTrained(Stat))
		return;
	const int32 Index = static_cast<int32>(Stat);
	StatPoints[Index] = Points;
	StatLevels[Index] = GetStat(Stat);
	RaiseStatChanged(Stat);
}

void FFighterStats::AddStatPoints(EFighterStat Stat, int64 Points)
{
	if (IsTrained(Stat))
		SetStatPoints(Stat, StatPoints[static_cast<int32>(Stat)] + Points);
}

int64 FFighterStats::GetStatProgress(EFighterStat Stat) const
{
	const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get();
	return Ranges && IsTrained(Stat) ? Ranges->GetStatProgress(Stat, StatPoints[static_cast<int32>(Stat)]) : 0;
}

int64 FFighterStats::GetStatSpan(EFighterStat Stat) const
{
	const UPG2ControllerRangeValues* Ranges = UPG2ControllerRangeValues::Get();
	return Ranges && IsTrained(Stat) ? Ranges->GetStatSpan(Stat, StatPoints[static_cast<int32>(Stat)]) : 0;
}

void FFighterStats::RaiseStatChanged(EFighterStat Stat)
{
	constexpr const TCHAR* Keys[] = {TEXT("Strength="), TEXT("Stamina="), TEXT("Speed="), TEXT("Health=")};
	static_assert(std::size(Keys) == TrainedStatCount);
	const FString Text = Keys[static_cast<int32>(Stat)] + FString::FromInt(GetStat(Stat));
	OnChanged.Raise(EProfileChangeType::EPCT_PlayerStatsChanged, Text);
}

void FFighterStats::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("L"), Experience);
	Json.Map(TEXT("R"), StatPoints[0]);
	Json.Map(TEXT("M"), StatPoints[1]);
	Json.Map(TEXT("D"), StatPoints[2]);
	Json.Map(TEXT("H"), StatPoints[3]);
	Json.Map(TEXT("L_L"), ExperienceLevel);
	Json.Map(TEXT("R_L"), StatLevels[0]);
	Json.Map(TEXT("M_L"), StatLevels[1]);
	Json.Map(TEXT("D_L"), StatLevels[2]);
	Json.Map(TEXT("H_L"), StatLevels[3]);
	Json.Map(TEXT("C"), CoinsEarned);
	Json.Map(TEXT("S"), ModePoints);
	Json.Map(TEXT("SS"), TrainedPoints);
	Json.Map(TEXT("ALTS"), AlternativeModePoints);
	Json.Map(TEXT("F"), StatsPercent);
	Json.Map(TEXT("G"), FullGuard);
	Json.Map(TEXT("B"), LeakyGuard);
	Json.Map(TEXT("M1"), TrainingSlots[0]);
	Json.Map(TEXT("M2"), TrainingSlots[1]);
	Json.Map(TEXT("M3"), TrainingSlots[2]);
}
