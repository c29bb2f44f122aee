#pragma once

#include "Core/String.h"

/** Where a connection leads and how it is made. */
struct FWebSocketConnectionSettings
{
	/** A name or an address alone. */
	FString Host = TEXT("localhost");
	int32 Port = 80;
	bool bUseTls = false;
	FString Path = TEXT("/");
	/** Packed frames. */
	bool bUseExtensions = false;
};

/** When a silent server counts as lost. */
struct FWebSocketPingSettings
{
	bool bEnabled = true;
	/** Seconds of silence before it is asked for a sign of life. */
	float Period = 30.0f;
	/** So many pings may go unanswered, */
	uint8 MaxMissed = 3;
	/** and so many may wait for the network. */
	uint8 MaxUnsent = 3;
};

enum class EWebSocketConnectResult : uint8
{
	Started,
	/** There is a connection already, or one whose end hasn't been reported yet. */
	NotIdle,
	NoNetwork
};

enum class EWebSocketEvent : uint8
{
	Connected,
	TextMessage,
	BinaryMessage,
	// Each connection ends with one of these.
	Error,
	Closed
};

struct FWebSocketEvent
{
	EWebSocketEvent Kind;
	/** The message, or why the connection ended. */
	FString Text;
	TArray<uint8> Data;
	/** The server's, or 0. */
	int32 Code = 0;
};
