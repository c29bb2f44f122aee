#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/Struct.h"

/**
 * Sets the properties that the JSON object names. Those that don't exist or fit keep their values and get a line in the
 * log, which begins with the source. Returns the properties that were set.
 */
TArray<const FProperty*> ImportProperties(
	const UStruct& Struct, void* Container, const FJsonObject& Json, const FString& Source);

/**
 * A new object with these properties. Its "class" names a child of the given class; without it, the class itself is
 * meant. Null, and a line in the log, for another class.
 */
UObject* MakeObject(UClass& Class, const FJsonObject& Json, const FString& Source, UObject* Outer = nullptr,
	const FName& Name = NAME_None);
