#include "UMG/Common/PG2ControlTimerWidget.h"

#include "Core/Clock.h"
#include "Core/Culture/Internationalization.h"
#include "Core/Set.h"
#include "Shared/ServerTime.h"
#include "Game/PG2GameInstance.h"
#include "Shared/PG2Utils.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2ControlTimerWidget::StartTimer(float Seconds, bool bRunning, bool bNewLongFormat)
{
	constexpr float RefreshSeconds = 0.5f;
	Separator = FCountdown::GetSeparator();
	Prefix.Empty();
	BlinkText.Empty();
	SetBlinkInterval(0.0f);
	bAlphaAnimationPlaying = false;
	// The last time may have ended in red.
	if (Countdown.IsWarning())
		SetTextColor(OriginalTextColor);
	if (std::exchange(bPulseStarted, false))
	{
		StopAnimation(PulseAnimationRef);
		TextBlockRef->Font.OutlineSettings.OutlineSize = 0;
	}
	Countdown.WarningThreshold = -1.0f;
	if (TextBlockRef)
		OriginalTextColor = TextBlockRef->ColorAndOpacity;
	bLongFormat = bNewLongFormat;
	bTimerRunning = bRunning;
	SetTimeLeft(Seconds);
	SetTimerText(GetTimeText());
	if (UPG2GameInstance* GameInstance = GetPG2GameInstance())
		GameInstance->GetTimerManager().SetTimer(
			RefreshTimer, this, &UPG2ControlTimerWidget::UpdateTimer, RefreshSeconds, true);
}

void UPG2ControlTimerWidget::ReleaseSlateResources(bool bReleaseChildren)
{
	if (UPG2GameInstance* GameInstance = GetPG2GameInstance())
		GameInstance->GetTimerManager().ClearTimer(RefreshTimer);
	Super::ReleaseSlateResources(bReleaseChildren);
}

void UPG2ControlTimerWidget::SetTimeLeft(float Seconds)
{
	Countdown.SetSecondsLeft(static_cast<double>(ServerTime::GetNow()), static_cast<float>(FMath::TruncToInt(Seconds)));
	if (Seconds > 0.0f)
		Countdown.Rearm();
	UpdateTimer();
}

float UPG2ControlTimerWidget::GetTimeLeft()
{
	UpdateTimer();
	return Countdown.GetSecondsLeft();
}

void UPG2ControlTimerWidget::SetTimerParams(float Threshold, const FLinearColor& Color, bool bPulse)
{
	Countdown.WarningThreshold = Threshold;
	WarningColor = Color;
	bPulseBelowThreshold = bPulse;
}

void UPG2ControlTimerWidget::SetTextColor(const FLinearColor& Color)
{
	if (TextBlockRef)
		TextBlockRef->SetColorAndOpacity(Color);
}

void UPG2ControlTimerWidget::SetTimerText(const FString& Text)
{
	if (TextBlockRef)
		TextBlockRef->SetString(Text);
}

void UPG2ControlTimerWidget::SetBlinkInterval(float Seconds)
{
	Countdown.SetSwapInterval(FClock::GetSeconds(), Seconds);
}

FString UPG2ControlTimerWidget::GetTimeText() const
{
	return Prefix + PG2Utils::FormatTimeSpan(bLongFormat, false, Separator, Countdown.GetSecondsLeft());
}

void UPG2ControlTimerWidget::UpdateTimer()
{
	const int64 Now = ServerTime::GetNow();
	if (!bTimerRunning || Now < 0)
		return;
	const bool bFinished = Countdown.Update(static_cast<double>(Now));
	UpdateBlink();
	UpdateLook();
	if (bFinished)
		OnTimerFinished.Broadcast();
}

void UPG2ControlTimerWidget::UpdateBlink()
{
	const bool bBefore = Countdown.IsOtherTextShown();
	if (Countdown.UpdateOtherText(FClock::GetSeconds(), !BlinkText.IsEmpty()) == bBefore)
		return;
	if (!AlphaAnimationRef)
		return MiddleOfAnimationEventOccured();
	bAlphaAnimationPlaying = true;
	PlayAnimation(AlphaAnimationRef);
}

void UPG2ControlTimerWidget::MiddleOfAnimationEventOccured()
{
	SetTimerText(Countdown.IsOtherTextShown() ? BlinkText : GetTimeText());
}

void UPG2ControlTimerWidget::UpdateLook()
{
	if (!TextBlockRef)
		return;
	if (!Countdown.IsOtherTextShown() && !bAlphaAnimationPlaying)
		SetTimerText(GetTimeText());
	const FLinearColor& Wanted = Countdown.IsWarning() ? WarningColor : OriginalTextColor;
	if (!bPulseStarted && TextBlockRef->ColorAndOpacity != Wanted)
		SetTextColor(Wanted);
	if (!bPulseBelowThreshold || bPulseStarted || Countdown.GetSecondsLeft() >= Countdown.WarningThreshold)
		return;
	constexpr int32 Endless = 0;
	bPulseStarted = true;
	TextBlockRef->Font.OutlineSettings.OutlineSize = 1;
	PlayAnimation(PulseAnimationRef, 0.0f, Endless, EUMGSequencePlayMode::Forward, PulseSpeed);
}
