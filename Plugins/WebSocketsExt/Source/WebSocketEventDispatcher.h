#pragma once

#include "Object/DelegateMacros.h"
#include "WebSocketConnection.h"
#include "World/Tickable.h"

DECLARE_DELEGATE_OneParam(FOnWebSocketText, const FString& Text);
DECLARE_DELEGATE_OneParam(FOnWebSocketData, const TArray<uint8>& Data);
DECLARE_DELEGATE_TwoParams(FOnWebSocketEnd, const FString& Reason, int32 Code);

/** Hands what the network reports to the game, one event a frame. */
class FWebSocketEventDispatcher : public FTickableGameObject
{
public:
	FSimpleDelegate OnConnected;
	FOnWebSocketText OnTextMessage;
	FOnWebSocketData OnBinaryMessage;
	/** No connection came about, or it was lost. The code is that of the server's answer, or 0. */
	FOnWebSocketEnd OnError;
	/** The server, or the game, has ended it. */
	FOnWebSocketEnd OnClosed;
	/** Otherwise a pause holds back what comes meanwhile. */
	bool bHeardInPause = false;

	virtual void Tick(float DeltaTime) override;
	virtual bool IsTickable() const override { return Connection.IsValid(); }
	virtual bool IsTickableWhenPaused() const override { return bHeardInPause; }

protected:
	/** Null when idle. */
	TSharedPtr<FWebSocketConnection> Connection;

	void Deliver(const FWebSocketEvent& Event);
};
