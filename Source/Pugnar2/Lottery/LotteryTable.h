#pragma once

#include "Core/String.h"

class UTWHUDObject;

/** What the lottery's screens share. */
namespace LotteryTable
{
/** Grass behind a wooden edge, as large as the panel. The cards lie on it. */
void Make(UTWHUDObject* Panel, float LawnAlpha);
/** "100 <coins>" */
FString GetPriceText(int32 Amount, const FString& Currency);
}
