#include "OnlineIdentityApple.h"

#include "AppleSignIn.h"
#include "OnlineExternalUIApple.h"
#include "World/Ticker.h"

namespace
{
template <typename T, typename Function>
void NextTick(T* Owner, Function Callback)
{
	FTicker::GetCoreTicker().ExecuteNextTick(
		[Weak = Owner->weak_from_this(), Callback]
		{
			if (const auto Alive = Weak.lock())
				Callback();
		});
}
}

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
		NextTick(this, [this] { OnLoginComplete.Broadcast(true, Account.Id, TEXT("Already logged in")); });
		return false;
	}
	const auto Weak = weak_from_this();
	if (Credentials.Id.IsEmpty())
		return ExternalUI.ShowLoginUI(*this,
			FOnLoginUIClosed::CreateLambda(
				[this, Weak](const FString& Error)
				{
					if (const auto Alive = Weak.lock())
						FinishLogin(Error);
				}));

	IAppleSignIn* SignIn = IAppleSignIn::Get();
	if (!SignIn)
		return false;
	const auto OnFound = [this, Weak, Id = Credentials.Id](EAppleCredentialState State)
	{
		const auto Alive = Weak.lock();
		if (!Alive)
			return;
		if (State == EAppleCredentialState::Authorized)
			RegisterUser({Id}, FString());
		FinishLogin(State == EAppleCredentialState::Authorized ? TEXT("")
				: State == EAppleCredentialState::Revoked	   ? TEXT("Credentials have been revoked")
															   : TEXT("Credentials not found"));
	};
	SignIn->FindCredentialState(Credentials.Id, FOnAppleCredentialState::CreateLambda(OnFound));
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
	NextTick(this,
		[this, bWasLoggedIn]
		{
			OnLogoutComplete.Broadcast(bWasLoggedIn);
			if (bWasLoggedIn)
				OnLoginStatusChanged.Broadcast(ELoginStatus::LoggedIn, ELoginStatus::NotLoggedIn);
		});
	return bWasLoggedIn;
}
