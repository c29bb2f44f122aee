#pragma once

#include "Core/DateTime.h"

/** The files of the machine. A missing file or a refused right is an answer, never a crash. */
class IFileManager
{
public:
	/** Gets one entry of a folder; false ends the walk. */
	using FVisitor = TFunctionRef<bool(const FString& Path, bool bIsDirectory)>;

	static IFileManager& Get();

	bool FileExists(const TCHAR* Path) const;
	bool DirectoryExists(const TCHAR* Path) const;
	/** -1 when there is no such file. */
	int64 FileSize(const TCHAR* Path) const;
	/** When the file was last written, in UTC; the smallest date when there is none. */
	FDateTime GetTimeStamp(const TCHAR* Path) const;
	bool SetTimeStamp(const TCHAR* Path, FDateTime Utc);

	/** True when the file is gone afterwards, unless it had to be there. */
	bool Delete(const TCHAR* Path, bool bRequireExists = false);
	bool Move(const TCHAR* To, const TCHAR* From);
	bool Copy(const TCHAR* To, const TCHAR* From);
	/** With all folders above it. */
	bool MakeDirectory(const TCHAR* Path);
	/** Only an empty one, unless the whole tree shall go. */
	bool DeleteDirectory(const TCHAR* Path, bool bRequireExists = false, bool bTree = false);

	/** Names, sorted, of what matches a pattern such as "Folder/LBC_*.sav". */
	void FindFiles(
		TArray<FString>& OutNames, const TCHAR* Pattern, bool bFiles = true, bool bDirectories = false) const;
	/** Paths, sorted, of the files below a folder whose names match a pattern. */
	void FindFilesRecursive(TArray<FString>& OutPaths, const TCHAR* Folder, const TCHAR* Pattern) const;
	bool IterateDirectory(const TCHAR* Folder, FVisitor Visit) const;
	bool IterateDirectoryRecursively(const TCHAR* Folder, FVisitor Visit) const;
};
