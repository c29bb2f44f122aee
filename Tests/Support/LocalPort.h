#pragma once

#include "CoreMinimal.h"

/** UDP ports of this machine, for tests. */
struct FLocalPort
{
	/** One that nobody uses. */
	static uint16 FindFree();
	/** Sends datagrams full of nonsense, as any machine of the internet can. */
	static void SendRandomBytes(uint16 Port, int32 Count);
};
