#pragma once

#include "Core/String.h"

/** What a graphics card says of itself. Nothing of it is taken on trust: a small picture has to prove it. */
struct FCardAnswers
{
	/** Blocks of numbers begin at multiples of this, in bytes, and how large one may be. */
	int32 BlockStep = 0;
	int32 LargestBlock = 0;
	int32 LargestTexture = 0;
	int32 MostLayers = 0;
	/** What was wrong with the small picture; empty for nothing. */
	FString Fault;

	static FCardAnswers Ask();
	/** What keeps it from drawing levels; empty for nothing. */
	FString FindObstacle() const;
};
