#include "EventScreens/PG2LiveOpsCompletedWidget.h"

#include "EventScreens/PG2ControllerLiveOpsWidgets.h"
#include "Events/PG2ControllerLiveOps.h"
#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "EventScreens/PG2LiveOpsTaskSummary.h"
#include "Game/PG2GameInstance.h"
#include "UI/Widgets/HorizontalBox.h"
#include "UI/Widgets/Image.h"
#include "UMG/Common/PG2ScrollBox.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;

static FString GetText(const TCHAR* Key)
{
	return GetText(TEXT("LIVE OPS"), Key);
}

void UPG2LiveOpsCompletedWidget::Setup(const FString& Source)
{
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	LiveOps.ClaimAllCompletedRewards();
	const FLiveOpsEvent& Event = LiveOps.GetEvent();
	ShowArt(Event);
	SetText(
		TitleTextRef, GetText(TEXT("THE_NAME_IS_OVER")).Replace(TEXT("<NAME>"), *Event.GetTitleInOneLine()).ToUpper());
	SetText(CompletedTextRef, GetText(TEXT("THE_BLOOD_SWEAT_TEARS")));
	SetText(OwnedTextRef, GetText(TEXT("OWNED")));
	ShowTasks(Event);
	ShowRewards(Event);
	LiveOps.SendEventAnalytics(TEXT("liveOps_endPopup"), Source);
	LiveOps.ArchiveFinishedEvent();
	PlaySound(TEXT("CUE_NextLevel-LevelUP"));
}

void UPG2LiveOpsCompletedWidget::ShowTasks(const FLiveOpsEvent& Event)
{
	if (!TasksScrollBoxRef)
		return;
	for (const FLiveOpsTask& Task : Event.Tasks)
	{
		auto* Row = CreateWidget<UPG2LiveOpsTaskSummary>(GetPG2GameInstance(),
			GetPG2GameInstance()->GetControllerLiveOpsWidgets()->LiveOpsSingleTaskSummaryWidgetClass);
		if (!Row)
			return;
		Row->Setup(Event, Task);
		TasksScrollBoxRef->AddChild(Row);
	}
	ShowScrollFurniture(Event.Tasks.Num());
}

void UPG2LiveOpsCompletedWidget::ShowRewards(const FLiveOpsEvent& Event)
{
	constexpr int32 MostInLine = 5;
	int32 Count = 0;
	if (Event.bMainRewardClaimed)
	{
		AddReward(RewardsLine1HorizontalBoxRef, Event.MainReward);
		++Count;
	}
	bool bTaskRewarded = false;
	for (const FLiveOpsTask& Task : Event.Tasks)
	{
		// Nobody gets anything for a task that he has paid to be rid of.
		if (!Task.bClaimed || Task.bSkipped)
			continue;
		AddReward(Count < MostInLine ? RewardsLine1HorizontalBoxRef : RewardsLine2HorizontalBoxRef, Task.Reward);
		++Count;
		bTaskRewarded = true;
	}
	WidgetHelpers::Show(OwnedTextRef, bTaskRewarded);
}

void UPG2LiveOpsCompletedWidget::AddReward(UHorizontalBox* Line, const FString& Reward) const
{
	auto* Summary = CreateWidget<UPG2LiveOpsRewardSummary>(
		GetPG2GameInstance(), GetPG2GameInstance()->GetControllerLiveOpsWidgets()->LiveOpsSingleTaskRewardWidgetClass);
	if (!Summary || !Line)
		return;
	Summary->SetReward(Reward);
	if (Summary->BackgroundRef && Reward.Equals(GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().MainReward))
		Summary->BackgroundRef->SetColorAndOpacity(FLinearColor(0.25f, 0.0f, 0.0f));
	Line->AddChildToHorizontalBox(Summary)->SetSize(ESlateSizeRule::Fill);
}

void UPG2LiveOpsCompletedWidget::ClosePopup()
{
	Dismiss();
}

void UPG2LiveOpsCompletedWidget::OnPopupClosed()
{
	Super::OnPopupClosed();
	GetPG2GameInstance()->GetControllerLiveOpsWidgets()->ReleaseCompletedWidget();
}
