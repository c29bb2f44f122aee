#include "Social/PG2GenericSubsystem.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "Online/OnlineAchievements.h"
#include "Online/OnlineFriends.h"
#include "Online/OnlineIdentity.h"
#include "Online/OnlineLeaderboards.h"
#include "Online/OnlineSubsystem.h"
#include "Server/PG2ControllerServer.h"

DEFINE_LOG_CATEGORY_STATIC(LogSocial, Log, All);

using enum ESocialServiceState;

static constexpr uint8 SaveVersion = 1;

void UPG2GenericSubsystem::Init(UPG2ControllerServer* InOwner)
{
	Owner = InOwner;
}

float UPG2GenericSubsystem::GetSeconds(const TCHAR* Key) const
{
	float Seconds = 0.0f;
	GConfig->GetFloat(TEXT("ControllerServer.Subsystems"), Key, Seconds, GGameIni);
	return Seconds;
}

void UPG2GenericSubsystem::SerializeRecord(FArchive& Archive)
{
	uint32 Flag = WasLoggedIn ? 1 : 0;
	Archive << Flag;
	WasLoggedIn = Flag != 0;
}

void UPG2GenericSubsystem::Remember(bool bLoggedIn)
{
	WasLoggedIn = bLoggedIn;
	SaveRecordFile(*this, Name + TEXT(".sav"), false, false, SaveVersion);
}

void UPG2GenericSubsystem::SetState(ESocialServiceState NewState)
{
	if (std::exchange(State, NewState) != NewState)
		Owner->OnSocialServiceChanged(Type, NewState);
}

bool UPG2GenericSubsystem::IsServiceThere() const
{
	return IOnlineSubsystem::Get(ServiceName) != nullptr;
}

void UPG2GenericSubsystem::ReportMissingService() const
{
	if (!IsServiceThere())
		PG_LOG(LogSocial, Log, TEXT("!!!%s Subsystem Failed to Get!!!"), *Name);
}

IOnlineSubsystem* UPG2GenericSubsystem::FindService() const
{
	IOnlineSubsystem* Service = IOnlineSubsystem::Get(ServiceName);
	if (!Service)
		PG_LOG(LogSocial, Log, TEXT("The %s Subsystem is not available!"), *Name);
	return Service;
}

IOnlineIdentity* UPG2GenericSubsystem::FollowIdentity()
{
	IOnlineSubsystem* Service = FindService();
	IOnlineIdentity* Identity = Service ? Service->GetIdentityInterface() : nullptr;
	if (Identity && !Identity->OnLoginComplete.IsBoundToObject(this))
	{
		Identity->OnLoginComplete.AddUObject(this, &UPG2GenericSubsystem::OnLoginComplete);
		Identity->OnLogoutComplete.AddUObject(this, &UPG2GenericSubsystem::OnLogoutComplete);
	}
	return Identity;
}

bool UPG2GenericSubsystem::BeginLogin()
{
	IOnlineIdentity* Identity = FollowIdentity();
	if (!Identity || State == ESSS_LoggedIn || State == ESSS_LoggingIn || !Identity->Login({}))
		return false;
	LoginTimeLeft = GetSeconds(TEXT("LoginTimeout"));
	SetState(ESSS_LoggingIn);
	return true;
}

void UPG2GenericSubsystem::OnLoginComplete(bool bSuccess, const FString& Id, const FString& Error)
{
	if (State != ESSS_LoggingIn)
		return;
	if (!bSuccess)
	{
		PG_LOG(LogSocial, Log, TEXT("%s: %s"), LoginError, *Error);
		return SetState(ESSS_LoginFailedServiceError);
	}
	UserId = Id;
	UserName = IOnlineSubsystem::Get(ServiceName)->GetIdentityInterface()->GetPlayerNickname();
	Remember(true);
	SetState(ESSS_LoggedIn);
	OnLoggedIn();
}

void UPG2GenericSubsystem::OnLogoutComplete(bool bSuccess)
{
	if (State != ESSS_LoggingOut)
		return;
	UserId.Empty();
	UserName.Empty();
	SetState(ESSS_NotLoggedIn);
}

bool UPG2GenericSubsystem::IsOver(float& TimeLeft, float DeltaTime)
{
	if (TimeLeft <= 0.0f)
		return false;
	TimeLeft -= DeltaTime;
	return TimeLeft <= 0.0f;
}

void UPG2GenericSubsystem::Tick(float DeltaTime)
{
	if (State == ESSS_LoggingIn && IsOver(LoginTimeLeft, DeltaTime))
		OnLoginComplete(false, FString(), TEXT("Login Timeout"));
	TArray<FString> Late;
	for (auto& [List, Read] : FriendsReads)
	{
		if (IsOver(Read.TimeLeft, DeltaTime))
			Late.Add(List);
	}
	for (const FString& List : Late)
	{
		PG_LOG(LogSocial, Log, TEXT("GetFriends Timeout"));
		FinishFriendsRead(List, false);
	}
}

void UPG2GenericSubsystem::ShowUI()
{
	if (IOnlineSubsystem* Service = FindService())
		Service->ShowUI();
}

bool UPG2GenericSubsystem::WriteLeaderboard(const FString& BoardName, int32 Score)
{
	IOnlineSubsystem* Service = State == ESSS_LoggedIn ? FindService() : nullptr;
	IOnlineLeaderboards* Leaderboards = Service ? Service->GetLeaderboardsInterface() : nullptr;
	if (!Leaderboards || !Leaderboards->WriteLeaderboards(BoardName, Score))
		return false;
	const auto OnFlushed = [BoardName](bool bSuccess)
	{ PG_LOG(LogSocial, Log, TEXT("Flushed Leaderboards: %s - %i"), *BoardName, bSuccess); };
	return Leaderboards->FlushLeaderboards(BoardName, FOnLeaderboardFlushed::CreateLambda(OnFlushed));
}

bool UPG2GenericSubsystem::UnlockAchievement(const FString& AchievementId, float Progress)
{
	IOnlineSubsystem* Service = State == ESSS_LoggedIn ? FindService() : nullptr;
	IOnlineAchievements* Achievements = Service ? Service->GetAchievementsInterface() : nullptr;
	if (Achievements)
		Achievements->WriteAchievements({{AchievementId, Progress}}, FOnAchievementsDone());
	return Achievements != nullptr;
}

bool UPG2GenericSubsystem::GetFriends(const FOnSocialFriends& OnRead)
{
	return ReadFriends(TEXT("Friends"), GetSeconds(TEXT("GetFriendsTimeout")), OnRead);
}

bool UPG2GenericSubsystem::ReadFriends(const TCHAR* List, float Timeout, const FOnSocialFriends& OnRead)
{
	IOnlineSubsystem* Service = State == ESSS_LoggedIn ? FindService() : nullptr;
	IOnlineFriends* Friends = Service ? Service->GetFriendsInterface() : nullptr;
	if (!Friends || FriendsReads.Contains(List))
		return false;
	const int32 Number = ++FriendsReadCount;
	FriendsReads.Add(List, {OnRead, Timeout, Number});
	const auto OnAnswer = [this, Number, Key = FString(List)](bool bSuccess, const FString&)
	{
		// It may come so late that the same list is read anew, perhaps for somebody else.
		const FFriendsRead* Read = FriendsReads.Find(Key);
		if (Read && Read->Number == Number)
			FinishFriendsRead(Key, bSuccess);
	};
	Friends->ReadFriendsList(List, FOnFriendsListRead::CreateWeakLambda(this, OnAnswer));
	return true;
}

void UPG2GenericSubsystem::EndFriendsReads()
{
	for (const auto& [List, Read] : TMap<FString, FFriendsRead>(FriendsReads))
		FinishFriendsRead(List, false);
}

void UPG2GenericSubsystem::FinishFriendsRead(const FString& List, bool bSuccess)
{
	const FFriendsRead* Read = FriendsReads.Find(List);
	if (!Read)
		return;
	const FOnSocialFriends OnRead = Read->OnRead;
	FriendsReads.Remove(List);
	IOnlineSubsystem* Service = bSuccess ? FindService() : nullptr;
	OnRead.ExecuteIfBound(
		Service ? Service->GetFriendsInterface()->GetFriendsList(List) : TArray<FOnlineUser>(), Service != nullptr);
}

void UPG2DeviceSubsystem::Init(UPG2ControllerServer* InOwner)
{
	Super::Init(InOwner);
	Type = ESocialServiceType::SST_Device;
	Name = TEXT("Device");
}

bool UPG2DeviceSubsystem::Login()
{
	if (State != ESSS_NotLoggedIn)
		return false;
	UserId = FString::FromInt(Owner->GetAccountId());
	SetState(ESSS_LoggedIn);
	return true;
}

void UPG2GameCenterSubsystem::Init(UPG2ControllerServer* InOwner)
{
	Super::Init(InOwner);
	Type = ESocialServiceType::SST_GameCenter;
	Name = TEXT("GameCenter");
	LoginError = TEXT("GCError");
	ServiceName = TEXT("IOS");
	ReportMissingService();
}

ESocialServiceState UPG2GameCenterSubsystem::GetState() const
{
	return IsServiceThere() ? State : ESSS_NotAvailable;
}

bool UPG2GameCenterSubsystem::Login()
{
	PG_LOG(LogSocial, Log, TEXT("The GameCenter Subsystem can't be manually logged in!"));
	return false;
}

void UPG2GameCenterSubsystem::Logout()
{
	PG_LOG(LogSocial, Log, TEXT("The GameCenter Subsystem can't be manually logged out!"));
}

void UPG2GooglePlaySubsystem::Init(UPG2ControllerServer* InOwner)
{
	Super::Init(InOwner);
	Type = ESocialServiceType::SST_GooglePlay;
	Name = TEXT("GooglePlay");
	State = ESSS_NotAvailable;
}

bool UPG2GooglePlaySubsystem::Refuse()
{
	PG_LOG(LogSocial, Log, TEXT("The GooglePlay Subsystem is not available!"));
	return false;
}
