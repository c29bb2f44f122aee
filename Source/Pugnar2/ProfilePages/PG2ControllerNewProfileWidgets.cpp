#include "ProfilePages/PG2ControllerNewProfileWidgets.h"

#include "ProfilePages/PG2NewProfileAllStatisticsPopupWidget.h"
#include "ProfilePages/PG2NewProfileAvatarChangePopupWidget.h"
#include "ProfilePages/PG2NewProfileAvatarContainerWidget.h"
#include "ProfilePages/PG2NewProfileBaseWidget.h"
#include "ProfilePages/PG2NewProfileFightResultWidget.h"
#include "ProfilePages/PG2NewProfileFlagButtonWidget.h"
#include "ProfilePages/PG2NewProfileFlagNameChangePopupWidget.h"

UPG2ControllerNewProfileWidgets::UPG2ControllerNewProfileWidgets()
{
	NewProfileBaseWidgetClass = UPG2NewProfileBaseWidget::StaticClass();
	NewProfileFlagAndNameEditPopupWidgetClass = UPG2NewProfileFlagNameChangePopupWidget::StaticClass();
	NewProfileFlagButtonWidgetClass = UPG2NewProfileFlagButtonWidget::StaticClass();
	NewProfileAvatarChangePopupWidgetClass = UPG2NewProfileAvatarChangePopupWidget::StaticClass();
	NewProfileAvatarContainerWidgetClass = UPG2NewProfileAvatarContainerWidget::StaticClass();
	NewProfileAllStatisticsPopupWidgetClass = UPG2NewProfileAllStatisticsPopupWidget::StaticClass();
	NewProfileMatchResultWidgetClass = UPG2NewProfileFightResultWidget::StaticClass();
}
