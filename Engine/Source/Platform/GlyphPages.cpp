#include "Platform/GlyphPages.h"

FGlyphPages::FPlace FGlyphPages::Add(const FPicture& Glyph)
{
	if (Glyph.Size.X > PageSize || Glyph.Size.Y > PageSize)
		return {FTextureResource::FromPicture(TEXT("Large glyph"), Glyph), {{}, Glyph.Size}};

	if (Pen.X + Glyph.Size.X > PageSize)
	{
		Pen = {0, Pen.Y + RowHeight + Gap};
		RowHeight = 0;
	}
	if (!Page || Pen.Y + Glyph.Size.Y > PageSize)
	{
		Page = FTextureResource::FromPicture(TEXT("Glyphs"), FPicture({PageSize, PageSize}));
		Pen = {};
		RowHeight = 0;
	}

	const FPlace Place{Page, {Pen, Pen + Glyph.Size}};
	Page->Update(Pen, Glyph);
	Pen.X += Glyph.Size.X + Gap;
	RowHeight = FMath::Max(RowHeight, Glyph.Size.Y);
	return Place;
}
