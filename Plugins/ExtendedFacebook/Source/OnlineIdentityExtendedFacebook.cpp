#include "OnlineIdentityExtendedFacebook.h"

#include "Core/Config/ConfigCache.h"
#include "ExtendedFacebookSettings.h"
#include "OnlineGraphRequestExtendedFacebook.h"
#include "TWIOSPlatformMisc.h"
#include "Online/WeakCallback.h"
#include "World/Ticker.h"

/** In the store that outlives the game. */
static const TCHAR* const TokenKey = TEXT("AuthToken");

FOnlineIdentityExtendedFacebook::FOnlineIdentityExtendedFacebook()
	: AuthTicket(FTWIOSPlatformMisc::LoadPersistentKeyValue(TokenKey))
{
	// One may have been put there by hand.
	if (AuthTicket.IsEmpty())
		GConfig->GetString(
			*UOnlineSubsystemExtendedFacebookSettings::StaticClass()->GetPathName(), TokenKey, AuthTicket, GEngineIni);
}

bool FOnlineIdentityExtendedFacebook::Login(const FOnlineAccountCredentials& Credentials)
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	if (!Network)
		return false;
	if (const FSocialToken* Token = Network->GetAccessToken())
	{
		TakeToken(*Token);
		return true;
	}
	TArray<FString> Permissions;
	GetDefault<UOnlineSubsystemExtendedFacebookSettings>()->InitLoginPermissions.ParseIntoArray(Permissions, TEXT(","));
	Network->LogIn(Permissions,
		FOnSocialAnswer::CreateLambda(WhileAlive(this, [this](const FSocialAnswer& Answer) { OnLoggedIn(Answer); })));
	return true;
}

void FOnlineIdentityExtendedFacebook::OnLoggedIn(const FSocialAnswer& Answer)
{
	const ISocialNetwork* Network = ISocialNetwork::Get();
	const FSocialToken* Token = Answer.IsSuccess() && Network ? Network->GetAccessToken() : nullptr;
	if (Token)
		return TakeToken(*Token);
	SetStatus(ELoginStatus::NotLoggedIn);
	Finish(false, Answer.Error);
}

void FOnlineIdentityExtendedFacebook::TakeToken(const FSocialToken& Token)
{
	AuthTicket = Token.Text;
	UserId = Token.UserId;
	FTWIOSPlatformMisc::SavePersistentKeyValue(TokenKey, AuthTicket);
	bNamePending = true;
	const auto OnName = [this, Ticket = AuthTicket](const FJsonObject& Me, bool bSuccess)
	{
		// He has logged out since, and may be logging in anew.
		if (!AuthTicket.Equals(Ticket))
			return;
		bNamePending = false;
		if (bSuccess)
			Name = Me.GetStringField(TEXT("name"));
		SetStatus(bSuccess ? ELoginStatus::LoggedIn : ELoginStatus::NotLoggedIn);
		Finish(bSuccess, FString());
	};
	UOnlineGraphRequestExtendedFacebook::Ask(
		TEXT("me"), {{TEXT("fields"), TEXT("name")}}, FOnGraphAnswer::CreateLambda(WhileAlive(this, OnName)));
}

void FOnlineIdentityExtendedFacebook::SetStatus(ELoginStatus NewStatus)
{
	const ELoginStatus OldStatus = std::exchange(LoginStatus, NewStatus);
	if (OldStatus != NewStatus)
		OnLoginStatusChanged.Broadcast(OldStatus, NewStatus);
}

void FOnlineIdentityExtendedFacebook::Finish(bool bSuccess, const FString& Error)
{
	OnLoginComplete.Broadcast(bSuccess, bSuccess ? UserId : FString(), Error);
}

bool FOnlineIdentityExtendedFacebook::Logout()
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	const bool bLoggedIn = Network && Network->GetAccessToken();
	if (bLoggedIn)
		Network->LogOut();
	AuthTicket.Empty();
	UserId.Empty();
	Name.Empty();
	FTWIOSPlatformMisc::SavePersistentKeyValue(TokenKey, AuthTicket);
	SetStatus(ELoginStatus::NotLoggedIn);
	if (std::exchange(bNamePending, false))
		Finish(false, FString());
	FTicker::GetCoreTicker().ExecuteNextTick(
		WhileAlive(this, [this, bLoggedIn] { OnLogoutComplete.Broadcast(bLoggedIn); }));
	return true;
}
