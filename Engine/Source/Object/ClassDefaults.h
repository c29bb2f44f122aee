#pragma once

#include "Object/Class.h"

/**
 * Default values that come from files: those of content classes from their own file, those of native classes from
 * `Content/Classes/<Name>.json`, and its Config properties from the configuration. A child starts with its parent's.
 */
class FClassDefaults
{
public:
	/** Gives a new object its values, after the constructor. */
	static void Apply(UClass& Class, UObject* Object);

	/** A class made of a content file: its parent's code with other values. */
	static UClass* MakeContentClass(
		UClass* Parent, const TSharedPtr<FJsonObject>& Content, UObject* Outer, const FName& Name);

private:
	static void ReadDefaults(UClass& Class, UObject* DefaultObject);
};
