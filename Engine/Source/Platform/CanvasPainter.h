#pragma once

#include "Platform/DrawList.h"

struct FDrawTarget;

/** Draws what canvases collected. */
class FCanvasPainter
{
public:
	/** Brings everything up to date that the list shows on a target of this size. */
	static void Prepare(const FDrawList& List, const FIntPoint& Size);
	/** Replaces the whole target. */
	static void Draw(const FDrawList& List, const FDrawTarget& Target, const FColor& Background);
	/** The rest of the target shows the same already. A card draws it all the same. */
	static void Draw(
		const FDrawList& List, const FDrawTarget& Target, const FColor& Background, const FIntRect& Changed);
};
