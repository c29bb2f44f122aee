#include "Server/PG2ControllerServer.h"

#include "Core/Clock.h"
#include "Core/Log.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "RemoteConfig/ConfigSection.h"
#include "Server/PG2RPM.h"
#include "Server/PG2SCTester.h"
#include "Server/PG2ServerConnection.h"
#include "Server/PG2ServerLog.h"
#include "Server/PG2ServerTournaments.h"
#include "Server/PG2StateManager.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2FriendsManager.h"
#include "ServerData/PG2GhostManager.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"
#include "Shared/PG2Constants.h"
#include "World/PlayerController.h"

DEFINE_LOG_CATEGORY_STATIC(LogServer, Log, All);

namespace
{
const TCHAR* const RemoteSection = TEXT("KELP.Configurations");

/** For the check-in, when nobody has compared the profiles yet. Who hasn't named his boxer may have a name elsewhere.
 */
FString FindGivenName(const UPG2GameInstance& Game)
{
	const UPG2PlayerProfile* Profile = Game.GetPlayerProfile();
	const UPG2FighterProfile* Fighter = Profile ? Profile->GetCurrentFighter() : nullptr;
	return Fighter && !Fighter->GetName().Equals(FFighterBasicInfo().Name) ? Fighter->GetName() : FString();
}
}

void UPG2ControllerServer::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	const FServerConnectionSettings Settings = ReadSettings(*GameInstance);
	if (!Settings.Address.IsEmpty())
	{
		Connection = MakeShared<FServerConnection>(Settings);
		BindConnection();
	}
	CreateManagers();
	CreateSocialServices();
}

bool UPG2ControllerServer::IsServerExpected(const UPG2GameInstance& Game)
{
	const UPG2ControllerServer* Server = Game.GetControllerServer();
	return Server ? Server->IsServerEnabled() : !ReadSettings(Game).Address.IsEmpty();
}

FServerConnectionSettings UPG2ControllerServer::ReadSettings(const UPG2GameInstance& Game)
{
	FServerConnectionSettings Settings = FServerConnectionSettings::Load();
	const FConfigSection Remote(*Game.GetControllerOnlineSettings(), RemoteSection);
	Settings.Address = Remote.GetBool(TEXT("KELP_Enabled"), true)
		? Remote.GetString(TEXT("Address_PROD"), Settings.Address)
		: FString();
	Settings.Port = Remote.GetInt(TEXT("Port_PROD"), Settings.Port);
	const FServerConnectionSettings Usual = Settings;
	Settings.SSL = true; // Players' accounts never travel in the open.
	Settings.HeartBeatEnabled = Remote.GetBool(TEXT("HeartbeatEnabled"), Settings.HeartBeatEnabled);
	Settings.HeartBeatPeriod = Remote.GetFloat(TEXT("HeartbeatPeriod"), Settings.HeartBeatPeriod);
	Settings.MaxMissedBeats = Remote.GetInt(TEXT("HeartbeatMaxMissedBeats"), Settings.MaxMissedBeats);
	Settings.MaxUnsentBeats = Remote.GetInt(TEXT("HeartbeatMaxUnsentBeats"), Settings.MaxUnsentBeats);
	// A server that isn't given any time to answer would always seem to be gone.
	constexpr float ShortestPeriod = 1.0f;
	constexpr int32 MostBeats = 255;
	if (!(Settings.HeartBeatPeriod >= ShortestPeriod))
		Settings.HeartBeatPeriod = Usual.HeartBeatPeriod;
	if (Settings.MaxMissedBeats < 1 || Settings.MaxMissedBeats > MostBeats)
		Settings.MaxMissedBeats = Usual.MaxMissedBeats;
	if (Settings.MaxUnsentBeats < 1 || Settings.MaxUnsentBeats > MostBeats)
		Settings.MaxUnsentBeats = Usual.MaxUnsentBeats;
	return Settings;
}

void UPG2ControllerServer::BindConnection()
{
	Connection->GetSocket().OnStateChanged.BindUObject(this, &UPG2ControllerServer::OnSocketStateChanged);
	Connection->GetErrorHandler().OnBlocked.BindWeakLambda(this,
		[this](EServerBlock Reason, const FString&)
		{ OnServerBlocked.Broadcast(Reason, Connection->GetSettings().GameVersion); });
	Connection->GetErrorHandler().OnError.BindLambda(
		[](int32 Status, const FString& Text) { PG_LOG(LogServer, Warning, TEXT("Error[%i]: %s"), Status, *Text); });

	FServerSession& Session = Connection->GetSession();
	Session.AreServicesReady.BindWeakLambda(this, [this] { return !IsAnySocialServiceLoggingIn(); });
	Session.GetName.BindWeakLambda(this,
		[this]
		{
			const FString Name = FindUserName();
			return Name.IsEmpty() ? FindGivenName(*GameInstance) : Name;
		});
	Session.OnCheckedIn.BindUObject(this, &UPG2ControllerServer::OnSessionCheckedIn);
	Session.OnNetworkLost.BindUObject(this, &UPG2ControllerServer::OnNetworkLost);
	Session.OnConflictChanged.BindWeakLambda(
		this, [this](const TSharedPtr<FServerAccount>& Other) { OnSessionShared.Broadcast(Other); });
	Session.OnReset.BindWeakLambda(this, [this] { OnSessionReset.Broadcast(); });
	Connection->GetQueue().Listen(EServerPush::CheckInFromAnotherDevice,
		[this](bool, const FJsonValue&)
		{
			GetProfilesManager()->OnCheckedInElsewhere();
			bPlaysElsewhere = true;
			TellPlaysElsewhere();
		});
}

void UPG2ControllerServer::CreateManagers()
{
	const auto Create = [this]<typename T>(T*& Manager)
	{
		Manager = NewObject<T>(this);
		Manager->Init(this);
	};
	Create(ServerLog);
	Create(MessagesManager);
	Create(StateManager);
	Create(LeaderboardsManager);
	Create(FriendsManager);
	Create(RPM);
	Create(CustomDataManager);
	Create(GhostManager);
	Create(SCTester);
	HandOutChampionshipMessages();
	TellThePlayer();
}

void UPG2ControllerServer::HandOutChampionshipMessages()
{
	MessagesManager->GetStarChampionshipMessages()->OnFight.AddWeakLambda(this,
		[this](const FPG2StarChampionshipMessage& Message)
		{
			for (UPG2ControllerStarChampionship* Championship : {GameInstance->GetControllerStarChampionshipOpenClass(),
					 GameInstance->GetControllerStarChampionshipHeavyWeightClass(),
					 GameInstance->GetControllerStarChampionshipBoxerClass()})
				Championship->OnStarChampionshipMessage(Message); // Each knows its own.
		});
}

void UPG2ControllerServer::Shutdown()
{
	Stop();
	Tournaments.Reset();
	Connection.Reset();
}

void UPG2ControllerServer::Start()
{
	if (bIsRunning || !Connection)
		return;
	bIsRunning = true;
	Connection->Start();
}

void UPG2ControllerServer::Stop()
{
	if (!bIsRunning)
		return;
	bIsRunning = false;
	Connection->Stop();
	bBusy = bConnectionLost = bWaitingForReconnect = bTriedAgain = bPlaysElsewhere = false;
}

void UPG2ControllerServer::Tick(float DeltaTime)
{
	if (!bIsRunning)
	{
		// Time passes all the same.
		if (Connection)
			Connection->GetTimeLocks().UpdateLocalTime();
		return;
	}
	const APlayerController* Player = GameInstance->GetFirstLocalPlayerController();
	// A fight that stands still because of the connection goes on when it is back.
	if (Player && Player->IsPaused() && !bConnectionLost)
		return;
	Connection->Tick(DeltaTime);
	if (IsServerClockReady() && !bClockWasReady)
		OnClockReady.Broadcast();
	bClockWasReady = IsServerClockReady();
	for (const auto& [Type, Service] : Subsystems)
		Cast<IPG2SocialSubsystem>(Service)->Tick(DeltaTime);
	if (IsCheckedIn())
		TickManagers(DeltaTime);
	if (Connection->GetErrorHandler().IsBlocked())
		return;
	BusyRecheckTimer -= DeltaTime;
	if (BusyRecheckTimer <= 0.0f)
		UpdateBusy();
}

void UPG2ControllerServer::TickManagers(float DeltaTime)
{
	MessagesManager->Tick();
	FriendsManager->Tick();
	StateManager->Tick();
	CustomDataManager->Tick(DeltaTime);
	GhostManager->Tick(DeltaTime);
	GetProfilesManager()->TickTransfer(DeltaTime);
	if (GetProfilesManager()->IsSynchronized())
		LeaderboardsManager->Tick(DeltaTime);
}

bool UPG2ControllerServer::IsBlocked() const
{
	return Connection && Connection->GetErrorHandler().IsBlocked();
}

bool UPG2ControllerServer::IsCheckedIn() const
{
	return Connection && Connection->GetSession().IsCheckedIn() && !IsAnySocialServiceLoggingIn();
}

void UPG2ControllerServer::ManualReconnection()
{
	// Who tries in vain is told so, and how to go on without a server.
	bToldConnectionLost = false;
	bTriedAgain = true;
	if (bWaitingForReconnect)
		Connection->GetSocket().Reconnect();
}

FServerApi* UPG2ControllerServer::GetServerApi() const
{
	return Connection ? &Connection->GetApi() : nullptr;
}

int64 UPG2ControllerServer::GetServerTimestamp() const
{
	int64 Seconds = 0;
	return GetTimestamp(Seconds) ? Seconds : -1;
}

int64 UPG2ControllerServer::GetDeviceTime() const
{
	return Connection ? Connection->GetTimeLocks().GetLocalTime() : FClock::GetUtc().ToUnixTimestamp();
}

bool UPG2ControllerServer::GetTimestamp(int64& OutSeconds) const
{
	if (!Connection)
	{
		OutSeconds = FClock::GetUtc().ToUnixTimestamp();
		return true;
	}
	OutSeconds = Connection->GetTimeLocks().Now();
	return IsServerClockReady();
}

bool UPG2ControllerServer::IsServerClockReady() const
{
	return Connection && Connection->GetTimeLocks().IsTimeSynchronised();
}

int32 UPG2ControllerServer::GetAccountId() const
{
	return Connection ? Connection->GetSession().GetAccountId() : 0;
}

int32 UPG2ControllerServer::GetDeviceId() const
{
	return Connection ? Connection->GetSession().GetDeviceId() : 0;
}

FString UPG2ControllerServer::GetSessionDataString() const
{
	const FServerCheckIn* CheckIn = GetSessionRecord();
	return CheckIn ? CheckIn->Text : FString();
}

const FServerCheckIn* UPG2ControllerServer::GetSessionRecord() const
{
	return GetAccountId() != 0 ? &Connection->GetSession().GetCheckIn() : nullptr;
}

UPG2ProfilesManager* UPG2ControllerServer::GetProfilesManager() const
{
	return GameInstance->GetProfilesManager();
}

TSharedPtr<FServerAccount> UPG2ControllerServer::GetProfileConflict() const
{
	const UPG2PlayerProfile* Other = GetProfilesManager()->GetOtherProfile();
	if (!Other)
		return Connection ? Connection->GetSession().GetConflict() : nullptr;
	const TSharedPtr<FServerAccount> Account = MakeShared<FServerAccount>();
	Account->AccountId = Other->GetAccountId();
	if (const UPG2FighterProfile* Fighter = Other->GetCurrentFighter())
		Account->Name = Fighter->GetName();
	return Account;
}

void UPG2ControllerServer::KeepCurrentProfile()
{
	if (GetProfilesManager()->GetOtherProfile())
	{
		GetProfilesManager()->ChooseProfile(false);
		ShareEmptySessionRecord();
	}
	else if (Connection)
	{
		Connection->GetSession().KeepCurrentProfile();
	}
}

void UPG2ControllerServer::UseDetectedProfile()
{
	if (GetProfilesManager()->GetOtherProfile())
	{
		GetProfilesManager()->ChooseProfile(true);
		return ShareEmptySessionRecord();
	}
	if (!Connection)
		return;
	GetProfilesManager()->ExpectOtherAccount();
	Connection->GetSession().UseDetectedProfile();
}

void UPG2ControllerServer::CancelProfileConflict()
{
	if (GetProfilesManager()->GetOtherProfile())
	{
		GetProfilesManager()->PutChoiceOff();
		return ShareEmptySessionRecord();
	}
	const uint8 Network = Connection ? Connection->GetSession().CancelConflict() : 0;
	if (Network != 0)
		LogOut(Network);
}

void UPG2ControllerServer::RequestGameEvents(
	int64 Since, const TFunction<void(const TArray<FServerEvent>&, bool)>& OnComplete) const
{
	const auto OnAnswer = [OnComplete](const FString&, const TArray<FServerEvent>& Events, bool bSuccess)
	{ OnComplete(Events, bSuccess); };
	if (!Connection
		|| !Connection->GetApi().GetEvents(
			TEXT("GEvnts"), FOnServerEvents::CreateLambda(OnAnswer), Connection->GetTimeLocks().ToServerTime(Since)))
		OnComplete({}, false);
}

void UPG2ControllerServer::ApplyRemoteGameVersion()
{
	const TCHAR* const Unset = TEXT("1.0.0.0");
	const FString Version =
		GameInstance->GetControllerOnlineSettings()->GetString(TEXT("GameVersionForKelp"), RemoteSection, Unset);
	if (Connection && !Version.IsEmpty() && Version != Unset)
		Connection->SetGameVersion(Version);
}

void UPG2ControllerServer::OnSocketStateChanged(EServerConnectionState State, int32 QuickReconnectCount)
{
	if (State == EServerConnectionState::Connected)
	{
		// Nobody could tell what happened while the line was broken.
		GetProfilesManager()->CompareAgain();
		bWaitingForReconnect = false;
		if (std::exchange(bConnectionLost, false))
			OnConnectionChanged.Broadcast(true, false);
		return OnLineOpened.Broadcast();
	}
	bWaitingForReconnect = State == EServerConnectionState::WaitingForReconnect;
	if (!bWaitingForReconnect && QuickReconnectCount <= 0)
		return;
	if (!std::exchange(bConnectionLost, true) || bWaitingForReconnect)
		OnConnectionChanged.Broadcast(false, bWaitingForReconnect);
}

void UPG2ControllerServer::CallWhenOpen(UObject* Listener, const TFunction<void()>& Callback)
{
	OnCheckedIn.AddWeakLambda(Listener, [Callback](int32) { Callback(); });
	OnLineOpened.AddWeakLambda(Listener, Callback);
}

void UPG2ControllerServer::OnSessionCheckedIn(bool bCheckedIn)
{
	Tournaments = bCheckedIn ? MakeShared<FServerTournaments>(*this) : TSharedPtr<FServerTournaments>();
	if (!bCheckedIn)
		return;
	const FServerCheckIn& CheckIn = Connection->GetSession().GetCheckIn();
	// It may be another account than before.
	LogOut(static_cast<uint8>(ESocialServiceType::SST_Device));
	LogIn(static_cast<uint8>(ESocialServiceType::SST_Device));
	MessagesManager->Reset();
	LeaderboardsManager->Reset();
	// These count until the list itself has come.
	FriendsManager->SetFriends(CheckIn.Friends);
	FriendsManager->SyncFriends();
	CustomDataManager->SetCustomData(CheckIn.AppData);
	GetProfilesManager()->SyncProfile();
	StateManager->Renew();
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->SetUserProperty(TEXT("KelpAccountID"), FString::FromInt(GetAccountId()));
	OnCheckedIn.Broadcast(GetAccountId());
}

bool UPG2ControllerServer::IsSynchronising() const
{
	if (GetProfilesManager()->IsChoicePutOff())
		return false;
	return !IsCheckedIn() || !GetProfilesManager()->IsSynchronized() || !FriendsManager->IsReady()
		|| !MessagesManager->IsReady() || !LeaderboardsManager->IsReady();
}

void UPG2ControllerServer::UpdateBusy()
{
	SetBusy(!bConnectionLost && IsSynchronising());
}

void UPG2ControllerServer::SetBusy(bool bNewBusy)
{
	constexpr float RecheckSeconds = 1.0f;
	if (bNewBusy)
		BusyRecheckTimer = RecheckSeconds;
	if (std::exchange(bBusy, bNewBusy) == bNewBusy)
		return;
	if (!bNewBusy && !bConnectionLost)
		UpdateIdentity();
	OnBusyChanged.Broadcast(bNewBusy);
}
