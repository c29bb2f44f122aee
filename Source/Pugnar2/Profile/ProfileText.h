#pragma once

#include "CoreMinimal.h"

/** Lists as texts: each element is followed by ",", and an empty list is a single one. */
namespace ProfileText
{
FString JoinStrings(const TArray<FString>& List);
FString JoinInts(const TArray<int32>& List);
FString JoinBytes(const TArray<uint8>& List);

TArray<FString> ParseStrings(const FString& Text);
/** Keeps empty elements: for lists in which the place of an element says what it belongs to. */
TArray<FString> ParsePlaces(const FString& Text);
/** A piece that isn't a number counts as 0. */
TArray<int32> ParseInts(const FString& Text);
/** 1 for each number that isn't 0. */
TArray<uint8> ParseBools(const FString& Text);

/** A greater count doesn't survive being saved. */
constexpr int32 MaxCount = 31999;

/** "card,3;other,1;": how many the player has of each kind of card. */
FString JoinCounts(const TMap<FString, int32>& Counts);
TMap<FString, int32> ParseCounts(const FString& Text);
}
