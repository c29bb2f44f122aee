#pragma once

#include "Core/Set.h"
#include "CoreMinimal.h"
#include "Online/PG2BlockedFriendList.h"
#include "Server/PG2LinkedAccounts.h"
#include "Server/PG2TimeLocks.h"
#include "ServerData/PG2LeaderboardEntry.h"
#include "Social/PG2SocialSubsystem.h"
#include "PG2FriendsManager.generated.h"

struct FKeyedRecord;
class UPG2ControllerServer;
class UPG2FriendsInviting;

DECLARE_DELEGATE_TwoParams(FOnFriendsList, const TMap<int32, TSharedPtr<FServerAccount>>& Friends, bool bSuccess);

/** Somebody who would like to fight the player, with his boxer still packed. */
struct FFightInvitation
{
	int32 SenderId = 0;
	FString Name;
	FString PackedProfile;
};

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
	/** The answer comes at once; none while the server is being asked for the list. False without a list. */
	bool RequestFriendsList(const FOnFriendsList& OnList);

	void AddFriend(int32 AccountId);
	void RemoveFriend(int32 AccountId);
	/** Until the server says otherwise. */
	void ForgetFriend(int32 AccountId) { Friends.Remove(AccountId); }
	/** Asks for the list anew. */
	void SyncFriends() { bSyncPending = true; }

	// Friends at a social service, who needn't know the game. False, and nobody is told, when there are none to be had.

	bool GetInvitableFriends(ESocialServiceType Service, const FOnSocialFriends& OnRead) const;
	/** One invitation after the other. */
	bool InviteFriends(ESocialServiceType Service, const TArray<FString>& Ids, const FOnSocialInvites& OnDone);

	// Invitations to fights that came while the player was busy. The oldest is the first.

	const TArray<FFightInvitation>& GetFightInvitations() const { return FightInvitations; }
	/** A friend's newest one counts. */
	void KeepFightInvitation(const FFightInvitation& Invitation);
	void RemoveFightInvitation(int32 SenderId);
	void DeclineFightInvitation(int32 SenderId);
	void DeclineAllFightInvitations();
	/** The player doesn't hear of his challenges for an hour. */
	void KeepQuiet(int32 AccountId);
	bool IsBlocked(int32 AccountId);

private:
	UPROPERTY()
	UPG2ControllerServer* Server;
	UPROPERTY()
	UPG2FriendsInviting* FriendsInviting;

	TMap<int32, TSharedPtr<FServerAccount>> Friends;
	/** Accounts of friends elsewhere; the server knows who of them plays. */
	TArray<FPG2LinkedAccount> SocialFriendsToAdd;
	TArray<FFightInvitation> FightInvitations;
	FPG2BlockedFriendList BlockedFriends{0};
	int32 SentInvitationCount = 0;
	bool bListReady = false;
	bool bSyncPending = false;
	bool bSynchronizing = false;
	FRetryPause SyncPause;

	void Listen();
	void OnSocialServiceStateChanged(ESocialServiceType Service, ESocialServiceState State);
	void OnInvitesSent(bool bSuccess);
	void OnFriendState(int32 AccountId, bool bOnline, const FString& State);
	/** False when nobody has answered. */
	bool EndSync(bool bSuccess);
	void OnFightInvitation(int32 SenderId, const FString& Name, const FString& PackedProfile);

	/** Whom the player has added or removed, until the server has heard of it. The game may end before. */
	FKeyedRecord& GetChanges() const;
	/** The server needn't hear of it. */
	bool IsKnown(int32 AccountId, bool bFriend) const;
	void SetChange(int32 AccountId, const TCHAR* Change);
	/** The server has heard of it. The player may have changed his mind since. */
	void FinishChange(int32 AccountId, const TCHAR* Change);
	/** Somebody with such a change, or 0. */
	int32 FindChange(const TCHAR* Change) const;
	void SendRemoval(int32 AccountId);
	/** 0 for nobody but those whom a social service knows. */
	void SendAdditions(int32 AccountId);
};

/** Asks other players to become friends, as long as there is room for them, and keeps what others ask. */
UCLASS()
class UPG2FriendsInviting : public UObject
{
	GENERATED_BODY()

public:
	struct FInvitation
	{
		int32 AccountId;
		FString Name;
	};
	/** Somebody would like to be a friend. */
	FSimpleMulticastDelegate OnInvited;

	void Init(UPG2FriendsManager* InManager, UPG2ControllerServer* InServer);

	int32 GetMaxFriends() const { return MaxFriends; }
	/** Not twice in one run. */
	bool CanInvite(int32 AccountId) const;
	bool InviteFriend(int32 AccountId);
	/** What the player accepts. */
	void AddFriendToSync(int32 AccountId) { FriendsManager->AddFriend(AccountId); }

	/** Those that the player hasn't answered yet. The oldest is the first. */
	TArray<FInvitation> GetInvitations() const;
	/** Both are friends now, and the other one hears of it. */
	void AcceptInvitation(int32 AccountId);
	void DeclineInvitation(int32 AccountId);
	/** Accepts what that player asked, or else asks him. */
	void BefriendPlayer(int32 AccountId);
	void ForgetInvited(int32 AccountId) { InvitedIds.Remove(AccountId); }
	/** Once the server's list is there: who has accepted is on the player's own list, too. */
	void WelcomeDeclared();

private:
	UPROPERTY()
	UPG2FriendsManager* FriendsManager;
	UPROPERTY()
	UPG2ControllerServer* Server;
	TSet<int32> InvitedIds;
	TArray<int32> DeclaredIds;
	int32 MaxFriends = 50;

	/** The server tells of an invitation once; the profile keeps it until it is answered. */
	FKeyedRecord& GetRecord() const;
	bool IsInvitedBy(int32 AccountId) const;
	void OnInvitation(const FString& Name, int32 AccountId);
	void OnDeclaration(const TSharedPtr<FServerAccount>& Sender);
};
