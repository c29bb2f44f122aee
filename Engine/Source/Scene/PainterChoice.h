#pragma once

#include "Core/String.h"

/** Who draws levels. */
enum class EScenePainter : uint8
{
	/** The card wherever it can and is worth it. */
	Best,
	Card,
	Processor
};

/** What a graphics card says of itself. Nothing of it is taken on trust: a small picture has to prove it. */
struct FCardAnswers
{
	/** The driver draws on the processor, where a painter made for that is much quicker. */
	bool bIsProcessor = false;
	/** Blocks of numbers begin at multiples of this, in bytes, and how large one may be. */
	int32 BlockStep = 0;
	int32 LargestBlock = 0;
	int32 LargestTexture = 0;
	int32 MostLayers = 0;
	/** What was wrong with the small picture; empty for nothing. */
	FString Fault;

	/** What keeps it from drawing levels; empty for nothing. */
	FString FindObstacle() const;
};

/** Who draws levels on this machine, and what has to be said about it. */
struct FPainterChoice
{
	bool bCard = true;
	FString Reason;

	FPainterChoice(EScenePainter Wanted, bool bSomebodyWaits, const FCardAnswers& Answers);
};
