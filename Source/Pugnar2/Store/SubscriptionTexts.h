#pragma once

#include "Core/String.h"

class UPG2GameInstance;

/** What the player reads of subscriptions. Period 0 is the week, 1 the month and 2 the year. */
namespace SubscriptionTexts
{
/** Of the table "STORE". */
FString Get(const TCHAR* Key);
/** What it costs, and how to end it; empty without a price. */
FString GetLegalText(const FString& Name, const FString& Price, const TCHAR* StoreName = TEXT("APP STORE"));
/** "WEEKLY" */
FString GetPeriodName(int32 Period);
/** "$9.99/WEEK"; empty without a price. */
FString GetPricePerPeriod(const FString& Price, int32 Period);
/** The page with all that was agreed on. */
void OpenTerms(const UPG2GameInstance& Game);
}
