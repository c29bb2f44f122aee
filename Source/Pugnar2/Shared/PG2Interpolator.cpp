/*
 * Init stores a way and picks its curve, and each Tick writes the value for the elapsed share of
 * the time until Finish ends it. The target belongs to the caller and must outlive the ticks.
 */
#include "Shared/PG2Interpolator.h"

static constexpr float HalfPi = PI * 0.5f;

void FPG2Interpolator::Init(
	float* InTarget, EInterpolationType Type, float InFrom, float InEaseTo, float InFinalValue, float InDuration)
{
	// In the order of EInterpolationType, whose value is the index.
	static constexpr FEase Eases[] = {
		[](float A, float B, float Time) { return Time > 0.0f && Time < 1.0f ? B : A; },
		[](float A, float B, float Time) { return A + Time * (B - A); },
		[](float A, float B, float Time) { return A + (FMath::Sin((Time - 1.0f) * HalfPi) + 1.0f) * (B - A); },
		[](float A, float B, float Time) { return A + FMath::Sin(Time * HalfPi) * (B - A); },
		[](float A, float B, float Time) { return A + (0.5f * FMath::Sin((Time - 0.5f) * PI) + 0.5f) * (B - A); },
	};

	bFinished = false;
	Target = InTarget;
	From = InFrom;
	EaseTo = InEaseTo;
	FinalValue = InFinalValue;
	Duration = InDuration;
	Elapsed = 0.0f;
	const size_t Index = static_cast<size_t>(Type);
	Ease = Eases[Index < std::size(Eases) ? Index : 0];
}

void FPG2Interpolator::Tick(float DeltaTime)
{
	Elapsed += DeltaTime;
	if (bFinished)
		return;
	// At exactly Duration the curve still writes, with a Time of 1; FinalValue comes only with a
	// later tick.
	if (Elapsed > Duration)
		return Finish(true);
	if (Ease && Target)
		*Target = Ease(From, EaseTo, Duration > 0.0f ? Elapsed / Duration : 1.0f);
}

void FPG2Interpolator::Finish(bool bWriteFinalValue)
{
	bFinished = true;
	if (bWriteFinalValue && Target)
		*Target = FinalValue;
}
