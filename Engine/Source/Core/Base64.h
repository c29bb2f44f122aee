#pragma once

#include "Core/String.h"

/** Bytes as text of 64 safe characters, ended by "=" to a multiple of four. */
struct FBase64
{
	static FString Encode(const TArray<uint8>& Bytes);
	/** False, and nothing in the target, for a text that isn't Base64. */
	static bool Decode(const FString& Text, TArray<uint8>& OutBytes);
};
