#pragma once

#include "Object/Object.h"
#include "ExtendedFacebookSettings.generated.h"

/** What the network knows the game by, and what the game wants of it. */
UCLASS(Config = Engine)
class UOnlineSubsystemExtendedFacebookSettings : public UObject
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY(Config) FString FacebookAppId;
	UPROPERTY(Config) FString FacebookClientToken;
	UPROPERTY(Config) FString FacebookDisplayName;
	/** With "," between them. */
	UPROPERTY(Config) FString InitLoginPermissions;
	UPROPERTY(Config) FString FriendsInviteMessage = TEXT("I invite you to play my game!");
	UPROPERTY(Config) FString FriendsQueryFields;
	UPROPERTY(Config) bool bForcePortraitMode = false;
	UPROPERTY(Config) bool bForceWebBrowserModeAndroid = false;
	UPROPERTY(Config) bool bForceWebBrowserModeIOS = false;
	/** Where the network answers questions, with "/" at its end. */
	UPROPERTY(Config) FString GraphAddress;
	// clang-format on
};
