/*
 * Encrypts or decrypts a whole array in one go with OpenSSL. Run fetches the shared cipher, feeds
 * the data through a context of its own and hands over the result at the end, so In and Out may be
 * the same array.
 */
#include "Core/Crypto/Blowfish.h"

#include "Core/Log.h"

#include <openssl/evp.h>
#include <openssl/provider.h>

namespace
{
/** The cipher sits among the library's old ones, which are loaded apart from all else that uses the library. */
const EVP_CIPHER* GetCipher()
{
	// Looked up once and kept while the process runs; a failure is kept too, so it is logged once.
	static const EVP_CIPHER* Cipher = []
	{
		OSSL_LIB_CTX* Library = OSSL_LIB_CTX_new();
		OSSL_PROVIDER_load(Library, "legacy");
		const EVP_CIPHER* Found = EVP_CIPHER_fetch(Library, "BF-CBC", nullptr);
		if (!Found)
			PG_LOG(LogTemp, Error, TEXT("Blowfish is missing: OpenSSL has no legacy provider here."));
		return Found;
	}();
	return Cipher;
}
}

bool FBlowfish::Run(const TArray<uint8>& In, TArray<uint8>& Out, bool bEncrypt) const
{
	const EVP_CIPHER* Cipher = GetCipher();
	const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> Context(
		EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
	if (!Cipher || !EVP_CipherInit_ex2(Context.get(), Cipher, Key.data(), Vector.data(), bEncrypt, nullptr))
		return false;
	TArray<uint8> Result;
	// Padding adds up to 8 bytes: 13 bytes become 16, and 16 become 24.
	Result.SetNum(In.Num() + 8);
	int Length = 0, Rest = 0;
	if (!EVP_CipherUpdate(Context.get(), Result.GetData(), &Length, In.GetData(), In.Num())
		|| !EVP_CipherFinal_ex(Context.get(), Result.GetData() + Length, &Rest))
		return false;
	Result.SetNum(Length + Rest);
	Out = MoveTemp(Result);
	return true;
}
