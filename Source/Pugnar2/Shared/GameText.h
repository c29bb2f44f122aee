#pragma once

#include "CoreMinimal.h"

/** A text of the game in the player's language; without a translation, its key. */
inline FString GetText(const FString& Table, const FString& Key)
{
	return FText::FromStringTable(Table, Key).ToString();
}
