#pragma once

#include "Core/String.h"

/** Keeps a folder for one program at a time. The system lifts the lock when the program ends, however it ends. */
class FFolderLock : FNoncopyable
{
public:
	explicit FFolderLock(const FString& Folder);
	~FFolderLock();

	/** Somebody else has the folder. One that nobody can write to is free for all. */
	bool IsRefused() const { return bRefused; }

private:
	int File;
	bool bRefused = false;
};
