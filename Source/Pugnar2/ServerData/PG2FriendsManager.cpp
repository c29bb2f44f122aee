#include "ServerData/PG2FriendsManager.h"

#include "Core/Config/ConfigCache.h"
#include "Core/Log.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"
#include "ServerData/PG2MessagesManager.h"

DEFINE_LOG_CATEGORY_STATIC(LogFriends, Log, All);

void UPG2FriendsManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	FriendsInviting = NewObject<UPG2FriendsInviting>(this);
	FriendsInviting->Init(this, Server);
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
	OnFriendsChanged.Broadcast();
}

int32 UPG2FriendsManager::GetFriendsCount() const
{
	return Server->IsCheckedIn() && IsReady() ? Friends.Num() : 0;
}

bool UPG2FriendsManager::RequestFriendsList(const FOnFriendsList& OnList)
{
	const bool bCheckedIn = Server->IsCheckedIn();
	if (!bCheckedIn)
		PG_LOG(LogFriends, Log, TEXT("Friends: User is not checked in."));
	const bool bSuccess = bCheckedIn && IsReady();
	OnList.ExecuteIfBound(Friends, bSuccess);
	return bSuccess;
}

void UPG2FriendsManager::AddFriend(int32 AccountId)
{
	FriendIdsToRemove.Remove(AccountId);
	if (!IsFriend(AccountId))
		FriendIdsToAdd.AddUnique(AccountId);
}

void UPG2FriendsManager::RemoveFriend(int32 AccountId)
{
	FriendIdsToAdd.Remove(AccountId);
	if (IsFriend(AccountId))
		FriendIdsToRemove.AddUnique(AccountId);
}

void UPG2FriendsManager::Tick()
{
	if (bSynchronizing)
		return;
	if (!FriendIdsToRemove.IsEmpty())
		SendRemovals();
	else if (!FriendIdsToAdd.IsEmpty() || bSyncPending)
		SendAdditions();
}

bool UPG2FriendsManager::IsAnswered(bool bSuccess) const
{
	// Only a lost connection leaves the question open: who was refused once will be refused again.
	return bSuccess || Server->GetConnection()->GetSocket().IsConnected();
}

void UPG2FriendsManager::SendRemovals()
{
	const int32 AccountId = FriendIdsToRemove[0];
	const auto OnAnswer = [this, AccountId](const FString&, bool bSuccess)
	{
		bSynchronizing = false;
		if (IsAnswered(bSuccess))
			FriendIdsToRemove.Remove(AccountId);
		if (!bSuccess)
			return;
		Friends.Remove(AccountId);
		OnFriendsChanged.Broadcast();
	};
	bSynchronizing = Server->GetServerApi()->RemoveFriends(
		TEXT("FriendsSync"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer), {AccountId});
}

void UPG2FriendsManager::SendAdditions()
{
	const TArray<int32> Added = FriendIdsToAdd.IsEmpty() ? TArray<int32>() : TArray<int32>{FriendIdsToAdd[0]};
	const auto OnAnswer =
		[this, Added](const FString&, const TArray<TSharedPtr<FServerAccount>>& Accounts, bool bSuccess)
	{
		bSynchronizing = false;
		if (IsAnswered(bSuccess))
		{
			bSyncPending = false;
			for (const int32 AccountId : Added)
				FriendIdsToAdd.Remove(AccountId);
		}
		if (bSuccess)
			SetFriends(Accounts);
	};
	const FOnServerAccountsDone OnComplete = FOnServerAccountsDone::CreateWeakLambda(this, OnAnswer);
	FServerApi& Api = *Server->GetServerApi();
	bSynchronizing = Added.IsEmpty() ? Api.GetFriends(TEXT("FriendsSync"), OnComplete)
									 : Api.AddFriends(TEXT("FriendsSync"), OnComplete, Added, {});
}

void UPG2FriendsInviting::Init(UPG2FriendsManager* InManager, UPG2ControllerServer* InServer)
{
	FriendsManager = InManager;
	Server = InServer;
	GConfig->GetInt(TEXT("ControllerServer.Friends"), TEXT("MaxFriends"), MaxFriends, GGameIni);
	MaxFriends = Server->GetGameInstance()->GetControllerOnlineSettings()->GetInt(
		TEXT("MaxFriends"), TEXT("KELP.Configurations"), MaxFriends);
}

bool UPG2FriendsInviting::CanInvite(int32 AccountId) const
{
	return FriendsManager->GetFriends().Num() + InvitedIds.Num() < MaxFriends && !FriendsManager->IsFriend(AccountId)
		&& !InvitedIds.Contains(AccountId);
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
