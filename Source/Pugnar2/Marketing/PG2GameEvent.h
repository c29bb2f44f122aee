#pragma once

#include "Core/Archive/Archive.h"
#include "Marketing/GameEvents.h"
#include "Shared/PG2GameEventParam.h"

/** Something that happened with these parameters, and how often. */
struct FGameEventOccurrence
{
	EGameEvent EventId{};
	int32 Count = 0;
	TArray<FGameEventParam> Params;

	bool IsSameAs(const FGameEventOccurrence& Other) const
	{
		return EventId == Other.EventId && Params == Other.Params;
	}

	friend FArchive& operator<<(FArchive& Archive, FGameEventOccurrence& Occurrence)
	{
		return Archive << Occurrence.EventId << Occurrence.Count << Occurrence.Params;
	}
};
