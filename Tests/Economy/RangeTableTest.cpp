#include "Economy/PG2RangeTable.h"
#include "Support/Test.h"

namespace
{

FPG2LevelSteps MakeSteps(std::initializer_list<int64> Totals)
{
	FPG2LevelSteps Steps;
	for (int64 Total : Totals)
		Steps.Add(Total);
	return Steps;
}

std::vector<int64> List(const FPG2LevelSteps& Steps)
{
	std::vector<int64> Totals;
	for (int32 Level = 0; Level < Steps.Num(); ++Level)
		Totals.push_back(Steps[Level]);
	return Totals;
}

FPG2RangeTable MakeTable(const TArray<int32>& Thresholds, const TArray<int32>& Values, const TArray<int64>& Differences)
{
	FPG2RangeTable Table;
	Table.Thresholds.Append(Thresholds);
	Table.Values.Append(Values);
	Table.Differences.Append(Differences);
	return Table;
}

}

TEST(LevelSteps, AnswerWithinAndBeyondTheTable)
{
	const FPG2LevelSteps Steps = MakeSteps({0, 100, 300, 600});
	const struct
	{
		int64 Total;
		int32 Level;
		int64 Span;
		int64 Progress;
	} Cases[] = {
		{-5, 0, 0, -5},
		{0, 0, 100, 0},
		{99, 0, 100, 99},
		{100, 1, 200, 0},
		{599, 2, 300, 299},
		{600, 4, 300, 0},
		{1250, 6, 300, 50},
		{MAX_int64, MAX_int32, 300, (MAX_int64 - 600) % 300},
	};
	for (const auto& Case : Cases)
	{
		EXPECT_EQ(Steps.GetLevel(Case.Total), Case.Level) << Case.Total;
		EXPECT_EQ(Steps.GetSpan(Case.Total), Case.Span) << Case.Total;
		EXPECT_EQ(Steps.GetProgress(Case.Total), Case.Progress) << Case.Total;
	}
	EXPECT_EQ(Steps.GetValueAt(-1), 0);
	EXPECT_EQ(Steps.GetValueAt(2), 300);
	EXPECT_EQ(Steps.GetValueAt(4), 630);
}

TEST(LevelSteps, NeedTwoEntriesAndEndWhereNothingGrows)
{
	EXPECT_EQ(MakeSteps({50}).GetLevel(100), 0);
	EXPECT_EQ(MakeSteps({50}).GetValueAt(0), 0);

	const FPG2LevelSteps Flat = MakeSteps({0, 10, 10});
	EXPECT_EQ(Flat.GetLevel(5000), 3);
	EXPECT_EQ(Flat.GetProgress(5000), 4990);
}

TEST(RangeTable, CumulatesStraightPieces)
{
	FPG2RangeTable Table = MakeTable({0, 10}, {5, 7}, {1, 2});
	Table.BuildSteps();
	EXPECT_EQ(List(Table.Steps), (std::vector<int64>{0, 5, 11, 18, 26, 35, 45, 56, 68, 81, 95, 102}));

	FPG2RangeTable Falling = MakeTable({0, 10, 4}, {1, 1, 1}, {0, 0, 0});
	Falling.BuildSteps();
	EXPECT_EQ(Falling.Steps.Last(), 12);
}

TEST(RangeTable, GrowsFromLevelToLevel)
{
	FPG2RangeTable Table = MakeTable({1, 4}, {}, {10, 100});
	Table.BuildGrowthSteps();
	ASSERT_EQ(Table.Steps.Num(), 351);
	EXPECT_EQ(Table.Steps[2], 10);
	EXPECT_EQ(Table.Steps[3], 10 + 110);
	EXPECT_EQ(Table.Steps[4], 10 + 110 + 210);

	FPG2RangeTable Unset;
	Unset.BuildGrowthSteps();
	EXPECT_EQ(Unset.Steps.GetLevel(1000), 0);
}

TEST(RangeTable, FollowsFormulasAndFillsTheirGaps)
{
	const FPG2XPFormula Square{1.0f, 2.0f, 0.0f, true};
	FPG2RangeTable Table;
	Table.BuildGrowthSteps();
	Table.BuildFormulaSteps({{3, 4, {0.0f, 1.0f, 50.0f, true}}, {5, 900, {0.0f, 1.0f, 20.0f, true}}}, Square, false);
	ASSERT_EQ(Table.FormulaSteps.Num(), 351);
	EXPECT_EQ(Table.FormulaSteps[2], 1 + 4);
	// What a level takes never falls, whatever the next range says.
	EXPECT_EQ(Table.FormulaSteps[5], 1 + 4 + 50 * 3);

	FPG2RangeTable Rounded;
	Rounded.BuildGrowthSteps();
	Rounded.BuildFormulaSteps({}, {0.0f, 1.0f, 12345.0f, true}, true);
	EXPECT_EQ(Rounded.FormulaSteps[1], 12350);
}

TEST(XPFormula, RangesCoverAllLevels)
{
	const FPG2XPFormula Default{1.0f, 1.0f, 0.0f, true};
	const FPG2XPFormula Late{1.0f, 2.0f, 0.0f, false};
	TArray<FPG2XPFormulaRange> Ranges = {{200, 300, Late}, {2, 9, {}}};
	FPG2XPFormulaRange::Complete(Ranges, Default, 350);

	std::string Found;
	for (const FPG2XPFormulaRange& Range : Ranges)
		Found += FString::Printf(TEXT("%d-%d:%g "), Range.From, Range.To, Range.GetValue(3)).ToUtf8();
	EXPECT_EQ(Found, "1-1:3 2-9:0 10-199:3 200-300:8 301-350:8 ");

	TArray<FPG2XPFormulaRange> None;
	FPG2XPFormulaRange::Complete(None, Default, 350);
	ASSERT_EQ(None.Num(), 1);
	EXPECT_EQ(None[0].To, 350);
}

TEST(RangeTable, MakesWaitingTimesOfSpans)
{
	FPG2RangeTable Table;
	for (int64 Total : {0, 100, 300, 10000})
		Table.FormulaSteps.Add(Total);
	Table.BuildCooldowns(120, 0.5f, 2000.0f);
	EXPECT_EQ(List(Table.FormulaSteps), (std::vector<int64>{0, 0, 40, 2040}));
}
