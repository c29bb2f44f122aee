#include "ServerData/PG2MessagesManager.h"

#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerApi.h"

using enum EMessagesState;
using enum EPG2MessageKind;

void UPG2MessagesManager::Init(UPG2ControllerServer* InServer)
{
	Server = InServer;
	const std::pair<EPG2MessageKind, UClass*> Kinds[] = {
		{Gifts, UPG2MessagesGifts::StaticClass()},
		{FriendshipDeclaration, UPG2MessagesFriendshipDeclaration::StaticClass()},
		{FightInvitation, UPG2MessagesFightInvitation::StaticClass()},
		{FightResponse, UPG2MessagesFightResponse::StaticClass()},
		{ShareProperty, UPG2MessagesShareProperty::StaticClass()},
		{ShareProfile, UPG2MessagesShareProfile::StaticClass()},
		{FriendsInvitation, UPG2MessagesFriendsInvitation::StaticClass()},
		{TournamentEnds, UPG2MessagesTournamentEnds::StaticClass()},
		{ProfileUpdate, UPG2MessagesProfileUpdate::StaticClass()},
		{Popup, UPG2MessagesPopup::StaticClass()},
		{StarChampionship, UPG2MessagesStarChampionship::StaticClass()},
	};
	for (const auto& [Kind, Class] : Kinds)
	{
		UPG2MessagesGeneric* Handler = NewObject<UPG2MessagesGeneric>(this, Class);
		Handler->Init(this, Kind);
		Messages.Add(static_cast<uint8>(Kind), Handler);
	}
	if (FServerApi* Api = Server->GetServerApi())
		Api->ListenForMessages(TEXT("MsgLis"),
			FOnServerMessage::CreateWeakLambda(this,
				[this](const FString&, const TSharedPtr<FServerMessage>& Message, bool bSuccess)
				{
					if (bSuccess)
						OnMessage(*Message);
				}));
}

template <typename T>
T* UPG2MessagesManager::Find(EPG2MessageKind Kind) const
{
	return Cast<T>(Messages.FindRef(static_cast<uint8>(Kind)));
}

// clang-format off
UPG2MessagesGifts* UPG2MessagesManager::GetGiftsMessages() const { return Find<UPG2MessagesGifts>(Gifts); }
UPG2MessagesFriendshipDeclaration* UPG2MessagesManager::GetFriendshipDeclarationMessages() const { return Find<UPG2MessagesFriendshipDeclaration>(FriendshipDeclaration); }
UPG2MessagesFightInvitation* UPG2MessagesManager::GetFightInvitationMessages() const { return Find<UPG2MessagesFightInvitation>(FightInvitation); }
UPG2MessagesFightResponse* UPG2MessagesManager::GetFightResponseMessages() const { return Find<UPG2MessagesFightResponse>(FightResponse); }
UPG2MessagesShareProperty* UPG2MessagesManager::GetSharePropertyMessages() const { return Find<UPG2MessagesShareProperty>(ShareProperty); }
UPG2MessagesShareProfile* UPG2MessagesManager::GetShareProfileMessages() const { return Find<UPG2MessagesShareProfile>(ShareProfile); }
UPG2MessagesFriendsInvitation* UPG2MessagesManager::GetFriendsInvitationMessages() const { return Find<UPG2MessagesFriendsInvitation>(FriendsInvitation); }
UPG2MessagesTournamentEnds* UPG2MessagesManager::GetTournamentEndsMessages() const { return Find<UPG2MessagesTournamentEnds>(TournamentEnds); }
UPG2MessagesProfileUpdate* UPG2MessagesManager::GetProfileUpdateMessages() const { return Find<UPG2MessagesProfileUpdate>(ProfileUpdate); }
UPG2MessagesPopup* UPG2MessagesManager::GetPopupMessages() const { return Find<UPG2MessagesPopup>(Popup); }
UPG2MessagesStarChampionship* UPG2MessagesManager::GetStarChampionshipMessages() const { return Find<UPG2MessagesStarChampionship>(StarChampionship); }
// clang-format on

void UPG2MessagesManager::OnMessage(const FServerMessage& Message)
{
	// One that is kept on the server comes again until it could be deleted there.
	bool bKnown = false;
	if (!Message.Id.IsEmpty())
		HandledIds.Add(Message.Id, &bKnown);
	if (!bKnown)
		Dispatch(Message);
}

void UPG2MessagesManager::Dispatch(const FServerMessage& Message) const
{
	TArray<FString> Words;
	Message.Type.ParseIntoArray(Words, TEXT(":"));
	const bool bControl = Words.Num() == 2 && Words[0].Equals(TEXT("control"));
	const uint8 Kind = static_cast<uint8>(FMath::Clamp(Message.Body->GetIntegerField(TEXT("t")), 0, 255));
	for (const auto& [Number, Handler] : Messages)
	{
		const FString Operation = Handler->GetControlOperation();
		const bool bMeant =
			bControl ? !Operation.IsEmpty() && Operation.Equals(Words[1]) : Number == Kind && Operation.IsEmpty();
		if (!bMeant)
			continue;
		// Some give away coins: they count only when no player has sent them.
		if (!bControl)
			Handler->ProcessMessage(Message.AccountId, Message.Time, *Message.Body->GetObjectField(TEXT("v")));
		else if (Message.AccountId == 0)
			Handler->ProcessMessage(0, Message.Time, *Message.Body);
		return;
	}
}

void UPG2MessagesManager::FetchMessages(const TFunction<void(bool)>& OnDone)
{
	const auto OnAnswer = [this](const FString&, const FServerMessages& Fetched, bool bSuccess)
	{ OnFetched(Fetched, bSuccess); };
	if (State == EMS_IsReady && Server->IsCheckedIn()
		&& Server->GetServerApi()->GetMessages(TEXT("MsgGet"), FOnServerMessagesDone::CreateWeakLambda(this, OnAnswer)))
	{
		State = EMS_IsGetting;
		OnFetchDone = OnDone;
	}
	else if (OnDone)
	{
		OnDone(false);
	}
}

void UPG2MessagesManager::OnFetched(const FServerMessages& Fetched, bool bSuccess)
{
	// A new player has nothing yet that could take a gift; the server keeps the messages.
	if (Fetched.IsEmpty() || !Server->GetGameInstance()->HasProfileProgressCounter())
		return FinishFetch();
	// Some of them count only when they are newer than the last one.
	FServerMessages InOrder = Fetched;
	InOrder.Sort(
		[](const TSharedPtr<FServerMessage>& A, const TSharedPtr<FServerMessage>& B) { return A->Time < B->Time; });
	for (const TSharedPtr<FServerMessage>& Message : InOrder)
		OnMessage(*Message);
	State = EMS_IsWaitingForDelete;
}

void UPG2MessagesManager::FinishFetch()
{
	State = EMS_IsReady;
	if (const auto OnDone = std::exchange(OnFetchDone, nullptr))
		OnDone(true);
}

void UPG2MessagesManager::DeleteMessages()
{
	const auto OnAnswer = [this](const FString&, bool bSuccess)
	{
		if (bSuccess)
			FinishFetch();
		else
			State = EMS_IsWaitingForDelete;
	};
	if (Server->GetServerApi()->DeleteMessages(TEXT("MsgDel"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer)))
		State = EMS_IsDeleting;
}

void UPG2MessagesManager::QueueMessageToMany(
	const TArray<int32>& RecipientIds, const TSharedPtr<FServerMessage>& Message)
{
	if (Server->IsCheckedIn())
		SendQueue.Add({RecipientIds, Message});
}

void UPG2MessagesManager::Tick()
{
	if (State == EMS_IsWaitingForDelete)
		DeleteMessages();
	else if (State == EMS_IsReady && !SendQueue.IsEmpty())
		SendNext();
}

void UPG2MessagesManager::SendNext()
{
	const FPendingMessageSend Next = SendQueue[0];
	SendQueue.RemoveAt(0);
	const FOnServerRequestDone OnAnswer =
		FOnServerRequestDone::CreateWeakLambda(this, [this](const FString&, bool) { State = EMS_IsReady; });
	FServerApi& Api = *Server->GetServerApi();
	const bool bSent = Next.RecipientIds.IsEmpty()
		? Api.SendMessage(TEXT("SendMsg"), OnAnswer, {Next.Message})
		: Api.SendMessageToMany(TEXT("SendMsgMany"), OnAnswer, Next.RecipientIds, {Next.Message});
	if (bSent)
		State = EMS_IsSending;
}
