#include "Photographs.h"

#include "Motifs.h"

#include <SDL2/SDL_image.h>

#include <fstream>
#include <sstream>
#include <stdexcept>

std::vector<FPhotograph>& FPhotograph::All()
{
	static std::vector<FPhotograph> Photographs;
	return Photographs;
}

void FPhotograph::Load(const std::string& Table, const std::string& Folder)
{
	std::ifstream Rows(Table);
	for (std::string Row; std::getline(Rows, Row);)
	{
		std::string Words;
		if (!(std::istringstream(Row) >> Words) || Words.starts_with('#'))
			continue;
		All().push_back(FPhotograph(Folder + "/" + std::to_string(All().size()) + ".png"));
		All().back().Words = Words;
	}
	if (All().empty() || All().back().Words != "*")
		throw std::runtime_error(Table + " ends without boxers for all other pictures");
}

FPhotograph::FPhotograph(const std::string& File)
{
	const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> Read(IMG_Load(File.c_str()), SDL_FreeSurface);
	if (!Read)
		throw std::runtime_error("cannot read " + File);
	const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> Picture(
		SDL_ConvertSurfaceFormat(Read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
	FLevel First{Picture->w, Picture->h, {}};
	for (int Y = 0; Y < First.Height; ++Y)
	{
		const uint8_t* Pixel = static_cast<const uint8_t*>(Picture->pixels) + Y * Picture->pitch;
		for (int X = 0; X < First.Width; ++X, Pixel += 4)
		{
			const float Alpha = Pixel[3] / 255.f, Share = Alpha / 255.f;
			First.Pixels.push_back({Pixel[0] * Share, Pixel[1] * Share, Pixel[2] * Share, Alpha});
		}
	}
	for (Levels.push_back(std::move(First)); Levels.back().Width > 16;)
		Levels.push_back(Levels.back().Halved());
}

FPhotograph::FLevel FPhotograph::FLevel::Halved() const
{
	FLevel Half{Width / 2, Height / 2, {}};
	for (int Y = 0; Y < Half.Height; ++Y)
	{
		for (int X = 0; X < Half.Width; ++X)
		{
			const FColour* Pixel = &Pixels[size_t(Y) * 2 * Width + X * 2];
			Half.Pixels.push_back(Pixel[0].Mix(Pixel[1], 0.5f).Mix(Pixel[Width].Mix(Pixel[Width + 1], 0.5f), 0.5f));
		}
	}
	return Half;
}

FColour FPhotograph::FLevel::Sample(float U, float V) const
{
	const float X = U * Width - 0.5f, Y = V * Height - 0.5f;
	const int Left = int(std::floor(X)), Top = int(std::floor(Y));
	const auto Get = [&](int PixelX, int PixelY)
	{
		const bool Inside = PixelX >= 0 && PixelY >= 0 && PixelX < Width && PixelY < Height;
		return Inside ? Pixels[size_t(PixelY) * Width + PixelX] : FColour{0, 0, 0, 0};
	};
	return Get(Left, Top)
		.Mix(Get(Left + 1, Top), X - Left)
		.Mix(Get(Left, Top + 1).Mix(Get(Left + 1, Top + 1), X - Left), Y - Top);
}

const FPhotograph& FPhotograph::Of(const std::string& Name)
{
	size_t First = 0;
	for (; All()[First].Words != "*"; ++First)
		if (HasWord("_" + Name + "_", All()[First].Words))
			return All()[First];

	uint32_t Mark = 2166136261u;
	for (char C : Name)
		Mark = (Mark ^ uint8_t(C)) * 16777619u;
	return All()[First + (Mark ^ Mark >> 15) % (All().size() - First)];
}

FColour FPhotograph::At(FVec Place, float PixelSize) const
{
	const float U = 0.5f + Place.X / (2 * Half.X), V = 0.5f + Place.Y / (2 * Half.Y);
	const float PixelsPerPixel = PixelSize / (2 * Half.X) * Levels[0].Width;
	const int Level = std::clamp(int(std::lround(std::log2(std::max(PixelsPerPixel, 1.f)))), 0, int(Levels.size()) - 1);
	const FColour Seen = Levels[Level].Sample(U, V);
	return Seen.A > 0 ? FColour{Seen.R / Seen.A, Seen.G / Seen.A, Seen.B / Seen.A, Seen.A} : Seen;
}
