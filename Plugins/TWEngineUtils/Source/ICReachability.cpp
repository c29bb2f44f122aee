#include "ICReachability.h"

#include "Core/Console.h"
#include "Core/Log.h"
#include "World/Ticker.h"

DEFINE_LOG_CATEGORY_STATIC(LogReachability, Log, All);

namespace
{
TAutoConsoleVariable<int32> CVarStatus(TEXT("net.Status"), 1, TEXT("0: no network, 1: Wi-Fi, 2: mobile"));

EReachabilityFlags GetSystemFlags()
{
	constexpr EReachabilityFlags ByStatus[] = {EReachabilityFlags::None,
		EReachabilityFlags::Reachable | EReachabilityFlags::IsDirect,
		EReachabilityFlags::Reachable | EReachabilityFlags::IsWWAN};
	return ByStatus[FMath::Clamp(CVarStatus.GetValueOnGameThread(), 0, 2)];
}

/** One letter for each flag that is set. */
void LogFlags(EReachabilityFlags Flags, const TCHAR* Reader)
{
	constexpr std::pair<EReachabilityFlags, TCHAR> Letters[] = {{EReachabilityFlags::IsWWAN, 'W'},
		{EReachabilityFlags::Reachable, 'R'}, {EReachabilityFlags::None, ' '},
		{EReachabilityFlags::TransientConnection, 't'}, {EReachabilityFlags::ConnectionRequired, 'c'},
		{EReachabilityFlags::ConnectionOnTraffic, 'C'}, {EReachabilityFlags::InterventionRequired, 'i'},
		{EReachabilityFlags::ConnectionOnDemand, 'D'}, {EReachabilityFlags::IsLocalAddress, 'l'},
		{EReachabilityFlags::IsDirect, 'd'}};
	FString Text;
	for (const auto& [Flag, Letter] : Letters)
		Text += EnumHasAllFlags(Flags, Flag) ? Letter : TCHAR('-');
	PG_LOG(LogReachability, Verbose, TEXT("Reachability Flag Status: %s %s"), *Text, Reader);
}
}

TSharedRef<UICReachability> UICReachability::ReachabilityForInternetConnection()
{
	return MakeShared<UICReachability>(false);
}

TSharedRef<UICReachability> UICReachability::ReachabilityForLocalWiFi()
{
	return MakeShared<UICReachability>(true);
}

ENetworkStatus UICReachability::CurrentReachabilityStatus() const
{
	return bAlwaysReturnLocalWiFiStatus ? LocalWiFiStatusForFlags(GetSystemFlags())
										: NetworkStatusForFlags(GetSystemFlags());
}

bool UICReachability::ConnectionRequired() const
{
	return EnumHasAnyFlags(GetSystemFlags(), EReachabilityFlags::ConnectionRequired);
}

void UICReachability::StartNotifier()
{
	StopNotifier();
	LastFlags = GetSystemFlags();
	Ticker = FTicker::GetCoreTicker().AddTicker(FTickerDelegate::CreateRaw(this, &UICReachability::Tick));
}

void UICReachability::StopNotifier()
{
	FTicker::GetCoreTicker().RemoveTicker(Ticker);
	Ticker.Reset();
}

bool UICReachability::Tick(float DeltaTime)
{
	const EReachabilityFlags Flags = GetSystemFlags();
	if (Flags == LastFlags)
		return true;
	LastFlags = Flags;
	OnChanged.Broadcast();
	return true;
}

ENetworkStatus UICReachability::NetworkStatusForFlags(EReachabilityFlags Flags)
{
	LogFlags(Flags, TEXT("networkStatusForFlags"));
	if (!EnumHasAnyFlags(Flags, EReachabilityFlags::Reachable))
		return ENetworkStatus::NotReachable;
	if (EnumHasAnyFlags(Flags, EReachabilityFlags::IsWWAN))
		return ENetworkStatus::ReachableViaWWAN;
	// A connection that opens by itself as soon as it is used is as good as an open one.
	const bool bOpensItself =
		EnumHasAnyFlags(Flags, EReachabilityFlags::ConnectionOnDemand | EReachabilityFlags::ConnectionOnTraffic)
		&& !EnumHasAnyFlags(Flags, EReachabilityFlags::InterventionRequired);
	return !EnumHasAnyFlags(Flags, EReachabilityFlags::ConnectionRequired) || bOpensItself
		? ENetworkStatus::ReachableViaWiFi
		: ENetworkStatus::NotReachable;
}

ENetworkStatus UICReachability::LocalWiFiStatusForFlags(EReachabilityFlags Flags)
{
	LogFlags(Flags, TEXT("localWiFiStatusForFlags"));
	return EnumHasAllFlags(Flags, EReachabilityFlags::Reachable | EReachabilityFlags::IsDirect)
		? ENetworkStatus::ReachableViaWiFi
		: ENetworkStatus::NotReachable;
}
