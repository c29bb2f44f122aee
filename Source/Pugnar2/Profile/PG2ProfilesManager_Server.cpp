#include "Core/Files/FileManager.h"
#include "Core/Files/Paths.h"
#include "Core/Json/JsonObject.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Profile/OthersProfile.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfileFixer.h"
#include "Profile/PG2ProfilesManager.h"
#include "Profile/PlayerProfileKeys.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"
#include "ServerData/PG2CustomDataManager.h"
#include "ServerData/PG2MessagesManager.h"

namespace
{
constexpr float DownloadRetrySeconds = 10.0f;
constexpr float UploadRetrySeconds = 2.0f;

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
	bDirty = true;
	if (UPG2ControllerServer* Server = GetCheckedInServer())
		TellOthers(*Server);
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
	if (ProfileFixer && GameInstance.IsValid() && ProfileFixer->ApplyPending())
		return;
	const UPG2ControllerServer* Server = GetCheckedInServer();
	// What the player only tries on isn't his yet, and must be undone before another profile takes its place.
	if (bSending || bLoading || bChoosing || Profile->IsSavingBlocked() || !Server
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
		if (bComparisonDue)
			return SyncProfile();
		TimeSinceUpload = SendPlayerProfile() ? 0.0f : UploadDelay - UploadRetrySeconds;
	}
}

bool UPG2ProfilesManager::SendPlayerProfile()
{
	if (!bDirty || bSending || bLoading || Profile->GetChangeCounter() <= AcknowledgedVersion)
		return false;
	UPG2ControllerServer* Server = GetCheckedInServer();
	const auto OnAnswer = [this](const FString&, bool bSuccess) { OnProfileSent(bSuccess); };
	if (!Server
		|| !Server->GetServerApi()->SendPackage(TEXT("SendPlayerProfile"),
			FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), Profile->SerializeToJson()))
	{
		OnProfileUploaded.Broadcast(false);
		return false;
	}
	bSending = true;
	PendingVersion = Profile->GetChangeCounter();
	return true;
}

void UPG2ProfilesManager::OnProfileSent(bool bSuccess)
{
	bSending = false;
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
	if (!Server || bLoading
		|| !Server->GetServerApi()->GetPackages(
			TEXT("GetPlayerProfile"), FOnServerPackages::CreateWeakLambda(this, OnAnswer), {AccountId}))
	{
		Callback.ExecuteIfBound(nullptr, false);
		return false;
	}
	bLoading = true;
	DownloadCallback = Callback;
	return true;
}

void UPG2ProfilesManager::OnPackages(int32 AccountId, const TArray<FServerPackage>& Packages, bool bSuccess)
{
	bLoading = false;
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
	// One that can't be read isn't none.
	std::exchange(DownloadCallback, {}).ExecuteIfBound(Found, bSuccess && (Found || !Package));
}

void UPG2ProfilesManager::SyncProfile()
{
	UPG2ControllerServer* Server = GetCheckedInServer();
	if (!Server)
		return;
	ReadConfiguration();
	bSynchronized = bComparisonDue = bChoosing = false;
	OtherProfile = nullptr;
	// As soon as the one that is on its way has arrived.
	RetryCountdown = 0.0f;
	if (bLoading || Profile->IsSavingBlocked())
		return;
	const auto OnDownloaded = [this, Account = Server->GetAccountId()](UPG2PlayerProfile* ServerProfile, bool bSuccess)
	{
		// Another account may have checked in since; its profile comes next.
		const UPG2ControllerServer* Current = GetCheckedInServer();
		const bool bStillWanted = !Current || Current->GetAccountId() == Account;
		if (bStillWanted && !Profile->IsSavingBlocked())
			OnOwnProfileDownloaded(ServerProfile, bSuccess);
	};
	GetPlayerProfile(Server->GetAccountId(), FPG2OnProfileDownloaded::CreateWeakLambda(this, OnDownloaded));
}

bool UPG2ProfilesManager::IsServerProfileNewer(const UPG2PlayerProfile& ServerProfile, int32 OwnAccount) const
{
	if (ServerProfile.GetChangeCounter() == 0)
		return false;
	return Profile->GetAccountId() != OwnAccount || ServerProfile.GetChangeCounter() > Profile->GetChangeCounter();
}

bool UPG2ProfilesManager::MustPlayerChoose(const UPG2PlayerProfile& ServerProfile, int32 OwnAccount) const
{
	const bool bOthers = Profile->GetAccountId() != 0 && Profile->GetAccountId() != OwnAccount;
	return bOthers && !bOtherAccountExpected && ServerProfile.GetChangeCounter() > 0;
}

void UPG2ProfilesManager::ChooseProfile(bool bOther)
{
	UPG2PlayerProfile* ServerProfile = std::exchange(OtherProfile, nullptr);
	if (!ServerProfile || !GetCheckedInServer())
		return;
	bChoosing = false;
	// What the player keeps has to count as newer everywhere.
	if (!bOther)
		Profile->MarkChanged(ServerProfile->GetChangeCounter() + 1);
	FinishSync(ServerProfile, bOther);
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

	const int32 OwnAccount = Server->GetAccountId();
	if (ServerProfile && MustPlayerChoose(*ServerProfile, OwnAccount))
	{
		bChoosing = true;
		OtherProfile = ServerProfile;
		Server->OnSessionShared.Broadcast(Server->GetProfileConflict());
		return;
	}
	FinishSync(ServerProfile, ServerProfile && IsServerProfileNewer(*ServerProfile, OwnAccount));
}

void UPG2ProfilesManager::FinishSync(UPG2PlayerProfile* ServerProfile, bool bAdopt)
{
	UPG2ControllerServer* Server = GetCheckedInServer();
	const int32 OwnAccount = Server->GetAccountId();
	bOtherAccountExpected = false;
	TransferPause.OnSuccess();
	if (bAdopt)
		Adopt(*ServerProfile);
	AcknowledgedVersion = ServerProfile ? ServerProfile->GetChangeCounter() : 0;
	bSynchronized = true;

	const bool bNewAccount = Profile->GetAccountId() != OwnAccount || Profile->GetCreationTime() <= 0;
	Profile->SetAccountId(OwnAccount);
	TellOthers(*Server);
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
