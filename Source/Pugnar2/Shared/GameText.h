#pragma once

#include "CoreMinimal.h"

/** A text of the game in the player's language; without a translation, its key. */
inline FString GetText(const FString& Table, const FString& Key)
{
	return FText::FromStringTable(Table, Key).ToString();
}

/** One with a number at its "<X>"; for a single one a text may have a sister, whose key ends with "_ONE". */
inline FString GetCountedText(const FString& Table, const FString& Key, int32 Count)
{
	const FString Several = GetText(Table, Key);
	const FString Text = Count == 1 ? FText::FromKey(Table, Key + TEXT("_ONE"), Several).ToString() : Several;
	return Text.Replace(TEXT("<X>"), *FString::FromInt(Count));
}
