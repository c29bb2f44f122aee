#pragma once

#include "Shared/Countdown.h"
#include "UMG/Common/PG2UserWidget.h"
#include "World/TimerManager.h"
#include "PG2ControlTimerWidget.generated.h"

class UPG2TextBlock;

DECLARE_MULTICAST_DELEGATE(FPG2OnTimerFinished);

/** Counts down to a moment on the clock of all events, and says once that it has come. */
UCLASS()
class UPG2ControlTimerWidget : public UPG2UserWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() UPG2TextBlock* TextBlockRef;
	/** The text goes and comes back as another one. */
	UPROPERTY() UWidgetAnimation* AlphaAnimationRef;
	UPROPERTY() UWidgetAnimation* PulseAnimationRef;
	// clang-format on

	FPG2OnTimerFinished OnTimerFinished;

	/** Forgets what was set below. */
	void StartTimer(float Seconds, bool bRunning = true, bool bNewLongFormat = false);
	void SetTimeLeft(float Seconds);
	/** Seconds. */
	float GetTimeLeft();

	/** The colour is for the last seconds up to the threshold. The pulse begins right after it, and never ends. */
	void SetTimerParams(float Threshold, const FLinearColor& Color, bool bPulse = false);
	void SetPulseSpeed(float Speed) { PulseSpeed = Speed; }
	void SetTextColor(const FLinearColor& Color);
	/** Until the next change. */
	void SetTimerText(const FString& Text);
	void SetSeparator(const FString& Text) { Separator = Text; }
	void SetPrefix(const FString& Text) { Prefix = Text; }
	/** Takes turns with the time, but not in the last seconds. */
	void SetBlinkText(const FString& Text) { BlinkText = Text; }
	void SetBlinkInterval(float Seconds);

	// The animation calls these.

	UFUNCTION(BlueprintCallable)
	void MiddleOfAnimationEventOccured();
	UFUNCTION(BlueprintCallable)
	void AlphaChangeAnimationFinished() { bAlphaAnimationPlaying = false; }

protected:
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	FCountdown Countdown;
	bool bTimerRunning = false;
	bool bLongFormat = false;
	FString Separator;
	FString Prefix;
	FTimerHandle RefreshTimer;

	FLinearColor WarningColor;
	FLinearColor OriginalTextColor;
	bool bPulseBelowThreshold = false;
	bool bPulseStarted = false;
	float PulseSpeed = 1.0f;

	FString BlinkText;
	bool bAlphaAnimationPlaying = false;

	void UpdateTimer();
	void UpdateBlink();
	void UpdateLook();
	FString GetTimeText() const;
};
