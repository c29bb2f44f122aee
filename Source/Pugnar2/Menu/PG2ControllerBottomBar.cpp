#include "Menu/PG2ControllerBottomBar.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2BottomBarOfferSlot.h"
#include "Menu/PG2BottomBarOfferSlotDoubleOffer.h"
#include "Menu/PG2BottomBarUserWidget.h"

UPG2ControllerBottomBar::UPG2ControllerBottomBar()
{
	BottomBarWidgetClass = UPG2BottomBarUserWidget::StaticClass();
	BottomBarOfferSlotWidgetClass = UPG2BottomBarOfferSlot::StaticClass();
	BottomBarOfferSlotDoubleOfferWidgetClass = UPG2BottomBarOfferSlotDoubleOffer::StaticClass();
}

UPG2BottomBarUserWidget* UPG2ControllerBottomBar::CreateBottomBarWidget()
{
	RemoveBottomBarWidget();
	BottomBarUserWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2BottomBarUserWidget>(
		BottomBarWidgetClass, EWA_MainMenu);
	return BottomBarUserWidget;
}

void UPG2ControllerBottomBar::RemoveBottomBarWidget()
{
	if (!BottomBarUserWidget)
		return;
	GameInstance->GetControllerWidgets()->ReleaseWidget(BottomBarUserWidget);
	BottomBarUserWidget = nullptr;
}
