#pragma once

#include "Core/String.h"

class UPG2ControllerOnlineSettings;

/** Decides which names players may give themselves. The word lists are in `Content/NameFilter`. */
class FPG2NameFilter
{
public:
	/** Without settings, only English words count, and only as whole names. */
	explicit FPG2NameFilter(const UPG2ControllerOnlineSettings* Settings);

	/** The word for which the name is refused, or "[MANY WORDS]". Empty for a good name. */
	FString FindReason(const FString& Name) const;

private:
	/** Refuses names that merely contain a word. */
	bool bAggressive = false;
	TArray<FString> AllowedNames;
	TArray<FString> Words;
};
