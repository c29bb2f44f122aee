#pragma once

#include "Core/String.h"

/**
 * What a kind of device can do: a section "[Name DeviceProfile]" of `DefaultDeviceProfiles.ini`, with lines
 * `+CVars=r.IsLowEnd=1` and perhaps a `BaseProfileName`, whose variables are set first.
 */
struct FDeviceProfile
{
	/** Sets its console variables. False when there is no such profile. */
	static bool Apply(const FString& Name);
	/** The one applied last. */
	static const FString& GetActiveName();
};
