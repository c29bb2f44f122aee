#pragma once

#include "HUD/TWHUDObject.h"
#include "Shared/Countdown.h"
#include "PG2ControlTimer.generated.h"

class UPG2ControlTimer;
class UTWHUDTextBox;

DECLARE_MULTICAST_DELEGATE_OneParam(FControlTimerEvent, UPG2ControlTimer*);

/** Counts down by the clock on the wall, also while the game is paused and the device sleeps. */
UCLASS()
class UPG2ControlTimer : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The alignment is a text box's. */
	static UPG2ControlTimer* Create(UTWHUDObject* Parent, const FName& LayoutName, const FLinearColor& Color,
		bool bStartRunning, int32 TextAlignment, float Seconds)
	{
		return Make<UPG2ControlTimer>(Parent, LayoutName, Color, bStartRunning, TextAlignment, Seconds);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FLinearColor& Color, bool bStartRunning,
		int32 TextAlignment, float Seconds);

	/** Before each refresh, so that the time can still be changed. */
	FControlTimerEvent OnTimerRefreshed;
	/** Once, when it reaches zero. */
	FControlTimerEvent OnTimerFinished;
	bool bShowClockIcon = true;
	/** Otherwise a time of days has no seconds. */
	bool bSecondsWithDays = false;
	/** Of the letters behind the numbers. */
	FString UnitColorHex = TEXT("b0b0b0");

	virtual void SetTime(float Seconds);
	/** Shows with the next refresh. */
	virtual void SetTimeSilently(float Seconds);
	virtual int32 GetRemainingSeconds();
	/** Goes on from where it was paused. */
	virtual void Resume();
	virtual void Pause();

	/** "1D : 02H : 03M", each letter in its own colour. */
	virtual FString FormatTime(float Seconds) const;
	virtual void Refresh();

	/** Between the parts of the time. */
	virtual void SetSeparator(const FString& NewSeparator) { Separator = NewSeparator; }
	virtual void SetPrefix(const FString& NewPrefix) { Prefix = NewPrefix; }
	/** Takes turns with the time, and stays when that has run out. */
	virtual void SetAltLabel(const FString& Label) { AltLabel = Label; }
	virtual void SetSwapInterval(float Seconds);
	/** How it looks for the last seconds. */
	void SetTextStyle(float Threshold, bool bPulse, const FLinearColor& Color);
	bool IsWarning() const { return Countdown.IsWarning(); }

	virtual void SetSize(const FVector2D& NewSize) override;
	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UTWHUDTextBox* TextBox;
	FString Separator = FCountdown::GetSeparator();
	FString Prefix;
	FString AltLabel;
	FLinearColor NormalColor = FLinearColor::White;

	FCountdown Countdown;
	bool bRunning = false;
	/** From one label to the other. */
	bool bFading = false;

	bool bPulseInWarning = false;
	FLinearColor WarningColor = FLinearColor::White;

	void FadeToOtherLabel();
	void OnFadedOut(UObject* Target, FName TweenName);
	void UpdateWarning();
	void UpdateText();
};
