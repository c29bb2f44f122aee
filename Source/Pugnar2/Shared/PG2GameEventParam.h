#pragma once

#include "Core/Name.h"

/** A value that belongs to something that happened in the game. Whoever writes one fills in what it needs. */
struct FGameEventParam
{
	FName Name;
	int32 IntValue = 0;
	float FloatValue = 0.0f;
	FString StringValue;
	bool bFlag = false;

	/** Names and texts are compared without regard to letter case. */
	bool operator==(const FGameEventParam&) const = default;
};
