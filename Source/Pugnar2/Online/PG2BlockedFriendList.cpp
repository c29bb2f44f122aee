#include "Online/PG2BlockedFriendList.h"

namespace
{
constexpr uint8 FileVersion = 0;
}

void FPG2BlockedFriendList::Load()
{
	LoadRecordFile(*this, GetFileName(), FileVersion);
}

void FPG2BlockedFriendList::Save()
{
	SaveRecordFile(*this, GetFileName(), false, true, FileVersion);
}

void FPG2BlockedFriendList::Block(int32 AccountId, int64 Until)
{
	// Others that were blocked in an earlier run stay blocked.
	Load();
	Entries.Add(AccountId, Until);
	Save();
}

bool FPG2BlockedFriendList::IsBlocked(int32 AccountId)
{
	Load();
	return Entries.Contains(AccountId);
}

void FPG2BlockedFriendList::PurgeExpired(int64 Now)
{
	Load();
	TArray<int32> Expired;
	for (const auto& [AccountId, Until] : Entries)
	{
		if (Until < Now)
			Expired.Add(AccountId);
	}
	for (const int32 AccountId : Expired)
		Entries.Remove(AccountId);
	Save();
}
