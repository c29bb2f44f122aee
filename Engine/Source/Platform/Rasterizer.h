#pragma once

#include "Platform/DrawList.h"

/**
 * Fills triangles in a picture. Pictures of the game without a window and the contents of render targets come from
 * here, the same on every machine.
 */
class FRasterizer
{
public:
	static void Draw(const FDrawList& List, FPicture& Target);
};
