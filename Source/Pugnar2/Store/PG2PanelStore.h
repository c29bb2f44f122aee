#pragma once

#include "Store/PG2PanelShopAndInventory.h"
#include "Store/PG2ShopInventoryTypes.h"
#include "PG2PanelStore.generated.h"

/** The same shop for who comes because of the money. */
UCLASS()
class UPG2PanelStore : public UPG2PanelShopAndInventory
{
	GENERATED_BODY()

protected:
	virtual int32 GetFirstTab() const override { return ESIS_SHOP_COINS; }
};
