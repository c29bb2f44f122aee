#pragma once

#include "Core/Clock.h"

#include <deque>
#include <map>
#include <random>
#include <vector>

#include <enet/enet.h>

/** Loses some packets of a socket and brings the others late, as the console variables say. */
class FBadLine : FNoncopyable
{
public:
	explicit FBadLine(ENetHost& InHost);
	~FBadLine();

	/** Lets those through whose time has come. */
	void Deliver();

private:
	struct FPacket
	{
		ENetAddress From;
		std::vector<enet_uint8> Data;
		/** By the game's clock: a play may run faster than that of the machine. */
		double Due;

		bool IsDue() const { return FClock::GetSeconds() >= Due; }
	};

	ENetHost& Host;
	std::deque<FPacket> Late;
	/** The one that is being read. */
	FPacket Current;
	std::minstd_rand Random;

	/** A packet is only read when one arrives, so this socket sends one for each that is due. */
	ENetSocket Waker;
	ENetAddress WakerAddress{};
	ENetAddress OwnAddress{};

	static std::map<const ENetHost*, FBadLine*> Lines;
	static int Intercept(ENetHost* Host, ENetEvent* Event);
	/** False when nobody shall see it, or not yet. */
	bool Receive();
	bool IsWaker(const ENetAddress& From) const
	{
		return From.host == WakerAddress.host && From.port == WakerAddress.port;
	}
};
