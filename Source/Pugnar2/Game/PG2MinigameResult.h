#pragma once

#include "Core/CoreTypes.h"

/** How the last exercise in the gym went. Those that an exercise doesn't count stay 0. */
struct FPG2MinigameResult
{
	int32 Score = 0;
	int16 PerfectStrikes = 0;
	int16 GoodStrikes = 0;
	int16 BarelyStrikes = 0;
	int16 Misses = 0;
	int16 LeftJumps = 0;
	int16 RightJumps = 0;
	int16 BothLegsJumps = 0;
	int16 LeftPunches = 0;
	int16 RightPunches = 0;
	int16 BothHandsPunches = 0;
	/** Of two to six hits. */
	int16 Combos[5] = {};
	/** Until the exercise was over. */
	int16 Seconds = 0;
};
