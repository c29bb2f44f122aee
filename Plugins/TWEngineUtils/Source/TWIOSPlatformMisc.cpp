#include "TWIOSPlatformMisc.h"

#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonFile.h"
#include "Core/Log.h"
#include "TWIOSAppImplementation.h"

#include <arpa/inet.h>
#include <cstdlib>
#include <filesystem>
#include <ifaddrs.h>
#include <net/if.h>
#include <random>
#include <sys/utsname.h>

DEFINE_LOG_CATEGORY_STATIC(LogPlatformMisc, Log, All);

namespace
{
constexpr const TCHAR* DeviceKey = TEXT("tw_udid");
constexpr const char* WirelessInterface = "en0";

FString GetStorePath()
{
	return FPaths::ProjectSavedDir() + TEXT("Private/KeyValues.json");
}

TSharedPtr<FJsonObject> LoadStore()
{
	const FString Path = GetStorePath();
	const TSharedPtr<FJsonObject> Store = FPaths::FileExists(Path) ? LoadJsonFile(Path) : nullptr;
	return Store ? Store : MakeShared<FJsonObject>();
}

/** From the system's own chance, because the game's begins alike on every device. */
FString MakeRandomUuid()
{
	std::random_device Random;
	const uint32 Parts[] = {Random(), Random(), Random(), Random()};
	const uint32 Version = (Parts[1] & 0xFFFF0FFF) | 0x4000;
	const uint32 Variant = (Parts[2] & 0x3FFFFFFF) | 0x80000000;
	return FString::Printf(TEXT("%08X-%04X-%04X-%04X-%04X%08X"), Parts[0], Version >> 16, Version & 0xFFFF,
		Variant >> 16, Variant & 0xFFFF, Parts[3]);
}

bool IsGlobalIPv6(const ifaddrs& Interface)
{
	constexpr uint32 Active = IFF_UP | IFF_RUNNING;
	const int32 Family = Interface.ifa_addr ? Interface.ifa_addr->sa_family : AF_UNSPEC;
	if ((Interface.ifa_flags & (Active | IFF_LOOPBACK)) != Active || (Family != AF_INET && Family != AF_INET6))
		return false;
	PG_LOG(LogPlatformMisc, Log, TEXT("IsConnectedWithIPv6 %s"), *FString(Interface.ifa_name));
	if (Family != AF_INET6 || std::strcmp(Interface.ifa_name, WirelessInterface) != 0)
		return false;
	PG_LOG(LogPlatformMisc, Log, TEXT("IsConnectedWithIPv6 Family IP6"));
	if (IN6_IS_ADDR_LINKLOCAL(&reinterpret_cast<const sockaddr_in6*>(Interface.ifa_addr)->sin6_addr))
	{
		PG_LOG(LogPlatformMisc, Log, TEXT("IsConnectedWithIPv6 Link local address "));
		return false;
	}
	PG_LOG(LogPlatformMisc, Log, TEXT("IsConnectedWithIPv6 Global address "));
	PG_LOG(LogPlatformMisc, Log, TEXT("IsConnectedWithIPv6 Set isConnectedIPv6 = true"));
	return true;
}
}

bool FTWIOSPlatformMisc::IsInternetReachable()
{
	return TWIOSAppImplementation::Get().IsNetworkReachable();
}

void FTWIOSPlatformMisc::SavePersistentKeyValue(const FString& Key, const FString& Value)
{
	PG_LOG(LogPlatformMisc, Log, TEXT("FTWIOSPlatformMisc::SavePersistentKeyValue( %s )"), *Key);
	const TSharedPtr<FJsonObject> Store = LoadStore();
	Store->SetStringField(Key, Value);

	const FString Path = GetStorePath();
	const FString Folder = FPaths::GetPath(Path);
	IFileManager::Get().MakeDirectory(*Folder);
	std::error_code Error;
	std::filesystem::permissions(Folder.ToUtf8(), std::filesystem::perms::owner_all, Error);
	SaveJsonFile(Path, Store, EFileSafety::Power);
}

FString FTWIOSPlatformMisc::LoadPersistentKeyValue(const FString& Key)
{
	PG_LOG(LogPlatformMisc, Log, TEXT("FTWIOSPlatformMisc::LoadPersistentKeyValue( %s )"), *Key);
	return LoadStore()->GetStringField(Key);
}

FString FTWIOSPlatformMisc::GetDeviceUdid()
{
	FString Udid = LoadPersistentKeyValue(DeviceKey);
	if (Udid.IsEmpty())
	{
		Udid = MakeRandomUuid();
		SavePersistentKeyValue(DeviceKey, Udid);
	}
	return Udid;
}

FString FTWIOSPlatformMisc::GetOSDescription()
{
	utsname System = {};
	uname(&System);
	return FString(System.sysname) + TEXT(" ") + System.release;
}

int32 FTWIOSPlatformMisc::GetCarrierNetworkCode()
{
	return -1; // Nothing that this runs on has a SIM card.
}

bool FTWIOSPlatformMisc::IsConnectedWithIPv6()
{
	PG_LOG(LogPlatformMisc, Log, TEXT("IsConnectedWithIPv6 Start"));
	ifaddrs* First = nullptr;
	if (getifaddrs(&First) != 0)
		return false;
	bool bFound = false;
	for (const ifaddrs* Interface = First; Interface && !bFound; Interface = Interface->ifa_next)
		bFound = IsGlobalIPv6(*Interface);
	freeifaddrs(First);
	return bFound;
}

FString FTWIOSPlatformMisc::GetDocumentsDirectory()
{
	const char* Home = std::getenv("HOME");
	const FString Folder = FString(Home ? Home : "") / TEXT("Documents");
	return FPaths::DirectoryExists(Folder) ? Folder : FString();
}
