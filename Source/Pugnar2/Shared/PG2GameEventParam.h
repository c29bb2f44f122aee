#pragma once

#include "Core/Archive/Archive.h"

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

	/** The saved form has the flag in another place than one would think. */
	friend FArchive& operator<<(FArchive& Archive, FGameEventParam& Param)
	{
		return Archive << Param.Name << Param.bFlag << Param.IntValue << Param.FloatValue << Param.StringValue;
	}
};
