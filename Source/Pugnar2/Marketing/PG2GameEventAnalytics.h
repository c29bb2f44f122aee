#pragma once

#include "Core/Map.h"
#include "Marketing/GameEvents.h"
#include "Shared/PG2GameEventParam.h"

/** An event for the design of the game: "[Gym] HeavyBag Minigame". */
struct FDesignEvent
{
	FString Name;
	TMap<FString, FString> Values;
};

/** Reads the values that came with a game event. */
class FGameEventParams
{
public:
	explicit FGameEventParams(const TArray<FGameEventParam>& InParams) : Params(InParams) {}

	/** The first of that name; null when there is none. */
	const FGameEventParam* Find(const FName& Name) const;
	FString GetText(const FName& Name) const;
	FString GetNumber(const FName& Name) const;
	/** How far the player has come, which may stand with every event. */
	TMap<FString, FString> GetCommonValues() const;

	const TArray<FGameEventParam>& Params;
};

/** What most game events mean for the design of the game. Empty for those that mean nothing, or need a closer look. */
TArray<FDesignEvent> DescribeGameEvent(EGameEvent EventId, const FGameEventParams& Params);
/** Of a fight that begins, and one that is over. They say more than one event can hold. */
TArray<FDesignEvent> DescribeFightStart(const FGameEventParams& Params);
TArray<FDesignEvent> DescribeFightEnd(const FGameEventParams& Params);
