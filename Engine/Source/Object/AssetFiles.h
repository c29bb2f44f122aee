#pragma once

#include "Core/Map.h"
#include "Core/String.h"

/** A file in a content folder. "Content/Sounds/Bell.wav" holds the asset "/Game/Sounds/Bell". */
struct FAssetFile
{
	/** On the disk. */
	FString File;
	/** "Bell". */
	FString Name;
	/** What follows the first dot: "png", "class.json". */
	FString Kind;
};

/** Knows what content there is, so that asking for a missing asset costs nothing. */
class FAssetFiles
{
public:
	/** Adds a folder whose files appear below "/Game/". They take the place of those of the same name. */
	static void Mount(const FString& Directory);
	static void Unmount(const FString& Directory);

	/** The files of that name, which differ in kind. Case doesn't matter. */
	static const TArray<FAssetFile>& Find(const FString& PackageName);
	/** A file of one kind by the whole name of its package or by the last part of it. Null when there is none. */
	static const FAssetFile* FindOfKind(const TCHAR* Kind, const FString& Name);

private:
	static TMap<FString, TArray<FAssetFile>>& All();
	/** What FindOfKind was asked for since the folders changed. */
	static TMap<FString, const FAssetFile*>& Found();
	static const FAssetFile* Search(const TCHAR* Kind, const FString& Name);
};
