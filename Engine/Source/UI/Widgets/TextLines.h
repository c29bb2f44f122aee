#pragma once

#include "Core/Function.h"
#include "Core/String.h"

/**
 * Breaks a text at its line breaks, and at blanks where a line would be wider than that. A word that is too wide for
 * any line is broken where it must. Without a width, only the line breaks count.
 */
TArray<FString> BreakIntoLines(const FString& Text, float MaxWidth, TFunctionRef<float(const FString&)> Measure);

/**
 * The least width, not wider than that one, in which a text has as few lines: centred lines are then about as long as
 * each other, and no word stands alone on the last one. It is no narrower than the least one, such as that of a word.
 */
float FindEvenWidth(float MaxWidth, TFunctionRef<int32(float Width)> CountLines, float MinWidth = 0.0f);
float GetWidestWord(const FString& Text, TFunctionRef<float(const FString&)> Measure);
