/*
 * Maps a share of time to a value between two others. Each family of curves has only its soft
 * start written out; EaseBy mirrors it for the rest.
 */
#include "Animation/Easing.h"

#include "Core/Math.h"

namespace
{
using FStart = float (*)(float Alpha, float Exponent);

float Sinusoidal(float Alpha, float)
{
	return 1.0f - FMath::Cos(Alpha * PI * 0.5f);
}

float Power(float Alpha, float Exponent)
{
	return FMath::Pow(Alpha, Exponent);
}

float Exponential(float Alpha, float)
{
	// The power would still be about 0.001 at 0, so the start is set to exactly 0.
	return Alpha <= 0.0f ? 0.0f : FMath::Pow(2.0f, 10.0f * (Alpha - 1.0f));
}

float Circular(float Alpha, float)
{
	return 1.0f - FMath::Sqrt(1.0f - Alpha * Alpha);
}

/** The functions come in threes after Linear and Step: in, out, in-out. The other two follow from the first. */
float EaseBy(FStart Start, int32 Kind, float Alpha, float Exponent)
{
	if (Kind == 0)
		return Start(Alpha, Exponent);
	if (Kind == 1)
		return 1.0f - Start(1.0f - Alpha, Exponent);
	// With exponent 2 and Alpha 0.25, in gives 0.0625, out 0.4375 and in-out 0.125.
	return Alpha < 0.5f ? 0.5f * Start(2.0f * Alpha, Exponent) : 1.0f - 0.5f * Start(2.0f - 2.0f * Alpha, Exponent);
}
}

float Ease(float From, float To, float Alpha, EEasingFunc Function, float BlendExponent, int32 Steps)
{
	static constexpr FStart Starts[] = {&Sinusoidal, &Power, &Exponential, &Circular};
	const float Time = FMath::Clamp(Alpha, 0.0f, 1.0f);
	if (Function == EEasingFunc::Linear)
		return FMath::Lerp(From, To, Time);
	if (Function == EEasingFunc::Step)
	{
		// Two steps at 0.6 give 0.5; To itself comes only at 1.
		const float Count = static_cast<float>(FMath::Max(Steps, 1));
		return FMath::Lerp(From, To, FMath::FloorToFloat(Time * Count) / Count);
	}
	// Relies on Starts having the order of the enum: EaseOut has index 4, so Power and kind 1.
	const int32 Index = static_cast<int32>(Function) - static_cast<int32>(EEasingFunc::SinusoidalIn);
	return FMath::Lerp(From, To, EaseBy(Starts[Index / 3], Index % 3, Time, BlendExponent));
}
