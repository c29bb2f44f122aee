#pragma once

#include "Server/PG2TimeLocks.h"

class FServerConnection;
class FWebSocketClient;

enum class EServerConnectionState : uint8
{
	Disconnected,
	Connecting,
	Connected,
	Reconnecting,
	/** The line is open again, but the server hasn't been told yet who we are. */
	Reconnected,
	WaitForReconnectingAnswer,
	Disconnecting,
	WaitingForReconnect,
	WaitingForQuickReconnect
};

DECLARE_DELEGATE_TwoParams(FOnSocketStateChanged, EServerConnectionState State, int32 QuickReconnectCount);

/** Opens the line to the server and, when it breaks, opens it again: quickly at first, then after longer waits. */
class FServerSocket : FNoncopyable
{
public:
	explicit FServerSocket(FServerConnection& InConnection);
	~FServerSocket();

	FOnSocketStateChanged OnStateChanged;

	bool IsConnected() const;
	EServerConnectionState GetState() const { return State; }
	/** For developers. */
	static const TCHAR* StateToString(EServerConnectionState State);

	void Tick(float DeltaTime);
	void TryConnect();
	/** The player doesn't want to wait. */
	void Reconnect();
	/** Until somebody connects again. */
	void Disconnect();
	/** After a change of the settings. */
	void ApplyHeartbeat();

	void SendText(const FString& Text);
	void SendBinary(const TArray<uint8>& Data);

private:
	FServerConnection& Connection;
	FWebSocketClient& Transport;
	EServerConnectionState State = EServerConnectionState::Disconnected;
	FTimeLock& ReconnectTimer;
	FTimeLock& QuickReconnectTimer;
	int32 QuickReconnectCount = 0;
	float ConnectElapsed = 0.0f;
	/** Of the device's clock; 0 without a line. */
	int64 ConnectedSince = 0;
	bool bManuallyDisconnected = false;

	void EnterState(EServerConnectionState NewState);
	void TickConnecting(float DeltaTime);
	void SendReconnect();
	void OnReconnectResponse(bool bSuccess);
	void OnConnected();
	void OnTextMessage(const FString& Text);
	void OnBinaryMessage(const TArray<uint8>& Data);
	bool IsListening() const;
	/** On a server that says too much. */
	void HangUp();
	void OnError(const FString& Text, int32 Code);
	void OnClosed(const FString& Text, int32 Code);
	/** The line has gone, for a reason that may say more. */
	void OnEnd(const FString& Text, int32 Code, bool bAfterClose);
	void DropConnection();
	void OnConnectionLost(bool bAfterClose);
};
