#include "Store/PG2ControllerShopAndInventoryWidgets.h"

#include "Store/PG2ShopAndInventoryBaseWidget.h"
#include "Store/PG2StoreEncouragementWidget.h"

UPG2ControllerShopAndInventoryWidgets::UPG2ControllerShopAndInventoryWidgets()
{
	ShopAndInventoryWidgetClass = UPG2ShopAndInventoryBaseWidget::StaticClass();
	StoreEncouragementWidgetClass = UPG2StoreEncouragementWidget::StaticClass();
}
