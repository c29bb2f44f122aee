#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/DelegateMacros.h"
#include "Server/PG2ServerRecords.h"
#include "Server/PG2ServerRequest.h"
#include "Server/PG2ServerSession.h"

// The context is the caller's own text. It comes back with the answer.
DECLARE_DELEGATE_TwoParams(FOnServerRequestDone, const FString& Context, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(FOnServerNumber, const FString& Context, int32 Number, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(FOnServerTime, const FString& Context, int64 Seconds, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(FOnServerText, const FString& Context, const FString& Text, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerCheckInDone, const FString& Context, const FServerCheckIn& CheckIn, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerAccountsDone, const FString& Context, const TArray<TSharedPtr<FServerAccount>>& Accounts, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerMessagesDone, const FString& Context, const FServerMessages& Messages, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerMessage, const FString& Context, const TSharedPtr<FServerMessage>& Message, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(FOnServerConfigs, const FString& Context, const FJsonMembers& Configs, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerEvents, const FString& Context, const TArray<FServerEvent>& Events, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerPackages, const FString& Context, const TArray<FServerPackage>& Packages, bool bSuccess);
DECLARE_DELEGATE_FourParams(FOnScoresReceived, const FString& Context,
	const TArray<TSharedPtr<FServerAccount>>& Players, const TArray<FScoreAnswer>& Answers, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnScoresSent, const FString& Context, const TArray<FScoreSubmitResult>& Results, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(
	FOnServerGhostParams, const FString& Context, const TMap<FString, double>& Params, bool bSuccess);
DECLARE_DELEGATE_ThreeParams(FOnServerJson, const FString& Context, const FJsonObject& Answer, bool bSuccess);
DECLARE_DELEGATE_FourParams(
	FOnFriendState, const FString& Context, int32 AccountId, const FString& State, bool bSuccess);

/**
 * All that the game can ask the server, one function each. False means that nothing was sent, and then there is no
 * answer either: without a connection, or while the server doesn't know the player well enough. Otherwise there is
 * exactly one, on a later frame.
 */
class FServerApi : FNoncopyable
{
public:
	explicit FServerApi(FServerConnection& InConnection) : Connection(InConnection) {}

	// Device and account

	bool Register(const FString& Context, const FOnServerNumber& OnComplete);
	bool UpdateDevice(const FString& Context, const FOnServerRequestDone& OnComplete);
	bool CheckIn(const FString& Context, const FOnServerCheckInDone& OnComplete, const FPG2LinkedAccount& Network,
		const FString& Name);
	bool Reconnect(const FString& Context, const FOnServerRequestDone& OnComplete);
	bool AddNetwork(const FString& Context, const FOnServerRequestDone& OnComplete,
		const TArray<FPG2LinkedAccount>& Networks, bool bForceAdd, bool bForceReplace);
	bool RemoveNetwork(
		const FString& Context, const FOnServerRequestDone& OnComplete, const TArray<FPG2LinkedAccount>& Networks);
	bool GetTime(const FString& Context, const FOnServerTime& OnComplete);
	bool Echo(const FString& Context, const FOnServerText& OnComplete, const FString& Text);
	bool SetName(const FString& Context, const FOnServerRequestDone& OnComplete, const FString& Name);
	/** What the player is doing. */
	bool SetState(const FString& Context, const FOnServerRequestDone& OnComplete, const FString& State);

	// What the server keeps for players

	bool GetConfigs(const FString& Context, const FOnServerConfigs& OnComplete, const TArray<FString>& ConfigIds);
	bool GetEvents(const FString& Context, const FOnServerEvents& OnComplete, int64 Since);
	bool SetCustomData(
		const FString& Context, const FOnServerRequestDone& OnComplete, const TSharedPtr<FJsonObject>& CustomData);
	bool GetCustomData(
		const FString& Context, const FOnServerAccountsDone& OnComplete, const TArray<int32>& AccountIds);
	bool SendPackage(
		const FString& Context, const FOnServerRequestDone& OnComplete, const TSharedPtr<FJsonObject>& Package);
	bool GetPackages(const FString& Context, const FOnServerPackages& OnComplete, const TArray<int32>& AccountIds);
	bool UpdateGhostParams(
		const FString& Context, const FOnServerRequestDone& OnComplete, const TSharedPtr<FJsonObject>& Params);
	bool GetGhostParams(const FString& Context, const FOnServerGhostParams& OnComplete);

	// Friends and messages. Of more than 20 messages, or receivers, the first 20 count.

	bool GetFriends(const FString& Context, const FOnServerAccountsDone& OnComplete);
	bool AddFriends(const FString& Context, const FOnServerAccountsDone& OnComplete, const TArray<int32>& AccountIds,
		const TArray<FPG2LinkedAccount>& Networks);
	bool RemoveFriends(const FString& Context, const FOnServerRequestDone& OnComplete, const TArray<int32>& AccountIds);
	bool GetMessages(const FString& Context, const FOnServerMessagesDone& OnComplete);
	/** All that were fetched. */
	bool DeleteMessages(const FString& Context, const FOnServerRequestDone& OnComplete);
	bool SendMessage(const FString& Context, const FOnServerRequestDone& OnComplete, const FServerMessages& Messages);
	bool SendMessageToMany(const FString& Context, const FOnServerRequestDone& OnComplete,
		const TArray<int32>& RecipientIds, const FServerMessages& Messages);
	bool SendMessageToFriends(
		const FString& Context, const FOnServerRequestDone& OnComplete, const FServerMessages& Messages);

	// Leaderboards and tournaments

	bool GetScores(const FString& Context, const FOnScoresReceived& OnComplete, const TArray<FScoreQuery>& Queries);
	bool SendScores(const FString& Context, const FOnScoresSent& OnComplete, const TArray<FScoreSubmission>& Scores);
	/** The answer has the tournaments in "trnts". */
	bool ListTournaments(const FString& Context, const FOnServerJson& OnComplete);
	/** Those that start until the limit, a server time. */
	bool ListFutureTournaments(const FString& Context, const FOnServerJson& OnComplete, int64 Limit);
	/** In "trooms". */
	bool GetPlayerTournaments(const FString& Context, const FOnServerJson& OnComplete);
	/** The answer is the tournament. */
	bool JoinTournement(const FString& Context, const FOnServerJson& OnComplete, int32 TournamentId, int32 LeagueId);

	// What the server tells by itself. One listener each; a new one takes the place of the old one.

	void ListenForMessages(const FString& Context, const FOnServerMessage& OnMessage);
	void ListenForFriend(const FString& Context, EServerPush Push, const FOnServerNumber& OnFriend);
	void ListenForFriendState(const FString& Context, const FOnFriendState& OnState);

private:
	FServerConnection& Connection;

	using FBodyWriter = TFunctionRef<void(FJsonObject& Body)>;
	/** The body is written only when it can be sent. */
	bool Send(EServerRequest Request, FBodyWriter WriteBody, FServerAnswerHandler OnAnswer);
	bool SendWithoutBody(EServerRequest Request, FServerAnswerHandler OnAnswer);
	const FTimeLockManager& GetClock() const;
	static FServerAnswerHandler Done(const FString& Context, const FOnServerRequestDone& OnComplete);
	static FJsonValue::FArray ToJson(const TArray<int32>& Numbers, int32 Most = MAX_int32);
};
