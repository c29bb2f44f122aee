#pragma once

#include "Popups/PG2Popup.h"
#include "Store/PG2StoreItemData.h"
#include "PG2PopupRandomPack.generated.h"

/** Says how a pack works whose contents nobody knows, and sells it. */
UCLASS()
class UPG2PopupRandomPack : public UPG2Popup
{
	GENERATED_BODY()

public:
	static UPG2PopupRandomPack* Create(UTWHUDObject* Parent, const FStoreItemData& Pack)
	{
		return Make<UPG2PopupRandomPack>(Parent, Pack);
	}
	void Init(UTWHUDObject* NewParent, const FStoreItemData& NewPack);

	virtual void OnCloseRequested() override { Dismiss(); }

private:
	FStoreItemData Pack;

	void Write(const TCHAR* Area, const FString& Text, int32 Font, const FLinearColor& Color);
	void Buy();
};
