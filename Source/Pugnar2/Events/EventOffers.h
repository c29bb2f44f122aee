#pragma once

#include "Core/Function.h"
#include "Offers/OfferTriggers.h"

/**
 * What the events have to know of offers, by their names. Whoever sells them puts the answers here; without these,
 * nothing is on offer.
 */
struct FEventOffers
{
	static inline TFunction<bool(const FString& Offer)> IsAvailable;
	/** The store sells it, or there are videos to watch instead. */
	static inline TFunction<bool(const FString& Offer)> CanBeTaken;
	/** All items of the offer are the current fighter's. */
	static inline TFunction<bool(const FString& Offer)> IsOwned;
	/** The one that has it; empty for none. */
	static inline TFunction<FString(const FString& ItemUID)> FindForItem;
	/** 0 for one without a price. */
	static inline TFunction<double(const FString& Offer)> GetPrice;
	/** Shows the offer, or returns false. The last function is called when it has closed. */
	static inline TFunction<bool(const FString& Offer, EOfferTrigger Place, const TFunction<void()>& OnClosed)> Show;
	/** Something has happened on which the player may be offered something. */
	static inline TFunction<void(EOfferTrigger Trigger)> ShowForTrigger;
};
