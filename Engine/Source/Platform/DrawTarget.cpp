#include "Platform/DrawTarget.h"

#include <epoxy/gl.h>

void FDrawTarget::Use() const
{
	glBindFramebuffer(GL_FRAMEBUFFER, Framebuffer);
	glViewport(0, 0, Size.X, Size.Y);
}

void FDrawTarget::Clear(const FColor& Color) const
{
	if (Pixels)
	{
		std::fill_n(Pixels, Size.X * Size.Y, Color.A == 0 ? FColor::Transparent : Color);
		return;
	}
	Use();
	const FLinearColor Share = Color.ReinterpretAsLinear();
	glClearColor(Share.R * Share.A, Share.G * Share.A, Share.B * Share.A, Share.A);
	glClear(GL_COLOR_BUFFER_BIT);
}

FPicture FDrawTarget::Read() const
{
	FPicture Picture(Size);
	if (Pixels)
	{
		std::copy_n(Pixels, Size.X * Size.Y, Picture.Pixels.GetData());
		return Picture;
	}
	Use();
	glReadPixels(0, 0, Size.X, Size.Y, GL_BGRA, GL_UNSIGNED_BYTE, Picture.Pixels.GetData());
	FColor* Pixels = Picture.Pixels.GetData();
	for (int32 Row = 0; IsUpsideDown() && Row < Size.Y / 2; ++Row)
		std::swap_ranges(Pixels + Row * Size.X, Pixels + (Row + 1) * Size.X, Pixels + (Size.Y - 1 - Row) * Size.X);
	return Picture;
}
