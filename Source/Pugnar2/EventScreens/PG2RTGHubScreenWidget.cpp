#include "EventScreens/PG2RTGHubScreenWidget.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/EventTime.h"
#include "EventScreens/PG2RTGBoxerWidget.h"
#include "EventScreens/PG2RTGRectInfoWidget.h"
#include "EventScreens/PG2RTGRewardsWidget.h"
#include "Game/PG2GameInstance.h"

void UPG2RTGHubScreenWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	for (UPG2RTGBoxerWidget* Boxer : {BoxerLeft, BoxerRight})
	{
		if (!Boxer)
			continue;
		Boxer->SetupBoxer(Boxer == BoxerRight);
		Boxer->OnOfferClosed.BindUObject(this, &UPG2RTGHubScreenWidget::Refresh);
	}
	ShowEventTime(RoundTimer, GetPG2GameInstance()->GetControllerRoadToGlory()->GetSecondsLeft());
	Refresh();
}

void UPG2RTGHubScreenWidget::Refresh()
{
	const UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	for (UPG2RTGBoxerWidget* Boxer : {BoxerLeft, BoxerRight})
	{
		if (Boxer)
			Boxer->RefreshVisuals(UPG2RTGBoxerWidget::EView::Hub);
	}
	if (RewardsWidget)
		RewardsWidget->RefreshRewards();
	if (StageInfoRectWidget)
		StageInfoRectWidget->Show(TEXT("STAGE"), Road.GetStageText(UPG2ControllerRoadToGlory::RoadLength));
	if (DifficultyInfoRectWidget)
		DifficultyInfoRectWidget->Show(TEXT("DIFFICULTY"), Road.GetCurrentFightDifficultyLabel());
}
