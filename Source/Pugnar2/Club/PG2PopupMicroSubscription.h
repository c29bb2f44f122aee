#pragma once

#include "Popups/PG2ComposedPopup.h"
#include "PG2PopupMicroSubscription.generated.h"

class UPG2ControllerStore;
enum class EStoreResult : int32;
struct FStorePurchase;

/** Sells condition without end, by the month. */
UCLASS()
class UPG2PopupMicroSubscription : public UPG2ComposedPopup
{
	GENERATED_BODY()

public:
	/** The place is for statistics. */
	static UPG2PopupMicroSubscription* Create(UTWHUDObject* Parent, const FString& From);
	void Init(UTWHUDObject* NewParent);

	virtual void OnHide() override;
	virtual void OnCloseRequested() override;

private:
	UPROPERTY()
	UTWHUDTextBox* PriceText;
	UPROPERTY()
	UTWHUDTextBox* LegalText;
	FString From;

	UPG2ControllerStore& GetStore() const;
	void MakeTexts();
	void MakeButtons();
	void ShowPrice();
	void OnPurchaseResult(EStoreResult Result, const FStorePurchase& Purchase, bool bRestored);
};
