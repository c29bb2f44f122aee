#pragma once

#include "Core/String.h"

/** A text that everybody may see, and only the owner of a private key can read. */
struct FSealedText
{
	/** Both keys are RSA ones, as Base64 of their DER form. Empty for a wrong key, and for a text that is too long. */
	static FString Seal(const FString& Text, const FString& PublicKey);
	static FString Open(const FString& Sealed, const FString& PrivateKey);
};
