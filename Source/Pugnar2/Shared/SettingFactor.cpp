#include "Shared/SettingFactor.h"

#include "Core/Math.h"

#include <cmath>

namespace
{
constexpr int64 Whole = 1000000;

int64 Multiply(int32 Count, float Factor)
{
	return Count * static_cast<int64>(std::round(static_cast<double>(Factor) * Whole));
}

int32 ToCount(int64 Value)
{
	return static_cast<int32>(FMath::Clamp<int64>(Value, MIN_int32, MAX_int32));
}
}

int32 SettingFactor::MultiplyAndCut(int32 Count, float Factor)
{
	return ToCount(Multiply(Count, Factor) / Whole);
}

int32 SettingFactor::MultiplyAndRoundUp(int32 Count, float Factor)
{
	const int64 Product = Multiply(Count, Factor);
	return ToCount(Product / Whole + (Product % Whole > 0 ? 1 : 0));
}
