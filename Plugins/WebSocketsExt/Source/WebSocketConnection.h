#pragma once

#include "Core/SharedPointer.h"
#include "WebSocketTypes.h"

#include <deque>
#include <mutex>
#include <string>

struct lws;
struct lws_context;

/**
 * One connection, from the handshake to its end. The network has a thread of its own, which runs `Run`; everything else
 * here is for the game's thread and never waits for the network.
 */
class FWebSocketConnection : FNoncopyable
{
public:
	enum class EState : uint8
	{
		Connecting,
		Connected,
		Closed
	};

	FWebSocketConnection(const FWebSocketConnectionSettings& InSettings, const FWebSocketPingSettings& InPing);
	void Run();

	EState GetState() const;
	/** Dropped unless connected. */
	void SendText(std::string_view Utf8);
	void SendBinary(std::string_view Bytes);
	/** Gives the oldest event that hasn't been taken. The end of the connection is the last one. */
	bool TakeEvent(FWebSocketEvent& OutEvent);
	/** Ends it, unless it has ended by itself, and tells how. */
	FWebSocketEvent Close();

	void SetPing(const FWebSocketPingSettings& NewPing);
	/** Looks after the time: a silent server, or a network that has gone, ends the connection. */
	void Tick(float DeltaTime, bool bNetworkReachable);

private:
	struct FOutgoingMessage
	{
		/** Begins with room for the library's own bytes. */
		std::string Data;
		int Protocol;
	};

	const FWebSocketConnectionSettings Settings;
	const std::string CertificateFile;

	/** Held for moments only, and never while the library works. */
	mutable std::mutex Lock;
	EState State = EState::Connecting;
	std::deque<FOutgoingMessage> Outgoing;
	std::deque<FWebSocketEvent> Events;
	/** Of the messages among them. */
	size_t WaitingBytes = 0;
	/** Null while there is nothing to wake. */
	lws_context* Context = nullptr;
	FWebSocketPingSettings Ping;
	float SilenceSeconds = 0.0f;
	uint8 MissedPings = 0;
	uint8 UnsentPings = 0;
	float UnreachableSeconds = 0.0f;

	// The network thread's own.
	lws* Socket = nullptr;
	std::string Received;
	int32 CloseCode = 0;
	FString CloseReason;

	lws_context* Open();
	bool Connect(lws_context* Opened);
	void SetContext(lws_context* NewContext);
	/** False when the connection is over. */
	bool Prepare();

	/** False when the message is longer than any may be. */
	bool TakePiece(std::string_view Data);
	/** False ends the connection. */
	bool HandleEvent(lws* From, int Reason, std::string_view Data);
	void OnEstablished();
	void OnMessage(bool bBinary);
	void OnSignOfLife();
	bool Write();

	void Send(std::string_view Data, int Protocol);
	// With the lock held:
	void Queue(std::string Padded, int Protocol);
	void Finish(EWebSocketEvent Kind, const FString& Text = FString(), int32 Code = 0);
	void Wake();
};
