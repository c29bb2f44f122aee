#pragma once

#include "Core/CoreTypes.h"

/**
 * Loud moments add up to more than a loudspeaker can do, and what is cut off crackles. This one turns everything down
 * for as long as it takes, and slowly up again.
 */
class FSoundLimiter
{
public:
	/** Left and right take turns. */
	void Process(float* Samples, int32 Pairs);

private:
	float Volume = 1.0f;
};
