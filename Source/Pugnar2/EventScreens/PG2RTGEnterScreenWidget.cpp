#include "EventScreens/PG2RTGEnterScreenWidget.h"

#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/EventTime.h"
#include "EventScreens/PG2RTGBoxerWidget.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2RTGEnterScreenWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, GetText(TEXT("ROAD TO GLORY"), TEXT("CHOOSE_SIDE")));
	if (BoxerLeft)
		BoxerLeft->SetupBoxer(false);
	if (BoxerRight)
		BoxerRight->SetupBoxer(true);
	ShowEventTime(RoundTimer, GetPG2GameInstance()->GetControllerRoadToGlory()->GetSecondsLeft());
	Refresh();
}

void UPG2RTGEnterScreenWidget::Refresh()
{
	for (UPG2RTGBoxerWidget* Boxer : {BoxerLeft, BoxerRight})
	{
		if (Boxer)
			Boxer->RefreshVisuals(UPG2RTGBoxerWidget::EView::Choice);
	}
}
