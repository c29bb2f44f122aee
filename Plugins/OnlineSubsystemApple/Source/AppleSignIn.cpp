#include "AppleSignIn.h"

#include "Core/Set.h"
#include "Online/ScriptedAccounts.h"
#include "World/Ticker.h"

namespace
{
/** Stands in for the system, with the player of ScriptedAccounts who is called "APPLE". */
class FScriptedAppleSignIn final : public IAppleSignIn
{
public:
	virtual void ShowSheet(const TArray<FString>& Scopes, const FOnAppleCredential& OnDone) override
	{
		FTicker::GetCoreTicker().ExecuteNextTick(
			[this, Scopes, OnDone] { OnDone.ExecuteIfBound(MakeCredential(Scopes)); });
	}

	virtual void FindCredentialState(const FString& UserId, const FOnAppleCredentialState& OnFound) override
	{
		const bool bKnown = UserId.Equals(GetUserId());
		const EAppleCredentialState State = !bKnown ? EAppleCredentialState::NotFound
			: ScriptedAccounts::GetAnswer() == EScriptedAnswer::Agree ? EAppleCredentialState::Authorized
																	   : EAppleCredentialState::Revoked;
		FTicker::GetCoreTicker().ExecuteNextTick([OnFound, State] { OnFound.ExecuteIfBound(State); });
	}

private:
	TSet<FString> Known;

	static FString GetUserId() { return TEXT("apple-") + ScriptedAccounts::FindPlayer(TEXT("APPLE")); }

	FAppleCredential MakeCredential(const TArray<FString>& Scopes)
	{
		FAppleCredential Credential;
		const EScriptedAnswer Answer = ScriptedAccounts::GetAnswer();
		if (Answer != EScriptedAnswer::Agree)
		{
			Credential.ErrorCode = Answer == EScriptedAnswer::Cancel ? Cancelled : Failed;
			return Credential;
		}
		bool bKnown = false;
		Credential.UserId = GetUserId();
		Credential.IdentityToken = TEXT("token-of-") + Credential.UserId;
		Known.Add(Credential.UserId, &bKnown);
		if (!bKnown && Scopes.Contains(TEXT("fullName")))
			Credential.GivenName = ScriptedAccounts::FindPlayer(TEXT("APPLE"));
		if (!bKnown && Scopes.Contains(TEXT("email")))
			Credential.EMail = TEXT("player@example.com");
		return Credential;
	}
};
}

IAppleSignIn* IAppleSignIn::Get()
{
	static FScriptedAppleSignIn SignIn;
	return ScriptedAccounts::FindPlayer(TEXT("APPLE")).IsEmpty() ? nullptr : &SignIn;
}
