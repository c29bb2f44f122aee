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
	Screen = NewScreen;
	Size = Screen.Size;
}

void FScreenPainter::Draw(const FDrawList& List, const FColor& Background)
{
	FGraphicsCard::Open();
	if (bScreen)
		return FCanvasPainter::Draw(List, Screen, Background);
	if (!Texture)
		Texture = MakeUnique<FDrawTexture>(Size);
	FCanvasPainter::Draw(List, Texture->GetTarget(), Background);
}

FPicture FScreenPainter::TakePicture() const
{
	if (bScreen)
		return Screen.Read();
	return Texture ? Texture->GetTarget().Read() : FPicture();
}
