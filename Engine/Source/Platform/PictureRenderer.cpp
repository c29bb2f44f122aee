#include "Platform/PictureRenderer.h"

#include "Platform/Rasterizer.h"

void FPictureRenderer::Draw(const FDrawList& List, const FColor& Background)
{
	Picture.Pixels.Init(Background, Picture.Pixels.Num());
	FRasterizer::Draw(List, Picture);
}
