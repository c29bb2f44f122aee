/*
 * Describes the plain data that passes between the content and the network's classes. The structs
 * check nothing and have no flag for a missing value: texts start empty and stay so until somebody
 * fills them.
 */
#pragma once

#include "Core/DateTime.h"
#include "Object/Object.h"
#include "UI/Canvas/Texture2D.h"
#include "ExtendedFacebookTypes.generated.h"

// Based on uint8, as enums open to blueprints must be.
UENUM(BlueprintType)
enum class EFacebookRequestMethod : uint8
{
	GET,
	POST
};

UENUM(BlueprintType)
enum class EPermissionsPrivacy : uint8
{
	OnlyMe,
	OnlyFriends,
	Everyone
};

// clang-format off

USTRUCT(BlueprintType)
struct FFacebookHometown
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString ID;
	UPROPERTY(BlueprintReadWrite) FString Name;
};

USTRUCT(BlueprintType)
struct FFacebookProfile
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString ID;
	// Kept as text, so whoever needs a date has to parse it.
	UPROPERTY(BlueprintReadWrite) FString Birthday;
	UPROPERTY(BlueprintReadWrite) FString EMail;
	UPROPERTY(BlueprintReadWrite) FString FirstName;
	UPROPERTY(BlueprintReadWrite) FString MiddleName;
	UPROPERTY(BlueprintReadWrite) FString LastName;
	UPROPERTY(BlueprintReadWrite) FString Name;
	UPROPERTY(BlueprintReadWrite) FString Gender;
	// A struct of its own: its ID and Name are the town's, not the player's.
	UPROPERTY(BlueprintReadWrite) FFacebookHometown Hometown;
	UPROPERTY(BlueprintReadWrite) FString ProfileURL;
	UPROPERTY(BlueprintReadWrite) FString AvatarURL;
};

USTRUCT(BlueprintType)
struct FFacebookFriend
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString ID;
	UPROPERTY(BlueprintReadWrite) FString Name;
	UPROPERTY(BlueprintReadWrite) FString AvatarURL;
};

USTRUCT(BlueprintType)
struct FFacebookAchievement
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString ID;
	UPROPERTY(BlueprintReadWrite) FString Title;
	UPROPERTY(BlueprintReadWrite) FString URL;
	// Not a property, so C++ can read it but blueprints can't.
	FDateTime UnlockTime;
};

USTRUCT(BlueprintType)
struct FFacebookLeaderboard
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString UserID;
	UPROPERTY(BlueprintReadWrite) FString Username;
	// Needs its starting value, as a plain number has none by itself. Zero can therefore be a real
	// score or one never set.
	UPROPERTY(BlueprintReadWrite) int32 Score = 0;
};

// One entry of the map that UOpenGraphPost sends. Keys should differ within a post.
USTRUCT(BlueprintType)
struct FFacebookOpenGraphParameter
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString Key;
	// Text only, so numbers have to be formatted by the caller.
	UPROPERTY(BlueprintReadWrite) FString Value;
};

// What UShareLinkContent takes; the address is its only content.
USTRUCT(BlueprintType)
struct FFacebookShareLinkContent
{
	GENERATED_BODY()

	UPROPERTY(BlueprintReadWrite) FString ContentURL;
};
// clang-format on
