#include "Shared/SettingFactor.h"

#include "Core/Math.h"

#include <cmath>

namespace
{
/** A double holds it without a crumb as long as the result has 32 bits. */
double Multiply(int32 Count, float Factor)
{
	constexpr double Whole = 1000000.0;
	return Count * std::round(Factor * Whole) / Whole;
}

int32 ToCount(double Value)
{
	return static_cast<int32>(FMath::Clamp<double>(Value, MIN_int32, MAX_int32));
}
}

int32 SettingFactor::MultiplyAndCut(int32 Count, float Factor)
{
	return ToCount(std::trunc(Multiply(Count, Factor)));
}

int32 SettingFactor::MultiplyAndRoundUp(int32 Count, float Factor)
{
	return ToCount(std::ceil(Multiply(Count, Factor)));
}
