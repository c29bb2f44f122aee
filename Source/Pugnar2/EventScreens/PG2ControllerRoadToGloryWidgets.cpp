#include "EventScreens/PG2ControllerRoadToGloryWidgets.h"

#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/PG2RTGJoinPopupWidget.h"
#include "EventScreens/PG2RTGMainScreenWidget.h"
#include "Game/PG2GameInstance.h"
#include "MenuHUD/PG2HUD.h"

UPG2ControllerRoadToGloryWidgets::UPG2ControllerRoadToGloryWidgets()
{
	RoadToGloryMainWidgetClass = UPG2RTGMainScreenWidget::StaticClass();
	RoadToGloryJoinPopupClass = UPG2RTGJoinPopupWidget::StaticClass();
}

void UPG2ControllerRoadToGloryWidgets::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (UPG2ControllerCareerCarouselMenu* Carousel = GameInstance->GetControllerCareerCarouselMenu())
		Carousel->OnOpenChanged.AddUObject(this, &UPG2ControllerRoadToGloryWidgets::OnCarouselOpenChanged);
}

void UPG2ControllerRoadToGloryWidgets::OnCarouselOpenChanged(bool bOpen)
{
	UPG2ControllerRoadToGlory* Road = GameInstance->GetControllerRoadToGlory();
	APG2HUD* HUD = GameInstance->GetMenuHUD();
	if (!bOpen || !HUD || !Road || !Road->IsUnlocked() || !Road->IsEventRunning() || Road->IsAvailable()
		|| Road->IsJoinPopupShown())
		return;
	Road->SetJoinPopupShown();
	UPG2RTGJoinPopupWidget::Open(*HUD);
}

UPG2RTGMainScreenWidget* UPG2ControllerRoadToGloryWidgets::CreateMainWidget()
{
	if (!RoadToGloryMainWidget)
		RoadToGloryMainWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2RTGMainScreenWidget>(
			RoadToGloryMainWidgetClass, EWA_MainMenu);
	return RoadToGloryMainWidget;
}

void UPG2ControllerRoadToGloryWidgets::ReleaseMainWidget()
{
	if (RoadToGloryMainWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(RoadToGloryMainWidget);
	RoadToGloryMainWidget = nullptr;
}
