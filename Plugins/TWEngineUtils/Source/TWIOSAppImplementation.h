#pragma once

#include "ICReachability.h"

#include <atomic>

/** What the plug-in does for the application as a whole: it keeps an eye on the network from the first frame on. */
class TWIOSAppImplementation : FNoncopyable
{
public:
	static TWIOSAppImplementation& Get();

	/** False until the application has launched. May be read by any thread. */
	bool IsNetworkReachable() const { return bNetworkReachable; }

	void DidFinishLaunching();

private:
	TSharedPtr<UICReachability> InternetReachability;
	std::atomic<bool> bNetworkReachable = false;

	void OnReachabilityChanged();
};
