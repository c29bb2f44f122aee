#include "Platform/Renderer.h"

#include "Platform/CanvasPainter.h"
#include "Platform/CardTexture.h"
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

void FRenderer::Draw(const FDrawList& List, const FColor& Background)
{
	if (!FGraphicsCard::Open())
		return;
	if (bScreen)
		return FCanvasPainter::Draw(List, {0, Size}, Background);
	if (!Texture)
		Texture = MakeUnique<FCardTexture>(Size);
	FCanvasPainter::Draw(List, Texture->GetTarget(), Background);
}

FPicture FRenderer::TakePicture() const
{
	if (bScreen)
		return FDrawTarget{0, Size}.Read();
	return Texture ? Texture->GetTarget().Read() : FPicture();
}
