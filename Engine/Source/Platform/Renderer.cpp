#include "Platform/Renderer.h"

#include "Platform/CanvasPainter.h"
#include "Platform/DrawTexture.h"
#include "Platform/GraphicsCard.h"

FRenderer::FRenderer(const FIntPoint& InSize) : Size(InSize), bScreen(false) {}
FRenderer::FRenderer() : bScreen(true) {}
FRenderer::~FRenderer() = default;

void FRenderer::SetSize(const FIntPoint& NewSize)
{
	if (NewSize != Size)
		Texture.Reset();
	Size = NewSize;
}

void FRenderer::SetScreen(const FDrawTarget& NewScreen)
{
	Screen = NewScreen;
	Size = Screen.Size;
}

void FRenderer::Draw(const FDrawList& List, const FColor& Background)
{
	FGraphicsCard::Open();
	if (bScreen)
		return FCanvasPainter::Draw(List, Screen, Background);
	if (!Texture)
		Texture = MakeUnique<FDrawTexture>(Size);
	FCanvasPainter::Draw(List, Texture->GetTarget(), Background);
}

FPicture FRenderer::TakePicture() const
{
	if (bScreen)
		return Screen.Read();
	return Texture ? Texture->GetTarget().Read() : FPicture();
}
