#pragma once

#include "Core/Json/JsonObject.h"

/** What boxers can have on, from the default settings. */
class FCatalogue
{
public:
	explicit FCatalogue(const FString& Folder);

	/** Items and sets by their name. Null for an unknown one. */
	TSharedPtr<FJsonObject> Find(const FString& Name) const { return Things.FindRef(Name); }

private:
	TMap<FString, TSharedPtr<FJsonObject>> Things;
};
