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
	static const TSet<FString> DenseLanguages = {TEXT("zh"), TEXT("ko"), TEXT("ja"), TEXT("th")};
	const FString Language = FInternationalization::Get().GetCurrentCulture()->GetTwoLetterISOLanguageName();
	Separator = DenseLanguages.Contains(Language) ? TEXT(":") : TEXT(" : ");
	Prefix.Empty();
	BlinkText.Empty();
	SetBlinkInterval(0.0f);
	bBlinkState = bAlphaAnimationPlaying = false;
	WarningThreshold = -1.0f;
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
	EndTime = ServerTime::GetNow() + FMath::TruncToInt(Seconds);
	TimeLeft = Seconds;
	if (Seconds > 0.0f)
		bFinishedSent = false;
	UpdateTimer();
}

float UPG2ControlTimerWidget::GetTimeLeft()
{
	UpdateTimer();
	return TimeLeft;
}

void UPG2ControlTimerWidget::ResumeTimer()
{
	bTimerRunning = true;
	SetTimeLeft(TimeLeft);
}

void UPG2ControlTimerWidget::SetTimerParams(float Threshold, const FLinearColor& Color, bool bPulse)
{
	WarningThreshold = Threshold;
	WarningColor = Color;
	bPulseBelowThreshold = bPulse;
}

void UPG2ControlTimerWidget::SetTextColor(const FLinearColor& Color)
{
	if (TextBlockRef)
		TextBlockRef->SetColorAndOpacity(Color);
}

void UPG2ControlTimerWidget::SetTextOutlineColor(const FLinearColor& Color)
{
	if (TextBlockRef)
		TextBlockRef->Font.OutlineSettings = {.OutlineSize = 0, .OutlineColor = Color};
}

void UPG2ControlTimerWidget::SetTimerText(const FString& Text)
{
	if (TextBlockRef)
		TextBlockRef->SetString(Text);
}

void UPG2ControlTimerWidget::SetBlinkInterval(float Seconds)
{
	constexpr float FadeSeconds = 0.5f;
	BlinkInterval = FMath::Max(Seconds + FadeSeconds, 1.0f);
	NextBlinkTime = FClock::GetSeconds() + BlinkInterval;
}

FString UPG2ControlTimerWidget::GetTimeText() const
{
	return Prefix + PG2Utils::FormatTimeSpan(bLongFormat, false, Separator, TimeLeft);
}

void UPG2ControlTimerWidget::UpdateTimer()
{
	const int64 Now = ServerTime::GetNow();
	if (!bTimerRunning || Now < 0)
		return;
	TimeLeft = static_cast<float>(FMath::Max<int64>(EndTime - Now, 0));
	UpdateBlink();
	UpdateLook();
	if (TimeLeft <= 0.0f && !std::exchange(bFinishedSent, true))
		OnTimerFinished.Broadcast();
}

void UPG2ControlTimerWidget::UpdateBlink()
{
	constexpr float LastSeconds = 11.0f;
	const bool bBefore = bBlinkState;
	if (BlinkText.IsEmpty())
		bBlinkState = false;
	else if (TimeLeft < 1.0f)
		bBlinkState = true;
	else if (TimeLeft <= LastSeconds)
		bBlinkState = false;
	else if (FClock::GetSeconds() >= NextBlinkTime)
	{
		NextBlinkTime = FClock::GetSeconds() + BlinkInterval;
		bBlinkState = !bBlinkState;
	}
	if (bBlinkState == bBefore)
		return;
	if (!AlphaAnimationRef)
		return MiddleOfAnimationEventOccured();
	bAlphaAnimationPlaying = true;
	PlayAnimation(AlphaAnimationRef);
}

void UPG2ControlTimerWidget::MiddleOfAnimationEventOccured()
{
	SetTimerText(bBlinkState ? BlinkText : GetTimeText());
}

void UPG2ControlTimerWidget::UpdateLook()
{
	if (!TextBlockRef)
		return;
	if (!bBlinkState && !bAlphaAnimationPlaying)
		SetTimerText(GetTimeText());
	const FLinearColor& Wanted =
		WarningThreshold > 0.0f && TimeLeft <= WarningThreshold ? WarningColor : OriginalTextColor;
	if (!bPulseStarted && TextBlockRef->ColorAndOpacity != Wanted)
		SetTextColor(Wanted);
	if (!bPulseBelowThreshold || bPulseStarted || TimeLeft >= WarningThreshold)
		return;
	constexpr int32 Endless = 0;
	bPulseStarted = true;
	TextBlockRef->Font.OutlineSettings.OutlineSize = 1;
	PlayAnimation(PulseAnimationRef, 0.0f, Endless, EUMGSequencePlayMode::Forward, PulseSpeed);
}
