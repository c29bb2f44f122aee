#include "EventScreens/PG2LiveOpsTask.h"

#include "Events/EventRewards.h"
#include "Events/PG2ControllerBoxingNight.h"
#include "Events/PG2ControllerLiveOps.h"
#include "EventScreens/PG2LiveOpsRewardSummary.h"
#include "EventScreens/PG2LiveOpsWidget.h"
#include "Game/PG2GameInstance.h"
#include "Popups/PG2PopupDoubleRewardWidget.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/PG2Utils.h"
#include "UI/Widgets/Image.h"
#include "UI/Widgets/VerticalBox.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/WidgetHelpers.h"

using WidgetHelpers::SetText;
using WidgetHelpers::Show;

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("LIVE OPS"), Key);
}
}

void UPG2LiveOpsTask::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	OnClick(WholeTaskButtonRef, &UPG2LiveOpsTask::WholeTaskButtonReleased);
	OnClick(SkipButtonRef, &UPG2LiveOpsTask::SkipButtonReleased);
	if (ClaimButtonRef)
	{
		ClaimButtonRef->SetButtonText(GetText(TEXT("LOTTERY"), TEXT("CLAIM")));
		OnClick(ClaimButtonRef, &UPG2LiveOpsTask::ClaimButtonReleased);
	}
	if (YesButtonRef)
	{
		YesButtonRef->SetButtonText(GetText(TEXT("YES")));
		OnClick(YesButtonRef, &UPG2LiveOpsTask::YesButtonReleased);
	}
	if (NoButtonRef)
	{
		NoButtonRef->SetButtonText(GetText(TEXT("NO")));
		OnClick(NoButtonRef, &UPG2LiveOpsTask::NoButtonReleased);
	}
	SetText(SkipTextRef, GetText(TEXT("SKIP")));
	SetText(SkipThisTaskTextRef, GetText(TEXT("THIS_TASK")));
}

const FLiveOpsTask& UPG2LiveOpsTask::GetTask() const
{
	// A tile that was turned turns back, also when its event has gone by then.
	static const FLiveOpsTask Gone;
	const TArray<FLiveOpsTask>& Tasks = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().Tasks;
	return Tasks.IsValidIndex(TaskIndex) ? Tasks[TaskIndex] : Gone;
}

bool UPG2LiveOpsTask::AreAllNightsWanted() const
{
	return GetTask().Kind == ELiveOpsTaskKind::DefeatBoxingNightBosses
		&& GetTask().Target == GetPG2GameInstance()->GetControllerBoxingNight()->GetNightCount();
}

void UPG2LiveOpsTask::Setup(UPG2LiveOpsWidget* InParent, int32 InTaskIndex)
{
	ParentWidget = InParent;
	TaskIndex = InTaskIndex;
	EventEnd = GetPG2GameInstance()->GetControllerLiveOps()->GetEvent().EndTimestamp;
	SetText(TaskNameTextRef, GetTask().GetTitle());
	const FString Description = GetTask().GetDescription(AreAllNightsWanted());
	SetText(TaskHintTextRef, Description);
	SetText(TaskDescriptionTextRef, Description);
	if (ControlRewardWidgetRef)
		ControlRewardWidgetRef->SetReward(
			GetTask().bClaimed ? GetTask().Reward : ChooseReward(*GetPG2GameInstance(), GetTask().Reward));
	if (RewardGlowImageRef)
		RewardGlowImageRef->SetColorAndOpacity(ParentWidget->GetRewardGlowColor());
	Show(AllReversElementsCanvasPanelRef, false);
	RefreshLook();
}

void UPG2LiveOpsTask::RefreshLook()
{
	const FLiveOpsTask& Task = GetTask();
	const bool bClaimable = Task.bCompleted && !Task.bClaimed;
	// What is done needs no explanation.
	if (Task.bCompleted && bShowingReverse)
		TaskSwitch();
	Show(CompletedBackgroundRef, Task.bCompleted);
	UPG2LiveOpsPopup::ShowCompletedColors(
		CompletedBackgroundRef, GetPG2GameInstance()->GetControllerLiveOps()->GetEvent());
	SetText(TaskProgressTextRef,
		Task.bCompleted ? GetText(TEXT("CAREER"), TEXT("COMPLETED_POST"))
						: FString::Printf(TEXT("%d/%d"), Task.Progress, Task.Target));
	Show(TaskProgressTextRef, Task.bUnlocked && !bClaimable);
	Show(TaskNameTextRef, Task.bUnlocked);
	Show(TaskHintTextRef, Task.bUnlocked && !Task.bCompleted);
	Show(LockedTaskBGImageRef, !Task.bUnlocked);
	Show(LockedTaskTextBlockRef, !Task.bUnlocked);
	Show(ClaimButtonRef, bClaimable);
	Show(DoneRef, Task.bClaimed);
	Show(SkipElementsCanvasRef, false);
	if (WholeTaskButtonRef)
		WholeTaskButtonRef->SetVisibility(
			Task.bUnlocked && !bClaimable ? ESlateVisibility::Visible : ESlateVisibility::HitTestInvisible);
	RefreshSkipButton();
	RefreshWaiting();
	PlayNews();
}

void UPG2LiveOpsTask::RefreshWaiting()
{
	const FLiveOpsTask& Task = GetTask();
	if (SkipButtonRef && Task.SkipCurrency == TEXT("RV"))
		SkipButtonRef->SetRenderOpacity(ParentWidget->CanShowVideo() ? 1.0f : 0.35f);
	if (Task.bUnlocked)
		return;
	if (Task.TasksToUnlock > 0)
		return SetText(LockedTaskTextBlockRef,
			GetText(TEXT("TASK_BLOCKED_PROGRESS")).Replace(TEXT("<X>"), *FString::FromInt(Task.TasksToUnlock)));
	constexpr int64 SecondsPerHour = 3600;
	const UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	const int64 Left =
		LiveOps.GetEvent().StartTimestamp + Task.TimeToUnlock * SecondsPerHour - LiveOps.GetCurrentTimestamp();
	SetText(LockedTaskTextBlockRef,
		GetText(TEXT("TASK_BLOCKED_TIME"))
			.Replace(TEXT("<X>"),
				*(TEXT("\n")
					+ PG2Utils::FormatTimeSpan(
						false, false, TEXT(" : "), static_cast<float>(FMath::Max<int64>(Left, 0))))));
}

void UPG2LiveOpsTask::PlayNews()
{
	const FLiveOpsTask& Task = GetTask();
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	if (Task.bUnlocked && !Task.bUnlockFlagWU)
	{
		PlayAnimation(UnlockTaskAnimationRef);
		LiveOps.SetTaskWUFlag(TaskIndex);
	}
	if (Task.bCompleted && !Task.bCompletedBySkip)
	{
		PlayAnimation(CompleteTaskAnimationRef);
		LiveOps.SetTaskCTFlag(true, TaskIndex);
	}
}

// --- Turning around

void UPG2LiveOpsTask::WholeTaskButtonReleased()
{
	if (bSwitching)
		return;
	constexpr float Quietly = 0.2f;
	bSwitching = true;
	PlayAnimation(CanvasSwitchAnimationRef);
	PlaySound(TEXT("CUE_GUI_ContractCardTurn"), Quietly);
}

void UPG2LiveOpsTask::TaskSwitch()
{
	bShowingReverse = !bShowingReverse;
	Show(AllFrontElementsCanvasPanelRef, !bShowingReverse);
	Show(AllReversElementsCanvasPanelRef, bShowingReverse);
	Show(SkipElementsCanvasRef, false);
	RefreshSkipButton();

	constexpr float SwitchBackDelay = 5.0f;
	FTimerManager& Timers = GetPG2GameInstance()->GetTimerManager();
	Timers.ClearTimer(SwitchBackTimer);
	if (bShowingReverse)
		Timers.SetTimer(SwitchBackTimer, FTimerDelegate::CreateWeakLambda(this, [this] { WholeTaskButtonReleased(); }),
			SwitchBackDelay);
}

// --- Reward

void UPG2LiveOpsTask::ClaimButtonReleased()
{
	const bool bDoublingEnabled = GetPG2GameInstance()->GetControllerOnlineSettings()->GetBool(
		TEXT("DoubleRewardEnabled"), TEXT("LiveOpsSeq"), true);
	const FString Reward = GetTask().Reward;
	if (!bDoublingEnabled || !UPG2PopupDoubleRewardWidget::CanDouble(Reward) || !ParentWidget->CanShowVideo())
		return ClaimReward(Reward);
	UPG2PopupDoubleRewardWidget::Open(
		*GetHUD(), Reward, FPG2OnRewardClaimed::CreateUObject(this, &UPG2LiveOpsTask::ClaimReward));
}

void UPG2LiveOpsTask::ClaimReward(const FString& Reward)
{
	UPG2ControllerLiveOps& LiveOps = *GetPG2GameInstance()->GetControllerLiveOps();
	// What is left of an event that is over has been given, and the next one has tasks of its own.
	if (LiveOps.GetEvent().EndTimestamp != EventEnd || !LiveOps.GetEvent().Tasks.IsValidIndex(TaskIndex))
		return;
	LiveOps.SetTaskReward(TaskIndex, Reward);
	LiveOps.ClaimTaskReward(TaskIndex, false);
	if (ControlRewardWidgetRef)
		ControlRewardWidgetRef->SetReward(GetTask().Reward);
	PlayAnimation(ClaimTaskRewardAnimationRef);
	PlaySound(TEXT("CUE_PrizeGiven"));
	RefreshLook();
}

// --- Skipping

void UPG2LiveOpsTask::RefreshSkipButton()
{
	const FLiveOpsTask& Task = GetTask();
	const bool bVideo = Task.SkipCurrency == TEXT("RV");
	const bool bShown = bShowingReverse && Task.bUnlocked && !Task.bCompleted && Task.bSkippable;
	if (SkipButtonRef)
		SkipButtonRef->SetVisibility(bShown ? ESlateVisibility::Visible : ESlateVisibility::Collapsed);
	const FString Price = bVideo ? FString::Printf(TEXT("%d/%d"), Task.SkipPrice - Task.SkipVideoCount, Task.SkipPrice)
								 : FString::FromInt(Task.SkipPrice);
	for (UPG2TextBlock* Text : {SkipPriceTextRef, FullSkipPriceTextRef})
		SetText(Text, Price);
	for (UPG2Image* Image : {SkipCurrencyImageRef, FullSkipCurrencyImageRef})
	{
		if (Image)
			Image->ShowAtlasItem(UPG2LiveOpsWidget::GetPricePicture(Task.SkipCurrency));
	}
}

void UPG2LiveOpsTask::SkipButtonReleased()
{
	if (GetTask().SkipCurrency != TEXT("RV") || ParentWidget->CanShowVideo())
		Show(SkipElementsCanvasRef, true);
}

void UPG2LiveOpsTask::NoButtonReleased()
{
	Show(SkipElementsCanvasRef, false);
}

void UPG2LiveOpsTask::YesButtonReleased()
{
	ParentWidget->SkipTask(TaskIndex);
}
