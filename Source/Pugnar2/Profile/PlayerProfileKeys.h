#pragma once

#include "CoreMinimal.h"

class FJsonObject;
struct FPlayerProfileData;

/**
 * The player's data as one JSON object of short keys: what the profile file holds, and what goes to the server and to
 * other players.
 */
struct FPlayerProfileKeys
{
	static constexpr int32 Version = 8;
	static constexpr const TCHAR* Fighters[] = {TEXT("F1"), TEXT("F2"), TEXT("F3"), TEXT("F4")};

	/** Leaves empty objects in the places of the fighters, for the caller to fill. */
	static void Write(const FPlayerProfileData& Data, FJsonObject& Saved);
	/**
	 * Takes over what is there and keeps the rest as it is. Never fails: a value of the wrong kind is converted, or
	 * reads as nothing.
	 */
	static void Read(FPlayerProfileData& Data, const FJsonObject& Saved);
	/** What the player would miss if it were gone, apart from his fighters. */
	static TSharedPtr<FJsonObject> PickEarned(const FJsonObject& Saved);
	/** Whether every key holds the kind of value that is written under it. */
	static bool IsSound(const FJsonObject& Saved);
	/** Whether it has what no saved profile ever lacked: the purse, the number of its changes, and a fighter. */
	static bool IsComplete(const FJsonObject& Saved);
	/** Brings an object of an older version up to this one. */
	static void Upgrade(FJsonObject& Saved);
};
