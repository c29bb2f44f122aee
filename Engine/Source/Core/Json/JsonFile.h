#pragma once

#include "Core/Files/FileHelper.h"
#include "Core/Json/JsonObject.h"

/** The object in a file. A file that can't be read gives null and one line in the log, with its name and the place. */
TSharedPtr<FJsonObject> LoadJsonFile(const FString& File);

bool SaveJsonFile(
	const FString& File, const TSharedPtr<FJsonObject>& Object, EFileSafety Safety = EFileSafety::Program);
