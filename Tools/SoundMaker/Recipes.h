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
	/** Quieter than usual. */
	float Volume = 1.0f;
};

/** Empty for a recipe that nobody knows. */
FWave MakeSound(const FOrder& Order);
/** A piece that can be repeated: "rock", "electro", "hiphop" and so on. The pitch sets its tempo. */
FWave MakeMusic(const FOrder& Order);
/** One of the numbers from one to ten, which the order has as its seed. */
FWave MakeCount(const FOrder& Order);
/** A word in the letters of Voice.cpp: "wUn". */
FWave Speak(const std::string& Word, float Pitch, float Length, uint32_t Seed);
