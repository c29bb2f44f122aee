#include "ICReachability.h"

#include "Core/App.h"
#include "Core/Console.h"
#include "Core/Log.h"
#include "World/Ticker.h"

#include <chrono>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>

DEFINE_LOG_CATEGORY_STATIC(LogReachability, Log, All);

namespace
{
TAutoConsoleVariable<int32> CVarStatus(
	TEXT("net.Status"), -1, TEXT("-1: what the machine has, 0: no network, 1: Wi-Fi, 2: mobile"));

constexpr EReachabilityFlags WiFi = EReachabilityFlags::Reachable | EReachabilityFlags::IsDirect;
constexpr EReachabilityFlags Mobile = EReachabilityFlags::Reachable | EReachabilityFlags::IsWWAN;

/** An address that holds only between two neighbours leads nowhere. */
bool HasRealAddress(const ifaddrs& Interface)
{
	if (!Interface.ifa_addr || Interface.ifa_addr->sa_family != AF_INET6)
		return Interface.ifa_addr && Interface.ifa_addr->sa_family == AF_INET;
	return !IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(Interface.ifa_addr)->sin6_addr);
}

EReachabilityFlags ReadInterfaces()
{
	constexpr unsigned Working = IFF_UP | IFF_RUNNING;
	ifaddrs* Interfaces = nullptr;
	if (getifaddrs(&Interfaces) != 0)
		return WiFi; // Nobody knows, and trying costs nothing.
	EReachabilityFlags Found = EReachabilityFlags::None;
	for (const ifaddrs* Interface = Interfaces; Interface && Found != WiFi; Interface = Interface->ifa_next)
	{
		const bool bWorks = (Interface->ifa_flags & (Working | IFF_LOOPBACK)) == Working;
		if (bWorks && HasRealAddress(*Interface))
			Found = FString(Interface->ifa_name).StartsWith(TEXT("ww")) ? Mobile : WiFi;
	}
	freeifaddrs(Interfaces);
	return Found;
}

/** Asked several times in every frame. */
EReachabilityFlags GetMachineFlags()
{
	using FSteadyClock = std::chrono::steady_clock;
	static EReachabilityFlags Flags = EReachabilityFlags::None;
	static FSteadyClock::time_point NextLook;
	if (FSteadyClock::now() >= NextLook)
	{
		Flags = ReadInterfaces();
		NextLook = FSteadyClock::now() + std::chrono::seconds(1);
	}
	return Flags;
}

EReachabilityFlags GetSystemFlags()
{
	const int32 Status = CVarStatus.GetValueOnGameThread();
	if (Status < 0)
		return FApp::IsUnattended() ? WiFi : GetMachineFlags(); // Plays go the same way on every machine.
	constexpr EReachabilityFlags ByStatus[] = {EReachabilityFlags::None, WiFi, Mobile};
	return ByStatus[FMath::Min(Status, 2)];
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
