#pragma once

#include "Core/String.h"

enum class EPG2ConditionOperator : uint8
{
	None,
	Equal,
	NotEqual,
	Greater,
	Less
};

/** A condition such as "WonFights,>,10". */
struct FPG2AchievementCondition
{
	/** None when the text isn't a condition. */
	EPG2ConditionOperator Operator = EPG2ConditionOperator::None;
	FString Left;
	FString Right;

	FPG2AchievementCondition() = default;
	explicit FPG2AchievementCondition(const FString& Text);
};
