#pragma once

#include "Core/String.h"

/** Where things lie, and the parts of a path. Folders end with a slash, so that a file name can follow. */
struct FPaths
{
	/** The folder with `Content` and `Config`: the nearest one above the program, unless the host names another. */
	static FString ProjectDir();
	static FString ProjectContentDir() { return ProjectDir() + TEXT("Content/"); }
	static FString ProjectConfigDir() { return ProjectDir() + TEXT("Config/"); }
	/** Everything that the game writes: `$XDG_DATA_HOME/Pugnar2`, unless the host or a test names another. */
	static FString ProjectSavedDir();
	static void SetProjectDir(const FString& Folder);
	static void SetProjectSavedDir(const FString& Folder);

	template <typename... Parts>
	static FString Combine(const FString& First, const Parts&... Others)
	{
		return (First / ... / FString(Others));
	}

	/** Of "Folder/Map.part.json": "Folder", "Map.part.json", "Map.part" and "json". */
	static FString GetPath(const FString& Path);
	static FString GetCleanFilename(const FString& Path);
	static FString GetBaseFilename(const FString& Path, bool bRemovePath = true);
	static FString GetExtension(const FString& Path, bool bIncludeDot = false);
	static FString ChangeExtension(const FString& Path, const FString& Extension);
	/** With every character that a file name can't hold replaced by "_". */
	static FString MakeValidFileName(const FString& Name);

	static bool FileExists(const FString& Path);
	static bool DirectoryExists(const FString& Path);
	static bool IsRelative(const FString& Path) { return !Path.StartsWith(TEXT("/")); }
	static FString ConvertRelativePathToFull(const FString& Path);
};
