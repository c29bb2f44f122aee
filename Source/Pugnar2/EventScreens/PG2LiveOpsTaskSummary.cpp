#include "EventScreens/PG2LiveOpsTaskSummary.h"

#include "Events/PG2LiveOpsTypes.h"
#include "EventScreens/PG2LiveOpsPopup.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsTaskSummary::Setup(const FLiveOpsEvent& Event, const FLiveOpsTask& Task)
{
	WidgetHelpers::SetText(TaskNameTextRef, Task.GetTitle());
	WidgetHelpers::SetText(TaskProgressTextRef,
		Task.bCompleted ? GetText(TEXT("CAREER"), TEXT("COMPLETED_POST"))
						: FString::Printf(TEXT("%d/%d"), Task.Progress, Task.Target));
	if (Task.bCompleted)
		UPG2LiveOpsPopup::ShowCompletedColors(CompletedBackgroundRef, Event);
}
