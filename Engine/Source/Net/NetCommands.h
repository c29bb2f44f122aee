#pragma once

#include "Core/Array.h"
#include "Core/Map.h"

class FArchive;

/**
 * Commands that all arrive, and in their order. Short ones are sent again with every packet until the other machine has
 * them, so that a lost packet costs a frame and not the time of a question and its answer.
 */
class FNetCommands
{
public:
	// --- To the other machine

	void Add(const TArray<uint8>& Command) { Sent.Add({++LastSent, Command}); }
	bool HasNew() const { return LastSent > LastWritten; }
	void WriteNew(FArchive& Archive);
	void WriteAgain(FArchive& Archive) const;
	void Confirm(uint32 Number);
	uint32 GetLastSent() const { return LastSent; }

	// --- From there

	/** Sets the archive's error for what can't be. */
	void Read(FArchive& Archive);
	/** The next one, if it has arrived. */
	bool Take(TArray<uint8>& OutCommand);
	uint32 GetLastTaken() const { return LastTaken; }
	/** Of those that came before their turn. */
	int64 GetWaitingBytes() const { return WaitingBytes; }

private:
	struct FCommand
	{
		uint32 Number;
		TArray<uint8> Bytes;
	};

	/** Until they are confirmed. */
	TArray<FCommand> Sent;
	uint32 LastSent = 0;
	uint32 LastWritten = 0;

	TMap<uint32, TArray<uint8>> Arrived;
	uint32 LastTaken = 0;
	int64 WaitingBytes = 0;

	static void Write(FArchive& Archive, const TArray<const FCommand*>& Commands);
};
