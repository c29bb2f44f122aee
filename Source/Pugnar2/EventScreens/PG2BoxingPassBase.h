#pragma once

#include "UMG/Common/PG2PopupWidget.h"
#include "PG2BoxingPassBase.generated.h"

class UPG2BoxingNightTutorial;
class UPG2BoxingPassFrame;
class UPG2BoxingPassProgressBar;
class UPG2ControlTimerWidget;
class UPG2TextBlock;

/** The season of the boxing pass: its levels with their rewards, and how long they can be reached. */
UCLASS()
class UPG2BoxingPassBase : public UPG2PopupWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2BoxingPassFrame* BoxingPassFrameRef;
	UPROPERTY() UPG2BoxingPassProgressBar* ProgressBarRef;
	UPROPERTY() UPG2Button* CloseButtonRef;
	UPROPERTY() UPG2TextBlock* TitleTextRef;
	UPROPERTY() UPG2ControlTimerWidget* TimerWidgetRef;
	UPROPERTY() UPG2TextBlock* EndsInText;
	UPROPERTY() UPG2BoxingNightTutorial* TutorialLayerRef;
	// clang-format on

	// clang-format off
	UFUNCTION() void ClosePopup();
	/** The season is over. */
	void OnTimerFinished() { ClosePopup(); }
	UFUNCTION() void OnTutorialButtonReleased();
	// clang-format on
	virtual void OnCloseRequested() override { ClosePopup(); }
	virtual void OnProfileReplaced() override;
	virtual void OnProfileChanged() override;
	virtual void OnPopupClosed() override;

protected:
	virtual void NativeOnInitialized() override;

private:
	void ShowTutorial();
};
