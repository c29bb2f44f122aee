#pragma once

#include "Core/Crypto/Blowfish.h"
#include "Core/String.h"

/** Signs what the game sends. Key and password come from the configuration; the program has none. */
class FServerAuthCipher
{
public:
	FServerAuthCipher();
	FServerAuthCipher(const FString& Key, const FString& Password);

	/** As Base64; of each character only the low byte counts. */
	FString Encrypt(const FString& Text) const;

private:
	FBlowfish Cipher;
};
