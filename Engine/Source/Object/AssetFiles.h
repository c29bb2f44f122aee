#pragma once

#include "Core/Map.h"
#include "Core/String.h"

/** A file in a content folder. "Content/Sounds/Bell.wav" holds the asset "/Game/Sounds/Bell". */
struct FAssetFile
{
	/** On the disk. */
	FString File;
	/** What follows the first dot: "png", "class.json". */
	FString Kind;
};

/** Knows what content there is, so that asking for a missing asset costs nothing. */
class FAssetFiles
{
public:
	/** Adds a folder whose files appear below "/Game/". They take the place of those of the same name. */
	static void Mount(const FString& Directory);
	static void UnmountAll();

	/** The files of that name, which differ in kind. Case doesn't matter. */
	static const TArray<FAssetFile>& Find(const FString& PackageName);

private:
	static TMap<FString, TArray<FAssetFile>>& All();
};
