#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2LiveOpsPopup.generated.h"

class UPG2Image;
class UPG2ScrollBox;
class UPG2Slider;
class UPG2TextBlock;
class UVerticalBox;
struct FLiveOpsEvent;

/** What the two screens of a live event have in common: its look, and a row of tasks that may be longer than they are.
 */
UCLASS(Abstract)
class UPG2LiveOpsPopup : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2Image* BackgroundImageRef;
	UPROPERTY() UPG2Image* BoxerImageRef;
	UPROPERTY() UPG2Image* MainFlagImageRef;
	UPROPERTY() UPG2ScrollBox* TasksScrollBoxRef;
	UPROPERTY() UWidget* ScrollBoxSliderCanvasPanelRef;
	UPROPERTY() UPG2Slider* ScrollBoxSliderRef;
	UPROPERTY() UWidget* LeftArrowScaleBoxRef;
	UPROPERTY() UWidget* RightArrowScaleBoxRef;
	UPROPERTY() UWidgetAnimation* FlagWavingAnimationRef;
	// clang-format on

	UFUNCTION()
	virtual void ClosePopup() {}
	virtual void OnCloseRequested() override { ClosePopup(); }
	/** Fills the background of a task that is done, from the event's upper colour to its lower one. */
	static void ShowCompletedColors(UVerticalBox* Background, const FLiveOpsEvent& Event);

	UFUNCTION()
	void OnUserScrolledScrollBox(float CurrentOffset);
	UFUNCTION()
	void OnScrollBoxSliderValueChanged(float Value);

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

	void ShowArt(const FLiveOpsEvent& Event);
	/** Few tasks need nothing to scroll with. */
	void ShowScrollFurniture(int32 TaskCount);
	/** "255,200,0"; the other colour for anything else. */
	static FLinearColor ReadColor(const FString& Text, const FLinearColor& Otherwise);

private:
	bool bScrollArrows = false;

	void UpdateArrows();
};
