#include "Career/PG2ControllerCareerWidgets.h"

#include "Career/PG2CareerMenuStageWidget.h"
#include "Career/PG2CareerPremiumStagePopupWidget.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "PostFight/PG2PostFightStatLine.h"
#include "PostFight/PG2PostFightWidget.h"

UPG2ControllerCareerWidgets::UPG2ControllerCareerWidgets()
{
	CareerMenuStageClass = UPG2CareerMenuStageWidget::StaticClass();
	CareerPremiuStagePopupWidgetClass = UPG2CareerPremiumStagePopupWidget::StaticClass();
	PostFightWidgetClass = UPG2PostFightWidget::StaticClass();
	PostFightStatLineWidgetClass = UPG2PostFightStatLine::StaticClass();
}

void UPG2ControllerCareerWidgets::OpenPostFight(UTWHUDObject* HudParent, const FPostFightSummaryData& Summary)
{
	UPG2ControllerWidgets* Widgets = GameInstance->GetControllerWidgets();
	if (PostFightPopupWidget)
		return Widgets->RegisterWidget(PostFightPopupWidget, EWA_MainMenu);
	PostFightPopupWidget = Widgets->CreateWidget<UPG2PostFightWidget>(PostFightWidgetClass, EWA_MainMenu);
	if (PostFightPopupWidget)
		PostFightPopupWidget->Setup(HudParent, &Summary);
}

void UPG2ControllerCareerWidgets::ClosePostFight()
{
	if (PostFightPopupWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(PostFightPopupWidget);
	PostFightPopupWidget = nullptr;
}
