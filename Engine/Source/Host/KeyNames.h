#pragma once

#include "Core/Input.h"

/** The game's name of a key, by what a keyboard calls it: "Escape" is the back key of a phone. */
FKey FindKey(const FString& KeyboardName);
