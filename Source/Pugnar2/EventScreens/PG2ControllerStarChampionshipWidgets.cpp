#include "EventScreens/PG2ControllerStarChampionshipWidgets.h"

#include "Career/PG2ControllerCareerCarouselMenu.h"
#include "Controllers/PG2ControllerWidgets.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "EventScreens/PG2PopupStarChampionshipQualifiedWidget.h"
#include "EventScreens/PG2StarChampionshipBoxerEntryWidget.h"
#include "EventScreens/PG2StarChampionshipFightRecordEntry.h"
#include "EventScreens/PG2StarChampionshipFightsRecordList.h"
#include "EventScreens/PG2StarChampionshipLeaderboardEntry.h"
#include "EventScreens/PG2StarChampionshipLeaderboardList.h"
#include "EventScreens/PG2StarChampionshipMainWidget.h"
#include "EventScreens/PG2StarChampionshipNotificationWidget.h"
#include "EventScreens/PG2StarChampionshipRulesPopup.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"

UPG2ControllerStarChampionshipWidgets::UPG2ControllerStarChampionshipWidgets()
{
	StarChampMainWidgetClass = UPG2StarChampionshipMainWidget::StaticClass();
	StarChampNotificationClass = UPG2StarChampionshipNotificationWidget::StaticClass();
	StarChampRulesPopupClass = UPG2StarChampionshipRulesPopup::StaticClass();
	StarChampFightsRecordsPopupClass = UPG2StarChampionshipFightsRecordList::StaticClass();
	StarChampFightsRecordEntryClass = UPG2StarChampionshipFightRecordEntry::StaticClass();
	StarChampLeaderbaordPopupClass = UPG2StarChampionshipLeaderboardList::StaticClass();
	StarChampEntryLeaderboardEntryClass = UPG2StarChampionshipLeaderboardEntry::StaticClass();
	StarChampBoxerEntryClass = UPG2StarChampionshipBoxerEntryWidget::StaticClass();
	StarChampQualifiedPopupClass = UPG2PopupStarChampionshipQualifiedWidget::StaticClass();
}

void UPG2ControllerStarChampionshipWidgets::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (UPG2ControllerCareerCarouselMenu* Carousel = GameInstance->GetControllerCareerCarouselMenu())
		Carousel->OnOpenChanged.AddUObject(this, &UPG2ControllerStarChampionshipWidgets::OnCarouselOpenChanged);
}

void UPG2ControllerStarChampionshipWidgets::OnCarouselOpenChanged(bool bOpen)
{
	ReleaseStarChampNotification();
	const UPG2ControllerStarChampionshipMaster* Master = GameInstance->GetControllerStarChampionshipMaster();
	const UPG2ControllerStarChampionship* Open = GameInstance->GetControllerStarChampionshipOpenClass();
	if (bOpen && Master && Master->AreNotificationsEnabled() && Master->IsChampionshipAvailable() && Open->HasJoined()
		&& !Open->IsBlocked() && GameInstance->GetPlayerProfile()->GetStarChampionshipTokens() > 0)
		StarChampNotification =
			GameInstance->GetControllerWidgets()->CreateWidget<UPG2StarChampionshipNotificationWidget>(
				StarChampNotificationClass, EWA_MainMenu);
}

void UPG2ControllerStarChampionshipWidgets::ReleaseStarChampNotification()
{
	if (StarChampNotification)
		GameInstance->GetControllerWidgets()->ReleaseWidget(StarChampNotification);
	StarChampNotification = nullptr;
}

UPG2StarChampionshipMainWidget* UPG2ControllerStarChampionshipWidgets::GetOrCreateMainWidget()
{
	const UPG2ControllerStarChampionship* Open = GameInstance->GetControllerStarChampionshipOpenClass();
	if (!StarChampionshipMainWidget && Open && Open->IsAvailable())
		StarChampionshipMainWidget = GameInstance->GetControllerWidgets()->CreateWidget<UPG2StarChampionshipMainWidget>(
			StarChampMainWidgetClass, EWA_MainMenu);
	return StarChampionshipMainWidget;
}

void UPG2ControllerStarChampionshipWidgets::RemoveMainWidget()
{
	if (StarChampionshipMainWidget)
		GameInstance->GetControllerWidgets()->ReleaseWidget(StarChampionshipMainWidget);
	StarChampionshipMainWidget = nullptr;
}
