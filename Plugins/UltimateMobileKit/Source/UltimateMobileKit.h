#pragma once

#include "Online/OnlineSubsystem.h"

class IAnalyticsService;
class IMessagingService;
class IRemoteConfig;
class ITestLabService;

/** The services of a mobile platform. Each of them may be missing. */
class IUltimateMobileKit : public IOnlineSubsystem
{
public:
	static constexpr const TCHAR* SubsystemName = TEXT("UltimateMobileKit");

	/** Null when the platform has none. */
	static IUltimateMobileKit* Get() { return static_cast<IUltimateMobileKit*>(IOnlineSubsystem::Get(SubsystemName)); }

	virtual TSharedPtr<IRemoteConfig> GetRemoteConfig() { return nullptr; }
	virtual TSharedPtr<IAnalyticsService> GetAnalytics() { return nullptr; }
	virtual TSharedPtr<IMessagingService> GetMessaging() { return nullptr; }
	virtual TSharedPtr<ITestLabService> GetTestLab() { return nullptr; }
};
