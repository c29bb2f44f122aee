#pragma once

#include "Platform/DrawList.h"

struct FDrawTarget;

/** Draws what canvases collected. */
class FCanvasPainter
{
public:
	/** Replaces the whole target. */
	static void Draw(const FDrawList& List, const FDrawTarget& Target, const FColor& Background);
};
