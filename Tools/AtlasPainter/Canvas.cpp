#include "Canvas.h"

#include <SDL2/SDL_ttf.h>
#include <zlib.h>

#include <cstdio>
#include <memory>
#include <mutex>
#include <numbers>
#include <stdexcept>

std::vector<FVec> Shape::StarPoints(int Rays, float Outer, float Inner, FVec Centre)
{
	std::vector<FVec> Points;
	for (int I = 0; I < Rays * 2; ++I)
	{
		const float Angle = float(I) * std::numbers::pi_v<float> / Rays;
		Points.push_back(Centre + FVec{std::sin(Angle), -std::cos(Angle)} * (I % 2 ? Inner : Outer));
	}
	return Points;
}

void FPicture::Blend(int X, int Y, FColour C)
{
	uint8_t* Pixel = &Pixels[(size_t(Y) * Width + X) * 4];
	const float Below = Pixel[3] / 255.f * (1 - C.A);
	const float Alpha = C.A + Below;
	const auto Channel = [&](uint8_t Old, float New)
	{ return uint8_t(std::clamp((New * C.A * 255 + Old * Below) / Alpha + 0.5f, 0.f, 255.f)); };
	Pixel[0] = Channel(Pixel[0], C.R);
	Pixel[1] = Channel(Pixel[1], C.G);
	Pixel[2] = Channel(Pixel[2], C.B);
	Pixel[3] = uint8_t(Alpha * 255 + 0.5f);
}

FPicture FPicture::Halved() const
{
	FPicture Half(Width / 2, Height / 2);
	for (int Y = 0; Y < Half.Height; ++Y)
		for (int X = 0; X < Half.Width; ++X)
		{
			const uint8_t* Top = &Pixels[(size_t(Y) * 2 * Width + X * 2) * 4];
			const uint8_t* Four[] = {Top, Top + 4, Top + size_t(Width) * 4, Top + size_t(Width) * 4 + 4};
			int Alpha = 0, Sum[3] = {};
			for (const uint8_t* Pixel : Four)
			{
				Alpha += Pixel[3];
				for (int Channel = 0; Channel < 3; ++Channel)
					Sum[Channel] += Pixel[Channel] * Pixel[3];
			}
			uint8_t* Out = &Half.Pixels[(size_t(Y) * Half.Width + X) * 4];
			for (int Channel = 0; Channel < 3; ++Channel)
				Out[Channel] = uint8_t(Alpha ? Sum[Channel] / Alpha : 0);
			Out[3] = uint8_t(Alpha / 4);
		}
	return Half;
}

void FPicture::SavePng(const std::string& Path) const
{
	// Each line is stored as its difference to the line above, which the gradients compress best with.
	const size_t Stride = size_t(Width) * 4;
	std::vector<uint8_t> Lines;
	Lines.reserve((Stride + 1) * Height);
	for (int Y = 0; Y < Height; ++Y)
	{
		constexpr uint8_t FilterUp = 2;
		Lines.push_back(FilterUp);
		const uint8_t* Line = &Pixels[Y * Stride];
		const uint8_t* Above = Y ? Line - Stride : nullptr;
		for (size_t I = 0; I < Stride; ++I)
			Lines.push_back(uint8_t(Line[I] - (Above ? Above[I] : 0)));
	}
	uLongf Size = compressBound(Lines.size());
	std::vector<uint8_t> Packed(Size);
	compress2(Packed.data(), &Size, Lines.data(), Lines.size(), 3);
	Packed.resize(Size);

	const std::unique_ptr<FILE, int (*)(FILE*)> File(fopen(Path.c_str(), "wb"), fclose);
	if (!File)
		throw std::runtime_error("cannot write " + Path);

	const auto BigEndian = [](uint32_t V) {
		return std::vector<uint8_t>{uint8_t(V >> 24), uint8_t(V >> 16), uint8_t(V >> 8), uint8_t(V)};
	};
	const auto Write = [&](const std::vector<uint8_t>& Bytes) { fwrite(Bytes.data(), 1, Bytes.size(), File.get()); };
	const auto WriteChunk = [&](const char* Kind, const std::vector<uint8_t>& Data)
	{
		std::vector<uint8_t> Body(Kind, Kind + 4);
		Body.insert(Body.end(), Data.begin(), Data.end());
		Write(BigEndian(uint32_t(Data.size())));
		Write(Body);
		Write(BigEndian(uint32_t(crc32(0, Body.data(), uInt(Body.size())))));
	};
	Write({0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'});
	std::vector<uint8_t> Header = BigEndian(uint32_t(Width));
	for (uint8_t Byte : BigEndian(uint32_t(Height)))
		Header.push_back(Byte);
	Header.insert(Header.end(), {8, 6, 0, 0, 0}); // eight bits a channel, colour with alpha
	WriteChunk("IHDR", Header);
	WriteChunk("IDAT", Packed);
	WriteChunk("IEND", {});
	// A build that goes on would never paint it again.
	if (fflush(File.get()) != 0 || ferror(File.get()))
		throw std::runtime_error("no room for " + Path);
}

FPen::FPen(FPicture& Picture, FRect Area)
	: Picture(&Picture), Area(Area), Clip(Area), Origin{Area.X + Area.W * 0.5f, Area.Y + Area.H * 0.5f},
	  Scale(std::min(Area.W, Area.H) * 0.5f)
{
}

FPen FPen::At(FVec Centre, float PartScale, float Turn) const
{
	FPen Part = *this;
	Part.Origin = Origin + FVec{Centre.X * Cos - Centre.Y * Sin, Centre.X * Sin + Centre.Y * Cos} * Scale;
	Part.Scale = Scale * PartScale;
	Part.Cos = Cos * std::cos(Turn) - Sin * std::sin(Turn);
	Part.Sin = Sin * std::cos(Turn) + Cos * std::sin(Turn);

	const float Reach = 1.6f * Part.Scale + 1;
	const int Left = std::max(Clip.X, int(Part.Origin.X - Reach)), Top = std::max(Clip.Y, int(Part.Origin.Y - Reach));
	const int Right = std::min(Clip.X + Clip.W, int(Part.Origin.X + Reach));
	const int Bottom = std::min(Clip.Y + Clip.H, int(Part.Origin.Y + Reach));
	Part.Clip = {Left, Top, std::max(0, Right - Left), std::max(0, Bottom - Top)};
	return Part;
}

FPen FPen::Hanging() const
{
	FPen Part = *this;
	Part.Side = -1;
	Part.Cos = 0;
	Part.Sin = 1;
	return Part;
}

void FPen::Text(const std::string& Words, FVec Centre, float Height, float Width, FColour C) const
{
	// The text library keeps state of its own between threads.
	static std::mutex Guard;
	const std::lock_guard Lock(Guard);

	const auto Open = [](float Size)
	{
		return std::unique_ptr<TTF_Font, void (*)(TTF_Font*)>(
			TTF_OpenFont(FontFile.c_str(), std::max(5, int(Size))), TTF_CloseFont);
	};
	float Size = Height * Scale;
	auto Font = Open(Size);
	if (!Font)
		return;
	int W = 0, H = 0;
	TTF_SizeUTF8(Font.get(), Words.c_str(), &W, &H);
	if (W > Width * Scale)
	{
		Size *= Width * Scale / W;
		Font = Open(Size);
	}
	const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> Drawn(
		TTF_RenderUTF8_Blended(Font.get(), Words.c_str(), {255, 255, 255, 255}), SDL_FreeSurface);
	if (!Drawn)
		return;

	const int Left = int(Origin.X + Centre.X * Scale - Drawn->w * 0.5f);
	const int Top = int(Origin.Y + Centre.Y * Scale - Drawn->h * 0.5f);
	for (int Y = 0; Y < Drawn->h; ++Y)
	{
		const auto* Line = reinterpret_cast<const uint32_t*>(static_cast<uint8_t*>(Drawn->pixels) + Y * Drawn->pitch);
		for (int X = 0; X < Drawn->w; ++X)
		{
			const bool Inside =
				Left + X >= Clip.X && Left + X < Clip.X + Clip.W && Top + Y >= Clip.Y && Top + Y < Clip.Y + Clip.H;
			const float Alpha = (Line[X] >> 24) / 255.f;
			if (Inside && Alpha > 0)
				Picture->Blend(Left + X, Top + Y, C.Faded(Alpha));
		}
	}
}
