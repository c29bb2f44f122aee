#pragma once

#include "Core/Name.h"
#include "Object/DelegateMacros.h"

DECLARE_MULTICAST_DELEGATE_TwoParams(FOnSessionComplete, const FName& SessionName, bool bWasSuccessful);

/** Matches between two machines, as the provider of a subsystem sets them up. */
class IOnlineSession
{
public:
	virtual ~IOnlineSession() = default;

	// False when the provider refuses; otherwise the outcome is announced later.

	virtual bool StartSession(const FName& SessionName) = 0;
	virtual bool DestroySession(const FName& SessionName) = 0;

	/** "host" for the machine that the other one joins, and an address for that other one. */
	virtual FString GetResolvedConnectString(const FName& SessionName) const = 0;

	FOnSessionComplete OnStartSessionComplete;
	FOnSessionComplete OnDestroySessionComplete;
};
