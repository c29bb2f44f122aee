#include "Career/PG2ControllerCareerCarouselMenu.h"

#include "Career/MapTutorial.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Game/PG2GameInstance.h"
#include "Menu/PG2CareerCarouselMenuSlot.h"
#include "Menu/PG2CareerCarouselMenuSlotContentBoxingNight.h"
#include "Menu/PG2CareerCarouselMenuSlotContentCareer.h"
#include "Menu/PG2CareerCarouselMenuSlotContentCareerNight.h"
#include "Menu/PG2CareerCarouselMenuSlotContentLiveOps.h"
#include "Menu/PG2CareerCarouselMenuSlotContentOnlineFights.h"
#include "Menu/PG2CareerCarouselMenuSlotContentRoadToGlory.h"
#include "Menu/PG2CareerCarouselMenuSlotContentSingleTutorial.h"
#include "Menu/PG2CareerCarouselMenuSlotContentStarChampionship.h"
#include "Menu/PG2CareerCarouselMenuSlotContentTournament.h"
#include "Menu/PG2CareerCarouselMenuSlotContentTutorials.h"
#include "Menu/PG2CareerCarouselMenuUserWidget.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "UMG/Common/PG2UserWidget.h"

UPG2ControllerCareerCarouselMenu::UPG2ControllerCareerCarouselMenu()
{
	CarouselMenuWidgetClass = UPG2CareerCarouselMenuUserWidget::StaticClass();
	CarouselMenuSlotWidgetClass = UPG2CareerCarouselMenuSlot::StaticClass();
	CarouselMenuSlotContentCareerWidgetClass = UPG2CareerCarouselMenuSlotContentCareer::StaticClass();
	CarouselMenuSlotContentCareerNightWidgetClass = UPG2CareerCarouselMenuSlotContentCareerNight::StaticClass();
	CarouselMenuSlotContentSingleTutorialWidgetClass = UPG2CareerCarouselMenuSlotContentSingleTutorial::StaticClass();
	CarouselMenuSlotContentTutorialsWidgetClass = UPG2CareerCarouselMenuSlotContentTutorials::StaticClass();
	CarouselMenuSlotContentTournamentWidgetClass = UPG2CareerCarouselMenuSlotContentTournament::StaticClass();
	CarouselMenuSlotContentBoxingNightWidgetClass = UPG2CareerCarouselMenuSlotContentBoxingNight::StaticClass();
	CarouselMenuSlotContentLiveOpsWidgetClass = UPG2CareerCarouselMenuSlotContentLiveOps::StaticClass();
	CarouselMenuSlotContentOnlineFightsWidgetClass = UPG2CareerCarouselMenuSlotContentOnlineFights::StaticClass();
	CarouselMenuSlotContentStarChampionshipWidgetClass =
		UPG2CareerCarouselMenuSlotContentStarChampionship::StaticClass();
	CarouselMenuSlotContentRoadToGloryWidgetClass = UPG2CareerCarouselMenuSlotContentRoadToGlory::StaticClass();
}

bool UPG2ControllerCareerCarouselMenu::IsCarouselAvailable()
{
	const UPG2ControllerCareer* Career = GameInstance->GetControllerCareer();
	const bool bAvailable = Career && Career->GetNewCareerManager()->IsNewCareerEnabled();
	if (!bAvailabilityChecked && GameInstance->GetPlayerProfile())
		SettleMapTutorial(bAvailable);
	return bAvailable;
}

void UPG2ControllerCareerCarouselMenu::SettleMapTutorial(bool bAvailable)
{
	bAvailabilityChecked = true;
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const int32 Step = Profile.GetServerValue(EPlayerStep::MapLesson);
	if (Profile.GetServerValue(EPlayerStep::KnowsCareer) == 1)
		Profile.SetServerValue(EPlayerStep::MapLesson, FMath::Max<int32>(Step, MapTutorial::Finished));
	else if (!bAvailable && Step == 0)
		Profile.SetServerValue(EPlayerStep::MapLesson, 1);
}

ECareerCarouselMenuSlotType UPG2ControllerCareerCarouselMenu::GetTaughtMode() const
{
	const UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const UPG2ControllerBoxingNight& Nights = *GameInstance->GetControllerBoxingNight();
	const bool bKnowsNights = Profile.GetServerValue(EPlayerStep::BoxingNightLesson) != 0 || Nights.HasProfileEntry(0)
		|| Nights.GetFightsWon(0) > 0;
	if (Nights.IsTutorialEnabled() && Nights.IsUnlocked() && !bKnowsNights)
		return ECCMST_BOXINGNIGHT;
	const bool bHeardOfOnlineFights = Profile.GetServerValue(EPlayerStep::StageMenuLesson) == MapTutorial::GameModes;
	return bHeardOfOnlineFights && GameInstance->GetControllerOnlineFight()->IsAvailable() ? ECCMST_ONLINEFIGHTS
																						   : ECCMST_EMPTY;
}

void UPG2ControllerCareerCarouselMenu::SetCarouselOpen(bool bNewOpen)
{
	bOpen = bNewOpen;
	if (bOpen && GameInstance->GetControllerServer())
		GameInstance->RunRemoteDebugCommands(GameInstance->GetControllerServer()->GetDeviceId());
	OnOpenChanged.Broadcast(bOpen);
}
