#pragma once

#include "Core/Modules/ModuleManager.h"
#include "ICReachability.h"

/** What the plug-in does for the application as a whole: it keeps an eye on the network. */
class TWIOSAppImplementation : public IModuleInterface
{
public:
	static TWIOSAppImplementation& Get();

	virtual void StartupModule() override;

	bool IsNetworkReachable() const { return bNetworkReachable; }

private:
	const TSharedRef<UICReachability> InternetReachability = UICReachability::ReachabilityForInternetConnection();
	bool bNetworkReachable = false;

	void OnReachabilityChanged();
};
