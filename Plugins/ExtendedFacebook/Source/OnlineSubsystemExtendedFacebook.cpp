#include "OnlineSubsystemExtendedFacebook.h"

#include "Core/Log.h"
#include "OnlineAchievementsExtendedFacebook.h"
#include "OnlineFriendsExtendedFacebook.h"
#include "OnlineIdentityExtendedFacebook.h"
#include "OnlineLeaderboardsExtendedFacebook.h"
#include "OnlineSharingExtendedFacebook.h"
#include "OnlineUserExtendedFacebook.h"
#include "Platform/CoreDelegates.h"

DEFINE_LOG_CATEGORY_STATIC(LogExtendedFacebook, Log, All);

namespace
{
bool bLogsAppEvents = true;

/** Tells the network whenever the player comes back to the game, and what brought him. */
void FollowApplication()
{
	FCoreDelegates::ApplicationHasReactivatedDelegate.AddLambda(
		[]
		{
			ISocialNetwork* Network = ISocialNetwork::Get();
			if (Network && bLogsAppEvents)
				Network->LogActivateApp();
		});
	FCoreDelegates::OnOpenURL.AddLambda(
		[](const FString& Url)
		{
			PG_LOG(LogExtendedFacebook, Log, TEXT("ListenFacebookOpenURL openURL"));
			if (ISocialNetwork* Network = ISocialNetwork::Get())
				Network->OpenUrl(Url);
		});
}

const bool bRegistered =
	(IOnlineSubsystem::RegisterPlatformService(TEXT("ExtendedFacebook"), &FOnlineSubsystemExtendedFacebook::Create),
		true);
}

FOnlineSubsystemExtendedFacebook* FOnlineSubsystemExtendedFacebook::Get()
{
	return static_cast<FOnlineSubsystemExtendedFacebook*>(IOnlineSubsystem::Get(TEXT("ExtendedFacebook")));
}

TSharedPtr<IOnlineSubsystem> FOnlineSubsystemExtendedFacebook::Create()
{
	ISocialNetwork* Network = ISocialNetwork::Get();
	if (!Network)
		return nullptr;
	static const bool bFollowed = (FollowApplication(), true);
	static_cast<void>(bFollowed);
	Network->LogActivateApp();
	return MakeShared<FOnlineSubsystemExtendedFacebook>();
}

FOnlineSubsystemExtendedFacebook::FOnlineSubsystemExtendedFacebook()
	: Identity(MakeShared<FOnlineIdentityExtendedFacebook>()),
	  Sharing(MakeShared<FOnlineSharingExtendedFacebook>(Identity)),
	  Friends(MakeShared<FOnlineFriendsExtendedFacebook>(Identity, Sharing)),
	  User(MakeShared<FOnlineUserExtendedFacebook>(Identity)),
	  Achievements(MakeShared<FOnlineAchievementsExtendedFacebook>(Identity, Sharing)),
	  Leaderboards(MakeShared<FOnlineLeaderboardsExtendedFacebook>(Identity, Sharing))
{
}

FOnlineSubsystemExtendedFacebook::~FOnlineSubsystemExtendedFacebook() = default;

IOnlineIdentity* FOnlineSubsystemExtendedFacebook::GetIdentityInterface()
{
	return Identity.Get();
}

IOnlineFriends* FOnlineSubsystemExtendedFacebook::GetFriendsInterface()
{
	return Friends.Get();
}

IOnlineAchievements* FOnlineSubsystemExtendedFacebook::GetAchievementsInterface()
{
	return Achievements.Get();
}

IOnlineLeaderboards* FOnlineSubsystemExtendedFacebook::GetLeaderboardsInterface()
{
	return Leaderboards.Get();
}

void FOnlineSubsystemExtendedFacebook::SetAutoLogAppEventsEnabled(bool bEnabled)
{
	bLogsAppEvents = bEnabled;
	ReportSwitch(TEXT("App events"), bEnabled);
}

void FOnlineSubsystemExtendedFacebook::ReportSwitch(const TCHAR* Name, bool bEnabled)
{
	PG_LOG(LogExtendedFacebook, Log, TEXT("%s %s"), Name, bEnabled ? TEXT("on") : TEXT("off"));
}
