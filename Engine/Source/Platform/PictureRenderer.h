#pragma once

#include "Platform/Renderer.h"

/** Draws in memory, for the game without a window. */
class FPictureRenderer : public FRenderer
{
public:
	explicit FPictureRenderer(const FIntPoint& Size) : Picture(Size) {}

	FIntPoint GetSize() const override { return Picture.Size; }
	void Draw(const FDrawList& List, const FColor& Background = FColor::Black) override;
	FPicture TakePicture() override { return Picture; }

private:
	FPicture Picture;
};
