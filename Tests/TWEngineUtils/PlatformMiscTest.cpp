#include "Core/Console.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"
#include "ICReachability.h"
#include "Support/Test.h"
#include "TWIOSPlatformMisc.h"
#include "World/Ticker.h"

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
