#include "Online/PG2ControllerOnlineFightWidgets.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Game/PG2GameInstance.h"
#include "Online/PG2OnlineFightMenuLeaderboardsWidget.h"
#include "Online/PG2OnlineFightMenuPointsListElementWidget.h"
#include "Online/PG2PopupOnlineFightsCongratulationsWidget.h"
#include "Online/PG2PopupOnlineFightsRulesWidget.h"

UPG2ControllerOnlineFightWidgets::UPG2ControllerOnlineFightWidgets()
{
	OnlineFightMenuLeaderboardsWidgetClass = UPG2OnlineFightMenuLeaderboardsWidget::StaticClass();
	OnlineFightMenuPointsListElementWidgetClass = UPG2OnlineFightMenuPointsListElementWidget::StaticClass();
	OnlineFightCongratulationsPopupWidgetClass = UPG2PopupOnlineFightsCongratulationsWidget::StaticClass();
	OnlineFightRulesPopupWidgetClass = UPG2PopupOnlineFightsRulesWidget::StaticClass();
}

void UPG2ControllerOnlineFightWidgets::OpenLeaderboards(UPG2MenuPanel* MenuOwner)
{
	CloseLeaderboards();
	OnlineFightMenuLeaderboardsWidget =
		GameInstance->GetControllerWidgets()->CreateWidget<UPG2OnlineFightMenuLeaderboardsWidget>(
			OnlineFightMenuLeaderboardsWidgetClass, EWA_MainMenu);
	if (OnlineFightMenuLeaderboardsWidget)
		OnlineFightMenuLeaderboardsWidget->Setup(MenuOwner);
}

void UPG2ControllerOnlineFightWidgets::CloseLeaderboards()
{
	if (!OnlineFightMenuLeaderboardsWidget)
		return;
	OnlineFightMenuLeaderboardsWidget->Cleanup();
	GameInstance->GetControllerWidgets()->ReleaseWidget(OnlineFightMenuLeaderboardsWidget);
	OnlineFightMenuLeaderboardsWidget = nullptr;
}

void UPG2ControllerOnlineFightWidgets::ShowClaimPopup()
{
	UPG2PopupOnlineFightsCongratulationsWidget::Open(*GameInstance, OnlineFightCongratulationsPopupWidgetClass);
}

void UPG2ControllerOnlineFightWidgets::ShowRulesPopup()
{
	UPG2PopupOnlineFightsRulesWidget::Open(*GameInstance, OnlineFightRulesPopupWidgetClass);
}
