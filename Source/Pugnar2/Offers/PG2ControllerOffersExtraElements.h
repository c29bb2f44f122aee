#pragma once

#include "Controllers/PG2Controller.h"
#include "PG2ControllerOffersExtraElements.generated.h"

/** Tells which offers look like bargains, and what they would have cost before. */
UCLASS()
class UPG2ControllerOffersExtraElements : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** False, and the key stays as it is, for an offer without a discount. */
	bool FindDiscountGroup(const FString& OfferName, FString& OutGroupKey) const;
	bool IsBadgeEnabled() const;
	/** 0 for an offer that isn't in the group. */
	int32 GetPriceReductionPercentage(const FString& OfferName, const FString& GroupKey) const;
	/** "$4.99" at 50 percent was "$9.99". */
	static FString GetPriceBeforeDiscount(const FString& PriceText, int32 Percent);
};
