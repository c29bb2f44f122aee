#include "OnlineIdentityApple.h"

#include "AppleSignIn.h"
#include "Online/WeakCallback.h"
#include "OnlineExternalUIApple.h"
#include "World/Ticker.h"

ELoginStatus FOnlineIdentityApple::GetLoginStatus() const
{
	return Account.Id.IsEmpty() ? ELoginStatus::NotLoggedIn : ELoginStatus::LoggedIn;
}

void FOnlineIdentityApple::RegisterUser(const FOnlineUser& User, const FString& Token)
{
	Account = User;
	AuthTicket = Token;
}

bool FOnlineIdentityApple::Login(const FOnlineAccountCredentials& Credentials)
{
	if (GetLoginStatus() != ELoginStatus::NotLoggedIn)
	{
		const auto Tell = [this] { OnLoginComplete.Broadcast(true, Account.Id, TEXT("Already logged in")); };
		FTicker::GetCoreTicker().ExecuteNextTick(WhileAlive(this, Tell));
		return false;
	}
	if (Credentials.Id.IsEmpty())
		return ExternalUI.ShowLoginUI(*this,
			FOnLoginUIClosed::CreateLambda(WhileAlive(this, [this](const FString& Error) { FinishLogin(Error); })));

	IAppleSignIn* SignIn = IAppleSignIn::Get();
	if (!SignIn)
		return false;
	const auto OnFound = [this, Id = Credentials.Id](EAppleCredentialState State)
	{
		if (State == EAppleCredentialState::Authorized)
			RegisterUser({Id}, FString());
		FinishLogin(State == EAppleCredentialState::Authorized ? TEXT("")
				: State == EAppleCredentialState::Revoked	   ? TEXT("Credentials have been revoked")
															   : TEXT("Credentials not found"));
	};
	SignIn->FindCredentialState(Credentials.Id, FOnAppleCredentialState::CreateLambda(WhileAlive(this, OnFound)));
	return true;
}

void FOnlineIdentityApple::FinishLogin(const FString& Error)
{
	const bool bLoggedIn = GetLoginStatus() == ELoginStatus::LoggedIn;
	OnLoginComplete.Broadcast(bLoggedIn, Account.Id, Error);
	if (bLoggedIn)
		OnLoginStatusChanged.Broadcast(ELoginStatus::NotLoggedIn, ELoginStatus::LoggedIn);
}

bool FOnlineIdentityApple::Logout()
{
	const bool bWasLoggedIn = GetLoginStatus() == ELoginStatus::LoggedIn;
	RegisterUser({}, FString());
	const auto Tell = [this, bWasLoggedIn]
	{
		OnLogoutComplete.Broadcast(bWasLoggedIn);
		if (bWasLoggedIn)
			OnLoginStatusChanged.Broadcast(ELoginStatus::LoggedIn, ELoginStatus::NotLoggedIn);
	};
	FTicker::GetCoreTicker().ExecuteNextTick(WhileAlive(this, Tell));
	return bWasLoggedIn;
}
