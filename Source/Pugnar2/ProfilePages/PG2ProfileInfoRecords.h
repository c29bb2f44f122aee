#pragma once

#include "Core/Color.h"
#include "PostFight/PG2PostFightSummary.h"
#include "PG2ProfileInfoRecords.generated.h"

class UPG2PlayerProfile;

// What the profile's pages show, ready to be read.

struct FPIProgress
{
	FString Label;
	/** Percent. */
	int32 Value = 0;
	FLinearColor Color;
};

struct FPIBasicInfo
{
	FString Name;
	FString AvatarId;
	/** The country's code. */
	FString Nationality;
	int32 Level = 0;
	TArray<FPIProgress> Progress;
};

/** How the player did in one mode. */
struct FPIFightsInfo
{
	FString Label;
	int32 Wins = 0;
	int32 Losses = 0;
	int32 KnockoutWins = 0;
};

/** A boxer that the player can show: his own, or one whose body he owns. */
struct FPIBoxerInfo
{
	FString Name;
	/** Empty for his own. */
	FString ItemUID;
};

/** Somebody else's profile, until it is too old. */
USTRUCT()
struct FPICachedProfile
{
	GENERATED_BODY()

	int32 AccountId = 0;
	/** Seconds since 1970. */
	int64 Expiry = 0;
	UPROPERTY()
	UPG2PlayerProfile* Profile = nullptr;
};
