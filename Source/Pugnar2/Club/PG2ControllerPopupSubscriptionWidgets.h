#pragma once

#include "Controllers/PG2Controller.h"
#include "UI/Widgets/UserWidget.h"
#include "PG2ControllerPopupSubscriptionWidgets.generated.h"

/** How the popups of the two groups of subscriptions look. */
UCLASS()
class UPG2ControllerPopupSubscriptionWidgets : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerPopupSubscriptionWidgets();

	UPROPERTY(EditDefaultsOnly)
	TSubclassOf<UUserWidget> PopupSubscriptionWidget_A;
	UPROPERTY(EditDefaultsOnly)
	TSubclassOf<UUserWidget> PopupSubscriptionWidget_D;
};
