#pragma once

#include "Core/String.h"

/** What stands in place of a level's name, and behind it: "Ring?Listen?Port=7777". */
struct FNetUrl
{
	/** Another machine, such as "192.168.0.5:7777", and no level. */
	static bool IsAddress(const FString& Name);
	/** Up to the first blank; what follows is for somebody else. */
	static FString TakeWord(const FString& Text);
	static bool HasOption(const FString& Options, const FString& Name);
	/** Empty for one that isn't there. */
	static FString GetOption(const FString& Options, const FString& Name);
};
