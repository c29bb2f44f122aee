#include "Online/PG2MultiplayerCache.h"

#include "Core/Archive/Archive.h"

namespace
{
const TCHAR* const FileName = TEXT("MCache.sav");
constexpr uint8 FileVersion = 2;
}

void UPG2MultiplayerCache::Load()
{
	LoadRecordFile(*this, FileName, FileVersion);
}

void UPG2MultiplayerCache::Save()
{
	SaveRecordFile(*this, FileName, false, true, FileVersion);
}

void UPG2MultiplayerCache::SetFightInProgress(bool bInProgress)
{
	bFightInProgress = bInProgress;
	Save();
}

void UPG2MultiplayerCache::SerializeRecord(FArchive& Archive)
{
	Archive << PlayerRating << OpponentRating << StreakValue;
	for (uint8& Byte : Reserved)
		Archive << Byte;
	Archive << bFightInProgress;
}
