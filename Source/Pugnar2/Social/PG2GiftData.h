#pragma once

#include "Core/SharedPointer.h"
#include "Core/String.h"

class FJsonObject;

/** A gift from a friend, as the player's profile keeps it until it is claimed. */
struct FPG2GiftData
{
	/** A kind, a blank and an amount. */
	FString Reward;
	int64 Time = 0;
	/** Other than 0 once the player has the reward. */
	uint8 Granted = 0;
	int32 SenderAccountId = 0;
};

FPG2GiftData GiftRecordFromJson(const FJsonObject& Json);
TSharedRef<FJsonObject> GiftRecordToJson(const FPG2GiftData& Gift);
