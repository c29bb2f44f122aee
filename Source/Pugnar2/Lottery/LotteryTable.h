#pragma once

#include "Core/String.h"

class UTWHUDObject;

/** What the lottery's screens share. */
namespace LotteryTable
{
/** The table on which the cards lie, as large as the panel. */
void Make(UTWHUDObject* Panel);
/** "100 <coins>" */
FString GetPriceText(int32 Amount, const FString& Currency);
}
