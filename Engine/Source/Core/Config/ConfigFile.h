#pragma once

#include "Core/Map.h"
#include "Core/String.h"

/** The values of each key, in their order. Most keys have one. */
using FConfigSection = TMap<FString, TArray<FString>>;

/**
 * Sections of keys and values, as an `.ini` file holds them:
 * `Key=Value` replaces, `+Key=Value` adds, `-Key=Value` takes away and `!Key` clears, so that one file can mend
 * another. Between \" and \", "\n" is a line break.
 */
class FConfigFile
{
public:
	TMap<FString, FConfigSection> Sections;

	/** Reads a text on top of what is there. A line that can't be read is logged with its place and left out. */
	void Combine(const FString& Text, const FString& FileName);
	/** A text that puts these values in place of any others. */
	FString ToString() const;

	const TArray<FString>* Find(const TCHAR* Section, const TCHAR* Key) const;

private:
	bool CombineLine(const FString& Line, FConfigSection*& Section);
};
