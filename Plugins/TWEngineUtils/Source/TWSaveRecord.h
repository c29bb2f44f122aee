#pragma once

#include "Core/String.h"

class FArchive;

/** A small state record that has a file of its own. */
class FTWSaveRecord
{
public:
	virtual ~FTWSaveRecord() = default;

	/** Writes the record's fields, or reads them. */
	virtual void SerializeRecord(FArchive& Archive) = 0;

	virtual void OnBeforeSave() {}
	virtual void OnAfterSave() {}
	virtual void OnBeforeLoad() {}
	virtual void OnAfterLoad() {}
};

/** Only the first leaves anything but the old values in the record. */
enum class ERecordLoadResult : uint8
{
	Loaded,
	NoFile,
	Empty,
	OtherVersion,
	Damaged
};

/** Saves below "Game/" in the saved folder. False for a record without any fields, which leaves no file. */
bool SaveRecordFile(FTWSaveRecord& Record, const FString& FileName, bool bCompress, bool bScramble, uint8 Version);
bool SaveRecordToPath(FTWSaveRecord& Record, const FString& Path, bool bCompress, bool bScramble, uint8 Version);

ERecordLoadResult LoadRecordFile(FTWSaveRecord& Record, const FString& FileName, uint8 Version);
ERecordLoadResult LoadRecordFromPath(FTWSaveRecord& Record, const FString& Path, uint8 Version);
