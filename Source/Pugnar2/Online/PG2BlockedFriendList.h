#pragma once

#include "Core/Archive/Archive.h"
#include "Core/Map.h"
#include "TWSaveRecord.h"

/** Friends who shall send no invitations until some moment. The list has a file of its own. */
class FPG2BlockedFriendList final : public FTWSaveRecord
{
public:
	explicit FPG2BlockedFriendList(uint32 InFileNumber) : FileNumber(InFileNumber) {}

	void Block(int32 AccountId, int64 Until);
	bool IsBlocked(int32 AccountId);
	/** Blocks that end now still hold. */
	void PurgeExpired(int64 Now);

	virtual void SerializeRecord(FArchive& Archive) override { Archive << Entries; }

private:
	const uint32 FileNumber;
	TMap<int32, int64> Entries;

	FString GetFileName() const { return FString::Printf(TEXT("Saved/BlockedFriendList%u.sav"), FileNumber); }
	void Load();
	void Save();
};
