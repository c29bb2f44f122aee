#include "OnlineExternalUIApple.h"

#include "AppleSignIn.h"
#include "Core/Config/ConfigCache.h"
#include "Online/WeakCallback.h"
#include "OnlineIdentityApple.h"
#include "World/Ticker.h"

FOnlineExternalUIApple::FOnlineExternalUIApple()
{
	GConfig->GetArray(TEXT("OnlineSubsystemApple.OnlineIdentityApple"), TEXT("ScopeFields"), ScopeFields, GEngineIni);
	ScopeFields.AddUnique(TEXT("email"));
	ScopeFields.AddUnique(TEXT("fullName"));
}

bool FOnlineExternalUIApple::ShowLoginUI(FOnlineIdentityApple& Identity, const FOnLoginUIClosed& OnClosed) const
{
	IAppleSignIn* SignIn = IAppleSignIn::Get();
	if (!SignIn)
	{
		FTicker::GetCoreTicker().ExecuteNextTick(
			[OnClosed] { OnClosed.ExecuteIfBound(TEXT("External interface missing")); });
		return false;
	}
	const auto OnSigned = [&Identity, OnClosed](const FAppleCredential& Credential)
	{ OnClosed.ExecuteIfBound(TakeCredential(Identity, Credential)); };
	SignIn->ShowSheet(ScopeFields, FOnAppleCredential::CreateLambda(WhileAlive(&Identity, OnSigned)));
	return true;
}

FString FOnlineExternalUIApple::TakeCredential(FOnlineIdentityApple& Identity, const FAppleCredential& Credential)
{
	if (Credential.UserId.IsEmpty())
		return Credential.ErrorCode == IAppleSignIn::Cancelled ? FString(TEXT("com.epicgames.login.canceled"))
			: Credential.ErrorCode == IAppleSignIn::Failed	   ? FString(TEXT("com.epicgames.login.auth_failure"))
															   : TEXT("Login failure ") + Credential.Error;
	FOnlineUser User;
	User.Id = Credential.UserId;
	User.Name = (Credential.GivenName + TEXT(" ") + Credential.FamilyName).TrimStartAndEnd();
	for (const auto& [Key, Value] : {std::pair(TEXT("firstName"), Credential.GivenName),
			 std::pair(TEXT("lastName"), Credential.FamilyName), std::pair(TEXT("email"), Credential.EMail)})
	{
		if (!Value.IsEmpty())
			User.Attributes.Add(Key, Value);
	}
	Identity.RegisterUser(User, Credential.IdentityToken);
	return FString();
}
