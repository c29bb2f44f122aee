#pragma once

#include "Core/String.h"
#include "Profile/PG2CurrencyTypes.h"

/** A price as settings write it: "250SC", "20 HC" or "30-Diamonds". */
struct FPriceText
{
	int32 Amount = 0;
	/** What stands behind the number. */
	FString Word;

	explicit FPriceText(const FString& Text);
	/** None for an unknown word. */
	ECurrencyType GetCurrency() const;

	/** Nothing is free by mistake: where the text is no price, or asks for less than 1, the standard one holds. */
	static FPriceText Read(const FString& Text, const FString& Standard);
};
