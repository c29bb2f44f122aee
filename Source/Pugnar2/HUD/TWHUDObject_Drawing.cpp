#include "HUD/TWHUDObject.h"

#include "Core/OnScreenMessages.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "UI/Canvas/CanvasRenderTarget2D.h"

void UTWHUDObject::EnableRenderToTexture()
{
	const int32 Width = FMath::TruncToInt(Size.X), Height = FMath::TruncToInt(Size.Y);
	if (Width <= 0 || Height <= 0)
		return;
	FOnScreenMessages::Get().Add(
		5.0f, FColor::Green, FString::Printf(TEXT("RenderToTexture X%d   Y%d"), Width, Height));
	RenderTargetTexture = UCanvasRenderTarget2D::CreateCanvasRenderTarget2D(Owner, Width, Height);
	RenderTargetTexture->OnCanvasRenderTargetUpdate.AddDynamic(this, &UTWHUDObject::OnDrawRenderTexture);
	bDrawn = false;
	bDrawEnabled = true;
}

void UTWHUDObject::InvalidateRenderTexture()
{
	if (RenderTargetTexture)
		bDrawn = false;
}

void UTWHUDObject::UpdateRenderTexture()
{
	if (RenderTargetTexture && !bDrawn)
		RenderTargetTexture->UpdateResource();
}

void UTWHUDObject::SetDrawEnabled(bool bEnabled)
{
	bDrawEnabled = bEnabled;
	if (!bEnabled)
		SetDrawnInSubtree(this, false);
	for (UTWHUDObject* Ancestor = Parent; Ancestor; Ancestor = Ancestor->Parent)
		Ancestor->InvalidateRenderTexture();
}

void UTWHUDObject::SetDrawnInSubtree(UTWHUDObject* Object, bool bNewDrawn)
{
	Object->bDrawn = bNewDrawn;
	for (UTWHUDObject* Child : Object->Children)
		SetDrawnInSubtree(Child, bNewDrawn);
}

void UTWHUDObject::OnDrawRenderTexture(UCanvas* Canvas, int32 Width, int32 Height)
{
	if (!Canvas || !Owner || !Owner->DrawHelper)
		return;
	// The object's own transform and alpha are for the finished picture.
	Owner->DrawHelper->DrawInto(Canvas, [this](UTWDraw& Drawer) { DrawContent(Drawer, FVector2D(), 1.0f); });
}

void UTWHUDObject::DrawObject(UTWDraw& Drawer, UTWHUDObject* Object, const FVector2D& ParentPosition, float ParentAlpha)
{
	if (!IsValid(Object) || !Object->bVisible || !Object->bDrawEnabled)
		return;
	const FVector2D DrawPosition = ParentPosition + Object->Position;
	const FObjectTransform Transform(Drawer, *Object, DrawPosition);
	Object->DrawContent(Drawer, DrawPosition, ParentAlpha * Object->Alpha);
}

void UTWHUDObject::DrawContent(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	Arrange();
	Draw(Drawer, DrawPosition, DrawAlpha);
	bDrawn = true;
	for (UTWHUDObject* Child : Children)
		DrawObject(Drawer, Child, DrawPosition, DrawAlpha);
	DrawAfterChildren(Drawer, DrawPosition, DrawAlpha);
}
