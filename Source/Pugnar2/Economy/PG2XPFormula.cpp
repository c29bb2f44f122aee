#include "Economy/PG2XPFormula.h"

double FPG2XPFormula::GetValue(int32 Level) const
{
	return A * (IsPower ? std::pow(Level, B) : std::pow(B, Level)) + C;
}

void FPG2XPFormulaRange::Complete(TArray<FPG2XPFormulaRange>& Ranges, const FPG2XPFormula& Default, int32 LastLevel)
{
	if (Ranges.IsEmpty())
	{
		Ranges.Emplace(0, LastLevel, Default);
		return;
	}

	const auto IsBefore = [](const FPG2XPFormulaRange& A, const FPG2XPFormulaRange& B) { return A.From < B.From; };
	Ranges.Sort(IsBefore);
	TArray<FPG2XPFormulaRange> Added;
	int32 Covered = 0;
	for (const FPG2XPFormulaRange& Range : Ranges)
	{
		if (Range.From > Covered + 1)
			Added.Emplace(Covered + 1, Range.From - 1, Default);
		Covered = FMath::Max(Covered, Range.To);
	}
	if (Covered < LastLevel)
		Added.Emplace(Covered + 1, LastLevel, Ranges.Last());
	Ranges.Append(Added);
	Ranges.Sort(IsBefore);
}
