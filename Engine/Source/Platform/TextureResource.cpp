#include "Platform/TextureResource.h"

#include "Core/Clock.h"
#include "Core/Forever.h"
#include "Platform/CanvasPainter.h"
#include "Platform/DrawTexture.h"

/** Screens drop their pictures and ask for them again a moment later, so they stay. Their pixels may go meanwhile. */
static TMap<FString, FTextureRef>& GetFiles()
{
	static auto& Files = MakeForever<TMap<FString, FTextureRef>>();
	return Files;
}

FTextureResource::FTextureResource(EKind InKind, const FString& InName, const FIntPoint& InSize)
	: Name(InName), Size(InSize), Kind(InKind)
{
}

FTextureRef FTextureResource::FromFile(const FString& File)
{
	FTextureRef& Resource = GetFiles().FindOrAdd(File);
	if (!Resource)
	{
		const FIntPoint Size = FPicture::ReadSize(File);
		Resource = FTextureRef(new FTextureResource(Size == FIntPoint() ? EKind::Missing : EKind::File, File, Size));
	}
	return Resource;
}

void FTextureResource::ForgetUnseen()
{
	const double Now = FClock::GetSeconds();
	for (const auto& [File, Texture] : GetFiles())
	{
		if (Now <= Texture->KeptUntil)
			continue;
		Texture->Copy = nullptr;
		Texture->Reading = nullptr;
	}
}

void FTextureResource::Keep(double Seconds)
{
	KeptUntil = FClock::GetSeconds() + Seconds;
}

FTextureRef FTextureResource::FromPicture(const FString& Name, FPicture Picture)
{
	const FTextureRef Resource(new FTextureResource(EKind::Picture, Name, Picture.Size));
	Resource->Picture = MoveTemp(Picture);
	return Resource;
}

FTextureRef FTextureResource::MakeTarget(const FString& Name, const FIntPoint& Size)
{
	return FTextureRef(new FTextureResource(EKind::Target, Name, Size));
}

FTextureRef FTextureResource::MakeMissing(const FString& Name, const FIntPoint& Size)
{
	return FTextureRef(new FTextureResource(EKind::Missing, Name, Size));
}

const FTextureRef& FTextureResource::White()
{
	static const auto& Resource = MakeForever<FTextureRef>(FromPicture(TEXT("White"), FPicture({1, 1}, FColor::White)));
	return Resource;
}

const FPicture& FTextureResource::GetPicture()
{
	if (Kind == EKind::File && Picture.IsEmpty())
	{
		Picture = FPicture::Load(Name);
		if (Picture.IsEmpty())
			Kind = EKind::Missing;
	}
	return Picture;
}

void FTextureResource::Update(const FIntPoint& Place, const FPicture& Part)
{
	const FIntRect Area = FIntRect(Place, Place + Part.Size).Intersect({{}, Size});
	if (Kind != EKind::Picture || Area.IsEmpty())
		return;
	for (int32 Y = Area.Min.Y; Y < Area.Max.Y; ++Y)
		std::copy_n(
			&Part.At(Area.Min.X - Place.X, Y - Place.Y), Area.Width(), &Picture.Pixels[Y * Size.X + Area.Min.X]);
	Changed = Changed.Unite(Area);
}

void FTextureResource::SetPainter(FTargetPainter NewPainter)
{
	if (Kind != EKind::Target)
		return;
	Painter = MoveTemp(NewPainter);
	bPainted = false;
}

void FTextureResource::SetContent(FDrawList List)
{
	SetPainter([Drawn = MoveTemp(List)](FDrawTexture& Target)
		{ FCanvasPainter::Draw(Drawn, Target.GetTarget(), FColor::Transparent); });
}

void FTextureResource::ForgetFile()
{
	if (Kind == EKind::File)
		Picture = FPicture();
}
