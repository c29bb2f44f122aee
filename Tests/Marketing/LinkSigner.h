#pragma once

#include "Core/Config/ConfigCache.h"
#include "Core/Crypto/Digest.h"

/** While it is there, the game knows the secret of its makers. */
class FLinkSigner
{
public:
	FLinkSigner() { SetSalt(TEXT("saltsalt")); }
	~FLinkSigner() { SetSalt(TEXT("")); }

	static std::string Sign(const std::string& Text)
	{
		const std::string Signed = Text + "saltsalt";
		uint8 Digest[FSHA1::DigestSize];
		FSHA1::HashBuffer(Signed.data(), Signed.size(), Digest);
		return Text + ";#" + BytesToHexLower(Digest + 4, 4).ToUtf8();
	}

private:
	static void SetSalt(const TCHAR* Salt)
	{
		GConfig->SetString(TEXT("Deeplinks"), TEXT("SignatureSalt"), Salt, GEngineIni);
	}
};
