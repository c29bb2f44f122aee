#include "Social/PG2FacebookSubsystem.h"

#include "Core/Archive/Archive.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "Online/SocialNetwork.h"
#include "Server/PG2ControllerServer.h"

DEFINE_LOG_CATEGORY_STATIC(LogFacebook, Log, All);

using enum ESocialServiceState;

namespace
{
const TCHAR* const SaveFile = TEXT("Facebook.sav");
constexpr uint8 SaveVersion = 1;
}

ISocialNetwork* UPG2FacebookSubsystem::GetNetwork()
{
	return ISocialNetwork::Get(TEXT("ExtendedFacebook"));
}

void UPG2FacebookSubsystem::Init(UPG2ControllerServer* InOwner)
{
	Owner = InOwner;
	GConfig->GetFloat(TEXT("ControllerServer.Subsystems"), TEXT("LoginTimeout"), LoginTimeout, GGameIni);
	LoadRecordFile(*this, SaveFile, SaveVersion);
}

void UPG2FacebookSubsystem::SerializeRecord(FArchive& Archive)
{
	uint32 Flag = WasLoggedIn ? 1 : 0;
	Archive << Flag;
	WasLoggedIn = Flag != 0;
}

void UPG2FacebookSubsystem::Remember(bool bLoggedIn)
{
	WasLoggedIn = bLoggedIn;
	SaveRecordFile(*this, SaveFile, false, false, SaveVersion);
}

ESocialServiceState UPG2FacebookSubsystem::GetState() const
{
	return GetNetwork() ? State : ESSS_NotAvailable;
}

void UPG2FacebookSubsystem::SetState(ESocialServiceState NewState)
{
	if (std::exchange(State, NewState) != NewState)
		Owner->OnSocialServiceChanged(ESocialServiceType::SST_Facebook, NewState);
}

void UPG2FacebookSubsystem::Tick(float DeltaTime)
{
	if (State != ESSS_LoggingIn || LoginTimeout <= 0.0f)
		return;
	LoginTimeLeft -= DeltaTime;
	if (LoginTimeLeft <= 0.0f)
		OnLoginComplete({}, TEXT("Login Timeout"));
}

bool UPG2FacebookSubsystem::Login()
{
	ISocialNetwork* Network = GetNetwork();
	if (!Network)
		PG_LOG(LogFacebook, Log, TEXT("The Facebook Subsystem is not available!"));
	if (!Network || State == ESSS_LoggedIn || State == ESSS_LoggingIn)
		return false;
	LoginTimeLeft = LoginTimeout;
	SetState(ESSS_LoggingIn);
	Network->LogIn(FOnSocialLogin::CreateUObject(this, &UPG2FacebookSubsystem::OnLoginComplete));
	return true;
}

void UPG2FacebookSubsystem::OnLoginComplete(const FSocialAccount& Account, const FString& Error)
{
	if (State != ESSS_LoggingIn)
		return;
	if (!Error.IsEmpty())
	{
		PG_LOG(LogFacebook, Log, TEXT("FBError: %s"), *Error);
		return SetState(ESSS_LoginFailedServiceError);
	}
	UserId = Account.Id;
	UserName = Account.Name;
	Remember(true);
	SetState(ESSS_LoggedIn);
}

void UPG2FacebookSubsystem::Logout()
{
	ISocialNetwork* Network = GetNetwork();
	if (!Network || State != ESSS_LoggedIn)
		return;
	// Otherwise the next game would log in again.
	Remember(false);
	SetState(ESSS_LoggingOut);
	const auto OnDone = [this](const FString&)
	{
		UserId.Empty();
		UserName.Empty();
		SetState(ESSS_NotLoggedIn);
	};
	Network->LogOut(FOnSocialDone::CreateWeakLambda(this, OnDone));
}
