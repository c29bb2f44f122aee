#include "UMG/Common/PG2ControlTimerWidget.h"

#include "Core/Clock.h"
#include "Shared/PG2Utils.h"
#include "UMG/Common/PG2TextBlock.h"

void UPG2ControlTimerWidget::StartTimer(bool bActive, int32 Seconds)
{
	AlternateText.Empty();
	StoppedSeconds = Seconds;
	bRunning = false;
	if (bActive)
		Resume();
	UpdateText();
}

void UPG2ControlTimerWidget::Stop()
{
	StoppedSeconds = GetSecondsLeft();
	bRunning = false;
}

void UPG2ControlTimerWidget::Resume()
{
	if (bRunning)
		return;
	EndTime = FClock::GetSeconds() + StoppedSeconds;
	bRunning = true;
}

int32 UPG2ControlTimerWidget::GetSecondsLeft() const
{
	return bRunning ? FMath::Max(FMath::CeilToInt(static_cast<float>(EndTime - FClock::GetSeconds())), 0) : StoppedSeconds;
}

void UPG2ControlTimerWidget::SetTimerParams(int32 InWarningThreshold, const FLinearColor& InWarningColor)
{
	WarningThreshold = InWarningThreshold;
	WarningColor = InWarningColor;
}

void UPG2ControlTimerWidget::SetAlternateText(const FString& Text, float SecondsForEach)
{
	AlternateText = Text;
	AlternateSeconds = SecondsForEach;
}

void UPG2ControlTimerWidget::SetTimerText(const FString& Text)
{
	if (TimerTextRef)
		TimerTextRef->SetString(Text);
}

void UPG2ControlTimerWidget::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (!bRunning)
		return;
	UpdateText();
	if (GetSecondsLeft() > 0)
		return;
	StoppedSeconds = 0;
	bRunning = false;
	OnTimerFinished.Broadcast(this);
}

void UPG2ControlTimerWidget::UpdateText()
{
	const int32 Seconds = GetSecondsLeft();
	const bool bAlternate = !AlternateText.IsEmpty() && AlternateSeconds > 0.0f
		&& FMath::TruncToInt(static_cast<float>(Seconds) / AlternateSeconds) % 2 == 1;
	SetTimerText(bAlternate ? AlternateText : PG2Utils::FormatTimeSpan(false, false, TEXT(" : "), static_cast<float>(Seconds)));
	if (TimerTextRef)
		TimerTextRef->SetColorAndOpacity(Seconds <= WarningThreshold ? WarningColor : FLinearColor::White);
}
