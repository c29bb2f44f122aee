#pragma once

#include "CoreMinimal.h"
#include "Core/Math.h"
#include "Net/NetClass.h"
#include "Net/NetCommands.h"
#include "Net/NetMessage.h"
#include "Net/NetSocket.h"

class FProperty;

/**
 * A machine that speaks the language of two machines in one level and means nothing of what it says: every value that
 * a member or an argument can have, right or wrong, for actors that are there or aren't.
 */
class FLiar
{
public:
	struct FActor
	{
		uint16 Number;
		UClass* Class;
	};

	FRandomStream Random;
	/** Whom it speaks of. */
	TArray<FActor> Actors;
	/** It says which packets it has taken. */
	bool bListens = true;

	explicit FLiar(int32 Seed) : Random(Seed) {}

	bool Listen(uint16 Port);
	bool Connect(uint16 Port);
	/** As a guest it greets; as a host it lets everybody in, and tells of this level. */
	void Poll(const FString& Level = FString());
	bool IsHeard() const { return Partner != INDEX_NONE; }

	// --- What a host tells

	void Introduce(UClass* Class);
	void TellPlayer();
	void Enter();
	/** Also wrong ones, of whom the other machine shouldn't hear. */
	void LieAboutActors();
	void LieAboutMembers(int32 Count);
	void Tell(UClass* Class, const TCHAR* Member, TFunctionRef<void(FArchive&)> WriteMember);
	/** A member as it is in this actor, where the other machine knows the objects by these numbers. */
	void TellObject(UClass* Class, const TCHAR* Member, uint16 Number);

	// --- What both may do

	void LieAboutCalls(int32 Count);
	void Call(UClass* Class, const TCHAR* Function, TFunctionRef<void(FArchive&)> WriteArguments);
	/** Something that nobody understands, but it is long. */
	void Say(int32 Bytes);
	void Send();

private:
	TUniquePtr<FNetSocket> Socket;
	int32 Partner = INDEX_NONE;
	FNetCommands Commands;
	uint32 LastPacket = 0;
	uint32 TakenPacket = 0;
	FBufferArchive Members;

	void Hear(const TArray<uint8>& Bytes);
	const FActor* FindActor(const UClass* Class) const;
	void WriteCall(const FActor& Actor, int32 Index);
	void WriteValue(FArchive& Archive, const FProperty& Property);
};
