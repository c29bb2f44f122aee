#pragma once

#include "Platform/DrawList.h"

struct FDrawTarget;

/** Draws with the processor what canvases collected, as a graphics card would. */
class FPixelPainter
{
public:
	/** Replaces this part. Neither what comes before the first batch is seen, nor a background that is null. */
	static void Draw(const FDrawList& List, int32 FirstBatch, const FDrawTarget& Target, const FColor* Background,
		const FIntRect& Area);
};
