#include "WebSocketEventDispatcher.h"

#include "TWIOSPlatformMisc.h"

void FWebSocketEventDispatcher::Tick(float DeltaTime)
{
	if (!Connection)
		return;
	Connection->Tick(DeltaTime, FTWIOSPlatformMisc::IsInternetReachable());
	FWebSocketEvent Event;
	if (Connection->TakeEvent(Event))
		Deliver(Event);
}

void FWebSocketEventDispatcher::Deliver(const FWebSocketEvent& Event)
{
	// Whoever hears of the end may connect anew at once.
	if (Event.Kind == EWebSocketEvent::Error || Event.Kind == EWebSocketEvent::Closed)
		Connection.Reset();

	switch (Event.Kind)
	{
	case EWebSocketEvent::Connected:
		OnConnected.ExecuteIfBound();
		break;
	case EWebSocketEvent::TextMessage:
		OnTextMessage.ExecuteIfBound(Event.Text);
		break;
	case EWebSocketEvent::BinaryMessage:
		OnBinaryMessage.ExecuteIfBound(Event.Data);
		break;
	case EWebSocketEvent::Error:
		OnError.ExecuteIfBound(Event.Text, Event.Code);
		break;
	case EWebSocketEvent::Closed:
		OnClosed.ExecuteIfBound(Event.Text, Event.Code);
		break;
	}
}
