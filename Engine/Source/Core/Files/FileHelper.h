#pragma once

#include "Core/String.h"

/** How safe a save has to be. Either way a program that dies meanwhile leaves the old file whole. */
enum class EFileSafety : uint8
{
	/** Outlives the program. */
	Program,
	/** Outlives a loss of power, too; waits for the disk. */
	Power
};

/** Whole files at once. Folders are made as needed; a failure to save is logged. */
struct FFileHelper
{
	static bool LoadFileToArray(TArray<uint8>& OutBytes, const TCHAR* Path);
	/** From UTF-8. */
	static bool LoadFileToString(FString& OutText, const TCHAR* Path);
	static bool LoadFileToStringArray(TArray<FString>& OutLines, const TCHAR* Path);

	static bool SaveArrayToFile(
		const TArray<uint8>& Bytes, const TCHAR* Path, EFileSafety Safety = EFileSafety::Program);
	/** As UTF-8. */
	static bool SaveStringToFile(const FString& Text, const TCHAR* Path, EFileSafety Safety = EFileSafety::Program);
	static bool SaveUtf8ToFile(std::string_view Utf8, const TCHAR* Path, EFileSafety Safety = EFileSafety::Program);
	/** Without conversion. */
	static bool LoadFileToUtf8(std::string& OutUtf8, const TCHAR* Path);
};
