#pragma once

#include "Economy/PG2LevelSteps.h"
#include "Economy/PG2XPFormula.h"

/**
 * One curve of the economy. It is configured in one of two ways: as pieces, each with the level at which it begins, its
 * first value and the growth from level to level, or by formulas.
 */
struct FPG2RangeTable
{
	static constexpr int32 MaxLevel = 350;

	// The leading 0 belongs to the pieces: the configured ones begin behind it.
	TArray<int32> Thresholds{0};
	TArray<int32> Values{0};
	TArray<int64> Differences{0};

	FPG2LevelSteps Steps;
	FPG2LevelSteps FormulaSteps;

	/** Straight pieces. */
	void BuildSteps();
	/** Pieces within which each level takes more than the one before. */
	void BuildGrowthSteps();
	void BuildFormulaSteps(const TArray<FPG2XPFormulaRange>& Ranges, const FPG2XPFormula& Default, bool bRound);
	/** Makes waiting times of what the levels take. */
	void BuildCooldowns(int32 Offset, float Multiplier, float Longest);

	const FPG2LevelSteps& GetSteps(bool bFormula) const { return bFormula ? FormulaSteps : Steps; }
};
