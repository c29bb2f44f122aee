#include "EventScreens/PG2ControllerLiveOpsWidgets.h"

#include "Controllers/PG2ControllerWidgets.h"
#include "Events/PG2ControllerLiveOps.h"
#include "EventScreens/PG2LiveOpsBannerOfferWidget.h"
#include "EventScreens/PG2LiveOpsCompletedWidget.h"
#include "EventScreens/PG2LiveOpsIngameNotification.h"
#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "EventScreens/PG2LiveOpsTask.h"
#include "EventScreens/PG2LiveOpsTaskSummary.h"
#include "EventScreens/PG2LiveOpsWidget.h"
#include "Game/PG2GameInstance.h"
#include "Popups/PG2PopupDoubleRewardWidget.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

UPG2ControllerLiveOpsWidgets::UPG2ControllerLiveOpsWidgets()
{
	LiveOpsWidgetClass = UPG2LiveOpsWidget::StaticClass();
	LiveOpsSingleTaskWidgetClass = UPG2LiveOpsTask::StaticClass();
	LiveOpsIngameNotificationWidgetClass = UPG2LiveOpsIngameNotification::StaticClass();
	LiveOpsCompletedWidgetClass = UPG2LiveOpsCompletedWidget::StaticClass();
	LiveOpsSingleTaskSummaryWidgetClass = UPG2LiveOpsTaskSummary::StaticClass();
	LiveOpsSingleTaskRewardWidgetClass = UPG2LiveOpsRewardSummary::StaticClass();
	LiveOpsDoubleRewardWidgetClass = UPG2PopupDoubleRewardWidget::StaticClass();
	LiveOpsBannerOfferTemplate = UPG2LiveOpsBannerOfferWidget::StaticClass();
}

UClass* UPG2ControllerLiveOpsWidgets::GetBannerClass(const FString& Offer) const
{
	const FString Section = TEXT("LiveOpsOffer_") + Offer;
	const TSubclassOf<UUserWidget> Custom = CustomBannerOffersWidgetClasses.FindRef(Section);
	return Custom && GameInstance->GetControllerOnlineSettings()->GetBool(TEXT("UseCustomBannerOffer"), Section)
		? Custom
		: LiveOpsBannerOfferTemplate;
}

void UPG2ControllerLiveOpsWidgets::Follow(UPG2ControllerLiveOps& LiveOps)
{
	LiveOps.OnTaskProgress.AddUObject(this, &UPG2ControllerLiveOpsWidgets::NotifyTaskProgress);
}

void UPG2ControllerLiveOpsWidgets::NotifyTaskProgress(const FLiveOpsEvent& Event, int32 TaskIndex)
{
	if (Event.Tasks[TaskIndex].Progress <= 0 || !GameInstance->GetFirstLocalPlayerController())
		return;
	UPG2ControllerWidgets* Widgets = GameInstance->GetControllerWidgets();
	if (LiveOpsIngameNotificationWidget)
		Widgets->RegisterWidget(LiveOpsIngameNotificationWidget, EWA_Notification);
	else
		LiveOpsIngameNotificationWidget = Widgets->CreateWidget<UPG2LiveOpsIngameNotification>(
			LiveOpsIngameNotificationWidgetClass, EWA_Notification);
	if (LiveOpsIngameNotificationWidget)
		LiveOpsIngameNotificationWidget->EnqueueTask(Event.Tasks[TaskIndex], Event.EventMainImage);
}

bool UPG2ControllerLiveOpsWidgets::IsTellingProgress() const
{
	return LiveOpsIngameNotificationWidget && LiveOpsIngameNotificationWidget->IsShowing();
}

void UPG2ControllerLiveOpsWidgets::ShowEvent(const FString& Source)
{
	if (GameInstance->GetControllerLiveOps()->IsFinished())
		ShowCompletedWidget(Source);
	else
		ShowMainWidget(Source);
}

void UPG2ControllerLiveOpsWidgets::ShowAfterFight()
{
	const TCHAR* const Source = TEXT("AfterFight");
	UPG2ControllerLiveOps* LiveOps = GameInstance->GetControllerLiveOps();
	if (!LiveOps)
		return;
	// The next event begins when the player has seen what the last one brought.
	if (!LiveOps->GetEvent().Tasks.IsEmpty() && LiveOps->IsFinished() && LiveOps->TryActivate())
		ShowCompletedWidget(Source);
	else if (LiveOps->ShouldShowAfterFightPopup())
		ShowMainWidget(Source);
}

void UPG2ControllerLiveOpsWidgets::ShowMainWidget(const FString& Source)
{
	if (LiveOpsMainWidget || GameInstance->GetControllerLiveOps()->GetEvent().Tasks.IsEmpty())
		return;
	LiveOpsMainWidget = UPG2PopupWidget::Make<UPG2LiveOpsWidget>(GameInstance->GetMenuHUD(), LiveOpsWidgetClass);
	if (!LiveOpsMainWidget)
		return;
	LiveOpsMainWidget->Setup(Source);
	LiveOpsMainWidget->Present();
}

void UPG2ControllerLiveOpsWidgets::ReleaseMainWidget()
{
	if (LiveOpsMainWidget)
		LiveOpsMainWidget->Dismiss();
}

void UPG2ControllerLiveOpsWidgets::ShowCompletedWidget(const FString& Source)
{
	if (LiveOpsCompletedWidget)
		return;
	LiveOpsCompletedWidget =
		UPG2PopupWidget::Make<UPG2LiveOpsCompletedWidget>(GameInstance->GetMenuHUD(), LiveOpsCompletedWidgetClass);
	if (!LiveOpsCompletedWidget)
		return;
	LiveOpsCompletedWidget->Setup(Source);
	LiveOpsCompletedWidget->Present();
}

void UPG2ControllerLiveOpsWidgets::ReleaseCompletedWidget()
{
	LiveOpsCompletedWidget = nullptr;
}
