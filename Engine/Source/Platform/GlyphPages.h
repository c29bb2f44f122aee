#pragma once

#include "Core/IntRect.h"
#include "Platform/TextureResource.h"

/** Textures that drawn characters are packed into, in rows. All faces and sizes share them, so text needs few of them.
 */
class FGlyphPages
{
public:
	struct FPlace
	{
		FTextureRef Page;
		FIntRect Area;
	};

	FPlace Add(const FPicture& Glyph);

private:
	static constexpr int32 PageSize = 1024;
	/** Linear filtering reads one pixel beyond the edge. */
	static constexpr int32 Gap = 1;

	FTextureRef Page;
	FIntPoint Pen;
	int32 RowHeight = 0;
};
