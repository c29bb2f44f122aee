#include "Core/App.h"
#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "ICReachability.h"
#include "Support/Test.h"
#include "TWIOSPlatformMisc.h"
#include "World/Ticker.h"

#include <netinet/in.h>
#include <sched.h>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
/** The machine knows a way to an address far away. Nothing is sent. */
bool HasWayOut()
{
	sockaddr_in Far = {.sin_family = AF_INET, .sin_port = htons(9), .sin_addr = {htonl(0xC0000201)}};
	const int Socket = socket(AF_INET, SOCK_DGRAM, 0);
	const bool bFound = connect(Socket, reinterpret_cast<const sockaddr*>(&Far), sizeof(Far)) == 0;
	close(Socket);
	return bFound;
}
}

TEST(Reachability, LooksAtTheMachinesOwnNetworks)
{
	const auto IsReachable = []
	{
		return UICReachability::ReachabilityForInternetConnection()->CurrentReachabilityStatus()
			!= ENetworkStatus::NotReachable;
	};
	IConsoleManager::Get().FindConsoleVariable(TEXT("net.Status"))->Set(-1);
	FApp::SetUnattended(false);
	// A process without any network, where that can be had.
	const pid_t Alone = fork();
	if (Alone == 0)
		_exit(unshare(CLONE_NEWUSER | CLONE_NEWNET) == 0 && IsReachable());
	int Result = -1;
	waitpid(Alone, &Result, 0);
	EXPECT_EQ(Result, 0);
	if (HasWayOut())
		EXPECT_TRUE(IsReachable());
	FApp::SetUnattended(true);
}

TEST(Reachability, FollowsTheNetwork)
{
	IConsoleVariable* Status = IConsoleManager::Get().FindConsoleVariable(TEXT("net.Status"));
	ASSERT_TRUE(Status);
	EXPECT_TRUE(FTWIOSPlatformMisc::IsInternetReachable());
	for (const int32 Value : {1, 0, 2, 0, 1})
	{
		Status->Set(Value);
		FTicker::GetCoreTicker().Tick(0.1f);
		EXPECT_EQ(FTWIOSPlatformMisc::IsInternetReachable(), Value != 0);
	}
}

TEST(Reachability, ReadsTheFlagsOfTheSystem)
{
	using enum EReachabilityFlags;
	const struct
	{
		EReachabilityFlags Flags;
		ENetworkStatus Internet;
		ENetworkStatus LocalWiFi;
	} Cases[] = {
		{None, ENetworkStatus::NotReachable, ENetworkStatus::NotReachable},
		{IsWWAN | IsDirect, ENetworkStatus::NotReachable, ENetworkStatus::NotReachable},
		{Reachable | IsDirect, ENetworkStatus::ReachableViaWiFi, ENetworkStatus::ReachableViaWiFi},
		{Reachable | IsWWAN | ConnectionRequired, ENetworkStatus::ReachableViaWWAN, ENetworkStatus::NotReachable},
		{Reachable | ConnectionRequired, ENetworkStatus::NotReachable, ENetworkStatus::NotReachable},
		{Reachable | ConnectionRequired | ConnectionOnTraffic, ENetworkStatus::ReachableViaWiFi,
			ENetworkStatus::NotReachable},
		{Reachable | ConnectionRequired | ConnectionOnDemand | InterventionRequired, ENetworkStatus::NotReachable,
			ENetworkStatus::NotReachable},
	};
	for (const auto& Case : Cases)
	{
		EXPECT_EQ(UICReachability::NetworkStatusForFlags(Case.Flags), Case.Internet) << uint32(Case.Flags);
		EXPECT_EQ(UICReachability::LocalWiFiStatusForFlags(Case.Flags), Case.LocalWiFi) << uint32(Case.Flags);
	}
}

TEST(PlatformMisc, KeepsTheDeviceIdentity)
{
	const FString Udid = FTWIOSPlatformMisc::GetDeviceUdid();
	EXPECT_TRUE(Udid.MatchesWildcard(TEXT("*-*-4*-*-*"))) << Udid.ToUtf8();
	EXPECT_TEXT(FTWIOSPlatformMisc::GetDeviceUdid(), Udid);

	FTWIOSPlatformMisc::SavePersistentKeyValue(TEXT("tw_udid"), TEXT("from an older device"));
	EXPECT_TEXT(FTWIOSPlatformMisc::GetDeviceUdid(), TEXT("from an older device"));
	EXPECT_TEXT(FTWIOSPlatformMisc::LoadPersistentKeyValue(TEXT("other")), TEXT(""));

	// Another device, or one that has lost its store, gets another identity.
	FPaths::SetProjectSavedDir(FPaths::ProjectSavedDir() + TEXT("Other"));
	EXPECT_NE(FTWIOSPlatformMisc::GetDeviceUdid(), Udid);
}

TEST(PlatformMisc, LogsNoSecrets)
{
	TArray<FString> Lines;
	FLog::AddListener([](void* Context, const FLogCategory&, ELogVerbosity::Type, const FString& Line)
		{ static_cast<TArray<FString>*>(Context)->Add(Line); },
		&Lines);
	FTWIOSPlatformMisc::SavePersistentKeyValue(TEXT("token"), TEXT("secret"));
	EXPECT_TEXT(FTWIOSPlatformMisc::LoadPersistentKeyValue(TEXT("token")), TEXT("secret"));
	FLog::RemoveListener(&Lines);
	EXPECT_GE(Lines.Num(), 2);
	EXPECT_FALSE(Lines.ContainsByPredicate([](const FString& Line) { return Line.Contains(TEXT("secret")); }));
}
