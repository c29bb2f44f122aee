#pragma once

#include "Object/DelegateMacros.h"

enum class ENetworkStatus : uint8
{
	NotReachable,
	ReachableViaWiFi,
	ReachableViaWWAN
};

/** What the system says about the way to a host. */
enum class EReachabilityFlags : uint32
{
	None = 0,
	TransientConnection = 1 << 0,
	Reachable = 1 << 1,
	ConnectionRequired = 1 << 2,
	ConnectionOnTraffic = 1 << 3,
	InterventionRequired = 1 << 4,
	ConnectionOnDemand = 1 << 5,
	IsLocalAddress = 1 << 16,
	IsDirect = 1 << 17,
	IsWWAN = 1 << 18
};
ENUM_CLASS_FLAGS(EReachabilityFlags)

/**
 * Watches whether the network can be reached: whether the machine has an address that others could answer. "net.Status"
 * overrides it with 0 for no network, 1 for Wi-Fi and 2 for a mobile one. Plays and tests have Wi-Fi.
 */
class UICReachability : FNoncopyable
{
public:
	DECLARE_MULTICAST_DELEGATE(FChangedDelegate);

	static TSharedRef<UICReachability> ReachabilityForInternetConnection();

	explicit UICReachability(bool bLocalWiFi) : bAlwaysReturnLocalWiFiStatus(bLocalWiFi) {}
	~UICReachability() { StopNotifier(); }

	ENetworkStatus CurrentReachabilityStatus() const;
	bool ConnectionRequired() const;

	/** Tells of changes, between frames. */
	void StartNotifier();
	void StopNotifier();
	FChangedDelegate OnChanged;

	static ENetworkStatus NetworkStatusForFlags(EReachabilityFlags Flags);
	static ENetworkStatus LocalWiFiStatusForFlags(EReachabilityFlags Flags);

private:
	const bool bAlwaysReturnLocalWiFiStatus;
	EReachabilityFlags LastFlags = EReachabilityFlags::None;
	FDelegateHandle Ticker;

	bool Tick(float DeltaTime);
};
