#pragma once

#include "MenuHUD/PG2VisitedPanel.h"
#include "PG2PanelShopAndInventory.generated.h"

class APG2HUD;
class UPG2ShopAndInventoryBaseWidget;

/** Where players dress their boxer: the shop, and all that they have bought or won. */
UCLASS()
class UPG2PanelShopAndInventory : public UPG2VisitedPanel
{
	GENERATED_BODY()

public:
	/**
	 * On one of its pages. The item is chosen there; what isn't one only names the place that the player comes from.
	 * Who leaves it again may be led somewhere else than back.
	 */
	static void Open(APG2HUD& HUD, int32 Tab, const FString& Item = FString(), const FSimpleDelegate& OnLeft = {});

	virtual void Build() override;
	virtual void OnShow() override;
	virtual void OnHide() override;
	virtual void HandleBack() override;

	/** The page on which the panel opens the next time: an `EShopInventorySection`. */
	void SetRequestedTab(int32 Tab) { RequestedTab = Tab; }
	/** The item that is chosen then, if it is one. */
	void SetRequestedItem(const FString& Item) { RequestedItem = Item; }

protected:
	/** Without a wish. */
	virtual int32 GetFirstTab() const;
	virtual bool LeadsBackTo(const UTWHUDObject& Panel) const override;

private:
	int32 RequestedTab = INDEX_NONE;
	FString RequestedItem;
	FSimpleDelegate OnLeft;
};
