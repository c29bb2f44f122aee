#include "ServerData/PG2FriendsManager.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2FightInvitationManager.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "ServerData/PG2MessagesManager.h"
#include "Social/PG2ControllerFriends.h"

DEFINE_LOG_CATEGORY_STATIC(LogFriends, Log, All);

namespace
{
const TCHAR* const Addition = TEXT("Add");
const TCHAR* const Removal = TEXT("Remove");
}

void UPG2FriendsManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	FriendsInviting = NewObject<UPG2FriendsInviting>(this);
	FriendsInviting->Init(this, Server);
	Server->OnSocialServiceStateChanged.AddUObject(this, &UPG2FriendsManager::OnSocialServiceStateChanged);
	// Nobody has told who came and went while the line was broken.
	Server->OnLineOpened.AddWeakLambda(this,
		[this]
		{
			bSyncPending |= bListReady;
			SyncPause.OnSuccess();
		});
	Server->GetMessagesManager()->GetFightInvitationMessages()->OnInvitation.AddUObject(
		this, &UPG2FriendsManager::OnFightInvitation);
	if (Server->IsServerEnabled())
		Listen();
}

void UPG2FriendsManager::Listen()
{
	FServerApi& Api = *Server->GetServerApi();
	const auto OnOnline = [this](bool bOnline)
	{
		return FOnServerNumber::CreateWeakLambda(this,
			[this, bOnline](const FString&, int32 AccountId, bool) { OnFriendState(AccountId, bOnline, FString()); });
	};
	Api.ListenForFriend(TEXT("FOn"), EServerPush::FriendBecameOnline, OnOnline(true));
	Api.ListenForFriend(TEXT("FOff"), EServerPush::FriendBecameOffline, OnOnline(false));
	Api.ListenForFriendState(TEXT("FSC"),
		FOnFriendState::CreateWeakLambda(this,
			[this](const FString&, int32 AccountId, const FString& State, bool)
			{ OnFriendState(AccountId, true, State); }));
}

void UPG2FriendsManager::OnFriendState(int32 AccountId, bool bOnline, const FString& State)
{
	const TSharedPtr<FServerAccount> Friend = FindFriend(AccountId);
	if (!Friend)
		return;
	Friend->bOnline = bOnline;
	Friend->State = State;
	OnFriendsChanged.Broadcast();
}

void UPG2FriendsManager::SetFriends(const TArray<TSharedPtr<FServerAccount>>& Accounts)
{
	Friends.Empty();
	for (const TSharedPtr<FServerAccount>& Account : Accounts)
		Friends.Add(Account->AccountId, Account);
	bListReady = true;
	bSynchronizing = false;
	FriendsInviting->WelcomeDeclared();
	OnFriendsChanged.Broadcast();
}

void UPG2FriendsManager::OnSocialServiceStateChanged(ESocialServiceType Service, ESocialServiceState State)
{
	if (Service != ESocialServiceType::SST_Facebook)
		return;
	// Those of whoever was logged in before are none of this player's.
	SocialFriendsToAdd.Empty();
	if (State != ESocialServiceState::ESSS_LoggedIn)
		return;
	const uint8 Network = static_cast<uint8>(Service);
	const auto OnRead = [this, Network](const TArray<FOnlineUser>& Found, bool)
	{
		SocialFriendsToAdd.Empty();
		for (const FOnlineUser& Friend : Found)
			SocialFriendsToAdd.Add({Network, Friend.Id});
		// The account may have brought friends that the network doesn't tell of.
		SyncFriends();
	};
	Server->FindSocialService(Network)->GetFriends(FOnSocialFriends::CreateWeakLambda(this, OnRead));
}

bool UPG2FriendsManager::GetInvitableFriends(ESocialServiceType Service, const FOnSocialFriends& OnRead) const
{
	const uint8 Type = static_cast<uint8>(Service);
	IPG2SocialSubsystem* Social = Server->Route(Type, TEXT("Getting Invitable Friends"));
	if (!Social)
		return false;
	if (Social->GetInvitableFriends(OnRead))
		return true;
	PG_LOG(LogFriends, Log, TEXT("Invitable friends are not available for %s"), *Server->GetSocialSubsystemName(Type));
	return false;
}

bool UPG2FriendsManager::InviteFriends(
	ESocialServiceType Service, const TArray<FString>& Ids, const FOnSocialInvites& OnDone)
{
	IPG2SocialSubsystem* Social = Server->FindSocialService(static_cast<uint8>(Service));
	if (SentInvitationCount > 0 || Ids.IsEmpty() || !Social)
		return false;
	const auto OnAnswer = [this, OnDone](bool bSuccess)
	{
		OnInvitesSent(bSuccess);
		OnDone.ExecuteIfBound(bSuccess);
	};
	SentInvitationCount = Ids.Num();
	if (Social->InviteFriends(Ids, FOnSocialInvites::CreateWeakLambda(this, OnAnswer)))
		return true;
	PG_LOG(LogFriends, Log, TEXT("InviteFriends - Invitable friends are not ready!"));
	SentInvitationCount = 0;
	return false;
}

void UPG2FriendsManager::OnInvitesSent(bool bSuccess)
{
	const int32 Count = std::exchange(SentInvitationCount, 0);
	UPG2ControllerAnalyticsHelper* Helper = Server->GetGameInstance()->GetControllerAnalyticsHelper();
	if (bSuccess && Helper)
		Helper->AddFriendsInvited(Count);
}

void UPG2FriendsManager::OnFightInvitation(int32 SenderId, const FString& Name, const FString& PackedProfile)
{
	// While a level loads, nobody else hears of it.
	const UPG2GameInstance& Game = *Server->GetGameInstance();
	const APG2HUD* HUD = Game.GetMenuHUD();
	const bool bHeard = HUD && HUD->GetFightInvitationManager();
	if (!bHeard && UPG2FightInvitationManager::IsWelcome(Game, SenderId))
		KeepFightInvitation({SenderId, Name, PackedProfile});
}

void UPG2FriendsManager::KeepFightInvitation(const FFightInvitation& Invitation)
{
	// More than these nobody answers, and each brings a profile.
	constexpr int32 MostInvitations = 10;
	RemoveFightInvitation(Invitation.SenderId);
	if (FightInvitations.Num() < MostInvitations)
		FightInvitations.Add(Invitation);
}

void UPG2FriendsManager::RemoveFightInvitation(int32 SenderId)
{
	FightInvitations.RemoveAll(
		[SenderId](const FFightInvitation& Invitation) { return Invitation.SenderId == SenderId; });
}

void UPG2FriendsManager::DeclineFightInvitation(int32 SenderId)
{
	RemoveFightInvitation(SenderId);
	Server->GetMessagesManager()->GetFightResponseMessages()->SendResponse(
		SenderId, static_cast<int32>(EFightResponse::Declined), nullptr);
}

void UPG2FriendsManager::DeclineAllFightInvitations()
{
	for (const FFightInvitation& Invitation : TArray<FFightInvitation>(FightInvitations))
	{
		DeclineFightInvitation(Invitation.SenderId);
		KeepQuiet(Invitation.SenderId);
	}
}

void UPG2FriendsManager::KeepQuiet(int32 AccountId)
{
	constexpr int64 Peace = 3600;
	BlockedFriends.Block(AccountId, Server->GetServerTimestamp() + Peace);
}

bool UPG2FriendsManager::IsBlocked(int32 AccountId)
{
	BlockedFriends.PurgeExpired(Server->GetServerTimestamp());
	return BlockedFriends.IsBlocked(AccountId);
}

int32 UPG2FriendsManager::GetFriendsCount() const
{
	return Server->IsCheckedIn() && IsReady() ? Friends.Num() : 0;
}

bool UPG2FriendsManager::RequestFriendsList(const FOnFriendsList& OnList)
{
	if (!Server->IsCheckedIn())
	{
		PG_LOG(LogFriends, Log, TEXT("Friends: User is not checked in."));
		OnList.ExecuteIfBound(Friends, false);
		return false;
	}
	// Nobody knows yet whether there are any.
	if (!IsReady())
		return false;
	OnList.ExecuteIfBound(Friends, true);
	return true;
}

void UPG2FriendsManager::AddFriend(int32 AccountId)
{
	if (!IsKnown(AccountId, true))
		SetChange(AccountId, Addition);
}

void UPG2FriendsManager::RemoveFriend(int32 AccountId)
{
	// He may be asked again.
	FriendsInviting->ForgetInvited(AccountId);
	if (!IsKnown(AccountId, false))
		SetChange(AccountId, Removal);
}

bool UPG2FriendsManager::IsKnown(int32 AccountId, bool bFriend) const
{
	// An earlier change may have arrived though nobody has answered.
	return IsReady() && IsFriend(AccountId) == bFriend && GetChanges().Get(FString::FromInt(AccountId)).IsEmpty();
}

FKeyedRecord& UPG2FriendsManager::GetChanges() const
{
	return Server->GetGameInstance()->GetPlayerProfile()->GetNamedRecord(TEXT("FriendChanges"));
}

void UPG2FriendsManager::SetChange(int32 AccountId, const TCHAR* Change)
{
	const FString Key = FString::FromInt(AccountId);
	if (GetChanges().Get(Key) == Change)
		return;
	GetChanges().Set(Key, Change);
	Server->GetGameInstance()->GetPlayerProfile()->Save();
}

void UPG2FriendsManager::FinishChange(int32 AccountId, const TCHAR* Change)
{
	const FString Key = FString::FromInt(AccountId);
	if (GetChanges().Get(Key) != Change)
		return;
	GetChanges().Remove(Key);
	Server->GetGameInstance()->GetPlayerProfile()->Save();
}

int32 UPG2FriendsManager::FindChange(const TCHAR* Change) const
{
	TArray<FString> Entries;
	GetChanges().Text.ParseIntoArray(Entries, TEXT(";"));
	for (const FString& Entry : Entries)
	{
		FString Id, Kind;
		if (Entry.Split(TEXT(":"), &Id, &Kind) && Kind == Change)
			return FCString::Atoi(*Id);
	}
	return 0;
}

void UPG2FriendsManager::Tick()
{
	if (bSynchronizing || !SyncPause.IsOver(Server->GetDeviceTime()))
		return;
	if (const int32 Removed = FindChange(Removal))
		return SendRemoval(Removed);
	const int32 Added = FindChange(Addition);
	if (Added != 0 || !SocialFriendsToAdd.IsEmpty() || bSyncPending)
		SendAdditions(Added);
}

bool UPG2FriendsManager::EndSync(bool bSuccess)
{
	bSynchronizing = false;
	// Only silence leaves the question open: who was refused once will be refused again.
	const bool bAnswered = bSuccess || Server->GetConnection()->GetQueue().HasAnswered();
	if (bAnswered)
		SyncPause.OnSuccess();
	else
		SyncPause.OnFailure(Server->GetDeviceTime());
	return bAnswered;
}

void UPG2FriendsManager::SendRemoval(int32 AccountId)
{
	const auto OnAnswer = [this, AccountId](const FString&, bool bSuccess)
	{
		if (EndSync(bSuccess))
			FinishChange(AccountId, Removal);
		if (!bSuccess)
			return;
		Friends.Remove(AccountId);
		OnFriendsChanged.Broadcast();
	};
	bSynchronizing = Server->GetServerApi()->RemoveFriends(
		TEXT("FriendsSync"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), {AccountId});
}

void UPG2FriendsManager::SendAdditions(int32 AccountId)
{
	const TArray<int32> Added = AccountId == 0 ? TArray<int32>() : TArray<int32>{AccountId};
	// Whom the server refuses mustn't take others along.
	const TArray<FPG2LinkedAccount> Linked = Added.IsEmpty() ? SocialFriendsToAdd : TArray<FPG2LinkedAccount>();
	const auto OnAnswer = [this, Added, bLinked = !Linked.IsEmpty()](
							  const FString&, const TArray<TSharedPtr<FServerAccount>>& Accounts, bool bSuccess)
	{
		const bool bAnswered = EndSync(bSuccess);
		// Whom it refuses may be a friend already.
		bSyncPending |= !bSuccess && (!bAnswered || !Added.IsEmpty() || bLinked);
		if (bAnswered)
		{
			for (const int32 Told : Added)
				FinishChange(Told, Addition);
			if (bLinked)
				SocialFriendsToAdd.Empty();
		}
		if (bSuccess)
			SetFriends(Accounts);
	};
	const FOnServerAccountsDone OnComplete = FOnServerAccountsDone::CreateWeakLambda(this, OnAnswer);
	FServerApi& Api = *Server->GetServerApi();
	bSynchronizing = Added.IsEmpty() && Linked.IsEmpty()
		? Api.GetFriends(TEXT("FriendsSync"), OnComplete)
		: Api.AddFriends(TEXT("FriendsSync"), OnComplete, Added, Linked);
	// The answer needn't know what happens from now on.
	if (bSynchronizing)
		bSyncPending = false;
}

void UPG2FriendsInviting::Init(UPG2FriendsManager* InManager, UPG2ControllerServer* InServer)
{
	FriendsManager = InManager;
	Server = InServer;
	GConfig->GetInt(TEXT("ControllerServer.Friends"), TEXT("MaxFriends"), MaxFriends, GGameIni);
	MaxFriends = Server->GetGameInstance()->GetControllerOnlineSettings()->GetInt(
		TEXT("MaxFriends"), TEXT("KELP.Configurations"), MaxFriends);
	const UPG2MessagesManager& Messages = *Server->GetMessagesManager();
	Messages.GetFriendsInvitationMessages()->OnInvitation.AddUObject(this, &UPG2FriendsInviting::OnInvitation);
	Messages.GetFriendshipDeclarationMessages()->OnDeclaration.AddUObject(this, &UPG2FriendsInviting::OnDeclaration);
	// Nobody has heard from the player's other account.
	Server->OnSessionReset.AddWeakLambda(this,
		[this]
		{
			InvitedIds.Empty();
			DeclaredIds.Empty();
		});
}

FKeyedRecord& UPG2FriendsInviting::GetRecord() const
{
	return Server->GetGameInstance()->GetPlayerProfile()->GetNamedRecord(TEXT("FriendInvitations"));
}

TArray<UPG2FriendsInviting::FInvitation> UPG2FriendsInviting::GetInvitations() const
{
	TArray<FString> Entries;
	GetRecord().Text.ParseIntoArray(Entries, TEXT(";"));
	TArray<FInvitation> Invitations;
	for (const FString& Entry : Entries)
	{
		FString Id, Name;
		if (Entry.Split(TEXT(":"), &Id, &Name) && !FriendsManager->IsFriend(FCString::Atoi(*Id)))
			Invitations.Add({FCString::Atoi(*Id), Name});
	}
	return Invitations;
}

bool UPG2FriendsInviting::IsInvitedBy(int32 AccountId) const
{
	return GetInvitations().ContainsByPredicate(
		[AccountId](const FInvitation& Other) { return Other.AccountId == AccountId; });
}

void UPG2FriendsInviting::OnInvitation(const FString& Name, int32 AccountId)
{
	constexpr int32 MostInvitations = 20;
	// Who asks has removed the player meanwhile, and the server doesn't tell of that.
	FriendsManager->ForgetFriend(AccountId);
	// Whoever is on the player's own list needn't be asked about.
	if (Server->GetGameInstance()->GetFriendsController()->IsFriend(AccountId))
		return AcceptInvitation(AccountId);
	if (IsInvitedBy(AccountId) || GetInvitations().Num() >= MostInvitations)
		return;
	GetRecord().Set(FString::FromInt(AccountId), Name);
	Server->GetGameInstance()->GetPlayerProfile()->Save();
	OnInvited.Broadcast();
}

void UPG2FriendsInviting::OnDeclaration(const TSharedPtr<FServerAccount>& Sender)
{
	if (!Sender)
		return;
	// Strangers may say so, too.
	constexpr int32 MostDeclared = 20;
	if (DeclaredIds.Num() < MostDeclared)
		DeclaredIds.AddUnique(Sender->AccountId);
	// The server decides whether it is true.
	if (FriendsManager->IsFriend(Sender->AccountId))
		WelcomeDeclared();
	else
		FriendsManager->SyncFriends();
}

void UPG2FriendsInviting::WelcomeDeclared()
{
	for (const int32 AccountId : TArray<int32>(DeclaredIds))
	{
		if (FriendsManager->IsFriend(AccountId) && DeclaredIds.Remove(AccountId) > 0)
			Server->GetGameInstance()->GetFriendsController()->WelcomeFriend(AccountId);
	}
}

void UPG2FriendsInviting::AcceptInvitation(int32 AccountId)
{
	DeclineInvitation(AccountId);
	AddFriendToSync(AccountId);
	// There is nothing left to ask.
	InvitedIds.Add(AccountId);
	FServerAccount Own;
	Own.AccountId = Server->GetAccountId();
	Own.Name = Server->GetUserName();
	Server->GetMessagesManager()->GetFriendshipDeclarationMessages()->SendDeclaration(AccountId, Own);
}

void UPG2FriendsInviting::DeclineInvitation(int32 AccountId)
{
	GetRecord().Remove(FString::FromInt(AccountId));
	Server->GetGameInstance()->GetPlayerProfile()->Save();
}

void UPG2FriendsInviting::BefriendPlayer(int32 AccountId)
{
	if (IsInvitedBy(AccountId))
		AcceptInvitation(AccountId);
	else
		InviteFriend(AccountId);
}

bool UPG2FriendsInviting::CanInvite(int32 AccountId) const
{
	int32 Count = FriendsManager->GetFriends().Num();
	for (const int32 Invited : InvitedIds)
		Count += !FriendsManager->IsFriend(Invited);
	return Count < MaxFriends && !FriendsManager->IsFriend(AccountId) && !InvitedIds.Contains(AccountId);
}

bool UPG2FriendsInviting::InviteFriend(int32 AccountId)
{
	if (!Server->IsCheckedIn() || !CanInvite(AccountId))
		return false;
	InvitedIds.Add(AccountId);
	Server->GetMessagesManager()->GetFriendsInvitationMessages()->SendInvitation(AccountId);
	if (UPG2ControllerAnalyticsHelper* Helper = Server->GetGameInstance()->GetControllerAnalyticsHelper())
		Helper->AddFriendsInvited(1);
	return true;
}
