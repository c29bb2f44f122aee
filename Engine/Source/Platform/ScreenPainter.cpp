#include "Platform/ScreenPainter.h"

#include "Platform/CanvasPainter.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"

FScreenPainter::FScreenPainter(const FIntPoint& InSize) : Size(InSize), bScreen(false) {}
FScreenPainter::FScreenPainter() : bScreen(true) {}
FScreenPainter::~FScreenPainter() = default;

void FScreenPainter::SetSize(const FIntPoint& NewSize)
{
	if (NewSize != Size)
		Texture.Reset();
	Size = NewSize;
}

void FScreenPainter::SetScreen(const FDrawTarget& NewScreen)
{
	if (!(NewScreen == Screen))
		Forget();
	Screen = NewScreen;
	Size = Screen.Size;
}

bool FScreenPainter::Draw(const FDrawList& List, const FColor& Background)
{
	FGraphicsCard::Open();
	if (!bScreen)
	{
		if (!Texture)
			Texture = MakeUnique<FDrawTexture>(Size);
		FCanvasPainter::Draw(List, Texture->GetTarget(), Background);
		return true;
	}
	FCanvasPainter::Prepare(List, Size);
	const FIntRect Changed = TextureChanges == INDEX_NONE ? FIntRect({}, Size) : FindChange(List);
	if (Changed.IsEmpty())
		return false;
	FCanvasPainter::Draw(List, Screen, Background, Changed);
	Drawn = List;
	TextureChanges = FDrawTexture::GetChanges();
	return true;
}

FIntRect FScreenPainter::FindChange(const FDrawList& List) const
{
	FIntRect Change = List.FindChange(Drawn, Size);
	for (const FDrawBatch& Batch : List.GetBatches())
	{
		const FIntRect Part = FDrawTexture::FindChange(*Batch.Texture, TextureChanges);
		if (!Part.IsEmpty())
			Change = Change.Unite(List.FindShown(Batch, Part));
	}
	return Change.Intersect({{}, Size});
}

FPicture FScreenPainter::TakePicture() const
{
	if (bScreen)
		return Screen.Read();
	return Texture ? Texture->GetTarget().Read() : FPicture();
}
