#pragma once

#include "Core/CoreTypes.h"

/**
 * Whole numbers times a factor of the settings, as people reckon it: 100 times 1.2 is 120. A float holds a little more
 * than 1.2, and who rounded up would have 121. Six places behind the point count.
 */
namespace SettingFactor
{
int32 MultiplyAndCut(int32 Count, float Factor);
int32 MultiplyAndRoundUp(int32 Count, float Factor);
}
