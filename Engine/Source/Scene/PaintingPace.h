#pragma once

#include "Core/CoreTypes.h"

/** Gives up what makes pictures fine on machines that can't keep up with the screen, and takes it back when they can.
 */
class FPaintingPace
{
public:
	explicit FPaintingPace(int32 InMostEconomy) : MostEconomy(InMostEconomy) {}

	/** How many steps plainer the next picture has to be. */
	int32 GetEconomy() const { return Economy; }
	/** What the latest picture took. */
	void Add(float Seconds);

private:
	const int32 MostEconomy;
	int32 Economy = 0;
	float Average = 0.0f;
	/** Pictures since the last change. */
	int32 Pictures = 0;
	/** How many quick pictures it takes to believe in a finer one. More each time that was wrong. */
	int32 Patience = 300;
};
