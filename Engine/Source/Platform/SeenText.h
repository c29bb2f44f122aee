#pragma once

#include "Core/String.h"

/**
 * The characters from left to right as they are seen: Arabic letters are joined, what is read from the right is turned
 * round, and vowels stand where they belong. It is the text itself where that changes nothing, and otherwise the buffer.
 */
const FString& GetSeenText(const FString& Text, FString& Buffer);
