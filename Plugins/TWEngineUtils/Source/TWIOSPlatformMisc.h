#pragma once

#include "Core/String.h"

/** What the game asks of the device it runs on. */
struct FTWIOSPlatformMisc
{
	static bool IsInternetReachable();

	/** Values that outlive a new installation; readable by their owner alone. */
	static void SavePersistentKeyValue(const FString& Key, const FString& Value);
	/** Empty when there is none. */
	static FString LoadPersistentKeyValue(const FString& Key);

	/** Made at the first call, and the same ever after. */
	static FString GetDeviceUdid();
	/** The system and its version. */
	static FString GetOSDescription();
	/** Country and network of the SIM card as one number; -1 without one. */
	static int32 GetCarrierNetworkCode();
	/** Whether the wireless interface can be reached from anywhere by IPv6. */
	static bool IsConnectedWithIPv6();
	/** The folder for the user's own documents, or empty. */
	static FString GetDocumentsDirectory();
};
