#pragma once

#include "Core/IntRect.h"
#include "Platform/TextureResource.h"

struct _TTF_Font;

/** One character at one size: how far it moves the pen, and its picture in a texture. */
struct FGlyph
{
	float Advance = 0.0f;
	/** From the pen at the top of the line to the top left corner of the picture. */
	FVector2D Bearing;
	/** Null for characters that leave no ink. */
	FTextureRef Page;
	FIntRect Place;
};

/** A typeface. Sizes are whole pixels. Every character is measured and drawn once for each size and then kept. */
class FFontFace : FNoncopyable
{
public:
	/** By the name of its file, such as "RobotoCondensed-Bold". An unknown name gives the face that comes nearest. */
	static FFontFace& Find(const FString& Name);

	float GetLineHeight(int32 PixelSize) { return GetSize(PixelSize).LineHeight; }
	float GetWidth(const FString& Text, int32 PixelSize);
	const FGlyph& GetGlyph(TCHAR Char, int32 PixelSize);

private:
	struct FSize
	{
		float LineHeight = 0.0f;
		float Ascent = 0.0f;
		TMap<TCHAR, float> Advances;
		TMap<TCHAR, FGlyph> Glyphs;
	};

	/** Null on a machine without any font: text then has a width but isn't seen. */
	_TTF_Font* Font;
	TMap<int32, FSize> Sizes;

	explicit FFontFace(_TTF_Font* InFont) : Font(InFont) {}
	FSize& GetSize(int32 PixelSize);
	float GetAdvance(FSize& Size, TCHAR Char, int32 PixelSize);
	FGlyph DrawGlyph(TCHAR Char, int32 PixelSize, float LineAscent);
	/** This face, or one that knows the character. */
	FFontFace& FindFor(TCHAR Char);
};
