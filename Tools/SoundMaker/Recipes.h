#pragma once

#include "Wave.h"

/** What a line of the table says of a sound. */
struct FOrder
{
	std::string Recipe;
	/** Higher or lower than usual. */
	float Pitch = 1.0f;
	/** Longer or shorter than usual. */
	float Length = 1.0f;
	/** Two sounds with another number differ a little. */
	uint32_t Seed = 1;
};

/** Empty for a recipe that nobody knows. */
FWave MakeSound(const FOrder& Order);
/** A piece that can be repeated: "rock", "electro", "hiphop" and so on. The pitch sets its tempo. */
FWave MakeMusic(const FOrder& Order);
