#include "Club/PG2ControllerPopupSubscriptionWidgets.h"

#include "Club/PG2PopupSubscriptionLandonWidget.h"

UPG2ControllerPopupSubscriptionWidgets::UPG2ControllerPopupSubscriptionWidgets()
{
	PopupSubscriptionWidget_A = UPG2PopupSubscriptionWidget::StaticClass();
	PopupSubscriptionWidget_D = UPG2PopupSubscriptionLandonWidget::StaticClass();
}
