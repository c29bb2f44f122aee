#pragma once

#include "Core/String.h"

/** Both give 32 lower-case hexadecimal digits. */
struct FMD5
{
	static FString HashBytes(const uint8* Data, uint64 Length);
	/** Of its UTF-8 form. */
	static FString HashString(const FString& Text);
};

struct FSHA1
{
	static constexpr int32 DigestSize = 20;
	static void HashBuffer(const void* Data, uint64 Length, uint8* OutDigest);
};

struct FCrc
{
	/** The CRC-32 of zip files. An earlier result goes on. */
	static uint32 MemCrc32(const void* Data, int32 Length, uint32 Crc = 0);
	/** Each character counts as 32 bits, so the result doesn't depend on how texts are kept. */
	static uint32 StrCrc32(const TCHAR* Text, uint32 Crc = 0);
};

/** Lower-case digits, two a byte. */
FString BytesToHexLower(const uint8* Data, int32 Length);
