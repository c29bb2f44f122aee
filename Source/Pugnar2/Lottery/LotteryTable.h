#pragma once

#include "Core/String.h"

class UTWHUDObject;

/** What the lottery's screens share. */
namespace LotteryTable
{
/** The table on which the cards lie, as large as the panel. */
void Make(UTWHUDObject* Panel);
/** By its name in the content. */
void PlaySound(const UTWHUDObject* Object, const TCHAR* Sound);
/** "100 <coins>" */
FString GetPriceText(int32 Amount, const FString& Currency);
}
