#include "EventScreens/PG2RTGJoinPopupWidget.h"

#include "EventScreens/PG2ControllerRoadToGloryWidgets.h"
#include "Events/PG2ControllerRoadToGlory.h"
#include "EventScreens/EventTime.h"
#include "EventScreens/PG2RTGBoxerWidget.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "MenuHUD/PG2HUD.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

void UPG2RTGJoinPopupWidget::Open(APG2HUD& HUD)
{
	OpenPopup(
		HUD, HUD.GetGameInstance<UPG2GameInstance>()->GetControllerRoadToGloryWidgets()->RoadToGloryJoinPopupClass);
}

void UPG2RTGJoinPopupWidget::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	const TCHAR* const Texts = TEXT("ROAD TO GLORY");
	UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	Road.OnEventReady.AddWeakLambda(this,
		[this, &Road, Invited = Road.MakeRTGKey()]
		{
			if (!Road.IsEventRunning() || !Road.MakeRTGKey().Equals(Invited))
				Dismiss();
		});
	SetText(TitleTextRef, GetText(TEXT("CAREER"), TEXT("ROAD_TO_GLORY")));
	if (JoinButton)
	{
		JoinButton->SetButtonText(GetText(Texts, TEXT("JOIN FOR FREE")));
		OnClick(JoinButton, &UPG2RTGJoinPopupWidget::OnJoinButtonPressed);
	}
	for (UPG2RTGBoxerWidget* Boxer : {BoxerLeft, BoxerRight})
	{
		if (!Boxer)
			continue;
		Boxer->SetupBoxer(Boxer == BoxerRight);
		Boxer->RefreshVisuals(UPG2RTGBoxerWidget::EView::Picture);
	}
	ShowEventTime(RoundTimer, Road.GetSecondsLeft());

	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("title"), Road.MakeRTGKey());
	Parameters.Texts.Add(TEXT("where"), TEXT("CarouselMenu"));
	Road.OnReport.Broadcast(TEXT("rtg_popup"), Parameters);
}

void UPG2RTGJoinPopupWidget::OnJoinButtonPressed()
{
	const UPG2ControllerRoadToGlory& Road = *GetPG2GameInstance()->GetControllerRoadToGlory();
	APG2HUD* HUD = GetHUD();
	Dismiss();
	// It may have been called off since.
	if (!Road.IsEnabled())
		return;
	Road.OnReport.Broadcast(TEXT("menu.enterRoadToGlory"), {});
	HUD->GetNavigation()->OpenPanel(TEXT("roadToGlory"));
}
