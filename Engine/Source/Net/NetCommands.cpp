#include "Net/NetCommands.h"

#include "Core/Archive/Archive.h"

namespace
{
/** Bytes: what is longer, or more than fits into one packet, comes by itself. In a match nothing should be. */
constexpr int32 LongestAgain = 400;
constexpr int32 RoomForAgain = 700;
/** Nobody is so far ahead. */
constexpr uint32 MostWaiting = 4096;
}

void FNetCommands::Write(FArchive& Archive, const TArray<const FCommand*>& Commands)
{
	uint16 Count = static_cast<uint16>(Commands.Num());
	Archive << Count;
	for (const FCommand* Command : Commands)
	{
		uint32 Number = Command->Number;
		TArray<uint8> Bytes = Command->Bytes;
		Archive << Number << Bytes;
	}
}

void FNetCommands::WriteNew(FArchive& Archive)
{
	TArray<const FCommand*> New;
	for (const FCommand& Command : Sent)
	{
		if (Command.Number > LastWritten)
			New.Add(&Command);
	}
	LastWritten = LastSent;
	Write(Archive, New);
}

void FNetCommands::WriteAgain(FArchive& Archive) const
{
	TArray<const FCommand*> Again;
	int32 Room = RoomForAgain;
	for (const FCommand& Command : Sent)
	{
		const int32 Length = Command.Bytes.Num();
		if (Length > LongestAgain)
			continue;
		Room -= Length;
		if (Room < 0)
			break;
		Again.Add(&Command);
	}
	Write(Archive, Again);
}

void FNetCommands::Confirm(uint32 Number)
{
	Sent.RemoveAll([Number](const FCommand& Command) { return Command.Number <= Number; });
}

void FNetCommands::Read(FArchive& Archive)
{
	uint16 Count = 0;
	Archive << Count;
	for (; Count > 0 && !Archive.IsError(); --Count)
	{
		uint32 Number = 0;
		TArray<uint8> Bytes;
		Archive << Number << Bytes;
		if (Number > LastTaken + MostWaiting)
			return Archive.SetError();
		if (Number <= LastTaken || Archive.IsError() || Arrived.Contains(Number))
			continue;
		WaitingBytes += Bytes.Num();
		Arrived.Add(Number, MoveTemp(Bytes));
	}
}

bool FNetCommands::Take(TArray<uint8>& OutCommand)
{
	if (!Arrived.RemoveAndCopyValue(LastTaken + 1, OutCommand))
		return false;
	WaitingBytes -= OutCommand.Num();
	++LastTaken;
	return true;
}
