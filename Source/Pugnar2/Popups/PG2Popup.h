#pragma once

#include "HUD/TWHUDObject.h"
#include "Popups/PG2PopupInterface.h"
#include "PG2Popup.generated.h"

/** A popup made of HUD objects. `OnShow` runs when it comes to the top, `OnHide` when it is closed. */
UCLASS()
class UPG2Popup : public UTWHUDObject, public IPG2PopupInterface
{
	GENERATED_BODY()

public:
	void Init(UTWHUDObject* NewParent);

	virtual UObject* GetPopupObject() override { return this; }
	virtual void SetPopupActive(bool bNewActive) override { SetActive(bNewActive); }

	/** The way for everybody to close it. */
	void Dismiss();
};
