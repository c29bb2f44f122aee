#include "UI/Widgets/WidgetDesigns.h"

FWidgetDesigns& FWidgetDesigns::Get()
{
	static FWidgetDesigns& Designs = *new FWidgetDesigns;
	return Designs;
}

FWidgetDesigns::FEntry* FWidgetDesigns::Add(const UClass* Class, FWidgetDesign Design)
{
	return &Entries.Add(Class, {MoveTemp(Design), false});
}

FWidgetDesigns::FEntry* FWidgetDesigns::Find(const UClass* Class)
{
	for (; Class; Class = Class->GetSuperClass())
	{
		if (FEntry* Entry = Entries.Find(Class))
			return Entry;
	}
	return nullptr;
}
