#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupSale.generated.h"

class APG2HUD;
class UTWHUDImage;

/** Tells of better prices in the shop, and leads there. */
UCLASS(Abstract)
class UPG2PopupSale : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** On the career map: tells the player once of each sale. */
	static void OpenIfDue(APG2HUD& HUD);

	virtual void OnCloseRequested() override { Decide(false); }

protected:
	/** Everything else stands on it. */
	void MakePicture(const TCHAR* Area, const TCHAR* Picture);
	void MakeText(const TCHAR* Area, const FString& Text, int32 FontIndex);
	void MakeButtons();
	/** What statistics call it. */
	virtual const TCHAR* GetEventName() const { return TEXT(""); }
	/** "HC" when only that is cheaper. */
	virtual const TCHAR* GetCurrency() const { return nullptr; }

private:
	UPROPERTY()
	UTWHUDImage* Background;

	void Decide(bool bVisitStore);
};
