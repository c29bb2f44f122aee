#include "Platform/FontFace.h"

#include "Core/Forever.h"
#include "Core/Log.h"
#include "Platform/GlyphPages.h"
#include "Platform/SeenText.h"

#include <SDL_ttf.h>

#include <filesystem>

DEFINE_LOG_CATEGORY_STATIC(LogFont, Log, All);

namespace
{
constexpr const char* Folders[] = {
	"/usr/share/fonts/truetype/roboto/unhinted",
	"/usr/share/fonts/truetype/droid",
	"/usr/share/fonts/truetype/nanum",
	"/usr/share/fonts/truetype/lohit-devanagari",
	"/usr/share/fonts/truetype/tlwg",
	"/usr/share/fonts/truetype/dejavu",
	"/usr/share/fonts/truetype/ancient-scripts",
};

/** Asked in this order for characters that a face lacks. */
const TCHAR* const Fallbacks[] = {TEXT("RobotoCondensed-Regular"), TEXT("DroidSansFallbackFull"),
	TEXT("NanumBarunGothic"), TEXT("Garuda"), TEXT("Lohit-Devanagari"), TEXT("DejaVuSansCondensed"),
	TEXT("Symbola_hint")};

_TTF_Font* Open(const FString& Name)
{
	static const bool bReady = TTF_Init() == 0;
	for (const char* Folder : Folders)
	{
		const std::filesystem::path File = std::filesystem::path(Folder) / (Name.ToUtf8() + ".ttf");
		if (bReady && std::filesystem::exists(File))
			return TTF_OpenFont(File.c_str(), 16);
	}
	return nullptr;
}

const TCHAR* GetNearestName(const FString& Name)
{
	static constexpr const TCHAR* Styles[][2] = {
		{TEXT("Black"), TEXT("RobotoCondensed-Bold")},
		{TEXT("Bold"), TEXT("RobotoCondensed-Bold")},
		{TEXT("Medium"), TEXT("RobotoCondensed-Medium")},
		{TEXT("Light"), TEXT("RobotoCondensed-Light")},
	};
	for (const auto& Style : Styles)
	{
		if (Name.Contains(Style[0]))
			return Style[1];
	}
	return TEXT("RobotoCondensed-Regular");
}

FPicture TakePicture(SDL_Surface* Surface)
{
	FPicture Picture({Surface->w, Surface->h});
	for (int32 Y = 0; Y < Surface->h; ++Y)
		std::memcpy(&Picture.Pixels[Y * Surface->w], static_cast<const uint8*>(Surface->pixels) + Y * Surface->pitch,
			static_cast<size_t>(Surface->w) * 4);
	SDL_FreeSurface(Surface);
	return Picture;
}
}

FFontFace& FFontFace::Find(const FString& Name)
{
	static auto& Known = MakeForever<TMap<FString, FFontFace*>>();
	if (FFontFace** Face = Known.Find(Name))
		return **Face;

	_TTF_Font* Font = Open(Name);
	FFontFace* Face = nullptr;
	if (Font)
		Face = new FFontFace(Font);
	else if (const FString Nearest = GetNearestName(Name); Nearest != Name)
		Face = &Find(Nearest);
	else
	{
		PG_LOG(
			LogFont, Error, TEXT("%s.ttf is missing, so texts can't be seen. Run ./play, which installs it."), *Name);
		Face = new FFontFace(nullptr);
	}
	Known.Add(Name, Face);
	return *Face;
}

float FFontFace::GetWidth(const FString& Text, int32 PixelSize)
{
	FSize& Size = GetSize(PixelSize);
	float Width = 0.0f;
	FString Buffer;
	for (const TCHAR Char : GetSeenText(Text, Buffer))
		Width += GetAdvance(Size, Char, PixelSize);
	return Width;
}

const FGlyph& FFontFace::GetGlyph(TCHAR Char, int32 PixelSize)
{
	FSize& Size = GetSize(PixelSize);
	if (const FGlyph* Glyph = Size.Glyphs.Find(Char))
		return *Glyph;
	FGlyph Glyph = FindFor(Char).DrawGlyph(Char, PixelSize, Size.Ascent);
	Glyph.Advance = GetAdvance(Size, Char, PixelSize);
	return Size.Glyphs.Add(Char, Glyph);
}

FFontFace::FSize& FFontFace::GetSize(int32 PixelSize)
{
	if (FSize* Size = Sizes.Find(PixelSize))
		return *Size;
	FSize& Size = Sizes.Add(PixelSize);
	Size.LineHeight = PixelSize * 1.2f;
	if (Font)
	{
		TTF_SetFontSize(Font, PixelSize);
		Size.LineHeight = static_cast<float>(TTF_FontHeight(Font));
		Size.Ascent = static_cast<float>(TTF_FontAscent(Font));
	}
	return Size;
}

float FFontFace::GetAdvance(FSize& Size, TCHAR Char, int32 PixelSize)
{
	if (const float* Advance = Size.Advances.Find(Char))
		return *Advance;

	int Advance = PixelSize / 2;
	if (_TTF_Font* Known = FindFor(Char).Font)
	{
		TTF_SetFontSize(Known, PixelSize);
		TTF_GlyphMetrics32(Known, static_cast<Uint32>(Char), nullptr, nullptr, nullptr, nullptr, &Advance);
	}
	return Size.Advances.Add(Char, static_cast<float>(Advance));
}

FGlyph FFontFace::DrawGlyph(TCHAR Char, int32 PixelSize, float LineAscent)
{
	static auto& Pages = MakeForever<FGlyphPages>();
	FGlyph Glyph;
	if (!Font || FChar::IsWhitespace(Char))
		return Glyph;

	TTF_SetFontSize(Font, PixelSize);
	int Left = 0;
	TTF_GlyphMetrics32(Font, static_cast<Uint32>(Char), &Left, nullptr, nullptr, nullptr, nullptr);
	if (SDL_Surface* Surface = TTF_RenderGlyph32_Blended(Font, static_cast<Uint32>(Char), {255, 255, 255, 255}))
	{
		const FGlyphPages::FPlace Place = Pages.Add(TakePicture(Surface));
		Glyph.Page = Place.Page;
		Glyph.Place = Place.Area;
		// A character from another face stands on the same base line.
		Glyph.Bearing = {static_cast<float>(FMath::Min(Left, 0)), LineAscent - GetSize(PixelSize).Ascent};
	}
	return Glyph;
}

FFontFace& FFontFace::FindFor(TCHAR Char)
{
	const auto Knows = [Char](const FFontFace& Face)
	{ return Face.Font && TTF_GlyphIsProvided32(Face.Font, static_cast<Uint32>(Char)); };
	if (!Font || Knows(*this))
		return *this;
	for (const TCHAR* Name : Fallbacks)
	{
		FFontFace& Face = Find(Name);
		if (Knows(Face))
			return Face;
	}
	return *this;
}
