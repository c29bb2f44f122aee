#pragma once

#include "Core/Color.h"
#include "Core/String.h"

class FRecordJson;

/** What a fighter's inventory knows about one item of the catalogue, owned or not. */
struct FFighterInventoryItem
{
	FString ItemUID;
	bool bHasOverride = true;
	bool bOverrideValue = true;
	/** The upgrade; below 0 the item isn't owned. */
	int8 Level = -1;
	/** A colour without alpha leaves the item in that of the catalogue. */
	FColor PrimaryColor;
	FColor SecondaryColor;
	/** The player hasn't looked at it yet. */
	bool bIsNew = false;
	/** The item may be used; otherwise the note says what it takes. */
	bool bMarked = true;
	bool bPremiumLocked = false;
	FString MarkNote;
	int64 AcquiredTime = 0;
	int64 MarkedTime = 0;
	FString MarkExtra;

	FFighterInventoryItem() = default;
	explicit FFighterInventoryItem(FString InItemUID) : ItemUID(MoveTemp(InItemUID)) {}

	bool IsOwned() const { return Level >= 0; }
	/** False when it was owned already. */
	bool Acquire();
	void SetMark(bool bNewMarked, const FString& Note, const FString& Extra);
	void ResetOwnership();

	void MapJson(FRecordJson& Json);
};
