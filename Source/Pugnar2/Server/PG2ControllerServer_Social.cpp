#include "Server/PG2ControllerServer.h"

#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Object/TypeRegistry.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ServerConnection.h"
#include "Shared/PG2Constants.h"

DEFINE_LOG_CATEGORY_STATIC(LogSocial, Log, All);

using enum ESocialServiceState;
using enum ESocialServiceType;

namespace
{
struct FSocialServiceRow
{
	ESocialServiceType Type;
	const TCHAR* Name;
	const TCHAR* ClassName;
};

const FSocialServiceRow SocialServiceRows[] = {
	{SST_Device, TEXT("Device"), TEXT("PG2DeviceSubsystem")},
	{SST_GooglePlay, TEXT("GooglePlay"), TEXT("PG2GooglePlaySubsystem")},
	{SST_GameCenter, TEXT("GameCenter"), TEXT("PG2GameCenterSubsystem")},
	{SST_Facebook, TEXT("ExtendedFacebook"), TEXT("PG2FacebookSubsystem")},
};

const TCHAR* GetServiceName(uint8 Type)
{
	for (const FSocialServiceRow& Row : SocialServiceRows)
	{
		if (static_cast<uint8>(Row.Type) == Type)
			return Row.Name;
	}
	return TEXT("Unknown");
}
}

void UPG2ControllerServer::CreateSocialServices()
{
	for (const FSocialServiceRow& Row : SocialServiceRows)
	{
		UClass* Class = FindType<UClass>(Row.ClassName);
		if (!Class)
		{
			PG_LOG(LogSocial, Error, TEXT("%s isn't part of the game"), Row.ClassName);
			continue;
		}
		UObject* Service = NewObject<UObject>(this, Class);
		Subsystems.Add(static_cast<uint8>(Row.Type), Service);
		Cast<IPG2SocialSubsystem>(Service)->Init(this);
	}
}

IPG2SocialSubsystem* UPG2ControllerServer::FindSocialService(uint8 Type) const
{
	return Cast<IPG2SocialSubsystem>(Subsystems.FindRef(Type));
}

IPG2SocialSubsystem* UPG2ControllerServer::Route(uint8 Type, const TCHAR* Message) const
{
	IPG2SocialSubsystem* Service = FindSocialService(Type);
	if (!Service)
		PG_LOG(LogSocial, Log, TEXT("%s %s - There is no such Subsystem!"), Message, GetServiceName(Type));
	return Service;
}

void UPG2ControllerServer::AutoLogin()
{
	for (const auto& [Type, Object] : Subsystems)
	{
		IPG2SocialSubsystem* Service = Cast<IPG2SocialSubsystem>(Object);
		if (Service->GetState() != ESSS_NotAvailable)
			Service->AutoLogin();
	}
}

void UPG2ControllerServer::LogIn(uint8 Type)
{
	if (IPG2SocialSubsystem* Service = Route(Type, TEXT("Login To")))
		Service->Login();
}

void UPG2ControllerServer::LogOut(uint8 Type)
{
	if (IPG2SocialSubsystem* Service = Route(Type, TEXT("Logout from")))
		Service->Logout();
}

bool UPG2ControllerServer::IsLoggedIn(uint8 Type) const
{
	const IPG2SocialSubsystem* Service = Route(Type, TEXT("IsLoggedIn"));
	return Service && Service->GetState() == ESSS_LoggedIn;
}

void UPG2ControllerServer::ShowUI(uint8 Type)
{
	if (IPG2SocialSubsystem* Service = Route(Type, TEXT("ShowUI")))
		Service->ShowUI();
}

FString UPG2ControllerServer::GetSocialSubsystemName(uint8 Type) const
{
	return Route(Type, TEXT("GetSocialSubsystemName")) ? GetServiceName(Type) : FString();
}

ESocialServiceState UPG2ControllerServer::GetSocialServiceState(uint8 Type) const
{
	const IPG2SocialSubsystem* Service = Route(Type, TEXT("GetSocialServiceState for"));
	return Service ? Service->GetState() : ESSS_NotLoggedIn;
}

FString UPG2ControllerServer::GetUserId(uint8 Type) const
{
	const IPG2SocialSubsystem* Service = Route(Type, TEXT("Get User Id for"));
	return Service ? Service->GetUserId() : FString();
}

bool UPG2ControllerServer::WriteLeaderboardInteger(uint8 Type, const FString& BoardName, int32 ScoreValue)
{
	IPG2SocialSubsystem* Service = Route(Type, TEXT("WriteLeaderboardInteger"));
	return Service && Service->WriteLeaderboard(BoardName, ScoreValue);
}

bool UPG2ControllerServer::UnlockAchievement(uint8 Type, const FString& AchievementId, float Progress)
{
	IPG2SocialSubsystem* Service = Route(Type, TEXT("UnlockAchievement"));
	return Service && Service->UnlockAchievement(AchievementId, Progress);
}

bool UPG2ControllerServer::IsAnySocialServiceLoggingIn() const
{
	for (const auto& [Type, Service] : Subsystems)
	{
		if (Cast<IPG2SocialSubsystem>(Service)->GetState() == ESSS_LoggingIn)
			return true;
	}
	return false;
}

void UPG2ControllerServer::OnSocialServiceChanged(ESocialServiceType Type, ESocialServiceState State)
{
	const uint8 Code = static_cast<uint8>(Type);
	// The server knows the device, and the device's maker keeps its accounts to itself.
	if (Connection && Type == SST_Facebook && (State == ESSS_LoggedIn || State == ESSS_NotLoggedIn))
		Connection->GetSession().SetNetwork(Code, State == ESSS_LoggedIn ? GetUserId(Code) : FString());
	if (State == ESSS_LoggedIn)
		UpdateUserName();
	if ((State == ESSS_NotLoggedIn || State == ESSS_LoggingIn) && bIsRunning)
		SetBusy(true);
	OnSocialServiceStateChanged.Broadcast(Type, State);
}

void UPG2ControllerServer::OnNetworkLost(uint8 NetworkCode)
{
	LogOut(NetworkCode);
	LogIn(NetworkCode);
	OnNetworkRelog.Broadcast(static_cast<ESocialServiceType>(NetworkCode));
}

void UPG2ControllerServer::SetDeviceUserName(const FString& TheName)
{
	DeviceUserName = TheName;
	if (IPG2SocialSubsystem* Device = FindSocialService(static_cast<uint8>(SST_Device)))
		Device->SetUserName(TheName);
	UpdateUserName();
}

const IPG2SocialSubsystem* UPG2ControllerServer::FindSocialAccount() const
{
	const IPG2SocialSubsystem* Facebook = FindSocialService(static_cast<uint8>(SST_Facebook));
	return Facebook && Facebook->GetState() == ESSS_LoggedIn ? Facebook : nullptr;
}

FString UPG2ControllerServer::FindUserName() const
{
	const IPG2SocialSubsystem* Account = FindSocialAccount();
	return Account && !Account->GetUserName().IsEmpty() ? Account->GetUserName() : DeviceUserName;
}

void UPG2ControllerServer::UpdateIdentity()
{
	const IPG2SocialSubsystem* Account = FindSocialAccount();
	const FString Identity = Account ? Account->GetUserId() : FString();
	// Who isn't logged in here may be on another device.
	if (std::exchange(CurrentIdentity, Identity).IsEmpty() && Identity.IsEmpty())
		return;
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	FPlayerBasicInfo& Info = Profile.GetBasicInfo();
	if (Info.SocialId.Equals(Identity))
		return;
	Info.SocialId = Identity;
	Info.SocialName = Account ? Account->GetUserName() : FString();
	Profile.Save();
}

void UPG2ControllerServer::UpdateUserName()
{
	const FString Name = FindUserName();
	if (Name.Equals(CurrentUserName))
		return;
	CurrentUserName = Name;
	if (Connection && Name != DeviceUserNameKey)
		Connection->GetSession().SetName(Name);
	if (IsCheckedIn())
		OnUserNameChanged.Broadcast(Name);
}
