#pragma once

#include "Core/Json/JsonObject.h"

/** The object in a file. A file that can't be read gives null and one line in the log, with its name and the place. */
TSharedPtr<FJsonObject> LoadJsonFile(const FString& File);
