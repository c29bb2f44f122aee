#pragma once

#include "WebSocketEventDispatcher.h"

#include <future>
#include <thread>

/** The connection to the game's server. It never connects again by itself. */
class FWebSocketClient : public FWebSocketEventDispatcher
{
public:
	~FWebSocketClient() { Shutdown(); }

	/** An address is a host, perhaps with a path: "example.com/api". The port 0 is the usual one. */
	EWebSocketConnectResult Connect(const FString& Address, int32 Port, bool bUseTls, bool bUseExtensions,
		const FWebSocketPingSettings& Ping = FWebSocketPingSettings());
	EWebSocketConnectResult Connect(const FWebSocketConnectionSettings& Settings, const FWebSocketPingSettings& Ping);
	/** False unless connected. Otherwise OnClosed runs before this returns, and nothing more comes. */
	bool Close();
	/** Ends whatever is under way, without telling anybody. */
	void Abort();
	/** The same, and waits a moment until the network has let go. */
	void Shutdown();

	// Dropped unless connected, like all that hasn't left when the connection ends.
	void SendText(const FString& Text);
	void SendBinary(const void* Data, uint32 Length);

	void EnablePing(uint8 MaxMissed, uint8 MaxUnsent, float Period);
	void DisablePing();

	bool IsConnected() const { return IsIn(FWebSocketConnection::EState::Connected); }
	bool IsIdle() const { return !Connection; }

private:
	/** Of the current connection, or still ending the last one. */
	std::thread Worker;
	std::future<void> WorkerDone;

	bool IsIn(FWebSocketConnection::EState State) const { return Connection && Connection->GetState() == State; }
};
