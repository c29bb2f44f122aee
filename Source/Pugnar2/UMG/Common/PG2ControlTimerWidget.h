#pragma once

#include "UMG/Common/PG2UserWidget.h"
#include "PG2ControlTimerWidget.generated.h"

class UPG2TextBlock;

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FPG2TimerWidgetEvent, UPG2UserWidget*, SenderWidget);

/** Counts down by the clock on the wall. */
UCLASS()
class UPG2ControlTimerWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UPG2TextBlock* TimerTextRef;
	/** Once, when the time is over. */
	UPROPERTY()
	FPG2TimerWidgetEvent OnTimerFinished;

	/** Shows the time in any case; one that isn't active stands still. */
	void StartTimer(bool bActive, int32 Seconds);
	void Stop();
	void Resume();
	int32 GetSecondsLeft() const;

	/** The last seconds have a colour of their own. */
	void SetTimerParams(int32 InWarningThreshold, const FLinearColor& InWarningColor);
	/** Takes turns with the time. */
	void SetAlternateText(const FString& Text, float SecondsForEach);
	/** Stands there in place of the time. */
	void SetTimerText(const FString& Text);

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;

private:
	double EndTime = 0.0;
	int32 StoppedSeconds = 0;
	bool bRunning = false;
	int32 WarningThreshold = 0;
	FLinearColor WarningColor = FLinearColor::Red;
	FString AlternateText;
	float AlternateSeconds = 0.0f;

	void UpdateText();
};
