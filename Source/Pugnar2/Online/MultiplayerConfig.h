#pragma once

#include "CoreMinimal.h"
#include "MultiplayerConfig.generated.h"

/** How the machines of a live fight find each other. The service outside knows what the numbers mean. */
USTRUCT()
struct FKelpMultiplayerServerConfig
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() FString ServerIp;
	UPROPERTY() int32 ServerPort = 8111;
	UPROPERTY() FString ServerPath = TEXT("/");
	UPROPERTY() int32 ServerRetryInterval = 1000;
	UPROPERTY() int32 ServerRetryNumber = -1;
	UPROPERTY() int32 JoinRoomTimeout = 30000;
	UPROPERTY() int32 HealthCheckTimeout = 3;
	UPROPERTY() int32 HealthCheckRestoreTimeout = 2;
	UPROPERTY() int32 HealthCheckRestoreTimeoutLoading = 7;
	UPROPERTY() int32 GetSessionTimeout = 30;
	UPROPERTY() int32 LagCheckEnabled = 0;
	UPROPERTY() int32 LagCheckInterval = 300;
	UPROPERTY() int32 LagCheckTreshold = 150;
	UPROPERTY() int32 LagCheckCount = 10;
	UPROPERTY() int32 LagCheckFails = 4;
	UPROPERTY() int32 SendDeviceInfo = 1;
	UPROPERTY() FString StunServerList;
	UPROPERTY() FString IosReleaseVersion = TEXT("Unknown");
	UPROPERTY() FString AndroidReleaseVersion = TEXT("Unknown");
	UPROPERTY() int32 NatWormEnabled = 0;
	UPROPERTY() int32 NatWormTimeout = 60;
	UPROPERTY() FString TurnServer;
	UPROPERTY() FString TurnServerUser;
	UPROPERTY() FString TurnServerPass;
	UPROPERTY() bool EnableMultiplayer = false;
	// clang-format on
};

/** What fights between two players do to their ratings. A ceiling is the highest rating of its group. */
USTRUCT()
struct FMatchmakingRatingConfig
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() float ChaosCoefficient = 400.0f;
	UPROPERTY() float BronzeKFactor = 32.0f;
	UPROPERTY() float BronzeWinKOSFactor = 1.2f;
	UPROPERTY() float BronzeWinSFactor = 1.0f;
	UPROPERTY() float BronzeDrawSFactor = 0.5f;
	UPROPERTY() float BronzeLoseSFactor = 0.2f;
	UPROPERTY() float SilverKFactor = 24.0f;
	UPROPERTY() float SilverWinKOSFactor = 1.2f;
	UPROPERTY() float SilverWinSFactor = 1.0f;
	UPROPERTY() float SilverDrawSFactor = 0.5f;
	UPROPERTY() float SilverLoseSFactor = 0.2f;
	UPROPERTY() float GoldKFactor = 16.0f;
	UPROPERTY() float GoldWinKOSFactor = 1.2f;
	UPROPERTY() float GoldWinSFactor = 1.0f;
	UPROPERTY() float GoldDrawSFactor = 0.5f;
	UPROPERTY() float GoldLoseSFactor = 0.2f;
	UPROPERTY() float PlatinumKFactor = 10.0f;
	UPROPERTY() float PlatinumWinKOSFactor = 1.2f;
	UPROPERTY() float PlatinumWinSFactor = 1.0f;
	UPROPERTY() float PlatinumDrawSFactor = 0.5f;
	UPROPERTY() float PlatinumLoseSFactor = 0.2f;
	UPROPERTY() float BronzeGroup5Ceiling = 101.0f;
	UPROPERTY() float BronzeGroup4Ceiling = 201.0f;
	UPROPERTY() float BronzeGroup3Ceiling = 301.0f;
	UPROPERTY() float BronzeGroup2Ceiling = 401.0f;
	UPROPERTY() float BronzeGroup1Ceiling = 501.0f;
	UPROPERTY() float SilverGroup5Ceiling = 601.0f;
	UPROPERTY() float SilverGroup4Ceiling = 701.0f;
	UPROPERTY() float SilverGroup3Ceiling = 801.0f;
	UPROPERTY() float SilverGroup2Ceiling = 901.0f;
	UPROPERTY() float SilverGroup1Ceiling = 1001.0f;
	UPROPERTY() float GoldGroup5Ceiling = 1101.0f;
	UPROPERTY() float GoldGroup4Ceiling = 1201.0f;
	UPROPERTY() float GoldGroup3Ceiling = 1301.0f;
	UPROPERTY() float GoldGroup2Ceiling = 1401.0f;
	UPROPERTY() float GoldGroup1Ceiling = 1501.0f;
	/** Bronze groups from this one on, which are the lower ones, never lose. */
	UPROPERTY() int32 TopSecureBronzeGroup = 3;
	UPROPERTY() int32 MinStreakToMultiplyELOChange = 3;
	UPROPERTY() float StreakIncrementalMultiplier = 0.0f;
	UPROPERTY() int32 MMRDeviationMax = 100;
	UPROPERTY() int32 MMRStreakMax = 10;
	// clang-format on
};
