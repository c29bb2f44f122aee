#pragma once

#include "UI/Widgets/WidgetDesign.h"

class UClass;

/** The designs of all user widgets. */
class FWidgetDesigns : FNoncopyable
{
public:
	static FWidgetDesigns& Get();

	struct FEntry
	{
		FWidgetDesign Design;
		/** Its mistakes were reported when it was first used. */
		bool bUsed = false;
	};

	/** That of the class, or else of the nearest parent that has one. Null when none has. */
	FEntry* Find(const UClass* Class);
	/** Replaces an earlier one. */
	FEntry* Add(const UClass* Class, FWidgetDesign Design);

private:
	TMap<const UClass*, FEntry> Entries;
};
