#include "Server/PG2ServerApi.h"

#include "Core/Json/JsonObject.h"
#include "Server/PG2ServerConnection.h"

namespace
{
/** The server takes no more at once. */
constexpr int32 MostAtOnce = 20;

FServerAnswerHandler Friends(const FString& Context, const FOnServerAccountsDone& OnComplete)
{
	return [=](bool bSuccess, const FJsonValue& Data) {
		OnComplete.ExecuteIfBound(
			Context, ReadServerAccountList(Data.AsObject()->GetArrayField(TEXT("frds"))), bSuccess);
	};
}

FServerAnswerHandler Json(const FString& Context, const FOnServerJson& OnComplete)
{
	return [=](bool bSuccess, const FJsonValue& Data)
	{ OnComplete.ExecuteIfBound(Context, *Data.AsObject(), bSuccess); };
}

/** An addressed message names its receiver, and has a type from now on. */
FJsonValue::FArray MessagesToJson(const FServerMessages& Messages, bool bAddressed = false)
{
	FJsonValue::FArray Json;
	for (int32 Index = 0; Index < FMath::Min(Messages.Num(), MostAtOnce); ++Index)
	{
		FServerMessage& Message = *Messages[Index];
		const TSharedPtr<FJsonObject> Line = MakeShared<FJsonObject>();
		if (bAddressed)
			Line->SetNumberField(TEXT("rid"), Message.AccountId);
		if (bAddressed && Message.Type.IsEmpty())
			Message.Type = TEXT("EMPTY");
		Message.Write(*Line);
		Json.Add(MakeShared<FJsonValueObject>(Line));
	}
	return Json;
}

TArray<FScoreAnswer> ReadScores(const FJsonValue::FArray& Answers, const FTimeLockManager& Clock)
{
	TArray<FScoreAnswer> Result;
	for (const TSharedPtr<FJsonValue>& AnswerValue : Answers)
	{
		FScoreAnswer& Answer = Result.AddDefaulted_GetRef();
		Answer.Id = AnswerValue->AsObject()->GetIntegerField(TEXT("id"));
		for (const TSharedPtr<FJsonValue>& BoardValue : AnswerValue->AsObject()->GetArrayField(TEXT("brds")))
		{
			FScoreBoard& Board = Answer.Boards.AddDefaulted_GetRef();
			Board.BoardId = BoardValue->AsObject()->GetIntegerField(TEXT("bid"));
			Board.Size = BoardValue->AsObject()->GetIntegerField(TEXT("s"));
			for (const TSharedPtr<FJsonValue>& EntryValue : BoardValue->AsObject()->GetArrayField(TEXT("plrs")))
			{
				const FJsonObject& Json = *EntryValue->AsObject();
				Board.Entries.Add(MakeShared<FLeaderboardEntry>(
					FLeaderboardEntry{Json.GetIntegerField(TEXT("aid")), Json.GetIntegerField(TEXT("p")),
						Json.GetIntegerField(TEXT("s")), Clock.ParseServerTime(Json.TryGetField(TEXT("t")))}));
			}
		}
	}
	return Result;
}
}

bool FServerApi::GetFriends(const FString& Context, const FOnServerAccountsDone& OnComplete)
{
	return SendWithoutBody(EServerRequest::GetFriends, Friends(Context, OnComplete));
}

bool FServerApi::AddFriends(const FString& Context, const FOnServerAccountsDone& OnComplete,
	const TArray<int32>& AccountIds, const TArray<FPG2LinkedAccount>& Networks)
{
	return Send(
		EServerRequest::AddFriends,
		[&](FJsonObject& Body)
		{
			FJsonValue::FArray Accounts;
			WriteLinkedAccountList(Networks, Accounts);
			Body.SetArrayField(TEXT("aids"), ToJson(AccountIds));
			Body.SetArrayField(TEXT("acts"), Accounts);
		},
		Friends(Context, OnComplete));
}

bool FServerApi::RemoveFriends(
	const FString& Context, const FOnServerRequestDone& OnComplete, const TArray<int32>& AccountIds)
{
	return Send(
		EServerRequest::RemoveFriends, [&](FJsonObject& Body) { Body.SetArrayField(TEXT("aids"), ToJson(AccountIds)); },
		Done(Context, OnComplete));
}

bool FServerApi::GetMessages(const FString& Context, const FOnServerMessagesDone& OnComplete)
{
	return SendWithoutBody(EServerRequest::GetMessages,
		[=, this](bool bSuccess, const FJsonValue& Data)
		{
			FServerMessages Messages;
			for (const TSharedPtr<FJsonValue>& Value : Data.AsObject()->GetArrayField(TEXT("msgs")))
				Messages.Add(FServerMessage::Read(*Value->AsObject(), GetClock()));
			OnComplete.ExecuteIfBound(Context, Messages, bSuccess);
		});
}

bool FServerApi::DeleteMessages(const FString& Context, const FOnServerRequestDone& OnComplete)
{
	return SendWithoutBody(EServerRequest::DeleteMessages, Done(Context, OnComplete));
}

bool FServerApi::SendMessage(
	const FString& Context, const FOnServerRequestDone& OnComplete, const FServerMessages& Messages)
{
	return Send(
		EServerRequest::SendMessage,
		[&](FJsonObject& Body) { Body.SetArrayField(TEXT("msgs"), MessagesToJson(Messages, true)); },
		Done(Context, OnComplete));
}

bool FServerApi::SendMessageToMany(const FString& Context, const FOnServerRequestDone& OnComplete,
	const TArray<int32>& RecipientIds, const FServerMessages& Messages)
{
	return Send(
		EServerRequest::SendMessageToMany,
		[&](FJsonObject& Body)
		{
			Body.SetArrayField(TEXT("rids"), ToJson(RecipientIds, MostAtOnce));
			Body.SetArrayField(TEXT("msgs"), MessagesToJson(Messages));
		},
		Done(Context, OnComplete));
}

bool FServerApi::SendMessageToFriends(
	const FString& Context, const FOnServerRequestDone& OnComplete, const FServerMessages& Messages)
{
	return Send(
		EServerRequest::SendMessageToFriends,
		[&](FJsonObject& Body) { Body.SetArrayField(TEXT("msgs"), MessagesToJson(Messages)); },
		Done(Context, OnComplete));
}

bool FServerApi::GetScores(
	const FString& Context, const FOnScoresReceived& OnComplete, const TArray<FScoreQuery>& Queries)
{
	return Send(
		EServerRequest::GetScores,
		[&](FJsonObject& Body)
		{
			FJsonValue::FArray Asks;
			for (const FScoreQuery& Query : Queries)
				Asks.Add(MakeShared<FJsonValueObject>(Query.ToJson()));
			Body.SetArrayField(TEXT("asks"), Asks);
		},
		[=, this](bool bSuccess, const FJsonValue& Data)
		{
			const FJsonObject& Answer = *Data.AsObject();
			OnComplete.ExecuteIfBound(Context, ReadServerAccountList(Answer.GetArrayField(TEXT("plrs"))),
				ReadScores(Answer.GetArrayField(TEXT("resp")), GetClock()), bSuccess);
		});
}

bool FServerApi::SendScores(
	const FString& Context, const FOnScoresSent& OnComplete, const TArray<FScoreSubmission>& Scores)
{
	return Send(
		EServerRequest::SendScores,
		[&](FJsonObject& Body)
		{
			FJsonValue::FArray Json;
			for (const FScoreSubmission& Score : Scores)
			{
				const TSharedPtr<FJsonObject> Line = MakeShared<FJsonObject>();
				Line->SetNumberField(TEXT("b"), Score.BoardId);
				Line->SetNumberField(TEXT("c"), Score.Value);
				Json.Add(MakeShared<FJsonValueObject>(Line));
			}
			Body.SetArrayField(TEXT("scrs"), Json);
		},
		[=, this](bool bSuccess, const FJsonValue& Data)
		{
			TArray<FScoreSubmitResult> Results;
			for (const TSharedPtr<FJsonValue>& Value : Data.AsArray())
			{
				const FJsonObject& Json = *Value->AsObject();
				Results.Add({Json.GetIntegerField(TEXT("b")), Json.GetIntegerField(TEXT("v")),
					GetClock().ParseServerTime(Json.TryGetField(TEXT("ts")))});
			}
			OnComplete.ExecuteIfBound(Context, Results, bSuccess);
		});
}

bool FServerApi::ListTournaments(const FString& Context, const FOnServerJson& OnComplete)
{
	return SendWithoutBody(EServerRequest::ListTournaments, Json(Context, OnComplete));
}

bool FServerApi::ListFutureTournaments(const FString& Context, const FOnServerJson& OnComplete, int64 Limit)
{
	return Send(
		EServerRequest::ListFutureTournaments, [&](FJsonObject& Body) { Body.SetNumberField(TEXT("l"), Limit); },
		Json(Context, OnComplete));
}

bool FServerApi::GetPlayerTournaments(const FString& Context, const FOnServerJson& OnComplete)
{
	return Send(
		EServerRequest::GetPlayerTournaments, [](FJsonObject&) {}, Json(Context, OnComplete));
}

bool FServerApi::JoinTournement(
	const FString& Context, const FOnServerJson& OnComplete, int32 TournamentId, int32 LeagueId)
{
	return Send(
		EServerRequest::JoinTournement,
		[&](FJsonObject& Body)
		{
			Body.SetNumberField(TEXT("tid"), TournamentId);
			Body.SetNumberField(TEXT("lid"), LeagueId);
		},
		Json(Context, OnComplete));
}

void FServerApi::ListenForMessages(const FString& Context, const FOnServerMessage& OnMessage)
{
	Connection.GetQueue().Listen(EServerPush::GetMessagesListener,
		[=, this](bool bSuccess, const FJsonValue& Data)
		{
			const TSharedPtr<FServerMessage> Message =
				bSuccess ? FServerMessage::Read(*Data.AsObject(), GetClock()) : nullptr;
			// Only messages that are kept have a number.
			if (Message && !Message->bMd)
				Message->Id.Empty();
			OnMessage.ExecuteIfBound(Context, Message, bSuccess);
		});
}

void FServerApi::ListenForFriend(const FString& Context, EServerPush Push, const FOnServerNumber& OnFriend)
{
	Connection.GetQueue().Listen(Push,
		[=](bool bSuccess, const FJsonValue& Data)
		{ OnFriend.ExecuteIfBound(Context, Data.AsObject()->GetIntegerField(TEXT("aid")), bSuccess); });
}

void FServerApi::ListenForFriendState(const FString& Context, const FOnFriendState& OnState)
{
	Connection.GetQueue().Listen(EServerPush::FriendStateModified,
		[=](bool bSuccess, const FJsonValue& Data)
		{
			OnState.ExecuteIfBound(Context, Data.AsObject()->GetIntegerField(TEXT("aid")),
				Data.AsObject()->GetStringField(TEXT("as")), bSuccess);
		});
}
