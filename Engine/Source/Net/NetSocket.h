#pragma once

#include "Core/Array.h"
#include "Core/SharedPointer.h"
#include "Core/String.h"

class FBadLine;
struct _ENetHost;

/** What a socket has to tell. */
struct FNetEvent
{
	enum EKind : uint8
	{
		Connected,
		Message,
		Lost
	};

	EKind Kind = Lost;
	/** Which machine. The number of one that left is given again. */
	int32 Peer = 0;
	TArray<uint8> Bytes;
	/** Of one that is lost: it has left, and said so. */
	bool bGoodbye = false;
};

/**
 * Messages between machines, over UDP. The console variables net.Delay and net.Loss make the line as bad as some are,
 * for tests.
 */
class FNetSocket : FNoncopyable
{
public:
	static constexpr uint16 UsualPort = 7777;
	/** Seconds without a word after which a machine counts as gone. */
	static constexpr double LongestSilence = 10.0;

	/** For others to find. Null when the port is taken. */
	static TUniquePtr<FNetSocket> Listen(uint16 Port);
	/** "192.168.0.5" or "192.168.0.5:7777". The answer is an event. Null when nobody can be there. */
	static TUniquePtr<FNetSocket> Connect(const FString& Address);
	~FNetSocket();

	bool Poll(FNetEvent& OutEvent);
	/** Reliable messages arrive in their order, others soon or not at all. */
	void Send(int32 Peer, const TArray<uint8>& Bytes, bool bReliable);
	/** Sends at once what is waiting. */
	void Flush();
	/** It isn't gone before it says so or is dropped, however long it is silent. */
	void Keep(int32 Peer);
	/** After what was sent has arrived. */
	void Disconnect(int32 Peer);
	/** At once, and without a goodbye. */
	void Drop(int32 Peer);
	/** Seconds from a question to its answer. */
	float GetRoundTrip(int32 Peer) const;

private:
	explicit FNetSocket(_ENetHost* InHost);

	_ENetHost* Host;
	TUniquePtr<FBadLine> Line;
};
