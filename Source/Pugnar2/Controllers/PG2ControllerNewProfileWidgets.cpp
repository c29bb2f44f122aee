#include "Controllers/PG2ControllerNewProfileWidgets.h"

#include "PostFight/PG2NewProfileAllStatisticsPopupWidget.h"
#include "PostFight/PG2NewProfileAvatarChangePopupWidget.h"
#include "PostFight/PG2NewProfileAvatarContainerWidget.h"
#include "PostFight/PG2NewProfileBaseWidget.h"
#include "PostFight/PG2NewProfileFightResultWidget.h"
#include "PostFight/PG2NewProfileFlagButtonWidget.h"
#include "PostFight/PG2NewProfileFlagNameChangePopupWidget.h"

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
