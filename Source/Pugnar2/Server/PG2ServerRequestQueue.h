#pragma once

#include "Server/PG2ServerRequest.h"
#include "Server/PG2ServerRequestLog.h"

#include <deque>

class FServerConnection;

/**
 * Carries every exchange with the server: a header, an empty line and a body, both JSON, in each direction. Answers
 * find their requests by number; what the server sends on its own goes to whoever listens.
 */
class FServerRequestQueue : FNoncopyable
{
public:
	explicit FServerRequestQueue(FServerConnection& InConnection) : Connection(InConnection) {}

	/** False without a connection, or while the server doesn't know the player well enough. */
	bool CanSend(EServerRequest Request) const;
	void Send(EServerRequest Request, const FString& Body, FServerAnswerHandler OnAnswer);
	/** Puts the handler in the place of an earlier one. */
	void Listen(EServerPush Push, FServerAnswerHandler OnPush) { Listeners.Add(Push, MoveTemp(OnPush)); }

	// False for more than a sound server sends.
	bool Receive(const FString& Frame);
	bool ReceivePacked(const TArray<uint8>& Frame);
	void Tick(float DeltaTime);
	/** The connection has gone. */
	void FailAll();

	/** For whoever hears that his request has failed: the server has refused it, and wasn't just silent. */
	bool HasAnswered() const { return bAnswered; }
	int32 GetPendingCount() const { return Pending.Num(); }
	const FServerRequestLog& GetLog() const { return Log; }

private:
	FServerConnection& Connection;
	/** In the order in which they were sent. */
	TArray<FServerRequest> Pending;
	std::deque<FString> Incoming;
	TMap<EServerPush, FServerAnswerHandler> Listeners;
	FServerRequestLog Log;
	uint32 NextId = 0;
	bool bAnswered = false;

	FString MakeHeader(const FServerRequestKind& Kind, uint32 Id) const;
	void HandleFrame(const FString& Frame);
	void ReadServerTime(const FJsonObject& Header);
	void HandleAnswer(uint32 Id, int32 Status, const FString& Body);
	void HandlePush(EServerPush Push, const FString& Body);
	void Complete(const FServerRequest& Request, bool bSuccess, const FJsonValue& Data);
	void FailTimedOut(float DeltaTime);
};
