#include "TWIOSAppImplementation.h"

#include "World/Ticker.h"

namespace
{
/** The first frame is when the application has launched. */
struct FLaunchListener
{
	FLaunchListener()
	{
		FTicker::GetCoreTicker().ExecuteNextTick([] { TWIOSAppImplementation::Get().DidFinishLaunching(); });
	}
} LaunchListener;
}

TWIOSAppImplementation& TWIOSAppImplementation::Get()
{
	static TWIOSAppImplementation& Instance = *new TWIOSAppImplementation; // Other threads may still ask at the end.
	return Instance;
}

void TWIOSAppImplementation::DidFinishLaunching()
{
	InternetReachability = UICReachability::ReachabilityForInternetConnection();
	InternetReachability->OnChanged.AddRaw(this, &TWIOSAppImplementation::OnReachabilityChanged);
	InternetReachability->StartNotifier();
	OnReachabilityChanged();
}

void TWIOSAppImplementation::OnReachabilityChanged()
{
	bNetworkReachable = InternetReachability->CurrentReachabilityStatus() != ENetworkStatus::NotReachable;
}
