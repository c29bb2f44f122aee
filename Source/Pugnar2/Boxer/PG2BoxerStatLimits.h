#pragma once

#include "CoreMinimal.h"
#include "PG2BoxerStatLimits.generated.h"

/** What a special kind of fight may hold down or blow up. */
UENUM(BlueprintType)
enum class EBoxerStatsRange : uint8
{
	EBSR_Health,
	EBSR_Stamina,
	EBSR_Strength,
	EBSR_Speed,
	EBSR_HealthPoints,
	EBSR_MaxHealthPoints,
	EBSR_TotalHealthPoints,
	EBSR_StaminaPoints,
	EBSR_MaxStaminaPoints,
	EBSR_TotalStaminaPoints,
	EBSR_Consciousness,
	EBSR_MaxKD,
	EBSR_Damage,
	EBSR_CPDrop,
	EBSR_Focus,
	EBSR_SMRefill,
	EBSR_Max
};

/** Every change of a boxer's numbers goes through these: first the scale, then the bounds. */
struct FBoxerStatLimits
{
	static constexpr int32 Count = static_cast<int32>(EBoxerStatsRange::EBSR_Max);

	/** Below 0 there is no bound. */
	float StatsMin[Count];
	float StatsMax[Count];
	float StatsScale[Count];

	FBoxerStatLimits() { Reset(); }
	void Reset();

	float ScaleValue(EBoxerStatsRange Range, float Value) const
	{
		return Value * StatsScale[static_cast<int32>(Range)];
	}
	/** Bounds the size and keeps the sign. */
	float ClampValue(EBoxerStatsRange Range, float Value) const;
	/** For the fighter's statistics: scales and bounds them. */
	uint16 ClampStat(EBoxerStatsRange Range, uint16 Stat) const;
};
