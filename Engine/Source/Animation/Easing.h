#pragma once

#include "Core/CoreTypes.h"
#include "Object/ObjectMacros.h"
#include "Easing.generated.h"

/** How something goes from one value to another. "In" starts softly, "out" stops softly. */
UENUM()
enum class EEasingFunc : uint8
{
	Linear,
	Step,
	SinusoidalIn,
	SinusoidalOut,
	SinusoidalInOut,
	EaseIn,
	EaseOut,
	EaseInOut,
	ExpoIn,
	ExpoOut,
	ExpoInOut,
	CircularIn,
	CircularOut,
	CircularInOut
};

/** Alpha is the share of the time. The exponent is for the ease functions, the number of steps for `Step`. */
float Ease(float From, float To, float Alpha, EEasingFunc Function, float BlendExponent = 2.0f, int32 Steps = 2);
