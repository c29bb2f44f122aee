#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2LiveOpsTask.generated.h"

class UImage;
class UPG2Image;
class UPG2LiveOpsRewardSummary;
class UPG2LiveOpsWidget;
class UPG2RhomboidButtonWidget;
class UPG2TextBlock;
class UVerticalBox;
struct FLiveOpsTask;

/** The tile of one task. A tap turns it around: behind it stands what to do, and what it costs to be rid of it. */
UCLASS()
class UPG2LiveOpsTask : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UVerticalBox* CompletedBackgroundRef;
	UPROPERTY() UPG2TextBlock* TaskNameTextRef;
	UPROPERTY() UPG2TextBlock* TaskProgressTextRef;
	/** On either side. */
	UPROPERTY() UPG2TextBlock* TaskHintTextRef;
	UPROPERTY() UPG2TextBlock* TaskDescriptionTextRef;
	UPROPERTY() UPG2LiveOpsRewardSummary* ControlRewardWidgetRef;
	UPROPERTY() UImage* RewardGlowImageRef;
	UPROPERTY() UPG2RhomboidButtonWidget* ClaimButtonRef;
	UPROPERTY() UPG2Button* WholeTaskButtonRef;
	UPROPERTY() UWidget* MainCanvasPanelRef;
	UPROPERTY() UWidget* AllFrontElementsCanvasPanelRef;
	UPROPERTY() UWidget* AllReversElementsCanvasPanelRef;
	UPROPERTY() UWidget* LockedTaskBGImageRef;
	UPROPERTY() UPG2TextBlock* LockedTaskTextBlockRef;
	UPROPERTY() UWidget* DoneRef;
	UPROPERTY() UPG2Button* SkipButtonRef;
	UPROPERTY() UPG2TextBlock* SkipTextRef;
	UPROPERTY() UPG2Image* SkipCurrencyImageRef;
	UPROPERTY() UPG2TextBlock* SkipPriceTextRef;
	/** Asks again before anything is paid. */
	UPROPERTY() UWidget* SkipElementsCanvasRef;
	UPROPERTY() UPG2TextBlock* SkipThisTaskTextRef;
	UPROPERTY() UPG2Image* FullSkipCurrencyImageRef;
	UPROPERTY() UPG2TextBlock* FullSkipPriceTextRef;
	UPROPERTY() UPG2RhomboidButtonWidget* YesButtonRef;
	UPROPERTY() UPG2RhomboidButtonWidget* NoButtonRef;
	UPROPERTY() UWidgetAnimation* CanvasSwitchAnimationRef;
	UPROPERTY() UWidgetAnimation* UnlockTaskAnimationRef;
	UPROPERTY() UWidgetAnimation* CompleteTaskAnimationRef;
	UPROPERTY() UWidgetAnimation* ClaimTaskRewardAnimationRef;
	// clang-format on

	void Setup(UPG2LiveOpsWidget* InParent, int32 InTaskIndex);
	/** Shows the task as it is now. */
	void RefreshLook();
	/** Once a second: the time until it opens, and whether there is a video to skip it with. */
	void RefreshWaiting();

	// clang-format off
	UFUNCTION() void ClaimButtonReleased();
	UFUNCTION() void WholeTaskButtonReleased();
	UFUNCTION() void SkipButtonReleased();
	UFUNCTION() void YesButtonReleased();
	UFUNCTION() void NoButtonReleased();
	/** In the middle of the turn, and at its end. */
	UFUNCTION() void TaskSwitch();
	UFUNCTION() void TaskHasBeenSwitched() { bSwitching = false; }
	// clang-format on

protected:
	virtual void NativeOnInitialized() override;

private:
	UPROPERTY()
	UPG2LiveOpsWidget* ParentWidget;
	int32 TaskIndex = INDEX_NONE;
	/** Of the event that it belongs to. */
	int64 EventEnd = 0;
	bool bShowingReverse = false;
	bool bSwitching = false;
	FTimerHandle SwitchBackTimer;

	const FLiveOpsTask& GetTask() const;
	bool AreAllNightsWanted() const;
	void ClaimReward(const FString& Reward);
	void RefreshSkipButton();
	/** Each is played once; the event remembers. */
	void PlayNews();
};
