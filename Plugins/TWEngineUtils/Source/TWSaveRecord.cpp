#include "TWSaveRecord.h"

#include "Core/Archive/Compression.h"
#include "Core/Archive/MemoryArchive.h"
#include "Core/Files/FileHelper.h"
#include "Core/Files/Paths.h"
#include "Core/Log.h"

DEFINE_LOG_CATEGORY_STATIC(LogSaveRecord, Log, All);

namespace
{
// The last two bytes of a file are these flags and the version.
constexpr uint8 CompressedFlag = 1;
constexpr uint8 ScrambledFlag = 2;
constexpr int32 TrailerSize = 2;

FString GetRecordPath(const FString& FileName)
{
	return FPaths::ProjectSavedDir() + TEXT("Game/") + FileName;
}

/** Keeps players from changing a value with an editor; the same step takes it back. */
void Scramble(TArray<uint8>& Bytes, uint8 Version)
{
	const uint8 Key[] = {0xA7, 0x3C, 0x59, Version};
	for (int32 Index = 0; Index < Bytes.Num(); ++Index)
		Bytes[Index] ^= Key[Index % ARRAY_COUNT(Key)];
}
}

bool SaveRecordFile(FTWSaveRecord& Record, const FString& FileName, bool bCompress, bool bScramble, uint8 Version)
{
	return SaveRecordToPath(Record, GetRecordPath(FileName), bCompress, bScramble, Version);
}

bool SaveRecordToPath(FTWSaveRecord& Record, const FString& Path, bool bCompress, bool bScramble, uint8 Version)
{
	FBufferArchive Payload;
	Record.OnBeforeSave();
	Record.SerializeRecord(Payload);
	Record.OnAfterSave();
	if (Payload.Num() == 0)
		return false;

	TArray<uint8> Bytes = MoveTemp(Payload);
	if (bCompress && !FCompression::CompressMemory(NAME_Zlib, Bytes, Bytes))
		return false;
	if (bScramble)
		Scramble(Bytes, Version);
	Bytes.Add(static_cast<uint8>((bCompress ? CompressedFlag : 0) | (bScramble ? ScrambledFlag : 0)));
	Bytes.Add(Version);
	return FFileHelper::SaveArrayToFile(Bytes, *Path);
}

ERecordLoadResult LoadRecordFile(FTWSaveRecord& Record, const FString& FileName, uint8 Version)
{
	return LoadRecordFromPath(Record, GetRecordPath(FileName), Version);
}

ERecordLoadResult LoadRecordFromPath(FTWSaveRecord& Record, const FString& Path, uint8 Version)
{
	TArray<uint8> Bytes;
	if (!FFileHelper::LoadFileToArray(Bytes, *Path))
		return ERecordLoadResult::NoFile;
	if (Bytes.IsEmpty())
		return ERecordLoadResult::Empty;
	if (Bytes.Last() != Version)
		return ERecordLoadResult::OtherVersion;
	if (Bytes.Num() <= TrailerSize)
		return ERecordLoadResult::Damaged;

	const uint8 Flags = Bytes.Last(1);
	Bytes.SetNum(Bytes.Num() - TrailerSize);
	if (Flags & ScrambledFlag)
		Scramble(Bytes, Version);
	if ((Flags & CompressedFlag) && !FCompression::UncompressMemory(NAME_Zlib, Bytes, Bytes))
		return ERecordLoadResult::Damaged;

	FMemoryReader Reader(Bytes);
	Record.OnBeforeLoad();
	Record.SerializeRecord(Reader);
	Record.OnAfterLoad();
	// An older file may lack fields that the record has by now, so what was read counts.
	if (Reader.IsError())
		PG_LOG(LogSaveRecord, Warning, TEXT("%s ends before its record does."), *Path);
	return ERecordLoadResult::Loaded;
}
