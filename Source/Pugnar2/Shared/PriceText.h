#pragma once

#include "Core/String.h"
#include "Profile/PG2CurrencyTypes.h"

/** A price as settings write it, a number and a word: "250 SC". A text of fewer words is no price. */
struct FPriceText
{
	int32 Amount = 0;
	FString Word;

	explicit FPriceText(const FString& Text);
	/** None for an unknown word. */
	ECurrencyType GetCurrency() const;
};
