#include "Economy/PG2LevelSteps.h"

#include <limits>

int32 FPG2LevelSteps::FindStep(int64 Total) const
{
	return static_cast<int32>(std::upper_bound(Totals.begin(), Totals.end(), Total) - Totals.begin()) - 1;
}

int32 FPG2LevelSteps::GetLevel(int64 Total) const
{
	if (Num() < 2 || Total < Totals[0])
		return 0;
	if (Total < Last())
		return FindStep(Total);
	const int64 Span = GetLastSpan();
	const int64 Further = Span == 0 ? 0 : (Total - Last()) / Span;
	return static_cast<int32>(FMath::Min<int64>(Num() + Further, MAX_int32));
}

int64 FPG2LevelSteps::GetSpan(int64 Total) const
{
	if (Num() < 2)
		return 0;
	if (Total < Totals[0])
		return Totals[0];
	if (Total >= Last())
		return GetLastSpan();
	const int32 Step = FindStep(Total);
	return Totals[Step + 1] - Totals[Step];
}

int64 FPG2LevelSteps::GetProgress(int64 Total) const
{
	if (Num() < 2)
		return 0;
	if (Total < Totals[0])
		return Total;
	if (Total < Last())
		return Total - Totals[FindStep(Total)];
	const int64 Span = GetLastSpan();
	return Span == 0 ? Total - Last() : (Total - Last()) % Span;
}

int64 FPG2LevelSteps::GetValueAt(int32 Level) const
{
	constexpr double BeyondTheTable = 1.05;

	if (Num() < 2)
		return 0;
	const int64 Total =
		Level < Num() ? Totals[FMath::Max(Level, 0)] : static_cast<int64>(static_cast<double>(Last()) * BeyondTheTable);
	return FMath::Max<int64>(Total, 0);
}
