#include "UI/Canvas/CanvasRenderTarget2D.h"

#include "Object/NewObject.h"
#include "UI/Canvas/Canvas.h"

UCanvasRenderTarget2D* UCanvasRenderTarget2D::CreateCanvasRenderTarget2D(
	UObject* WorldContextObject, int32 Width, int32 Height)
{
	UCanvasRenderTarget2D* Target = NewObject<UCanvasRenderTarget2D>(WorldContextObject);
	Target->InitAutoFormat(Width, Height);
	return Target;
}

void UCanvasRenderTarget2D::UpdateResource()
{
	if (!Resource)
		return;
	const FIntPoint Size = GetSize();
	FDrawList Content;
	NewObject<UCanvas>()->Draw(
		Content, Size, [&](UCanvas* Canvas) { OnCanvasRenderTargetUpdate.Broadcast(Canvas, Size.X, Size.Y); });
	Resource->SetContent(MoveTemp(Content));
}
