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

	/** Numbers make no difference: the same happened, with more or less of it. */
	bool IsSameAs(const FGameEventOccurrence& Other) const
	{
		const auto IsSameParam = [](const FGameEventParam& A, const FGameEventParam& B)
		{ return A.Name == B.Name && A.StringValue == B.StringValue; };
		return EventId == Other.EventId
			&& std::equal(Params.begin(), Params.end(), Other.Params.begin(), Other.Params.end(), IsSameParam);
	}

	friend FArchive& operator<<(FArchive& Archive, FGameEventOccurrence& Occurrence)
	{
		return Archive << Occurrence.EventId << Occurrence.Count << Occurrence.Params;
	}
};
