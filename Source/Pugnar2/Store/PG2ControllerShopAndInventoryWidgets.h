#pragma once

#include "Controllers/PG2Controller.h"
#include "UI/Widgets/UserWidget.h"
#include "PG2ControllerShopAndInventoryWidgets.generated.h"

/** Knows which widgets the shop is made of. */
UCLASS()
class UPG2ControllerShopAndInventoryWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerShopAndInventoryWidgets();

	UPROPERTY(EditDefaultsOnly)
	TSubclassOf<UUserWidget> ShopAndInventoryWidgetClass;
	UPROPERTY(EditDefaultsOnly)
	TSubclassOf<UUserWidget> StoreEncouragementWidgetClass;
};
