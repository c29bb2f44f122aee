#include "Platform/Picture.h"

#include "Core/Log.h"

#include <SDL_image.h>

#include <fstream>

DEFINE_LOG_CATEGORY_STATIC(LogPicture, Log, All);

namespace
{
FPicture TakePixels(SDL_Surface* Read, const FString& Name)
{
	SDL_Surface* Surface = Read ? SDL_ConvertSurfaceFormat(Read, SDL_PIXELFORMAT_ARGB8888, 0) : nullptr;
	SDL_FreeSurface(Read);
	if (!Surface)
	{
		PG_LOG(
			LogPicture, Warning, TEXT("%s: this is no picture that can be read: %s"), *Name, *FString(SDL_GetError()));
		return {};
	}

	FPicture Picture({Surface->w, Surface->h});
	for (int32 Row = 0; Row < Surface->h; ++Row)
	{
		const uint8* Line =
			static_cast<const uint8*>(Surface->pixels) + static_cast<size_t>(Row) * static_cast<size_t>(Surface->pitch);
		std::memcpy(&Picture.Pixels[Row * Surface->w], Line, sizeof(FColor) * static_cast<size_t>(Surface->w));
	}
	SDL_FreeSurface(Surface);
	return Picture;
}
}

FPicture FPicture::Load(const FString& File)
{
	return TakePixels(IMG_Load(File.ToUtf8().c_str()), File);
}

FPicture FPicture::Decode(const TArray<uint8>& Bytes, const FString& Name)
{
	return TakePixels(IMG_Load_RW(SDL_RWFromConstMem(Bytes.GetData(), Bytes.Num()), 1), Name);
}

FIntPoint FPicture::ReadSize(const FString& File)
{
	// A PNG begins with eight fixed bytes and a chunk whose first two numbers are width and height, high byte first.
	uint8 Start[24] = {};
	std::ifstream(File.ToUtf8(), std::ios::binary).read(reinterpret_cast<char*>(Start), sizeof(Start));
	if (std::memcmp(Start, "\x89PNG\r\n\x1a\n", 8) != 0)
		return Load(File).Size;
	return {Start[18] << 8 | Start[19], Start[22] << 8 | Start[23]};
}

bool FPicture::SavePng(const FString& File) const
{
	SDL_Surface* Surface = SDL_CreateRGBSurfaceWithFormatFrom(
		const_cast<FColor*>(Pixels.GetData()), Size.X, Size.Y, 32, Size.X * 4, SDL_PIXELFORMAT_ARGB8888);
	const bool bSaved = Surface && IMG_SavePNG(Surface, File.ToUtf8().c_str()) == 0;
	SDL_FreeSurface(Surface);
	if (!bSaved)
		PG_LOG(LogPicture, Warning, TEXT("%s: the picture can't be written: %s"), *File, *FString(SDL_GetError()));
	return bSaved;
}
