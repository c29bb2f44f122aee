#pragma once

#include "Platform/TextureResource.h"

class UObject;

/** What an area is filled with: a part of a texture in a colour. */
struct FCanvasPaint
{
	FTextureRef Texture;
	FLinearColor Color = FLinearColor::White;
	/** The top left corner of the part, and its size, in fractions of the texture. */
	FVector2D UV;
	FVector2D UVSize{1.0f, 1.0f};

	/** From a texture or a material; plain white from anything else. */
	static FCanvasPaint From(const UObject* Source);
};
