#pragma once

#include "UI/Widgets/WidgetDesign.h"

class UClass;

/**
 * The designs of all user widgets. That of a class from the content lies beside it: Name.widget beside Name.class.json.
 * Those of the program's own classes are in Content/Classes.
 */
class FWidgetDesigns : FNoncopyable
{
public:
	static FWidgetDesigns& Get();

	/** That of the class, or else of the nearest parent that has one. Null when none has. */
	TSharedPtr<const FWidgetDesign> Find(const UClass* Class);
	/** Replaces an earlier one. */
	void Add(const UClass* Class, FWidgetDesign Design)
	{
		Designs.Add(Class, MakeShared<const FWidgetDesign>(MoveTemp(Design)));
	}

private:
	/** Shared, because a widget that is being made may bring in further designs. */
	TMap<const UClass*, TSharedPtr<const FWidgetDesign>> Designs;

	bool Load(const UClass* Class);
};
