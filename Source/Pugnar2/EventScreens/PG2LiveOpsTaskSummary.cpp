#include "EventScreens/PG2LiveOpsTaskSummary.h"

#include "Events/PG2LiveOpsTypes.h"
#include "UI/Widgets/Image.h"
#include "UMG/Common/WidgetHelpers.h"

void UPG2LiveOpsTaskSummary::Setup(const FLiveOpsTask& Task, const FLinearColor& CompletedColor)
{
	WidgetHelpers::SetText(TaskNameTextRef, Task.GetTitle());
	WidgetHelpers::SetText(TaskProgressTextRef,
		Task.bCompleted ? GetText(TEXT("CAREER"), TEXT("COMPLETED_POST"))
						: FString::Printf(TEXT("%d/%d"), Task.Progress, Task.Target));
	if (BackgroundImageRef && Task.bCompleted)
		BackgroundImageRef->SetColorAndOpacity(CompletedColor);
}
