/*
 * Copies bytes between a caller's memory and an array at a moving place; a request out of bounds
 * sets the error and leaves the place alone.
 */
#include "Core/Archive/MemoryArchive.h"

void FMemoryReader::Serialize(void* Data, int64 Length)
{
	if (Length < 0 || Length > TotalSize() - Place)
		SetError();
	if (IsError() || Length == 0)
		return;
	std::memcpy(Data, Bytes.GetData() + Place, static_cast<size_t>(Length));
	Place += Length;
}

void FMemoryReader::Seek(int64 InPlace)
{
	if (InPlace < 0 || InPlace > TotalSize())
		SetError();
	else
		Place = InPlace;
}

void FMemoryWriter::Serialize(void* Data, int64 Length)
{
	if (Length < 0 || Length > MAX_int32 - Place)
		SetError();
	if (IsError() || Length == 0)
		return;
	// Overwriting never shortens the array: of 10 bytes, 3 written at place 2 leave 10, at place 9
	// they make 12.
	Bytes.SetNum(static_cast<int32>(FMath::Max(TotalSize(), Place + Length)));
	std::memcpy(Bytes.GetData() + Place, Data, static_cast<size_t>(Length));
	Place += Length;
}

void FMemoryWriter::Seek(int64 InPlace)
{
	if (InPlace < 0 || InPlace > TotalSize())
		SetError();
	else
		Place = InPlace;
}
