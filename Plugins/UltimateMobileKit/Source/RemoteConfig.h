#pragma once

#include "Object/DelegateMacros.h"

/** Runs on a later frame than the request. */
DECLARE_DELEGATE_OneParam(FOnRemoteConfigCompleted, bool bSuccess);

/** Named texts that are changed outside the game, for everybody at once. */
class IRemoteConfig
{
public:
	virtual ~IRemoteConfig() = default;

	virtual void Fetch(const FOnRemoteConfigCompleted& OnCompleted) = 0;
	/** Until then it refuses to be asked again, in seconds since 1970. */
	virtual int64 GetThrottleEnd() const { return 0; }
	/** What was fetched takes the place of the values of earlier runs. */
	virtual void Activate(const FOnRemoteConfigCompleted& OnCompleted) = 0;

	/** Runs when a play has changed the values, which count at once there. Players have new ones at the next start. */
	virtual void SetChangeHandler(const FSimpleDelegate&) {}

	virtual TArray<FString> GetKeys() const = 0;
	/** Empty when there is no such value. */
	virtual FString GetString(const FString& Key) const = 0;
};
