#pragma once

#include "Platform/DrawList.h"

struct FDrawTarget;

/** Draws with the processor what canvases collected, as a graphics card would. */
class FPixelPainter
{
public:
	/** Replaces the whole target. What comes before the first batch isn't seen. */
	static void Draw(const FDrawList& List, int32 FirstBatch, const FDrawTarget& Target, const FColor& Background);
};
