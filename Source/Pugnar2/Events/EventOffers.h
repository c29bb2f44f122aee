#pragma once

#include "Core/Function.h"

class FString;

/**
 * What the events have to know of offers, by their names. Whoever sells them puts the answers here; without these,
 * nothing is on offer.
 */
struct FEventOffers
{
	static inline TFunction<bool(const FString& Offer)> IsAvailable;
	/** All items of the offer are the current fighter's. */
	static inline TFunction<bool(const FString& Offer)> IsOwned;
	/** 0 for one without a price. */
	static inline TFunction<double(const FString& Offer)> GetPrice;
};
