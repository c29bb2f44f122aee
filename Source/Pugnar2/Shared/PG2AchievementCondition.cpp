/*
 * Splits a condition at its commas and turns the middle sign into an operator; any other number of
 * fields leaves the defaults.
 */
#include "Shared/PG2AchievementCondition.h"

namespace
{
EPG2ConditionOperator ParseOperator(const FString& Sign)
{
	static constexpr const TCHAR* Signs[] = {TEXT(""), TEXT("="), TEXT("<>"), TEXT(">"), TEXT("<")};
	// The index becomes the operator, so Signs must keep the enum's order.
	for (int32 Index = 1; Index < ARRAY_COUNT(Signs); ++Index)
	{
		if (Sign == Signs[Index])
			return static_cast<EPG2ConditionOperator>(Index);
	}
	return EPG2ConditionOperator::None;
}
}

FPG2AchievementCondition::FPG2AchievementCondition(const FString& Text)
{
	TArray<FString> Fields;
	if (Text.ParseIntoArray(Fields, TEXT(","), false) != 3)
		return;
	Left = Fields[0];
	Operator = ParseOperator(Fields[1]);
	Right = Fields[2];
}
