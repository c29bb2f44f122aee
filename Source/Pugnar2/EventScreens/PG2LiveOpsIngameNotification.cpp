#include "EventScreens/PG2LiveOpsIngameNotification.h"

#include "Events/PG2LiveOpsTypes.h"
#include "Game/PG2GameInstance.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsIngameNotification::EnqueueTask(const FLiveOpsTask& Task, const FString& Image)
{
	Queue.Add({Task.GetTitle(),
		Task.Progress < Task.Target ? FString::Printf(TEXT("%d/%d"), Task.Progress, Task.Target)
									: GetText(TEXT("CAREER"), TEXT("COMPLETED_POST")),
		Image});
	ShowNext();
}

void UPG2LiveOpsIngameNotification::ShowNext()
{
	if (Queue.IsEmpty() || bShowing)
		return;
	bShowing = true;
	const FReport Report = Queue[0];
	Queue.RemoveAt(0);
	WidgetHelpers::SetText(TaskNameTextRef, Report.TaskName);
	WidgetHelpers::SetText(TaskProgressTextRef, Report.Progress);
	if (BoxerImageRef)
		BoxerImageRef->ShowAtlasItem(Report.Image);
	PlayAnimation(SlideInAnimationRef);
	PlaySound(TEXT("CUE_perk_SlideIn"));
}

void UPG2LiveOpsIngameNotification::SlideInAnimationEnded()
{
	GetPG2GameInstance()->GetTimerManager().SetTimer(StayTimer,
		FTimerDelegate::CreateWeakLambda(this, [this] { PlayAnimation(SlideOutAnimationRef); }), NotificationStayTime);
}

void UPG2LiveOpsIngameNotification::SlideOutAnimationEnded()
{
	bShowing = false;
	ShowNext();
}

void UPG2LiveOpsIngameNotification::NativeDestruct()
{
	// A new level: what was on its way doesn't come any more.
	bShowing = false;
	GetPG2GameInstance()->GetTimerManager().ClearTimer(StayTimer);
	Super::NativeDestruct();
}
