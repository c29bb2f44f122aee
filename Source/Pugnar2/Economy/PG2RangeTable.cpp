#include "Economy/PG2RangeTable.h"

void FPG2RangeTable::BuildSteps()
{
	// Far above any curve of the game; a slip in the configuration must not fill the memory.
	constexpr int32 MostSteps = 100000;

	Steps.Add(0);
	int64 Sum = 0;
	int32 Piece = 0;
	for (int32 Level = 0; Piece + 1 < Thresholds.Num() && Level < MostSteps; ++Level)
	{
		if (Thresholds[Piece + 1] <= Level)
			++Piece;
		if (Piece >= Values.Num() || Piece >= Differences.Num())
			return;
		Sum += Values[Piece] + (Level - Thresholds[Piece]) * Differences[Piece];
		Steps.Add(Sum);
	}
}

void FPG2RangeTable::BuildGrowthSteps()
{
	Steps.Empty();
	Steps.Add(0);
	// With nothing configured the table stays too short to answer, instead of holding every level at 0.
	if (Thresholds.Num() < 2 || Differences.Num() < 2)
		return;

	int64 Span = 0;
	int32 Piece = 0;
	for (int32 Level = 0; Level < MaxLevel; ++Level)
	{
		Span += Differences[Piece];
		Steps.Add(Steps.Last() + Span);
		const bool bHasNext = Piece + 1 < Thresholds.Num() && Piece + 1 < Differences.Num();
		if (bHasNext && Steps.Num() > Thresholds[Piece])
			++Piece;
	}
}

namespace
{

/** To two or three leading digits, so that players see even numbers. */
double RoundToLeadingDigits(double Value)
{
	if (Value <= 0.0)
		return 0.0;
	const double Unit = FMath::Max(5.0 * std::pow(10.0, std::floor(std::log10(Value) - 2.1)), 1.0);
	return Unit * std::floor(Value / Unit + 0.5);
}

/** What each level takes, one after the other; it never falls. */
class FRisingValue
{
public:
	explicit FRisingValue(bool bInRound) : bRound(bInRound) {}

	int64 Next(double Value)
	{
		constexpr double Most = 2.0e9;
		const double Whole = bRound ? RoundToLeadingDigits(Value) : std::floor(Value + 0.5);
		Greatest = FMath::Min(FMath::Max(Greatest, Whole), Most);
		return static_cast<int64>(Greatest);
	}

private:
	bool bRound;
	double Greatest = 0.0;
};

}

void FPG2RangeTable::BuildFormulaSteps(
	const TArray<FPG2XPFormulaRange>& Ranges, const FPG2XPFormula& Default, bool bRound)
{
	int64 Spans[MaxLevel + 1] = {};
	FRisingValue Configured(bRound);
	for (const FPG2XPFormulaRange& Range : Ranges)
	{
		for (int32 Level = FMath::Max(Range.From, 0); Level <= FMath::Min(Range.To, MaxLevel); ++Level)
			Spans[Level] = Configured.Next(Range.GetValue(Level));
	}

	FRisingValue Gap(bRound);
	for (int32 Level = 1; Level < MaxLevel; ++Level)
	{
		if (Spans[Level] <= 0)
			Spans[Level] = Gap.Next(Default.GetValue(Level));
	}

	FormulaSteps.Empty();
	FormulaSteps.Add(0);
	for (int32 Level = 1; Level <= MaxLevel; ++Level)
		FormulaSteps.Add(FormulaSteps.Last() + Spans[Level]);
}

void FPG2RangeTable::BuildCooldowns(int32 Offset, float Multiplier, float Longest)
{
	FPG2LevelSteps Waits;
	Waits.Add(FormulaSteps[0]);
	for (int32 Level = 1; Level < FormulaSteps.Num(); ++Level)
	{
		const int64 Span = FMath::Max<int64>(FormulaSteps[Level] - FormulaSteps[Level - 1] - Offset, 0);
		Waits.Add(Waits.Last() + FMath::RoundToInt(FMath::Min(static_cast<float>(Span) * Multiplier, Longest)));
	}
	FormulaSteps = MoveTemp(Waits);
}
