#pragma once

#include "Core/Set.h"
#include "CoreMinimal.h"
#include "ServerData/PG2LeaderboardEntry.h"
#include "PG2FriendsManager.generated.h"

class UPG2ControllerServer;
class UPG2FriendsInviting;

DECLARE_DELEGATE_TwoParams(FOnFriendsList, const TMap<int32, TSharedPtr<FServerAccount>>& Friends, bool bSuccess);

/** The player's friends as the server knows them, and who of them is playing. */
UCLASS()
class UPG2FriendsManager : public UObject
{
	GENERATED_BODY()

public:
	/** A friend came, went, or does something else now. */
	DECLARE_MULTICAST_DELEGATE(FOnFriendsChanged);
	FOnFriendsChanged OnFriendsChanged;

	void Init(UPG2ControllerServer* InServer);
	/** While checked in. */
	void Tick();
	/** The check-in brought them. */
	void SetFriends(const TArray<TSharedPtr<FServerAccount>>& Accounts);
	bool IsReady() const { return bListReady && !bSynchronizing; }

	UFUNCTION(BlueprintPure)
	UPG2FriendsInviting* GetFriendsInviting() const { return FriendsInviting; }
	const TMap<int32, TSharedPtr<FServerAccount>>& GetFriends() const { return Friends; }
	/** 0 while nobody knows. */
	int32 GetFriendsCount() const;
	bool IsFriend(int32 AccountId) const { return Friends.Contains(AccountId); }
	/** Null for who isn't a friend. */
	TSharedPtr<FServerAccount> FindFriend(int32 AccountId) const { return Friends.FindRef(AccountId); }
	/** False, and the answer has been given, when there is no list to be had now. */
	bool RequestFriendsList(const FOnFriendsList& OnList);

	void AddFriend(int32 AccountId);
	void RemoveFriend(int32 AccountId);
	/** Asks for the list anew. */
	void SyncFriends() { bSyncPending = true; }

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
	UPROPERTY()
	UPG2FriendsInviting* FriendsInviting;

	TMap<int32, TSharedPtr<FServerAccount>> Friends;
	TArray<int32> FriendIdsToAdd;
	TArray<int32> FriendIdsToRemove;
	bool bListReady = false;
	bool bSyncPending = false;
	bool bSynchronizing = false;

	void Listen();
	void OnFriendState(int32 AccountId, bool bOnline, const FString& State);
	bool IsAnswered(bool bSuccess) const;
	void SendRemovals();
	void SendAdditions();
};

/** Asks other players to become friends, as long as there is room for them. */
UCLASS()
class UPG2FriendsInviting : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2FriendsManager* InManager, UPG2ControllerServer* InServer);

	int32 GetMaxFriends() const { return MaxFriends; }
	/** Not twice in one run. */
	bool CanInvite(int32 AccountId) const;
	bool InviteFriend(int32 AccountId);
	/** What the player accepts. */
	void AddFriendToSync(int32 AccountId) { FriendsManager->AddFriend(AccountId); }

private:
	UPROPERTY()
	UPG2FriendsManager* FriendsManager;
	UPROPERTY()
	UPG2ControllerServer* Server;
	TSet<int32> InvitedIds;
	int32 MaxFriends = 50;
};
