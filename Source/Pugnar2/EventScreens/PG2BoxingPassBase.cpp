#include "EventScreens/PG2BoxingPassBase.h"

#include "EventScreens/PG2ControllerBoxingPassWidgets.h"
#include "Events/PG2ControllerBoxingPass.h"
#include "EventScreens/EventTime.h"
#include "EventScreens/PG2BoxingNightTutorial.h"
#include "EventScreens/PG2BoxingPassFrame.h"
#include "EventScreens/PG2BoxingPassProgressBar.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"
#include "ProfilePages/PG2ControllerProfileInfo.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlTimerWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

void UPG2BoxingPassBase::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextRef, GetText(TEXT("BOXING_PASS"), TEXT("BOXING_PASS")));
	SetText(EndsInText, GetText(TEXT("BOXING_PASS"), TEXT("BOXING_PASS_ENDS")));
	OnClick(CloseButtonRef, &UPG2BoxingPassBase::ClosePopup);
	if (TimerWidgetRef)
		TimerWidgetRef->OnTimerFinished.AddUObject(this, &UPG2BoxingPassBase::OnTimerFinished);
	ShowEventTime(TimerWidgetRef, GetPG2GameInstance()->GetControllerBoxingPass()->GetSecondsLeft());
	ShowTutorial();
}

void UPG2BoxingPassBase::ShowTutorial()
{
	UPG2GameInstance& Game = *GetPG2GameInstance();
	UPG2PlayerProfile& Profile = *Game.GetPlayerProfile();
	// One thing after the other: the player is led to his own pages first.
	if (!TutorialLayerRef || !Game.GetControllerBoxingPass()->IsTutorialEnabled()
		|| Profile.GetServerValue(EPlayerStep::BoxingPassLesson) != 0
		|| Game.GetControllerProfileInfo()->IsNewProfilePending())
		return;
	// Whether the player reads it or not.
	Profile.SetServerValue(EPlayerStep::BoxingPassLesson, 1);
	TutorialLayerRef->ShowOverScreen(*this, GetText(TEXT("TUTORIAL"), TEXT("TUTORIAL_BOXING_PASS_MENU")));
	if (!TutorialLayerRef->ButtonAllRef)
		return;
	TutorialLayerRef->ButtonAllRef->SetVisibility(ESlateVisibility::Visible);
	OnClick(TutorialLayerRef->ButtonAllRef, &UPG2BoxingPassBase::OnTutorialButtonReleased);
}

void UPG2BoxingPassBase::OnTutorialButtonReleased()
{
	TutorialLayerRef->HideTutorialHighlights();
}

void UPG2BoxingPassBase::ClosePopup()
{
	Dismiss();
}

void UPG2BoxingPassBase::OnProfileReplaced()
{
	// That device may have been off since the season before.
	if (!GetPG2GameInstance()->GetControllerBoxingPass()->UpdateSeason())
		return Dismiss();
	if (ProgressBarRef)
		ProgressBarRef->Refresh();
	if (BoxingPassFrameRef)
		BoxingPassFrameRef->RefreshRewards();
}

void UPG2BoxingPassBase::OnProfileChanged()
{
	if (ProgressBarRef)
		ProgressBarRef->Refresh();
	if (BoxingPassFrameRef)
		BoxingPassFrameRef->FollowPlayer();
}

void UPG2BoxingPassBase::OnPopupClosed()
{
	Super::OnPopupClosed();
	GetPG2GameInstance()->GetControllerBoxingPassWidgets()->BoxingPassMainWidget = nullptr;
}
