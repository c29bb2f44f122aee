#pragma once

#include "CoreMinimal.h"

/**
 * What it takes in all to reach each level; the first entry is level 0. Beyond the last entry every further level takes
 * as much as the last one did.
 */
class FPG2LevelSteps
{
public:
	int32 Num() const { return Totals.Num(); }
	int64 operator[](int32 Level) const { return Totals[Level]; }
	int64 Last() const { return Totals.Last(); }
	void Add(int64 Total) { Totals.Add(Total); }
	void Empty() { Totals.Empty(); }

	int32 GetLevel(int64 Total) const;
	/** How much the level takes in which this total lies. */
	int64 GetSpan(int64 Total) const;
	/** How far this total lies into its level. */
	int64 GetProgress(int64 Total) const;
	int64 GetValueAt(int32 Level) const;

private:
	TArray<int64> Totals;

	int64 GetLastSpan() const { return Last() - Totals.Last(1); }
	/** The last entry that isn't above the total. */
	int32 FindStep(int64 Total) const;
};
