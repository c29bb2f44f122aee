#pragma once

#include "Controllers/PG2Controller.h"
#include "UI/Widgets/UserWidget.h"
#include "PG2ControllerBottomBar.generated.h"

class UPG2BottomBarUserWidget;

/** Makes the bar of buttons at the lower edge of the career's screens, and hands it to those who use it. */
UCLASS()
class UPG2ControllerBottomBar : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	UPG2ControllerBottomBar();

	// clang-format off
	UPROPERTY() UPG2BottomBarUserWidget* BottomBarUserWidget;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BottomBarWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BottomBarOfferSlotWidgetClass;
	UPROPERTY(EditDefaultsOnly) TSubclassOf<UUserWidget> BottomBarOfferSlotDoubleOfferWidgetClass;
	// clang-format on

	/** Null when the content's class is no such bar. */
	UPG2BottomBarUserWidget* CreateBottomBarWidget();
	void RemoveBottomBarWidget();
	/** Null while there is none. */
	UPG2BottomBarUserWidget* GetBottomBarWidget() const { return BottomBarUserWidget; }
};
