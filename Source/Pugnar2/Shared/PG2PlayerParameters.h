#pragma once

#include "Shared/PG2Constants.h"

class UPG2GameInstance;

/** The settings of one section that may be others for some players than for most. */
class FPG2PlayerParameters
{
public:
	explicit FPG2PlayerParameters(const UPG2GameInstance& InGame, const TCHAR* InSection = SegmentationFeaturesGroup)
		: Game(InGame), Section(InSection)
	{
	}

	/** The default stands in for an empty text, too. */
	FString GetText(const FString& Key, const FString& Default = FString()) const;
	int32 GetInt(const FString& Key, int32 Default) const;
	float GetFloat(const FString& Key, float Default) const;
	/** Only "true" is true. */
	bool GetBool(const FString& Key, bool bDefault) const;
	/** Between commas, or another separator; empty pieces are dropped. */
	TArray<FString> GetTexts(
		const FString& Key, const FString& Default = FString(), const TCHAR* Separator = TEXT(",")) const;
	/** What isn't a number is dropped. */
	TArray<int32> GetInts(const FString& Key, const FString& Default = FString()) const;
	/** One piece, where empty ones count. */
	FString GetElement(const FString& Key, int32 Index, const FString& Default = FString()) const;

private:
	const UPG2GameInstance& Game;
	const TCHAR* Section;
};
