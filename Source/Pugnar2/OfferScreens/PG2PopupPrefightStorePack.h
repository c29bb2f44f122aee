#pragma once

#include "Popups/PG2Popup.h"
#include "PG2PopupPrefightStorePack.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;

/** Before a fight the player wants something that he can't pay: this sells him the smallest pack that is enough. */
UCLASS()
class UPG2PopupPrefightStorePack : public UPG2Popup
{
	GENERATED_BODY()

public:
	/** True when the player has enough. If not, he is asked whether he wants to buy more. */
	static bool CheckMoney(UTWHUDObject* Parent, bool bDiamonds, int32 Price);
	static UPG2PopupPrefightStorePack* Create(UTWHUDObject* Parent) { return Make<UPG2PopupPrefightStorePack>(Parent); }
	void Init(UTWHUDObject* NewParent);

	void Setup(bool bNewDiamonds, int32 NewPrice);

	virtual void OnCloseRequested() override { Dismiss(); }

private:
	UPROPERTY()
	UTWHUDImage* Rays;
	UPROPERTY()
	UTWHUDImage* Icon;
	UPROPERTY()
	UTWHUDTextBox* TitleText;
	bool bDiamonds = false;
	int32 Price = 0;

	/** The smallest that is enough; nothing is bought without one. */
	void BuyPack();
};
