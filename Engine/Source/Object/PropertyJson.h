#pragma once

#include "Core/Json/JsonObject.h"
#include "Object/Struct.h"

/**
 * Sets the properties that the JSON object names. Those that don't exist or fit keep their values and get a line in the
 * log, which begins with the source. Returns the properties that were set.
 */
TArray<const FProperty*> ImportProperties(
	const UStruct& Struct, void* Container, const FJsonObject& Json, const FString& Source);
