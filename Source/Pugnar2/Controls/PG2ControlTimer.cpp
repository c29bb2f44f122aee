#include "Controls/PG2ControlTimer.h"

#include "Controls/ControlAssets.h"
#include "Core/Clock.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"

void UPG2ControlTimer::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FLinearColor& Color,
	bool bStartRunning, int32 TextAlignment, float Seconds)
{
	Super::Init(NewParent, LayoutName);
	bWantsTick = true;
	bUseRenderTransform = true;
	NormalColor = Color;
	TextBox = UTWHUDTextBox::Create(
		this, NAME_None, FString(), {.Font = ControlAssets::GetMenuFont(), .Alignment = TextAlignment, .Color = Color});
	TextBox->SetSize(Size);
	SetSwapInterval(0.0f);
	bRunning = bStartRunning;
	SetTime(Seconds);
}

void UPG2ControlTimer::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (TextBox)
		TextBox->SetSize(NewSize);
}

void UPG2ControlTimer::SetTime(float Seconds)
{
	SetTimeSilently(Seconds);
	Countdown.Rearm();
	Refresh();
}

void UPG2ControlTimer::SetTimeSilently(float Seconds)
{
	Countdown.SetSecondsLeft(FClock::GetSecondsWithSleep(), Seconds);
}

int32 UPG2ControlTimer::GetRemainingSeconds()
{
	if (bRunning)
		Refresh();
	return FMath::TruncToInt(Countdown.GetSecondsLeft());
}

void UPG2ControlTimer::Resume()
{
	SetTime(Countdown.GetSecondsLeft());
	bRunning = true;
}

void UPG2ControlTimer::Pause()
{
	bRunning = false;
}

void UPG2ControlTimer::Tick(float DeltaSeconds)
{
	if (bRunning)
		Refresh();
}

void UPG2ControlTimer::Refresh()
{
	OnTimerRefreshed.Broadcast(this);
	if (Countdown.Update(FClock::GetSecondsWithSleep()))
		OnTimerFinished.Broadcast(this);
	const bool bBefore = Countdown.IsOtherTextShown();
	if (!bFading && Countdown.UpdateOtherText(FClock::GetSecondsWithSleep(), !AltLabel.IsEmpty()) != bBefore)
		FadeToOtherLabel();
	if (!bFading)
		UpdateText();
	UpdateWarning();
}

void UPG2ControlTimer::SetSwapInterval(float Seconds)
{
	Countdown.SetSwapInterval(FClock::GetSecondsWithSleep(), Seconds);
}

void UPG2ControlTimer::FadeToOtherLabel()
{
	if (AltLabel.IsEmpty() || !Owner || !Owner->TweenManager)
		return;
	bFading = true;
	Owner->TweenManager->AddOrReplaceTween(TextBox, TEXT("TweenInterchangeableLabel"), &TextBox->Alpha, 1.0f, 0.0f,
		{.Duration = 0.5f,
			.Method = InterpolationMethod_Smoothstep,
			.OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2ControlTimer::OnFadedOut)});
}

void UPG2ControlTimer::OnFadedOut(UObject* Target, FName TweenName)
{
	bFading = false;
	UpdateText();
	Owner->TweenManager->AddOrReplaceTween(
		TextBox, TweenName, &TextBox->Alpha, 0.0f, 1.0f, {.Duration = 0.5f, .Method = InterpolationMethod_Smoothstep});
}

void UPG2ControlTimer::UpdateText()
{
	if (Countdown.IsOtherTextShown())
		return TextBox->SetText(AltLabel);
	TextBox->SetText(Prefix + (bShowClockIcon ? TEXT("<clock> ") : TEXT("")) + FormatTime(Countdown.GetSecondsLeft()));
}

FString UPG2ControlTimer::FormatTime(float Seconds) const
{
	const FString UnitColor = Countdown.IsWarning() ? WarningColor.Quantize().ToHex().ToLower() : UnitColorHex;
	const auto GetUnit = [&](const TCHAR* Letter)
	{ return FString::Printf(TEXT("<color=%s>%s</color>"), *UnitColor, Letter); };

	const int32 Whole = FMath::TruncToInt(Seconds);
	const int32 Days = Whole / 86400;
	FString Text;
	if (Days > 0)
		Text = FString::FromInt(Days) + GetUnit(TEXT("D")) + Separator;
	Text += FString::Printf(TEXT("%02d%s%s%02d%s"), Whole / 3600 % 24, *GetUnit(TEXT("H")), *Separator, Whole / 60 % 60,
		*GetUnit(TEXT("M")));
	if (Days == 0 || bSecondsWithDays)
		Text += FString::Printf(TEXT("%s%02d%s"), *Separator, Whole % 60, *GetUnit(TEXT("S")));
	return Text;
}

void UPG2ControlTimer::SetTextStyle(float Threshold, bool bPulse, const FLinearColor& Color)
{
	Countdown.WarningThreshold = Threshold;
	bPulseInWarning = bPulse;
	WarningColor = Color;
}

void UPG2ControlTimer::UpdateWarning()
{
	const bool bWarning = Countdown.IsWarning() && !Countdown.IsOtherTextShown();
	TextBox->SetTextColor(bWarning ? WarningColor : NormalColor);
	const float Wave = FMath::Sin(2.0f * PI * static_cast<float>(FMath::Fractional(Countdown.GetSecondsLeft())));
	Scale = bWarning && bPulseInWarning ? FVector2D(1.05f + 0.05f * Wave) : FVector2D::UnitVector;
}
