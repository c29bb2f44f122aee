#pragma once

#include "Core/Set.h"
#include "Server/PG2TimeLocks.h"
#include "ServerData/PG2MessageKinds.h"
#include "PG2MessagesManager.generated.h"

class UPG2ControllerServer;
struct FKeyedRecord;

enum class EMessagesState : uint8
{
	EMS_IsReady,
	EMS_IsGetting,
	/** They were handed out; the server still has them. */
	EMS_IsWaitingForDelete,
	EMS_IsDeleting,
	EMS_IsSending
};

/** The player's inbox. Each kind of message has an object that reads it and tells whoever waits for it. */
UCLASS()
class UPG2MessagesManager : public UObject
{
	GENERATED_BODY()

public:
	void Init(UPG2ControllerServer* InServer);
	/** While checked in. */
	void Tick();
	/** Another session: whatever was under way has ended. */
	void Reset();
	bool IsReady() const { return State != EMessagesState::EMS_IsGetting && State != EMessagesState::EMS_IsDeleting; }

	/** Since the player has been back. What came while he was away has been heard then. */
	bool IsInboxRead() const;
	/** The answer is true once the inbox is empty. */
	void FetchMessages(const TFunction<void(bool)>& OnDone = nullptr);
	// One at a time, in their order. What is kept for its receiver goes out again until it has arrived, also in the
	// next game. Without a server they are lost.
	void QueueMessage(const TSharedPtr<FServerMessage>& Message) { QueueMessageToMany({}, Message); }
	void QueueMessageToMany(const TArray<int32>& RecipientIds, const TSharedPtr<FServerMessage>& Message);

	UPG2ControllerServer* GetServer() const { return Server; }
	UFUNCTION(BlueprintPure)
	UPG2MessagesGifts* GetGiftsMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesFriendshipDeclaration* GetFriendshipDeclarationMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesFightInvitation* GetFightInvitationMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesFightResponse* GetFightResponseMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesShareProperty* GetSharePropertyMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesShareProfile* GetShareProfileMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesFriendsInvitation* GetFriendsInvitationMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesTournamentEnds* GetTournamentEndsMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesProfileUpdate* GetProfileUpdateMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesPopup* GetPopupMessages() const;
	UFUNCTION(BlueprintPure)
	UPG2MessagesStarChampionship* GetStarChampionshipMessages() const;

	void OnMessage(const FServerMessage& Message);

private:
	struct FPendingMessageSend
	{
		/** Empty when the message says who gets it. */
		TArray<int32> RecipientIds;
		TSharedPtr<FServerMessage> Message;
		/** By the clock of this device. */
		int64 Time = 0;
		int32 Failures = 0;
	};

	UPROPERTY()
	UPG2ControllerServer* Server;
	UPROPERTY()
	TMap<uint8, UPG2MessagesGeneric*> Messages;

	EMessagesState State = EMessagesState::EMS_IsReady;
	TFunction<void(bool)> OnFetchDone;
	TArray<FPendingMessageSend> SendQueue;
	bool bUnsentRead = false;
	int32 SentCount = 0;
	FRetryPause SendPause;
	FRetryPause DeletePause;
	FRetryPause FetchPause;
	/** It failed, or couldn't begin. */
	bool bFetchDue = false;
	bool bInboxRead = false;
	/** Came before anybody knew which profile is the player's. */
	TArray<FServerMessage> EarlyMessages;
	TArray<FString> FetchedIds;

	FKeyedRecord& GetRecord() const;
	/** False for one that the profile has had. */
	bool MarkHandled(const FString& MessageId) const;
	void ForgetFetched();
	/** Nothing is under way, but something may wait. */
	void BecomeIdle();
	void ReadUnsent();
	void SaveUnsent() const;
	void Dispatch(const FServerMessage& Message) const;
	template <typename T>
	T* Find(EPG2MessageKind Kind) const;
	void FinishFetch(bool bSuccess);
	void OnFetched(const FServerMessages& Fetched, bool bSuccess);
	void DeleteMessages();
	void SendNext();
	void OnSent(bool bSuccess);
};
