#pragma once

#include "CoreMinimal.h"

/** Stays closed as long as somebody holds it. Names don't see case. */
class FPG2NamedLock
{
public:
	/** True when it closes. */
	DECLARE_MULTICAST_DELEGATE_OneParam(FOnLockChanged, bool);
	FOnLockChanged OnLockChanged;

	/** Closes it without a holder: the next one who lets go opens it. */
	void Lock() { SetLocked(true); }
	void AddHolder(const FString& Name)
	{
		HolderNames.AddUnique(Name);
		Lock();
	}
	void RemoveHolder(const FString& Name)
	{
		HolderNames.Remove(Name);
		TryUnlock();
	}
	void TryUnlock()
	{
		if (HolderNames.IsEmpty())
			SetLocked(false);
	}
	bool IsLocked() const { return bLocked; }

private:
	TArray<FString> HolderNames;
	bool bLocked = false;

	void SetLocked(bool bNewLocked)
	{
		if (bLocked == bNewLocked)
			return;
		bLocked = bNewLocked;
		OnLockChanged.Broadcast(bLocked);
	}
};
