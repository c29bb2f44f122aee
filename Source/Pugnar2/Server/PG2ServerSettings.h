#pragma once

#include "CoreMinimal.h"

/** Where the game's server is, and how patient the game is with it. */
struct FServerConnectionSettings
{
	/** A host, perhaps with a path. Without one the game does without a server. */
	FString Address;
	int32 Port = 433;
	bool SSL = true;
	bool HeartBeatEnabled = false;
	/** Seconds. */
	float HeartBeatPeriod = 5.0f;
	int32 MaxMissedBeats = 3;
	int32 MaxUnsentBeats = 3;
	/** Seconds before a lost connection is taken up again, */
	float QuickReconnectPeriod = 5.0f;
	int32 MaxQuickReconnections = 3;
	/** and after that. */
	float LongReconnectPeriod = 120.0f;
	bool AutomaticReconnection = true;
	bool TimestampsInMiliseconds = false;
	/** Seconds without an answer. */
	float DefaultAskTimeOut = 20.0f;
	/** Seconds that the game leaves the server alone after an error. */
	int32 DefaultGlobalTimeLockValue = 5;
	/** Seconds before the first request. */
	float StartDelay = 0.0f;
	/** Of the file that keeps the connection's state. */
	int32 Version = 1;
	/** Under this name the device's number outlives a new installation. */
	FString DeviceIdKey;
	int32 AppId = 0;
	FString GameVersion = TEXT("0.0.0.0");

	/** What the game's configuration says. */
	static FServerConnectionSettings Load();
};
