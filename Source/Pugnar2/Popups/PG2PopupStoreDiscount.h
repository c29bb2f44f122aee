#pragma once

#include "Popups/PG2PopupSale.h"
#include "PG2PopupStoreDiscount.generated.h"

/** Diamonds cost this player less than others. */
UCLASS()
class UPG2PopupStoreDiscount : public UPG2PopupSale
{
	GENERATED_BODY()

public:
	static UPG2PopupStoreDiscount* Create(UTWHUDObject* Parent);
	/** Both are numbers with commas between them. One that is greater than what stood in its place will do. */
	static bool IsDiscountNewer(const FString& Current, const FString& Seen);

protected:
	virtual const TCHAR* GetEventName() const override { return TEXT("popup_storeDiscount"); }
	virtual const TCHAR* GetCurrency() const override { return TEXT("HC"); }
};
