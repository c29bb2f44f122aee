#include "Career/PG2ControllerCareerCarouselMenu.h"

#include "Career/PG2ControllerCareer.h"
#include "Career/PG2NewCareer.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "UMG/Common/PG2UserWidget.h"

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
	// Numbers of the steps that the profile keeps.
	constexpr int32 MapTutorialStep = 4;
	constexpr int32 CareerPlayedStep = 24;
	constexpr int32 TutorialDone = 4;

	bAvailabilityChecked = true;
	UPG2PlayerProfile& Profile = *GameInstance->GetPlayerProfile();
	const int32 Step = Profile.GetServerValue(MapTutorialStep);
	if (Profile.GetServerValue(CareerPlayedStep) == 1)
		Profile.SetServerValue(MapTutorialStep, FMath::Max(Step, TutorialDone));
	else if (!bAvailable && Step == 0)
		Profile.SetServerValue(MapTutorialStep, 1);
}

void UPG2ControllerCareerCarouselMenu::SetCarouselOpen(bool bNewOpen)
{
	bOpen = bNewOpen;
	OnOpenChanged.Broadcast(bOpen);
}
