/*
 * Keeps an end time on the caller's clock and works out the time left from it at each Update. The
 * warning and UpdateOtherText judge by that stored value, so Update should run before them.
 */
#include "Shared/Countdown.h"

#include "Core/Culture/Internationalization.h"

void FCountdown::SetSecondsLeft(double Now, float Seconds)
{
	EndTime = Now + Seconds;
	SecondsLeft = Seconds;
}

bool FCountdown::Update(double Now)
{
	SecondsLeft = FMath::Max(static_cast<float>(EndTime - Now), 0.0f);
	// The exchange runs only when no time is left, so a new SetSecondsLeft needs Rearm before the
	// end is reported again.
	return SecondsLeft <= 0.0f && !std::exchange(bFinished, true);
}

void FCountdown::SetSwapInterval(double Now, float Seconds)
{
	constexpr float FadeSeconds = 0.5f;
	SwapInterval = FMath::Max(Seconds + FadeSeconds, 1.0f);
	NextSwapTime = Now + SwapInterval;
}

bool FCountdown::UpdateOtherText(double Now, bool bHasOtherText)
{
	constexpr float LastSeconds = 11.0f;
	if (!bHasOtherText || SecondsLeft <= LastSeconds)
		return bOtherText = bHasOtherText && SecondsLeft < 1.0f;
	if (Now < NextSwapTime)
		return bOtherText;
	NextSwapTime = Now + SwapInterval;
	return bOtherText = !bOtherText;
}

FString FCountdown::GetSeparator()
{
	const FString Language = FInternationalization::Get().GetCurrentCulture()->GetTwoLetterISOLanguageName();
	for (const TCHAR* Dense : {TEXT("zh"), TEXT("ko"), TEXT("ja"), TEXT("th")})
	{
		if (Language == Dense)
			return TEXT(":");
	}
	return TEXT(" : ");
}
