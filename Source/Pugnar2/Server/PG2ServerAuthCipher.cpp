#include "Server/PG2ServerAuthCipher.h"

#include "Core/Base64.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Crypto/Digest.h"

namespace
{
FString ReadSecret(const TCHAR* Name)
{
	FString Secret;
	GConfig->GetString(TEXT("ServerConnection.Blowfish"), Name, Secret, GGameIni);
	return Secret;
}

TArray<uint8> ToBytes(const FString& Text)
{
	TArray<uint8> Bytes;
	Bytes.Reserve(Text.Len());
	for (const TCHAR Char : Text)
		Bytes.Add(static_cast<uint8>(Char));
	return Bytes;
}

/** The beginning of the text's digest. */
template <typename Block>
Block MakeBlock(const FString& Text)
{
	const TArray<uint8> Bytes = ToBytes(Text);
	uint8 Digest[FSHA1::DigestSize];
	FSHA1::HashBuffer(Bytes.GetData(), static_cast<uint64>(Bytes.Num()), Digest);
	Block Result;
	std::copy_n(Digest, Result.size(), Result.begin());
	return Result;
}
}

FServerAuthCipher::FServerAuthCipher() : FServerAuthCipher(ReadSecret(TEXT("Key")), ReadSecret(TEXT("Password"))) {}

FServerAuthCipher::FServerAuthCipher(const FString& Key, const FString& Password)
	: Cipher(MakeBlock<FBlowfish::FKey>(Password), MakeBlock<FBlowfish::FVector>(Key))
{
}

FString FServerAuthCipher::Encrypt(const FString& Text) const
{
	TArray<uint8> Encrypted;
	return Cipher.Encrypt(ToBytes(Text), Encrypted) ? FBase64::Encode(Encrypted) : FString();
}
