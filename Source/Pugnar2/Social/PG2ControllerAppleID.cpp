#include "Social/PG2ControllerAppleID.h"

#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Online/OnlineIdentity.h"
#include "Online/OnlineSubsystem.h"
#include "Profile/PG2PlayerProfile.h"

DEFINE_LOG_CATEGORY_STATIC(LogAppleID, Log, All);

static const TCHAR* const ServiceName = TEXT("APPLE");

void UPG2ControllerAppleID::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Login(true);
}

bool UPG2ControllerAppleID::IsPossible() const
{
	return IOnlineSubsystem::Get(ServiceName) != nullptr;
}

IOnlineIdentity* UPG2ControllerAppleID::FollowIdentity()
{
	IOnlineSubsystem* Service = IOnlineSubsystem::Get(ServiceName);
	IOnlineIdentity* Identity = Service ? Service->GetIdentityInterface() : nullptr;
	if (!Identity || Identity->OnLoginComplete.IsBoundToObject(this))
		return Identity;
	Identity->OnLoginComplete.AddUObject(this, &UPG2ControllerAppleID::OnLoginComplete);
	Identity->OnLogoutComplete.AddUObject(this, &UPG2ControllerAppleID::OnLogoutComplete);
	Identity->OnLoginStatusChanged.AddWeakLambda(this,
		[this](ELoginStatus, ELoginStatus NewStatus)
		{ OnAppleLoginResult.Broadcast(NewStatus == ELoginStatus::LoggedIn); });
	return Identity;
}

bool UPG2ControllerAppleID::IsLoggedIn() const
{
	IOnlineSubsystem* Service = IOnlineSubsystem::Get(ServiceName);
	return Service && Service->GetIdentityInterface()->GetLoginStatus() == ELoginStatus::LoggedIn;
}

void UPG2ControllerAppleID::Report(const TCHAR* What) const
{
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->LogEvent(TEXT("[Social] AppleID "), {.Texts = {{TEXT("start"), What}}});
}

void UPG2ControllerAppleID::Login(bool bSilent)
{
	PG_LOG(LogAppleID, Log, TEXT("AppleID Login Start"));
	const FString& Known = GameInstance->GetPlayerProfile()->GetAppleUserId();
	if (bSilent && Known.IsEmpty())
	{
		PG_LOG(LogAppleID, Log, TEXT("AppleID NO Saved data"));
		return;
	}
	IOnlineIdentity* Identity = FollowIdentity();
	if (!Identity || Identity->GetLoginStatus() != ELoginStatus::NotLoggedIn)
		return;
	Report(TEXT("LogIn"));
	bAsked = !bSilent;
	FOnlineAccountCredentials Credentials;
	if (!Known.IsEmpty())
	{
		PG_LOG(LogAppleID, Log, TEXT("Apple Login GET NAME ID"));
		Credentials = {TEXT("AppleID"), Known};
	}
	PG_LOG(LogAppleID, Log, TEXT("%s"),
		Identity->Login(Credentials) ? TEXT("Apple login OK !!!") : TEXT("Apple login false"));
}

void UPG2ControllerAppleID::Logout()
{
	IOnlineIdentity* Identity = FollowIdentity();
	if (!Identity)
		return;
	Identity->Logout();
	Report(TEXT("LogOut"));
}

void UPG2ControllerAppleID::RememberUser(const FString& UserId) const
{
	GameInstance->GetPlayerProfile()->SetAppleUserId(UserId);
	GameInstance->GetPlayerProfile()->Save();
}

void UPG2ControllerAppleID::OnLoginComplete(bool bSuccess, const FString& UserId, const FString& Error)
{
	PG_LOG(LogAppleID, Log, TEXT("Apple OnAppleIDLoginComplete %d %s"), bSuccess, *Error);
	if (bSuccess)
		RememberUser(UserId);
	// The player has taken back what he once allowed, but now he wants to sign in: then he has to be asked anew.
	else if (std::exchange(bAsked, false) && !GameInstance->GetPlayerProfile()->GetAppleUserId().IsEmpty())
	{
		RememberUser(FString());
		return Login(false);
	}
	OnAppleLoginResult.Broadcast(bSuccess);
}

void UPG2ControllerAppleID::OnLogoutComplete(bool bSuccess)
{
	PG_LOG(LogAppleID, Log, TEXT("Apple OnApple LOGOUT %d"), bSuccess);
	if (bSuccess)
		RememberUser(FString());
}
