#pragma once

#include "Core/String.h"

class FProperty;
class UObject;

/** A value somewhere in an object. */
struct FPropertyValue
{
	const FProperty* Property = nullptr;
	void* Value = nullptr;

	/**
	 * By a path such as "Font.Size". The last member of a struct in the object is also found by its own name, when the
	 * object has none of that name, and a bool without its "b".
	 */
	static FPropertyValue Find(UObject& Object, const FString& Path);

	/**
	 * Takes what the property understands, and for structs also a row of numbers: "8" for a margin of 8 all round,
	 * "0.5,1" for a point, "#FF8000" for a colour.
	 */
	bool Set(const FString& Text) const;
};
