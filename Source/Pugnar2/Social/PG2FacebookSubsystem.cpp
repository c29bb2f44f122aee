#include "Social/PG2FacebookSubsystem.h"

#include "Core/Archive/Archive.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Online/OnlineFriends.h"
#include "Online/OnlineIdentity.h"
#include "Online/OnlineSubsystem.h"
#include "Online/SocialNetwork.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "Social/PG2ControllerAvatars.h"
#include "World/Ticker.h"

using enum ESocialServiceState;

static const TCHAR* const InvitableList = TEXT("Invitable");

void UPG2FacebookSubsystem::Init(UPG2ControllerServer* InOwner)
{
	constexpr uint8 SaveVersion = 1;
	Super::Init(InOwner);
	Type = ESocialServiceType::SST_Facebook;
	Name = TEXT("Facebook");
	LoginError = TEXT("FBError");
	ServiceName = TEXT("ExtendedFacebook");
	ReportMissingService();
	LoadRecordFile(*this, TEXT("Facebook.sav"), SaveVersion);
}

ESocialServiceState UPG2FacebookSubsystem::GetState() const
{
	return IsServiceThere() ? State : ESSS_NotAvailable;
}

bool UPG2FacebookSubsystem::AutoLogin()
{
	return WasLoggedIn && BeginLogin();
}

void UPG2FacebookSubsystem::OnLoggedIn()
{
	if (UPG2ControllerAnalytics* Analytics = Owner->GetGameInstance()->GetControllerAnalytics())
		Analytics->SetUserProperty(TEXT("isFacebookConnected"), TEXT("true"));
}

void UPG2FacebookSubsystem::Logout()
{
	IOnlineIdentity* Identity = FollowIdentity();
	if (!Identity || State != ESSS_LoggedIn)
		return;
	// Otherwise the next game would log in again.
	Remember(false);
	InvitableFriends.Empty();
	UPG2ControllerAvatars::ForgetPictures();
	SetState(ESSS_LoggingOut);
	EndFriendsReads();
	Identity->Logout();
}

FTimeLock* UPG2FacebookSubsystem::FindInvitableLock() const
{
	FServerConnection* Connection = Owner->GetConnection();
	return Connection ? &Connection->GetTimeLocks().GetOrCreateLock(TEXT("FBInvitable")) : nullptr;
}

bool UPG2FacebookSubsystem::GetInvitableFriends(const FOnSocialFriends& OnRead)
{
	FTimeLock* Lock = FindInvitableLock();
	// Who asks while they are read gets none: they go to the one who asked first.
	const bool bReading = IsReadingFriends(InvitableList);
	if (bReading || (State == ESSS_LoggedIn && Lock && Lock->IsLocked() && !InvitableFriends.IsEmpty()))
	{
		FTicker::GetCoreTicker().ExecuteNextTick([OnRead, Friends = bReading ? TArray<FOnlineUser>() : InvitableFriends]
			{ OnRead.ExecuteIfBound(Friends, true); });
		return true;
	}
	const auto OnAnswer = [this, OnRead](const TArray<FOnlineUser>& Friends, bool bSuccess)
	{
		int32 Seconds = 0;
		GConfig->GetInt(
			TEXT("ControllerServer.Subsystems.Facebook"), TEXT("GetInvitableFriendsTimelock"), Seconds, GGameIni);
		FTimeLock* Lock = FindInvitableLock();
		if (bSuccess)
			InvitableFriends = Friends;
		if (bSuccess && Lock && Seconds > 0)
			Lock->Lock(Seconds);
		OnRead.ExecuteIfBound(Friends, bSuccess);
	};
	return ReadFriends(InvitableList, GetSeconds(TEXT("GetInvitableFriendsTimeout")),
		FOnSocialFriends::CreateWeakLambda(this, OnAnswer));
}

bool UPG2FacebookSubsystem::InviteFriends(const TArray<FString>& Ids, const FOnSocialInvites& OnSent)
{
	IOnlineSubsystem* Service = State == ESSS_LoggedIn ? FindService() : nullptr;
	const auto OnAnswer = [OnSent](bool bSuccess, const TArray<FString>&, const FString&)
	{ OnSent.ExecuteIfBound(bSuccess); };
	return Service && Service->GetFriendsInterface()->SendInvite(Ids, FOnInviteSent::CreateLambda(OnAnswer));
}
