#include "Platform/DrawTexture.h"

#include "Platform/GraphicsCard.h"
#include "Platform/PicturesAhead.h"
#include "Platform/TextureResource.h"

#include <epoxy/gl.h>

namespace
{
/** By its opacity. */
FColor Multiply(const FColor& Color)
{
	// Every second channel has room for a product. To add a 256th of it is to divide by 255 instead of 256.
	constexpr uint32 Second = 0x00FF00FF, Half = 0x00800080;
	const auto Scale = [&Color](uint32 Channels)
	{
		const uint32 Product = Channels * Color.A + Half;
		return (Product + (Product >> 8 & Second)) >> 8 & Second;
	};
	constexpr uint32 WholeOpacity = 0xFF000000;
	const uint32 Channels = Color.ToPackedARGB();
	return FColor(Scale(Channels & Second) | Scale((Channels | WholeOpacity) >> 8 & Second) << 8);
}

/** A part of a picture, the way textures keep it. */
void Multiply(const FPicture& Picture, const FIntRect& Area, FColor* Out, int32 Stride)
{
	for (int32 Y = Area.Min.Y; Y < Area.Max.Y; ++Y, Out += Stride)
	{
		const FColor* In = Picture.Pixels.GetData() + Y * Picture.Size.X + Area.Min.X;
		for (int32 X = 0; X < Area.Width(); ++X)
			Out[X] = Multiply(In[X]);
	}
}

void Divide(FPicture& Picture)
{
	for (FColor& Pixel : Picture.Pixels)
	{
		const auto Restore = [&Pixel](uint8 Channel)
		{ return static_cast<uint8>(FMath::Min(255, (Channel * 255 + Pixel.A / 2) / Pixel.A)); };
		if (Pixel.A > 0 && Pixel.A < 255)
			Pixel = FColor(Restore(Pixel.R), Restore(Pixel.G), Restore(Pixel.B), Pixel.A);
	}
}
}

int64 FDrawTexture::Changes = 0;

FDrawTexture::FDrawTexture(const FIntPoint& InSize) : Size(InSize), Generation(FGraphicsCard::GetGeneration())
{
	NoteChange({{}, Size});
	if (!FGraphicsCard::IsOpen())
	{
		Pixels = FPicture(Size);
		return;
	}
	glGenTextures(1, &Id);
	Use();
	glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, Size.X, Size.Y, 0, GL_BGRA, GL_UNSIGNED_BYTE, nullptr);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
	glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

FDrawTexture::FDrawTexture(FPicture Multiplied) : FDrawTexture(FGraphicsCard::IsOpen() ? Multiplied.Size : FIntPoint())
{
	Size = Multiplied.Size;
	NoteChange({{}, Size});
	if (Id == 0)
		Pixels = MoveTemp(Multiplied);
	else
		Send(Multiplied.Pixels.GetData(), {{}, Size});
}

FDrawTexture::~FDrawTexture()
{
	// Textures may outlive the window.
	if (Id == 0 || !FGraphicsCard::IsOpen() || IsLost())
		return;
	glDeleteTextures(1, &Id);
	if (Target.Framebuffer != 0)
		glDeleteFramebuffers(1, &Target.Framebuffer);
}

bool FDrawTexture::IsLost() const
{
	return Generation != FGraphicsCard::GetGeneration();
}

void FDrawTexture::Use() const
{
	glBindTexture(GL_TEXTURE_2D, Id);
}

void FDrawTexture::NoteChange(const FIntRect& Area)
{
	ChangeBefore = LastChange;
	LastChange = ++Changes;
	LastChanged = Area;
}

FIntRect FDrawTexture::FindChange(const FTextureResource& Texture, int64 Since)
{
	if (!Texture.Copy || Texture.Copy->LastChange <= Since)
		return {};
	return Texture.Copy->ChangeBefore > Since ? FIntRect({}, Texture.Copy->Size) : Texture.Copy->LastChanged;
}

FPicture& FDrawTexture::ChangePixels(const FIntRect& Area)
{
	NoteChange(Area);
	return Pixels;
}

void FDrawTexture::Upload(const FPicture& Picture, const FIntRect& Area)
{
	NoteChange(Area);
	if (Id == 0)
		return Multiply(Picture, Area, Pixels.Pixels.GetData() + Area.Min.Y * Size.X + Area.Min.X, Size.X);
	const bool bWhole = Area == FIntRect({}, Picture.Size);
	const auto IsOpaque = [](const FColor& Pixel) { return Pixel.A == 255; };
	if (bWhole && std::all_of(Picture.Pixels.begin(), Picture.Pixels.end(), IsOpaque))
		Send(Picture.Pixels.GetData(), Area);
	else
	{
		TArray<FColor> Part;
		Part.SetNum(Area.Width() * Area.Height());
		Multiply(Picture, Area, Part.GetData(), Area.Width());
		Send(Part.GetData(), Area);
	}
}

void FDrawTexture::Send(const FColor* Colors, const FIntRect& Area)
{
	Use();
	glTexSubImage2D(
		GL_TEXTURE_2D, 0, Area.Min.X, Area.Min.Y, Area.Width(), Area.Height(), GL_BGRA, GL_UNSIGNED_BYTE, Colors);
	FGraphicsCard::GetEffort().UploadedBytes += 4ll * Area.Width() * Area.Height();
}

FPicture FDrawTexture::ReadFile(const FString& File)
{
	FPicture Picture = FPicture::Load(File);
	Multiply(Picture, {{}, Picture.Size}, Picture.Pixels.GetData(), Picture.Size.X);
	return Picture;
}

const FDrawTarget& FDrawTexture::GetTarget()
{
	NoteChange({{}, Size});
	if (Target.Size == Size)
		return Target;
	Target.Size = Size;
	if (Id == 0)
	{
		Target.Pixels = Pixels.Pixels.GetData();
		return Target;
	}
	glGenFramebuffers(1, &Target.Framebuffer);
	Target.Use();
	glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, Id, 0);
	return Target;
}

const FDrawTexture* FDrawTexture::Prepare(FTextureResource& Texture)
{
	constexpr double SecondsToKeep = 60.0;
	Texture.Keep(SecondsToKeep);
	if (Texture.Copy && Texture.Copy->IsLost())
		Texture.Copy = nullptr;
	if (Texture.Kind == FTextureResource::EKind::Target)
	{
		DrawContent(Texture);
		return Texture.Copy.Get();
	}
	if (Texture.Copy && Texture.Changed.IsEmpty())
		return Texture.Copy.Get();

	if (Texture.IsUnread())
	{
		FPicture Picture = FPicturesAhead::Take(Texture);
		if (Picture.IsEmpty())
			Texture.Kind = FTextureResource::EKind::Missing;
		else
			Texture.Copy = MakeShared<FDrawTexture>(MoveTemp(Picture));
		return Texture.Copy.Get();
	}

	const FPicture& Picture = Texture.GetPicture();
	if (Picture.IsEmpty())
		return nullptr;
	if (!Texture.Copy)
	{
		Texture.Copy = MakeShared<FDrawTexture>(Picture.Size);
		Texture.Changed = {{}, Picture.Size};
	}
	Texture.Copy->Upload(Picture, Texture.Changed);
	Texture.Changed = {};
	Texture.ForgetFile();
	return Texture.Copy.Get();
}

void FDrawTexture::DrawContent(FTextureResource& Texture)
{
	if (!Texture.Copy)
	{
		Texture.Copy = MakeShared<FDrawTexture>(Texture.Size);
		Texture.bPainted = false;
		Texture.Copy->GetTarget().Clear(FColor::Transparent);
	}
	if (std::exchange(Texture.bPainted, true) || !Texture.Painter)
		return;
	// It may set another one.
	FTargetPainter Paint = MoveTemp(Texture.Painter);
	Texture.Painter = nullptr;
	Paint(*Texture.Copy);
	if (!Texture.Painter)
		Texture.Painter = MoveTemp(Paint);
}

FPicture FDrawTexture::TakePicture(FTextureResource& Texture)
{
	if (Texture.Kind != FTextureResource::EKind::Target)
		return Texture.GetPicture();
	if (!FGraphicsCard::IsAsked())
		return {};
	Prepare(Texture);
	FPicture Picture = Texture.Copy->GetTarget().Read();
	Divide(Picture);
	return Picture;
}
