#pragma once

#include "Core/Function.h"
#include "Core/String.h"

/**
 * Breaks a text at its line breaks, and at blanks where a line would be wider than that. A word that is too wide for
 * any line is broken where it must. Without a width, only the line breaks count.
 */
TArray<FString> BreakIntoLines(const FString& Text, float MaxWidth, TFunctionRef<float(const FString&)> Measure);
