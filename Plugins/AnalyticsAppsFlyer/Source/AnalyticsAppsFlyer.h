#pragma once

#include "Core/Modules/ModuleManager.h"
#include "Core/String.h"
#include "Object/Delegate.h"

/**
 * Reports to an attribution service which campaign brought a player. The configuration switches it on. The machines
 * that this runs on aren't known to such a service, so its part is played by the log.
 */
class FAnalyticsAppsFlyer : public IModuleInterface
{
public:
	static FAnalyticsAppsFlyer& Get();
	virtual void ShutdownModule() override;

	/** The service may wait some seconds for the player's leave to be followed. */
	void StartSession(const FString& InCustomerUserId, int32 TrackingWaitSeconds);
	/** The player took back his leave. */
	void StopSession();
	// Nothing happens outside of a session.
	void RecordEvent(const FString& EventName, const TMap<FString, FString>& Values = {}) const;
	/** The service keeps apart what testers do. */
	void SetSandbox() const;

private:
	FString CustomerUserId;
	bool bEnabled = false;
	FDelegateHandle ReactivatedHandle;

	void AppBecomeActive() const;
};
