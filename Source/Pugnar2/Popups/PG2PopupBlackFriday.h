#pragma once

#include "Popups/PG2PopupSale.h"
#include "PG2PopupBlackFriday.generated.h"

/** For some days there are more diamonds for the same money. */
UCLASS()
class UPG2PopupBlackFriday : public UPG2PopupSale
{
	GENERATED_BODY()

public:
	/** Not active when there is no such sale. */
	static UPG2PopupBlackFriday* Create(UTWHUDObject* Parent);

protected:
	virtual const TCHAR* GetEventName() const override { return TEXT("popup_blackFriday"); }

private:
	void Build(const FString& Bonus);
};
