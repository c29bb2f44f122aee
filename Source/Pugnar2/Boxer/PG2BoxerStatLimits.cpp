#include "Boxer/PG2BoxerStatLimits.h"

#include "Shared/SettingFactor.h"

static constexpr float NoValueLimit = 9999.0f;
static constexpr int32 NoStatLimit = 50000;

void FBoxerStatLimits::Reset()
{
	for (int32 Index = 0; Index < Count; ++Index)
	{
		StatsMin[Index] = -1.0f;
		StatsMax[Index] = -1.0f;
		StatsScale[Index] = 1.0f;
	}
}

float FBoxerStatLimits::ClampValue(EBoxerStatsRange Range, float Value) const
{
	const int32 Index = static_cast<int32>(Range);
	const float Max = StatsMax[Index] < 0.0f ? NoValueLimit : StatsMax[Index];
	const float Size = FMath::Clamp(FMath::Abs(Value), FMath::Max(StatsMin[Index], 0.0f), Max);
	return Value < 0.0f ? -Size : Size;
}

uint16 FBoxerStatLimits::ClampStat(EBoxerStatsRange Range, uint16 Stat) const
{
	const int32 Index = static_cast<int32>(Range);
	const int32 Scaled = SettingFactor::MultiplyAndCut(Stat, StatsScale[Index]);
	if (Range > EBoxerStatsRange::EBSR_Speed)
		return static_cast<uint16>(FMath::Clamp(Scaled, 0, NoStatLimit));

	const int32 Min = static_cast<int32>(FMath::Max(StatsMin[Index], 0.0f));
	const int32 Max = StatsMax[Index] < 0.0f ? NoStatLimit : static_cast<int32>(StatsMax[Index]);
	return static_cast<uint16>(FMath::Clamp(Scaled, Min, Max));
}
