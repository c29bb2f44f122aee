#include "Core/Files/FolderLock.h"

#include "Core/Files/FileManager.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

FFolderLock::FFolderLock(const FString& Folder)
{
	IFileManager::Get().MakeDirectory(*Folder);
	// The file stays: whoever removed it would let two in, one with the old file and one with a new one.
	File = open((Folder / TEXT("Lock")).ToUtf8().c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
	bRefused = File >= 0 && flock(File, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FFolderLock::~FFolderLock()
{
	if (File >= 0)
		close(File);
}
