#pragma once

#include "CoreMinimal.h"

/**
 * What all countdowns have in common: the time that is left, the last of it as a warning, and another text that takes
 * turns with the time. Whoever shows one brings the clock.
 */
class FCountdown
{
public:
	float WarningThreshold = -1.0f;

	void SetSecondsLeft(double Now, float Seconds);
	/** The end may come once more. */
	void Rearm() { bFinished = false; }
	/** True once, when the time has run out. */
	bool Update(double Now);
	float GetSecondsLeft() const { return SecondsLeft; }
	bool IsWarning() const { return WarningThreshold > 0.0f && SecondsLeft <= WarningThreshold; }

	void SetSwapInterval(double Now, float Seconds);
	/** For the last seconds everybody wants to see the time, and after them the other text. */
	bool UpdateOtherText(double Now, bool bHasOtherText);
	bool IsOtherTextShown() const { return bOtherText; }

	/** Where letters are dense, nothing stands around the colon. */
	static FString GetSeparator();

private:
	double EndTime = 0.0;
	float SecondsLeft = 0.0f;
	bool bFinished = false;
	float SwapInterval = 1.0f;
	double NextSwapTime = 0.0;
	bool bOtherText = false;
};
