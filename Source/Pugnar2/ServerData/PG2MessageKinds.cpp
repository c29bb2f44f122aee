#include "ServerData/PG2MessageKinds.h"

#include "Core/Json/JsonObject.h"
#include "Server/IncomingLimits.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2MessagesManager.h"

namespace
{
bool HasFields(const FJsonObject& Json, std::initializer_list<const TCHAR*> Names)
{
	return std::all_of(Names.begin(), Names.end(), [&](const TCHAR* Name) { return Json.HasField(Name); });
}

FString ReadName(const FJsonObject& Payload, const TCHAR* Key)
{
	return IncomingLimits::CleanName(Payload.GetStringField(Key), IncomingLimits::AccountNameLetters);
}
}

void UPG2MessagesGeneric::Init(UPG2MessagesManager* Manager, EPG2MessageKind InKind)
{
	MessagesManager = Manager;
	Kind = InKind;
}

void UPG2MessagesGeneric::Send(int32 RecipientId, const TSharedPtr<FJsonObject>& Payload, bool bMd) const
{
	const TSharedPtr<FServerMessage> Message = MakeShared<FServerMessage>();
	Message->AccountId = RecipientId;
	Message->bMd = bMd;
	Message->Body = MakeShared<FJsonObject>();
	Message->Body->SetNumberField(TEXT("t"), static_cast<int32>(Kind));
	Message->Body->SetObjectField(TEXT("v"), Payload);
	MessagesManager->QueueMessage(Message);
}

TSharedPtr<FJsonObject> UPG2MessagesGeneric::MakePayload() const
{
	const TSharedPtr<FJsonObject> Payload = MakeShared<FJsonObject>();
	Payload->SetNumberField(TEXT("aid"), MessagesManager->GetServer()->GetAccountId());
	return Payload;
}

void UPG2MessagesGeneric::PackInto(FJsonObject& Payload, const TSharedPtr<FJsonObject>& Packed)
{
	if (Packed)
		Payload.SetStringField(TEXT("p"), PackJson(Packed));
}

bool UPG2MessagesGeneric::IsFrom(int32 SenderId, const FJsonObject& Payload)
{
	return Payload.HasField(TEXT("aid")) && Payload.GetIntegerField(TEXT("aid")) == SenderId;
}

void UPG2MessagesGifts::SendGift(int32 RecipientId, int32 Type, const FString& Text) const
{
	const TSharedPtr<FJsonObject> Payload = MakeShared<FJsonObject>();
	Payload->SetNumberField(TEXT("t"), Type);
	Payload->SetStringField(TEXT("s"), Text);
	Send(RecipientId, Payload, true);
}

void UPG2MessagesGifts::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	OnGift.Broadcast(Time, SenderId, Payload.GetIntegerField(TEXT("t")), Payload.GetStringField(TEXT("s")));
}

void UPG2MessagesFriendshipDeclaration::SendDeclaration(int32 RecipientId, const FServerAccount& Own) const
{
	const TSharedPtr<FJsonObject> Payload = MakeShared<FJsonObject>();
	Payload->SetObjectField(TEXT("p"), WriteServerAccount(Own));
	Send(RecipientId, Payload, true);
}

void UPG2MessagesFriendshipDeclaration::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	const FJsonObject& Account = *Payload.GetObjectField(TEXT("p"));
	if (IsFrom(SenderId, Account))
		OnDeclaration.Broadcast(ReadServerAccount(Account));
}

void UPG2MessagesFightInvitation::SendInvitation(int32 RecipientId, const TSharedPtr<FJsonObject>& Payload) const
{
	const TSharedPtr<FJsonObject> Invitation = MakePayload();
	Invitation->SetStringField(TEXT("an"), MessagesManager->GetServer()->GetUserName());
	PackInto(*Invitation, Payload);
	Send(RecipientId, Invitation, false);
}

void UPG2MessagesFightInvitation::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	if (IsFrom(SenderId, Payload) && Payload.HasField(TEXT("an")))
		OnInvitation.Broadcast(SenderId, ReadName(Payload, TEXT("an")), Payload.GetStringField(TEXT("p")));
}

void UPG2MessagesFightResponse::SendResponse(
	int32 RecipientId, int32 Response, const TSharedPtr<FJsonObject>& Payload) const
{
	const TSharedPtr<FJsonObject> Answer = MakePayload();
	Answer->SetNumberField(TEXT("r"), Response);
	PackInto(*Answer, Payload);
	Send(RecipientId, Answer, false);
}

void UPG2MessagesFightResponse::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	if (IsFrom(SenderId, Payload) && Payload.HasField(TEXT("r")))
		OnResponse.Broadcast(SenderId, Payload.GetIntegerField(TEXT("r")));
}

void UPG2MessagesShareProperty::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	if (IsFrom(SenderId, Payload) && HasFields(Payload, {TEXT("k"), TEXT("v")}))
		OnProperty.Broadcast(SenderId, Payload.GetIntegerField(TEXT("k")), Payload.GetIntegerField(TEXT("v")));
}

void UPG2MessagesShareProfile::SendProfile(int32 RecipientId, const TSharedPtr<FJsonObject>& Profile) const
{
	const TSharedPtr<FJsonObject> Answer = MakePayload();
	PackInto(*Answer, Profile);
	Answer->SetBoolField(TEXT("r"), false);
	Send(RecipientId, Answer, false);
}

void UPG2MessagesShareProfile::AskForProfile(int32 RecipientId) const
{
	const TSharedPtr<FJsonObject> Question = MakePayload();
	Question->SetBoolField(TEXT("r"), true);
	Send(RecipientId, Question, false);
}

void UPG2MessagesShareProfile::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	if (IsFrom(SenderId, Payload) && Payload.HasField(TEXT("r")))
		OnProfile.Broadcast(SenderId, Payload.GetStringField(TEXT("p")), Payload.GetBoolField(TEXT("r")));
}

void UPG2MessagesFriendsInvitation::SendInvitation(int32 RecipientId) const
{
	const TSharedPtr<FJsonObject> Payload = MakeShared<FJsonObject>();
	Payload->SetStringField(TEXT("n"), MessagesManager->GetServer()->GetUserName());
	Payload->SetNumberField(TEXT("i"), MessagesManager->GetServer()->GetAccountId());
	Send(RecipientId, Payload, true);
}

void UPG2MessagesFriendsInvitation::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	if (HasFields(Payload, {TEXT("n"), TEXT("i")}) && Payload.GetIntegerField(TEXT("i")) == SenderId)
		OnInvitation.Broadcast(ReadName(Payload, TEXT("n")), SenderId);
}

void UPG2MessagesTournamentEnds::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	int32 Score = -1, Position = -1;
	Payload.TryGetNumberField(TEXT("sv"), Score);
	Payload.TryGetNumberField(TEXT("bp"), Position);
	OnTournamentEnded.Broadcast(Payload, Score, Position);
}

void UPG2MessagesCommand::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	OnCommand.Broadcast(Payload.GetStringField(TEXT("op")), *Payload.GetObjectField(TEXT("prms")));
}

void UPG2MessagesStarChampionship::SendFight(const FPG2StarChampionshipMessage& Fight) const
{
	const TSharedPtr<FJsonObject> Payload = MakeShared<FJsonObject>();
	Payload->SetNumberField(TEXT("t"), Fight.Class);
	Payload->SetNumberField(TEXT("f"), Fight.SenderId);
	Payload->SetNumberField(TEXT("o"), Fight.ReceiverId);
	Payload->SetNumberField(TEXT("d"), Fight.Day);
	Payload->SetNumberField(TEXT("r"), Fight.Result);
	Payload->SetNumberField(TEXT("s"), Fight.Time);
	Send(Fight.ReceiverId, Payload, true);
}

void UPG2MessagesStarChampionship::ProcessMessage(int32 SenderId, int64 Time, const FJsonObject& Payload)
{
	if (!HasFields(Payload, {TEXT("t"), TEXT("f"), TEXT("o"), TEXT("d"), TEXT("r")})
		|| Payload.GetIntegerField(TEXT("f")) != SenderId)
		return;
	OnFight.Broadcast({Payload.GetIntegerField(TEXT("t")), SenderId, Payload.GetIntegerField(TEXT("o")),
		Payload.GetIntegerField(TEXT("d")), Payload.GetIntegerField(TEXT("r")), Payload.GetInt64Field(TEXT("s"))});
}
