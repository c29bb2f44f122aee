#include "Profile/PG2ProfilesManager.h"

#include "Core/Clock.h"
#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonObject.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAds.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfileFixer.h"
#include "Profile/PlayerProfileKeys.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "ServerData/PG2MessagesManager.h"

using ProfileNews::EDifference;

namespace
{
constexpr float DownloadRetrySeconds = 10.0f;
constexpr float UploadRetrySeconds = 2.0f;
/** Nobody plays on another device and comes back more quickly. */
constexpr float LookAgainSeconds = 10.0f;

/** Null for what isn't a whole profile: it would take the place of the player's. A damaged value alone reads as none.
 */
UPG2PlayerProfile* ReadOwnProfile(const TSharedPtr<FJsonObject>& Package)
{
	if (!Package)
		return nullptr;
	FPlayerProfileKeys::Upgrade(*Package);
	return FPlayerProfileKeys::IsComplete(*Package) ? UPG2PlayerProfile::CreateFromData(Package) : nullptr;
}
}

UPG2ControllerServer* UPG2ProfilesManager::GetCheckedInServer() const
{
	UPG2ControllerServer* Server = GameInstance.IsValid() ? GameInstance->GetControllerServer() : nullptr;
	return Server && Server->IsCheckedIn() ? Server : nullptr;
}

bool UPG2ProfilesManager::CanBeReplaced() const
{
	// What the player only tries on isn't his yet, and must be undone before. And the screens that would open anew with
	// another profile owe him something for the video that he watches.
	const UPG2ControllerAds* Ads = GameInstance->GetControllerAds();
	return !Profile->IsSavingBlocked() && !(Ads && Ads->IsVideoRunning());
}

void UPG2ProfilesManager::ReadConfiguration()
{
	UploadDelay = GameInstance->GetControllerOnlineSettings()->GetFloat(
		TEXT("SendPlayerProfileToServerDelay"), TEXT("ProfilesManagerConfig"));
}

void UPG2ProfilesManager::MarkForUpload(bool bAtOnce)
{
	// Until the profiles have been compared, nobody knows whether this one counts.
	if (!bSynchronized)
		return;
	bDirty = bNewsForOthers = true;
	if (bAtOnce)
		TimeSinceUpload = UploadDelay;
}

void UPG2ProfilesManager::TellOthers(UPG2ControllerServer& Server) const
{
	Server.GetCustomDataManager()->UpdateFromProfile(*Profile);
	if (const UPG2FighterProfile* Fighter = Profile->GetCurrentFighter())
		Server.SetDeviceUserName(GetShownName(*Fighter));
}

void UPG2ProfilesManager::TickTransfer(float DeltaTime)
{
	TimeSinceUpload += DeltaTime;
	TimeSinceComparison += DeltaTime;
	// While the device sleeps, answers wait for it, and another one may play.
	constexpr double LongestNap = 1.0;
	const double Now = FClock::GetSecondsWithSleep();
	if (Now - std::exchange(LastFrame, Now) - DeltaTime > LongestNap)
		Comparison = EComparison::Outdated;
	const bool bJustCompared = Comparison == EComparison::JustMade;
	if (bJustCompared)
		Comparison = EComparison::Made;
	UPG2ControllerServer* Server = GetCheckedInServer();
	if (Server && std::exchange(bNewsForOthers, false))
		TellOthers(*Server);
	const bool bChoosing = OtherProfile || bChoicePutOff;
	if (!Server || State != EState::Idle || bChoosing || !CanBeReplaced()
		|| !TransferPause.IsOver(Server->GetDeviceTime()))
		return;
	if (!bSynchronized)
	{
		RetryCountdown -= DeltaTime;
		if (RetryCountdown <= 0.0f)
			SyncProfile();
	}
	else if (bDirty && TimeSinceUpload > UploadDelay)
	{
		// The server keeps what comes last, whoever sends it. So there mustn't be time for others in between.
		if (!bJustCompared && (Comparison == EComparison::Outdated || HasOtherDevices()))
			DownloadOwnProfile(*Server);
		else
			TimeSinceUpload = SendPlayerProfile() ? 0.0f : UploadDelay - UploadRetrySeconds;
	}
	else if (bLookDue && TimeSinceComparison > LookAgainSeconds)
	{
		bLookDue = false;
		if (HasOtherDevices())
			DownloadOwnProfile(*Server);
	}
}

bool UPG2ProfilesManager::HasOtherDevices() const
{
	return bPlayedElsewhere || ProfileNews::IsShared(*Profile);
}

void UPG2ProfilesManager::CompareAgain()
{
	bSynchronized = false;
	RetryCountdown = 0.0f;
}

void UPG2ProfilesManager::OnCheckedInElsewhere()
{
	bPlayedElsewhere = true;
	CompareAgain();
}

bool UPG2ProfilesManager::SendPlayerProfile()
{
	if (!bDirty || State != EState::Idle || Profile->GetChangeCounter() <= AcknowledgedVersion)
		return false;
	UPG2ControllerServer* Server = GetCheckedInServer();
	const auto OnAnswer = [this](const FString&, bool bSuccess) { OnProfileSent(bSuccess); };
	ProfileNews::Note(*Profile);
	// Whatever happens next, this device knows what it has sent.
	bLocalSavePending = true;
	Flush();
	if (!Server
		|| !Server->GetServerApi()->SendPackage(TEXT("SendPlayerProfile"),
			FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), Profile->SerializeToJson()))
	{
		OnProfileUploaded.Broadcast(false);
		return false;
	}
	State = EState::Sending;
	PendingVersion = Profile->GetChangeCounter();
	return true;
}

void UPG2ProfilesManager::OnProfileSent(bool bSuccess)
{
	State = EState::Idle;
	if (bSuccess)
	{
		AcknowledgedVersion = PendingVersion;
		// It may have changed on the way.
		bDirty = Profile->GetChangeCounter() > AcknowledgedVersion;
		TimeSinceUpload = 0.0f;
		TransferPause.OnSuccess();
	}
	else if (const UPG2ControllerServer* Server = GetCheckedInServer())
		TransferPause.OnFailure(Server->GetDeviceTime());
	OnProfileUploaded.Broadcast(bSuccess);
}

bool UPG2ProfilesManager::GetPlayerProfile(int32 AccountId, const FPG2OnProfileDownloaded& Callback)
{
	UPG2ControllerServer* Server = GetCheckedInServer();
	// While the player chooses between two accounts, he may see what they have.
	UPG2ControllerServer* Choosing = GameInstance->GetControllerServer();
	if (!Server && Choosing && Choosing->GetServerApi() && Choosing->GetProfileConflict())
		Server = Choosing;
	const auto OnAnswer = [this, AccountId](const FString&, const TArray<FServerPackage>& Packages, bool bSuccess)
	{ OnPackages(AccountId, Packages, bSuccess); };
	if (!Server || State != EState::Idle
		|| !Server->GetServerApi()->GetPackages(
			TEXT("GetPlayerProfile"), FOnServerPackages::CreateWeakLambda(this, OnAnswer), {AccountId}))
	{
		Callback.ExecuteIfBound(nullptr, false);
		return false;
	}
	State = EState::Loading;
	DownloadCallback = Callback;
	return true;
}

void UPG2ProfilesManager::GetPlayerProfileInTurn(int32 AccountId, const FPG2OnProfileDownloaded& Callback)
{
	if (State != EState::Idle)
	{
		const auto AskAgain = [this, AccountId, Callback] { GetPlayerProfileInTurn(AccountId, Callback); };
		return GameInstance->GetTimerManager().SetTimerForNextTick(FTimerDelegate::CreateWeakLambda(this, AskAgain));
	}
	GetPlayerProfile(AccountId, Callback);
}

void UPG2ProfilesManager::OnPackages(int32 AccountId, const TArray<FServerPackage>& Packages, bool bSuccess)
{
	State = EState::Idle;
	const FServerPackage* Package =
		Packages.FindByPredicate([=](const FServerPackage& Other) { return Other.AccountId == AccountId; });
	const UPG2ControllerServer* Server = GetCheckedInServer();
	const bool bOwn = Server && Server->GetAccountId() == AccountId;
	UPG2PlayerProfile* Found = nullptr;
	if (Package)
		Found = bOwn ? ReadOwnProfile(Package->Package) : OthersProfile::Read(Package->Package);
	// Whose it is the server knows, whatever the profile says.
	if (Found)
		Found->SetAccountId(AccountId);
	// Who listens may ask for the next one at once.
	// One that can't be read isn't none, but a new player has sent none yet.
	const bool bNone = !Package || (bOwn && Package->bEmpty);
	std::exchange(DownloadCallback, {}).ExecuteIfBound(Found, bSuccess && (Found || bNone));
}

bool UPG2ProfilesManager::IsUploaded() const
{
	// What comes while the player tries something on isn't even saved.
	return bSynchronized && !bDirty && !Profile->IsSavingBlocked();
}

void UPG2ProfilesManager::SyncProfile()
{
	UPG2ControllerServer* Server = GetCheckedInServer();
	if (!Server)
		return;
	ReadConfiguration();
	CompareAgain();
	OtherProfile = nullptr;
	bChoicePutOff = false;
	// What is on its way arrives first.
	if (State == EState::Idle && CanBeReplaced())
		DownloadOwnProfile(*Server);
}

void UPG2ProfilesManager::DownloadOwnProfile(const UPG2ControllerServer& Server)
{
	AskedAt = FClock::GetSecondsWithSleep();
	const auto OnDownloaded = [this, Account = Server.GetAccountId()](UPG2PlayerProfile* ServerProfile, bool bSuccess)
	{
		// Another account may have checked in since; its profile comes next.
		const UPG2ControllerServer* Current = GetCheckedInServer();
		const bool bStillWanted = !Current || Current->GetAccountId() == Account;
		if (bStillWanted && CanBeReplaced())
			OnOwnProfileDownloaded(ServerProfile, bSuccess);
	};
	GetPlayerProfile(Server.GetAccountId(), FPG2OnProfileDownloaded::CreateWeakLambda(this, OnDownloaded));
}

EDifference UPG2ProfilesManager::CompareWith(UPG2PlayerProfile* ServerProfile, int32 OwnAccount) const
{
	if (!ServerProfile || ServerProfile->GetChangeCounter() == 0)
		return EDifference::Here;
	if (Profile->GetAccountId() == OwnAccount)
		return ProfileNews::Compare(*Profile, *ServerProfile);
	// It was begun without the server, or the account on this device has changed.
	const bool bSomething = Profile->GetAccountId() != 0 || Profile->IsCreated();
	return bSomething && !bOtherAccountExpected ? EDifference::Both : EDifference::There;
}

void UPG2ProfilesManager::AskThePlayer(UPG2PlayerProfile& ServerProfile, UPG2ControllerServer& Server)
{
	bSynchronized = false;
	OtherProfile = &ServerProfile;
	if (Profile->GetAccountId() == 0 || Profile->GetAccountId() == ServerProfile.GetAccountId())
		ServerProfile.SetAccountId(OtherDevice);
	Server.OnSessionShared.Broadcast(Server.GetProfileConflict());
}

void UPG2ProfilesManager::PutChoiceOff()
{
	OtherProfile = nullptr;
	bChoicePutOff = true;
}

void UPG2ProfilesManager::ChooseProfile(bool bOther)
{
	UPG2PlayerProfile* ServerProfile = std::exchange(OtherProfile, nullptr);
	if (!ServerProfile)
		return;
	const UPG2ControllerServer* Server = GetCheckedInServer();
	// Once the line is back, the other profile may have changed, too.
	if (!Server)
		return CompareAgain();
	ServerProfile->SetAccountId(Server->GetAccountId());
	UPG2PlayerProfile* GivenUp = bOther ? UPG2PlayerProfile::CreateFromData(Profile->SerializeToJson()) : ServerProfile;
	FinishSync(ServerProfile, bOther);
	// One of another account is still there, under that account.
	if (GivenUp->GetAccountId() == 0 || GivenUp->GetAccountId() == Server->GetAccountId())
		OnProfileGivenUp.Broadcast(*GivenUp);
}

void UPG2ProfilesManager::OnOwnProfileDownloaded(UPG2PlayerProfile* ServerProfile, bool bSuccess)
{
	UPG2ControllerServer* Server = GetCheckedInServer();
	if (!bSuccess || !Server)
	{
		RetryCountdown = DownloadRetrySeconds;
		if (Server)
			TransferPause.OnFailure(Server->GetDeviceTime());
		OnPlayerProfileChangedDelegate.Broadcast(false, false);
		return;
	}

	// After failures the game doesn't listen for a while. What it hears then is old, and others may have played since.
	const bool bFresh = FClock::GetSecondsWithSleep() - AskedAt <= LookAgainSeconds;
	Comparison = bFresh ? EComparison::JustMade : EComparison::Outdated;
	TimeSinceComparison = 0.0f;
	const EDifference Difference = CompareWith(ServerProfile, Server->GetAccountId());
	if (Difference == EDifference::Both)
		return AskThePlayer(*ServerProfile, *Server);
	// Where nobody would miss anything, the latest is right.
	const bool bLater = ServerProfile && ServerProfile->GetChangeCounter() > Profile->GetChangeCounter();
	const bool bAdopt = Difference == EDifference::There || Difference == EDifference::PaidHere
		|| (Difference == EDifference::None && bLater);
	UPG2PlayerProfile* GivenUp = Difference == EDifference::PaidThere ? ServerProfile : nullptr;
	if (Difference == EDifference::PaidHere)
		GivenUp = UPG2PlayerProfile::CreateFromData(Profile->SerializeToJson());
	FinishSync(ServerProfile, bAdopt);
	if (GivenUp)
		OnProfileGivenUp.Broadcast(*GivenUp);
}

void UPG2ProfilesManager::FinishSync(UPG2PlayerProfile* ServerProfile, bool bAdopt)
{
	UPG2ControllerServer* Server = GetCheckedInServer();
	const int32 OwnAccount = Server->GetAccountId();
	bOtherAccountExpected = false;
	AcknowledgedVersion = ServerProfile ? ServerProfile->GetChangeCounter() : 0;
	const bool bSame = ServerProfile && ProfileNews::Settle(*Profile, *ServerProfile);
	if (bAdopt)
		Adopt(*ServerProfile);
	// What the player keeps has to count as newer everywhere, also where older games compare.
	else if (!bSame && Profile->GetChangeCounter() <= AcknowledgedVersion)
		Profile->MarkChanged(AcknowledgedVersion + 1);
	bDirty = Profile->GetChangeCounter() > AcknowledgedVersion;
	// Between two uploads, nobody else has to know. Whether the next one is refused again is still to be seen.
	if (std::exchange(bSynchronized, true) && !bAdopt)
		return;

	TransferPause.OnSuccess();
	const bool bNewAccount = Profile->GetAccountId() != OwnAccount || Profile->GetCreationTime() <= 0;
	Profile->SetAccountId(OwnAccount);
	TellOthers(*Server);
	// His rating may have changed on the other device, also after that profile was saved.
	if (bAdopt)
		Server->GetLeaderboardsManager()->Reset();
	if (Profile->GetCreationTime() <= 0)
		Profile->SetCreationTime(Server->GetServerTimestamp());
	if (bNewAccount)
		Profile->Save(true);
	else if (Profile->GetChangeCounter() > AcknowledgedVersion)
		MarkForUpload(true);
	Server->GetMessagesManager()->FetchMessages();
	OnPlayerProfileChangedDelegate.Broadcast(bAdopt, true);
}

void UPG2ProfilesManager::Adopt(UPG2PlayerProfile& ServerProfile)
{
	// Should it turn out to be the wrong one, the player's own is still there.
	Flush();
	const FString Path = GetProfileFilePath();
	if (FPaths::FileExists(Path))
		IFileManager::Get().Copy(*(Path + TEXT(".replaced")), *Path);
	Profile->ResetToNewPlayer();
	Profile->LoadFromJson(ServerProfile.SerializeToJson());
	Profile->RequestRangeMigration();
	bLocalSavePending = true;
	TellEverybody();
}
