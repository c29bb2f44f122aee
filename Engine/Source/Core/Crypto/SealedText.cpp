/*
 * Encrypts short texts with an RSA public key and decrypts them with the private one. Seal goes
 * from UTF-8 through Run to Base64, and Open goes the same way back. Run takes the OpenSSL
 * functions as arguments, so both directions share its steps and its handling of failures.
 */
#include "Core/Crypto/SealedText.h"

#include "Core/Base64.h"

#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

namespace
{
using FKey = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

template <typename Reader>
FKey ReadKey(const FString& Text, Reader Read)
{
	TArray<uint8> Bytes;
	FBase64::Decode(Text, Bytes);
	// The reader moves this pointer forward, so it gets a copy and Bytes keeps its own.
	const uint8* Data = Bytes.GetData();
	return {Bytes.IsEmpty() ? nullptr : Read(nullptr, &Data, Bytes.Num()), &EVP_PKEY_free};
}

/** Nothing after a failure. */
template <typename Starter, typename Operation>
std::string Run(const FKey& Key, Starter Start, Operation Work, const uint8* Data, size_t Length)
{
	const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> Context(
		Key ? EVP_PKEY_CTX_new(Key.get(), nullptr) : nullptr, &EVP_PKEY_CTX_free);
	size_t ResultLength = 0;
	if (!Context || Start(Context.get()) <= 0
		|| EVP_PKEY_CTX_set_rsa_padding(Context.get(), RSA_PKCS1_OAEP_PADDING) <= 0
		|| Work(Context.get(), nullptr, &ResultLength, Data, Length) <= 0)
		return {};
	std::string Result(ResultLength, '\0');
	if (Work(Context.get(), reinterpret_cast<uint8*>(Result.data()), &ResultLength, Data, Length) <= 0)
		return {};
	// Decrypting may ask for more room than the text fills, so the unused end is cut off.
	Result.resize(ResultLength);
	return Result;
}
}

FString FSealedText::Seal(const FString& Text, const FString& PublicKey)
{
	// The limit counts UTF-8 bytes: a 2048-bit key has 256 bytes, of which the padding takes 42,
	// which leaves 214. The padding is random, so sealing a text twice gives different results.
	const std::string Plain = Text.ToUtf8();
	const std::string Sealed = Run(ReadKey(PublicKey, d2i_PUBKEY), EVP_PKEY_encrypt_init, EVP_PKEY_encrypt,
		reinterpret_cast<const uint8*>(Plain.data()), Plain.size());
	return FBase64::Encode(
		TArray<uint8>(reinterpret_cast<const uint8*>(Sealed.data()), static_cast<int32>(Sealed.size())));
}

FString FSealedText::Open(const FString& Sealed, const FString& PrivateKey)
{
	TArray<uint8> Bytes;
	FBase64::Decode(Sealed, Bytes);
	return FString::FromUtf8(Run(ReadKey(PrivateKey, d2i_AutoPrivateKey), EVP_PKEY_decrypt_init, EVP_PKEY_decrypt,
		Bytes.GetData(), static_cast<size_t>(Bytes.Num())));
}
