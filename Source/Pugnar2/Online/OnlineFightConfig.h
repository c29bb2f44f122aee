#pragma once

#include "Core/CoreTypes.h"

namespace OnlineFightConfig
{
inline const TCHAR* const Section = TEXT("OnlineFightConfig");
/** What holds for every other player's boxer whom the computer leads. */
inline const TCHAR* const GhostSection = TEXT("AllMultiGhostsConfig");
inline const TCHAR* const StartingPoints = TEXT("1000,1200,1400,1600,1800,2000");
/** Scores stay below it. */
inline constexpr int32 ScoreRange = 1 << 16;
}
