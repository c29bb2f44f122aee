#pragma once

#include "Core/Array.h"
#include "Core/Map.h"
#include "Core/String.h"

class UPG2GameInstance;

/** Gives the player a reward such as "Coins 50", wherever in the game he is. */
void GrantEventReward(const UPG2GameInstance& Game, const FString& Reward, const FString& Source,
	const FString& Detail = FString(), bool bWear = false);

/** "Coins 5" and "Coins 7" are one reward of 12. */
void AddUpReward(TArray<FString>& Rewards, const FString& Reward);

/** What the player had earned in an event that is over, and not taken. By source. */
using FLeftRewards = TMap<FString, TArray<FString>>;
/** He sees what he gets, now or in the next menu. */
void GiveLeftRewards(const UPG2GameInstance& Game, const FLeftRewards& Left);

/** Of "Item A/Item B", the first that the fighter doesn't have. Who has them all gets what the first is worth. */
FString ChooseReward(const UPG2GameInstance& Game, const FString& Alternatives);
