#pragma once

#include "Core/Map.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"

DECLARE_MULTICAST_DELEGATE_OneParam(FOnSingularLinksResolved, const TMap<FString, FString>&);

struct FSingularConfig
{
	FString ApiKey;
	FString ApiSecret;
	FString CustomUserId;
	/** Seconds. */
	int32 SessionTimeout = 60;
	int32 WaitForTrackingAuthorization = 300;
};

/**
 * Finds out which campaign or link brought a player. The machines that this runs on aren't known to such a service, so
 * its part is played by the log. "singular.Link KEY=VALUE..." is a link that it has found.
 */
class USingularSDKBPLibrary
{
public:
	static void Initialize(const FSingularConfig& Config);
	static void SendEvent(const FString& EventName);
	static void SendEventWithArgs(const FString& EventName, const TMap<FString, FString>& Arguments);
	static void SendRevenueWithArgs(
		const FString& EventName, const FString& Currency, float Amount, const TMap<FString, FString>& Arguments);
	static void SetUninstallToken(const FString& Token);

	static void TrackingOptIn();
	static void LimitDataSharing(bool bLimit);
	static void StopAllTracking();
	static void ResumeAllTracking();
	static bool IsAllTrackingStopped();

	static FOnSingularLinksResolved& OnSingularLinksResolved();
};
