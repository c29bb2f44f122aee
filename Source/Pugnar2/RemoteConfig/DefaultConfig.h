#pragma once

#include "Core/Json/JsonObject.h"

using FConfigSections = TMap<FString, TSharedPtr<FJsonObject>>;

/** The configuration that ships with the game. `Content/Defaults/README.md` tells how its files are written. */
FConfigSections LoadDefaultConfig(const FString& Folder);
