#include "Platform/Picture.h"

#include "Core/Files/FileHelper.h"
#include "Core/Log.h"

#include <SDL_image.h>

#include <fstream>

DEFINE_LOG_CATEGORY_STATIC(LogPicture, Log, All);

namespace
{
constexpr int32 MostPixels = 2048 * 2048;

int32 ReadNumber(const uint8* Bytes, int32 Count)
{
	int64 Number = 0;
	for (int32 Index = 0; Index < Count; ++Index)
		Number = Number << 8 | Bytes[Index];
	return static_cast<int32>(FMath::Min<int64>(Number, MAX_int32));
}

/** A PNG begins with eight fixed bytes and a chunk whose first two numbers are width and height. */
FIntPoint FindPngSize(const TArray<uint8>& Bytes)
{
	constexpr int32 HeaderBytes = 24;
	if (Bytes.Num() < HeaderBytes || std::memcmp(Bytes.GetData(), "\x89PNG\r\n\x1a\n", 8) != 0)
		return {};
	return {ReadNumber(&Bytes[16], 4), ReadNumber(&Bytes[20], 4)};
}

/** The library reads on behind the end of a PNG that is cut off, and never stops. */
bool IsCutOffPng(const TArray<uint8>& Bytes)
{
	if (FindPngSize(Bytes).X <= 0)
		return false;
	constexpr int64 Signature = 8, Frame = 12;
	for (int64 Place = Signature; Place + Frame <= Bytes.Num();)
	{
		const uint8* Chunk = Bytes.GetData() + Place;
		Place += Frame + ReadNumber(Chunk, 4);
		if (std::memcmp(Chunk + 4, "IEND", 4) == 0)
			return Place > Bytes.Num();
	}
	return true;
}

/** A JPEG is a row of segments, each with its length; one of them describes the picture. */
FIntPoint FindJpegSize(const TArray<uint8>& Bytes)
{
	constexpr int32 Marker = 2, FrameBytes = 9;
	if (Bytes.Num() < Marker || Bytes[0] != 0xFF || Bytes[1] != 0xD8)
		return {};
	for (int32 Place = Marker; Place + FrameBytes <= Bytes.Num() && Bytes[Place] == 0xFF;)
	{
		const uint8 Kind = Bytes[Place + 1];
		const bool bFrame = Kind >= 0xC0 && Kind <= 0xCF && Kind != 0xC4 && Kind != 0xC8 && Kind != 0xCC;
		if (bFrame)
			return {ReadNumber(&Bytes[Place + 7], 2), ReadNumber(&Bytes[Place + 5], 2)};
		Place += Kind == 0xFF ? 1 : Marker + ReadNumber(&Bytes[Place + 2], 2);
	}
	return {};
}

/** Shares the picture's pixels. */
SDL_Surface* MakeSurface(const FPicture& Picture)
{
	return SDL_CreateRGBSurfaceWithFormatFrom(const_cast<FColor*>(Picture.Pixels.GetData()), Picture.Size.X,
		Picture.Size.Y, 32, Picture.Size.X * 4, SDL_PIXELFORMAT_ARGB8888);
}

FPicture ReadPicture(const TArray<uint8>& Bytes, const FString& Name)
{
	// Several threads read pictures, and the first one would make it ready for all of them.
	[[maybe_unused]] static const int Ready = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
	SDL_Surface* Read = nullptr;
	if (IsCutOffPng(Bytes))
		SDL_SetError("it is cut off");
	else
		Read = IMG_Load_RW(SDL_RWFromConstMem(Bytes.GetData(), Bytes.Num()), 1);
	if (!Read)
	{
		PG_LOG(
			LogPicture, Warning, TEXT("%s: this is no picture that can be read: %s"), *Name, *FString(SDL_GetError()));
		return {};
	}

	FPicture Picture({Read->w, Read->h});
	SDL_Surface* Copy = MakeSurface(Picture);
	SDL_SetSurfaceBlendMode(Read, SDL_BLENDMODE_NONE);
	SDL_BlitSurface(Read, nullptr, Copy, nullptr);
	SDL_FreeSurface(Copy);
	SDL_FreeSurface(Read);
	return Picture;
}
}

FPicture FPicture::Load(const FString& File)
{
	TArray<uint8> Bytes;
	FFileHelper::LoadFileToArray(Bytes, *File);
	return ReadPicture(Bytes, File);
}

FPicture FPicture::Decode(const TArray<uint8>& Bytes, const FString& Name)
{
	FIntPoint Size = FindPngSize(Bytes);
	if (Size.X <= 0)
		Size = FindJpegSize(Bytes);
	// A small file can claim to be as large as it likes.
	if (Size.X <= 0 || Size.Y <= 0 || static_cast<int64>(Size.X) * Size.Y > MostPixels)
	{
		PG_LOG(LogPicture, Warning, TEXT("%s: no picture of %d x %d is wanted."), *Name, Size.X, Size.Y);
		return {};
	}
	return ReadPicture(Bytes, Name);
}

FIntPoint FPicture::ReadSize(const FString& File)
{
	TArray<uint8> Start;
	Start.SetNumZeroed(24);
	std::ifstream(File.ToUtf8(), std::ios::binary).read(reinterpret_cast<char*>(Start.GetData()), Start.Num());
	const FIntPoint Size = FindPngSize(Start);
	return Size.X > 0 ? Size : Load(File).Size;
}

/** Empty when the library can't. It writes into memory, as it doesn't tell when a disk is full. */
static TArray<uint8> Encode(const FPicture& Picture, TFunctionRef<int(SDL_Surface*, SDL_RWops*)> Write)
{
	SDL_Surface* Surface = Picture.IsEmpty() ? nullptr : MakeSurface(Picture);
	// No file is much larger than its pixels and a few tables.
	TArray<uint8> Bytes;
	Bytes.SetNumZeroed(Picture.Pixels.Num() * 5 + 4096);
	SDL_RWops* Target = SDL_RWFromMem(Bytes.GetData(), Bytes.Num());
	const bool bWritten = Surface && Write(Surface, Target) == 0;
	Bytes.SetNum(bWritten ? static_cast<int32>(SDL_RWtell(Target)) : 0);
	SDL_RWclose(Target);
	SDL_FreeSurface(Surface);
	return Bytes;
}

bool FPicture::SavePng(const FString& File) const
{
	const TArray<uint8> Bytes =
		Encode(*this, [](SDL_Surface* Surface, SDL_RWops* Target) { return IMG_SavePNG_RW(Surface, Target, 0); });
	const bool bSaved = !Bytes.IsEmpty() && FFileHelper::SaveArrayToFile(Bytes, *File);
	if (!bSaved)
		PG_LOG(LogPicture, Warning, TEXT("%s: the picture can't be written."), *File);
	return bSaved;
}

TArray<uint8> FPicture::ToJpeg() const
{
	constexpr int32 Quality = 85;
	return Encode(
		*this, [](SDL_Surface* Surface, SDL_RWops* Target) { return IMG_SaveJPG_RW(Surface, Target, 0, Quality); });
}
