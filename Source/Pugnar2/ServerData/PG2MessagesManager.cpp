#include "ServerData/PG2MessagesManager.h"

#include "Core/Crypto/Digest.h"
#include "Core/Json/JsonObject.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Server/IncomingLimits.h"
#include "Server/PG2ControllerServer.h"
#include "Server/PG2ServerConnection.h"

using enum EMessagesState;
using enum EPG2MessageKind;

namespace
{
const TCHAR* const HandledKey = TEXT("Handled");
const TCHAR* const UnsentKey = TEXT("Unsent");
/** By it, and the sender, a message is known again. Older games send none. */
const TCHAR* const NumberKey = TEXT("no");
/** Far more than an inbox holds. */
constexpr int32 MostHandled = 1000;
constexpr int32 MostFailures = 5;
/** Whoever waits for an answer has given up by then. */
constexpr int64 SecondsOfInterest = 30;

FString GetMark(const FString& MessageId)
{
	return FString::Printf(TEXT("%08x,"), FCrc::StrCrc32(*MessageId));
}
}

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

void UPG2MessagesManager::Reset()
{
	State = EMS_IsReady;
	SendQueue.Empty();
	EarlyMessages.Empty();
	bUnsentRead = false;
}

FKeyedRecord& UPG2MessagesManager::GetRecord() const
{
	return Server->GetGameInstance()->GetPlayerProfile()->GetNamedRecord(TEXT("Messages"));
}

bool UPG2MessagesManager::MarkHandled(const FString& MessageId) const
{
	const FString Mark = GetMark(MessageId);
	const FString Handled = GetRecord().Get(HandledKey);
	if (Handled.Contains(Mark))
		return false;
	GetRecord().Set(HandledKey, (Handled + Mark).Right(MostHandled * Mark.Len()));
	Server->GetGameInstance()->GetPlayerProfile()->Save();
	return true;
}

void UPG2MessagesManager::ForgetFetched()
{
	// The latest may come again from a server that has lost its memory.
	constexpr int32 MostRemembered = 50;
	FetchedIds.Empty();
	const FString Handled = GetRecord().Get(HandledKey);
	const FString Latest = Handled.Right(MostRemembered * GetMark(FString()).Len());
	if (Latest.Len() == Handled.Len())
		return;
	GetRecord().Set(HandledKey, Latest);
	Server->GetGameInstance()->GetPlayerProfile()->Save();
}

void UPG2MessagesManager::OnMessage(const FServerMessage& Message)
{
	if (!Server->GetProfilesManager()->IsSynchronized())
	{
		if (EarlyMessages.Num() < IncomingLimits::WaitingMessages)
			EarlyMessages.Add(Message);
		return;
	}
	// One that is kept on the server comes again until it could be deleted there. The profile remembers it together
	// with what it brought.
	const FString Number = Message.Body->GetObjectField(TEXT("v"))->GetStringField(NumberKey);
	const bool bFirstTime = Message.Id.IsEmpty() || MarkHandled(Message.Id);
	if (bFirstTime && (Number.IsEmpty() || MarkHandled(FString::FromInt(Message.AccountId) + TEXT(" ") + Number)))
		Dispatch(Message);
}

void UPG2MessagesManager::Dispatch(const FServerMessage& Message) const
{
	TArray<FString> Words;
	Message.Type.ParseIntoArray(Words, TEXT(":"));
	const bool bControl = Words.Num() == 2 && Words[0].Equals(TEXT("control"));
	// Half a message may be a gift without a present in it.
	if (!bControl && (!Message.Body->HasField(TEXT("t")) || !Message.Body->HasField(TEXT("v"))))
		return;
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

bool UPG2MessagesManager::IsInboxRead() const
{
	// Whoever comes back compares his profile first, and then asks for what has come meanwhile.
	return bInboxRead && Server->GetProfilesManager()->IsSynchronized();
}

void UPG2MessagesManager::FetchMessages(const TFunction<void(bool)>& OnDone)
{
	bInboxRead = false;
	const auto OnAnswer = [this](const FString&, const FServerMessages& Fetched, bool bSuccess)
	{ OnFetched(Fetched, bSuccess); };
	// Deleting takes everything, also what has come since.
	const bool bMayAsk = State == EMS_IsReady || State == EMS_IsWaitingForDelete;
	if (bMayAsk && Server->IsCheckedIn()
		&& Server->GetServerApi()->GetMessages(TEXT("MsgGet"), FOnServerMessagesDone::CreateWeakLambda(this, OnAnswer)))
	{
		State = EMS_IsGetting;
		OnFetchDone = OnDone;
		return;
	}
	bFetchDue = true;
	if (OnDone)
		OnDone(false);
}

void UPG2MessagesManager::OnFetched(const FServerMessages& Fetched, bool bSuccess)
{
	bInboxRead = bSuccess;
	bFetchDue = !bSuccess;
	if (bSuccess)
		FetchPause.OnSuccess();
	else
		FetchPause.OnFailure(Server->GetDeviceTime());
	// A new player has nothing yet that could take a gift; the server keeps the messages.
	if (Fetched.IsEmpty() || !Server->GetGameInstance()->HasProfileProgressCounter())
		return FinishFetch(bSuccess);
	// Some of them count only when they are newer than the last one.
	FServerMessages InOrder = Fetched;
	InOrder.Sort(
		[](const TSharedPtr<FServerMessage>& A, const TSharedPtr<FServerMessage>& B) { return A->Time < B->Time; });
	for (const TSharedPtr<FServerMessage>& Message : InOrder)
	{
		OnMessage(*Message);
		FetchedIds.Add(Message->Id);
	}
	BecomeIdle();
}

void UPG2MessagesManager::BecomeIdle()
{
	State = FetchedIds.IsEmpty() ? EMS_IsReady : EMS_IsWaitingForDelete;
}

void UPG2MessagesManager::FinishFetch(bool bSuccess)
{
	BecomeIdle();
	if (const auto OnDone = std::exchange(OnFetchDone, nullptr))
		OnDone(bSuccess);
}

void UPG2MessagesManager::DeleteMessages()
{
	const auto OnAnswer = [this](const FString&, bool bSuccess)
	{
		if (!bSuccess)
		{
			DeletePause.OnFailure(Server->GetDeviceTime());
			return BecomeIdle();
		}
		DeletePause.OnSuccess();
		ForgetFetched();
		FinishFetch(true);
	};
	if (Server->GetServerApi()->DeleteMessages(TEXT("MsgDel"), FOnServerRequestDone::CreateWeakLambda(this, OnAnswer)))
		State = EMS_IsDeleting;
}

void UPG2MessagesManager::QueueMessageToMany(
	const TArray<int32>& RecipientIds, const TSharedPtr<FServerMessage>& Message)
{
	if (!Server->IsCheckedIn())
		return;
	// It may go out again because nobody answered, and arrive twice.
	if (Message->bMd)
		Message->Body->GetObjectField(TEXT("v"))->SetStringField(NumberKey,
			FString::Printf(TEXT("%lld-%d"), static_cast<long long>(Server->GetServerTimestamp()), ++SentCount));
	SendQueue.Add({RecipientIds, Message, Server->GetDeviceTime()});
	SaveUnsent();
}

void UPG2MessagesManager::ReadUnsent()
{
	bUnsentRead = true;
	const TSharedPtr<FJsonObject> Saved = UnpackJson(GetRecord().Get(UnsentKey));
	if (!Saved)
		return;
	TArray<FPendingMessageSend> Unsent;
	for (const TSharedPtr<FJsonValue>& Value : Saved->GetArrayField(TEXT("m")))
	{
		FPendingMessageSend Send;
		Send.Message = FServerMessage::Read(*Value->AsObject(), Server->GetConnection()->GetTimeLocks());
		for (const TSharedPtr<FJsonValue>& Id : Value->AsObject()->GetArrayField(TEXT("rids")))
			Send.RecipientIds.Add(Id->AsNumber<int32>());
		Unsent.Add(Send);
	}
	Unsent.Append(SendQueue);
	SendQueue = MoveTemp(Unsent);
}

void UPG2MessagesManager::SaveUnsent() const
{
	// Those of the last run are still to be read.
	if (!bUnsentRead)
		return;
	FJsonValue::FArray Unsent;
	for (const FPendingMessageSend& Send : SendQueue)
	{
		if (!Send.Message->bMd)
			continue;
		const TSharedPtr<FJsonObject> Json = MakeShared<FJsonObject>();
		Send.Message->Write(*Json);
		Json->SetNumberField(TEXT("sid"), Send.Message->AccountId);
		FJsonValue::FArray Ids;
		for (const int32 Id : Send.RecipientIds)
			Ids.Add(MakeShared<FJsonValueNumber>(Id));
		Json->SetArrayField(TEXT("rids"), Ids);
		Unsent.Add(MakeShared<FJsonValueObject>(Json));
	}
	const TSharedPtr<FJsonObject> Saved = MakeShared<FJsonObject>();
	Saved->SetArrayField(TEXT("m"), Unsent);
	const FString Text = Unsent.IsEmpty() ? FString() : PackJson(Saved);
	if (GetRecord().Get(UnsentKey).Equals(Text))
		return;
	GetRecord().Set(UnsentKey, Text);
	Server->GetGameInstance()->GetPlayerProfile()->Save();
}

void UPG2MessagesManager::Tick()
{
	if (!Server->GetProfilesManager()->IsSynchronized())
		return;
	if (!bUnsentRead)
	{
		ReadUnsent();
		SaveUnsent();
	}
	for (const FServerMessage& Message : std::exchange(EarlyMessages, {}))
		OnMessage(Message);
	if (State != EMS_IsReady && State != EMS_IsWaitingForDelete)
		return;
	const int64 Now = Server->GetDeviceTime();
	SendQueue.RemoveAll(
		[Now](const FPendingMessageSend& Send) { return !Send.Message->bMd && Now - Send.Time > SecondsOfInterest; });
	if (!SendQueue.IsEmpty() && SendPause.IsOver(Now))
		SendNext();
	else if (bFetchDue)
	{
		if (FetchPause.IsOver(Now))
			FetchMessages();
	}
	// Until the server has the profile with what they brought, another one may still take its place.
	else if (State == EMS_IsWaitingForDelete && DeletePause.IsOver(Now) && Server->GetProfilesManager()->IsUploaded())
		DeleteMessages();
}

void UPG2MessagesManager::SendNext()
{
	const FPendingMessageSend Next = SendQueue[0];
	const FOnServerRequestDone OnAnswer =
		FOnServerRequestDone::CreateWeakLambda(this, [this](const FString&, bool bSuccess) { OnSent(bSuccess); });
	FServerApi& Api = *Server->GetServerApi();
	const bool bSent = Next.RecipientIds.IsEmpty()
		? Api.SendMessage(TEXT("SendMsg"), OnAnswer, {Next.Message})
		: Api.SendMessageToMany(TEXT("SendMsgMany"), OnAnswer, Next.RecipientIds, {Next.Message});
	if (bSent)
		State = EMS_IsSending;
}

void UPG2MessagesManager::OnSent(bool bSuccess)
{
	BecomeIdle();
	if (SendQueue.IsEmpty())
		return;
	if (bSuccess)
		SendPause.OnSuccess();
	else
		SendPause.OnFailure(Server->GetDeviceTime());
	// Only a lost connection is no answer. Somebody who never takes it mustn't keep the others waiting.
	const bool bAnswered = Server->GetConnection()->GetSocket().IsConnected();
	if (!bSuccess && (!bAnswered || ++SendQueue[0].Failures < MostFailures))
		return;
	SendQueue.RemoveAt(0);
	SaveUnsent();
}
