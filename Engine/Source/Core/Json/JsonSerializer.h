#pragma once

#include "Core/Json/JsonObject.h"
#include "Core/Json/JsonReader.h"
#include "Core/Json/JsonWriter.h"

/** Between texts and values. Reading leaves the target untouched when it fails; the reader then knows why. */
struct FJsonSerializer
{
	static bool Deserialize(const TSharedRef<FJsonReader>& Reader, TSharedPtr<FJsonValue>& OutValue);
	static bool Deserialize(const TSharedRef<FJsonReader>& Reader, TSharedPtr<FJsonObject>& OutObject);
	static bool Deserialize(const TSharedRef<FJsonReader>& Reader, FJsonValue::FArray& OutArray);

	static bool Serialize(const TSharedPtr<FJsonObject>& Object, const TSharedRef<FJsonWriter>& Writer);
	static bool Serialize(const FJsonValue::FArray& Array, const TSharedRef<FJsonWriter>& Writer);
};
