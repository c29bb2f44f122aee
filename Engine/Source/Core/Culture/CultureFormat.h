/*
 * Declares formatting functions that return finished texts, so a text made before a change of
 * culture keeps its old form.
 */
#pragma once

#include "Core/DateTime.h"
#include "Core/Text.h"

/** Writes numbers, dates and letters as the current culture does. */
struct FCultureFormat
{
	static FString Number(int64 Value, const FNumberFormattingOptions& Options);
	static FString Number(double Value, const FNumberFormattingOptions& Options);
	/* A fraction of 0.25 means 25 percent. */
	static FString Percent(double Fraction, const FNumberFormattingOptions& Options);
	static FString Currency(double Amount, const FString& Code);
	static FString Date(FDateTime Value, EDateTimeStyle Style);
	static FString Time(FDateTime Value, EDateTimeStyle Style);
	static FString ToUpper(const FString& Text);
	static FString ToLower(const FString& Text);
};
