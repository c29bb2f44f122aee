#pragma once

#include "Controllers/PG2Controller.h"
#include "Profile/PG2EconomyEvent.h"
#include "Server/PG2TimeLocks.h"
#include "Shared/PG2ConfigRecords.h"
#include "Social/PG2GiftData.h"
#include "PG2ControllerFriends.generated.h"

class UPG2ControllerServer;
class UPG2FBLoginEncouragingNotificationWidget;
class UPG2PlayerProfile;
enum class ESocialServiceState : uint8;
enum class ESocialServiceType : uint8;

/** A friend's profile, as long as it counts as new. */
USTRUCT()
struct FFriendProfileCache
{
	GENERATED_BODY()

	int32 AccountId = 0;
	int64 ExpiryTime = 0;
	UPROPERTY()
	UPG2PlayerProfile* Profile = nullptr;
};

/** What once happened between the player and a friend. */
struct FFriendArchiveAction
{
	/** "AF" and "RF": a friend added, and removed; "SG" and "CG": a gift sent, and received; "IN": for inviting. */
	FString Action;
	int64 Time = 0;
	int32 AccountId = 0;
	FString Name;
	/** The reward that it was about; may be empty. */
	FString Extra;
};

/** A gift that may come up, for players whose career is between the two numbers. */
struct FFriendGift
{
	FString Reward;
	int32 Minimum = 0;
	int32 Maximum = 0;
	int32 Weight = 1;
};

/**
 * The player's friends, and what they give each other. Each day there are three gifts to send. The list itself is in
 * the player's profile; the older screens have the server's. The friends' profiles come from the server, one after the
 * other, and are kept for a while.
 */
UCLASS()
class UPG2ControllerFriends : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	static constexpr int32 GiftCount = 3;
	static constexpr int32 GiftsForReward = 10;

	DECLARE_MULTICAST_DELEGATE_TwoParams(FOnFriendProfileLoaded, int32 AccountId, UPG2PlayerProfile* Profile);
	/** A request has its answer; null for a player who isn't there. */
	FOnFriendProfileLoaded FriendProfileLoadedEvent;
	FSimpleMulticastDelegate FriendListChangedEvent;
	FSimpleMulticastDelegate GiftSentEvent;
	/** There are other gifts to send. */
	FSimpleMulticastDelegate GiftsResetEvent;

	virtual void Init(UPG2GameInstance* InGameInstance) override;
	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Online) override;
	virtual void Tick(float DeltaTime) override;
	virtual void OnProfileReplaced() override;

	bool IsNewFriendsFeatureEnabled() const;
	/** What there is, once, for logging in at the social network. */
	TArray<FString> GetLoginRewards() const;

	// The friends

	TArray<int32> GetFriendIds() const;
	int32 GetMaxFriends() const;
	bool IsFriendListFull() const { return GetFriendIds().Num() >= GetMaxFriends(); }
	bool IsFriend(int32 AccountId) const { return GetFriendIds().Contains(AccountId); }
	/** The channel says where the player did it, for statistics. */
	void AddFriend(const UPG2PlayerProfile* Profile, const FString& Channel);
	void RemoveFriend(const UPG2PlayerProfile* Profile);
	/** Who has asked for it. */
	void AcceptFriend(int32 AccountId);
	/** Both have agreed. */
	void WelcomeFriend(int32 AccountId);

	// Fights against them. After some there are clothes.

	enum class EClothes : uint8
	{
		Pants,
		Gloves,
		Boots
	};
	int32 GetNumberOfFightsToGet(EClothes Clothes) const;
	/** "Item premium_set_pants_9" */
	FString GetRewardItemText(EClothes Clothes) const;
	/** Answers what the player gets for it, which is nothing most of the time. */
	TArray<FString> CountFriendFight();
	int32 GetFriendFights() const;

	// Whoever gives gifts gets one himself, from time to time.

	/** "SoftCurrency 500"; empty when the table has none. */
	FString GetGiverReward() const;
	/** 0 when it can be taken. */
	int32 CountGiftsToReward() const;
	void ClaimGiverReward();

	// Other players that the player has fought

	void RememberOpponent(int32 AccountId);
	/** The last one first. */
	TArray<int32> GetLastOpponents() const;

	// The invitation to log in at the social network

	/** Only where it makes sense. */
	void ShowFBEncourageNotification();
	UFUNCTION()
	void CloseFriendWidget();
	/** Seconds. */
	int32 GetFBEncourageAutoHideTime() const;

	// Their profiles

	/** Answers on a later frame. */
	void RequestFriendProfile(int32 AccountId);
	void ClearProfileRequests();
	/** Null for one that has to be asked for. */
	UPG2PlayerProfile* FindCachedProfile(int32 AccountId);

	// What happened

	/** The oldest first. */
	TArray<FFriendArchiveAction> GetArchivedActions() const;
	void ArchiveAction(const FString& Action, const UPG2PlayerProfile* FriendProfile, const FString& Extra = FString());
	/** As soon as the friend's name is known. */
	void QueueArchiveAction(const FString& Action, int32 AccountId, const FString& Extra);

	// Gifts to send

	/** Three other ones. */
	void RotateGifts();
	/** The same, but only if it is time for it. While nobody knows the time, those of the day stay. */
	void CheckGiftsRotation();
	/** Seconds. */
	int64 GetGiftsRotationTimeLeft() const;
	/** So often a friend may send something. */
	int32 GetGiftRoundsPerDay() const;
	TArray<FString> GetGiftList() const;
	bool IsGiftSent(int32 Index) const;
	bool AllGiftsSent() const;
	bool IsGiftSentToFriend(int32 AccountId) const;
	/** Whether that player may get another one today. */
	bool CanSendGift(int32 AccountId) const;
	FString GetGiftRecipientName(int32 Index) const;
	/** False when the server can't be reached. */
	bool SendGift(const UPG2PlayerProfile* FriendProfile, int32 Index, const FString& Channel);

	// Gifts that came

	/** Players can only give what there is to give. */
	bool IsPossibleGift(const FString& Reward) const;
	/** The player gets what is in it. */
	void ClaimGift(const FPG2GiftData& Gift);
	/** False when there are none. */
	bool ShowReceivedGifts() const;

private:
	UPROPERTY()
	TArray<FFriendProfileCache> CachedFriendProfiles;
	int32 MaxCachedFriendProfiles = 0;
	/** Seconds. */
	int64 ProfileCacheLifetime = 0;
	TArray<int32> PendingRequests;
	/** 0 for none. */
	int32 CurrentRequest = 0;
	FRetryPause ProfilePause;
	float RotationCheckDelay = 0.0f;
	bool bLoginRewardDue = false;

	struct FFriendArchiveActionRequest
	{
		FString Action;
		int32 AccountId;
		FString Extra;
	};
	TArray<FFriendArchiveActionRequest> WaitingActions;
	TArray<FFriendGift> Gifts;
	FFriendsControllerData Settings;
	UPROPERTY()
	UPG2FBLoginEncouragingNotificationWidget* FBEncourageWidget;
	bool bFBEncourageShownOnce = false;
	bool ShouldEncourageLogin() const;

	UPG2PlayerProfile& GetProfile() const;
	const UPG2ControllerServer* GetServer() const;
	FString GetValue(const TCHAR* Key) const;
	void SetValue(const FString& Key, const FString& Value);
	int32 GetSetting(const TCHAR* Key, int32 Default) const;
	TArray<int32> ReadIds(const TCHAR* Key) const;
	void ReportFriend(
		const TCHAR* Event, int32 AccountId, const FString& Channel, const FString& Gift = FString()) const;

	/** False for one who is there already. */
	bool AddFriendId(int32 AccountId, const FString& Channel);
	void RemoveFriendId(int32 AccountId);
	void StartNextProfileRequest();
	void OnFriendProfileLoaded(UPG2PlayerProfile* Profile, bool bSuccess);
	void AddProfileToCache(UPG2PlayerProfile& Profile);
	void ArchiveWaitingActions(const UPG2PlayerProfile& Profile);

	void ReadGifts();
	int64 GetRotationSeconds() const;
	void OnSocialServiceStateChanged(ESocialServiceType Service, ESocialServiceState State);
	void GiveLoginReward();
};
