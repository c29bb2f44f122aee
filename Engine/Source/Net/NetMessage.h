#pragma once

#include "Core/Archive/MemoryArchive.h"

/** How machines talk before anything else. */
enum class ENetMessage : uint8
{
	Greeting,
	Refusal,
	Welcome,
	Commands,
	Packet
};

enum class ENetCommand : uint8
{
	ActorAppears,
	ActorGoes,
	/** Which actor stands for the guest himself. */
	PlayerIs,
	Members,
	/** Everything is there: the guest can enter. */
	Enter,
	Call
};

/** Begins with its kind. */
class FNetMessage : public FBufferArchive
{
public:
	template <typename T>
	explicit FNetMessage(T Kind)
	{
		*this << Kind;
	}
};
