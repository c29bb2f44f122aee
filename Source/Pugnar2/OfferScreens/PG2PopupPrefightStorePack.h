#pragma once

#include "Core/Optional.h"
#include "Popups/PG2Popup.h"
#include "Store/PG2StoreItemData.h"
#include "PG2PopupPrefightStorePack.generated.h"

class UPG2ControlButtonRhomboid;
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

	void Setup(bool bDiamonds, int32 Price);

	virtual void OnCloseRequested() override { Dismiss(); }

private:
	UPROPERTY()
	UTWHUDImage* Glow;
	UPROPERTY()
	UTWHUDImage* Rays;
	UPROPERTY()
	UTWHUDImage* Icon;
	UPROPERTY()
	UTWHUDTextBox* TitleText;
	UPROPERTY()
	UTWHUDTextBox* QuestionText;
	UPROPERTY()
	UPG2ControlButtonRhomboid* YesButton;
	/** The smallest that is enough; nothing is bought without one. */
	TOptional<FStoreItemData> Pack;

	void ShowPrice();
	void BuyPack();
};
