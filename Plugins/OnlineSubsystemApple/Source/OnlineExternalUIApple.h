#pragma once

#include "Core/Array.h"
#include "Core/String.h"
#include "Object/DelegateMacros.h"

class FOnlineIdentityApple;
struct FAppleCredential;

/** Empty when it went well. */
DECLARE_DELEGATE_OneParam(FOnLoginUIClosed, const FString& Error);

/** Has the system ask the player to sign in, and makes an account of his answer. */
class FOnlineExternalUIApple
{
public:
	FOnlineExternalUIApple();

	/** False where there is nothing to ask with; the answer says so, too. */
	bool ShowLoginUI(FOnlineIdentityApple& Identity, const FOnLoginUIClosed& OnClosed) const;

private:
	TArray<FString> ScopeFields;

	static FString TakeCredential(FOnlineIdentityApple& Identity, const FAppleCredential& Credential);
};
