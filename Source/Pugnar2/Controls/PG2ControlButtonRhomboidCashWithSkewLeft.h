#pragma once

#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "PG2ControlButtonRhomboidCashWithSkewLeft.generated.h"

/** The same for a single price, which stands on a slanted panel. */
UCLASS()
class UPG2ControlButtonRhomboidCashWithSkewLeft : public UPG2ControlButtonRhomboidCash
{
	GENERATED_BODY()

public:
	static UPG2ControlButtonRhomboidCashWithSkewLeft* Create(UTWHUDObject* Parent, const FName& LayoutName,
		const FString& BuyText, const FString& UseText, int32 Price, ECurrencyType Currency)
	{
		return Make<UPG2ControlButtonRhomboidCashWithSkewLeft>(
			Parent, LayoutName, BuyText, UseText, TArray<int32>{Price}, TArray<ECurrencyType>{Currency});
	}

protected:
	virtual UTWHUDObject* MakePricePanel() override;
};
