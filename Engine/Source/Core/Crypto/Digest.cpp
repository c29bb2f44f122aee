/*
 * Computes digests and checksums through OpenSSL and zlib. A digest that can't be computed ends
 * the program through verify, so callers get no error to handle.
 */
#include "Core/Crypto/Digest.h"

#include <openssl/evp.h>
#include <zlib.h>

FString BytesToHexLower(const uint8* Data, int32 Length)
{
	FString Result;
	// Two digits with a leading zero, so 10 gives "0a" and the length stays twice that of the
	// data.
	for (int32 Index = 0; Index < Length; ++Index)
		Result.Appendf(TEXT("%02x"), Data[Index]);
	return Result;
}

FString FMD5::HashBytes(const uint8* Data, uint64 Length)
{
	uint8 Digest[16] = {};
	verify(EVP_Digest(Data, Length, Digest, nullptr, EVP_md5(), nullptr) == 1);
	return BytesToHexLower(Digest, ARRAY_COUNT(Digest));
}

FString FMD5::HashString(const FString& Text)
{
	const std::string Utf8 = Text.ToUtf8();
	return HashBytes(reinterpret_cast<const uint8*>(Utf8.data()), Utf8.size());
}

// OutDigest must have room for DigestSize bytes.
void FSHA1::HashBuffer(const void* Data, uint64 Length, uint8* OutDigest)
{
	verify(EVP_Digest(Data, Length, OutDigest, nullptr, EVP_sha1(), nullptr) == 1);
}

uint32 FCrc::MemCrc32(const void* Data, int32 Length, uint32 Crc)
{
	return static_cast<uint32>(crc32(Crc, static_cast<const Bytef*>(Data), static_cast<uInt>(Length)));
}

uint32 FCrc::StrCrc32(const TCHAR* Text, uint32 Crc)
{
	// The end mark isn't counted: "ab" is 2 * 4 = 8 bytes where a TCHAR has four.
	return MemCrc32(Text, FCString::Strlen(Text) * static_cast<int32>(sizeof(TCHAR)), Crc);
}
