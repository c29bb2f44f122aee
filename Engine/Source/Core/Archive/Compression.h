#pragma once

#include "Core/Array.h"
#include "Core/Name.h"

inline const FName NAME_Zlib = TEXT("Zlib");
inline const FName NAME_Gzip = TEXT("Gzip");

/** Both formats are zlib's and differ only in their frame. An unknown format is a failure, which leaves the target
 * untouched. */
struct FCompression
{
	static bool CompressMemory(FName Format, TArray<uint8>& Out, const TArray<uint8>& In);
	/** The buffer grows as needed; data that would need more than the limit, is damaged or ends too soon fails. */
	static bool UncompressMemory(FName Format, TArray<uint8>& Out, const TArray<uint8>& In, int32 Limit = DefaultLimit);

	static constexpr int32 DefaultLimit = 256 << 20;
};
