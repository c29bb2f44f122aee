#include "HUD/TWHUD.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDObject.h"
#include "UI/Canvas/CanvasRenderTarget2D.h"

/** The part of the screen that may still be drawn on. */
struct ATWHUD::FClipRect
{
	FVector2D Min;
	FVector2D Max;

	bool IsEmpty() const { return Max.X <= Min.X || Max.Y <= Min.Y; }
	FClipRect Intersect(const FClipRect& Other) const
	{
		return {{FMath::Max(Min.X, Other.Min.X), FMath::Max(Min.Y, Other.Min.Y)},
			{FMath::Min(Max.X, Other.Max.X), FMath::Min(Max.Y, Other.Max.Y)}};
	}
	/** Groups have no size, but their place counts. */
	bool Touches(const FClipRect& Other) const
	{
		return Other.Max.X >= Min.X && Other.Max.Y >= Min.Y && Other.Min.X <= Max.X && Other.Min.Y <= Max.Y;
	}
};

void ATWHUD::InitHUD()
{
	FitToWindow();
}

void ATWHUD::DrawHUD()
{
	Super::DrawHUD();
	if (!bFirstDrawDone)
	{
		bFirstDrawDone = true;
		InitHUD();
	}
	DrawHelper->SetCanvas(Canvas);
	DrawObjects();
}

void ATWHUD::DrawObjects()
{
	const FTransform2D Place = GetPlaceInWindow();
	if (Place != FTransform2D())
		DrawMargins();
	DrawHelper->ClipPlace = Place;
	DrawHelper->PushTransform(Place);
	if (RootObject->bVisible)
		DrawObject(*RootObject, FVector2D(), 1.0f, {FVector2D(), GetScreenSize()});
	DrawHelper->SetClipRect(FVector2D(), FVector2D());
	DrawHelper->PopTransform();
}

/** What the HUD leaves free of the window stays black. */
void ATWHUD::DrawMargins()
{
	const FVector2D Start = GetPlaceInWindow().TransformPoint(FVector2D());
	const FVector2D End = GetPlaceInWindow().TransformPoint(GetScreenSize());
	const FVector2D Window = Start + End;
	DrawHelper->DrawFilledRect(FVector2D(), {Start.X, Window.Y}, FLinearColor::Black);
	DrawHelper->DrawFilledRect({End.X, 0.0f}, {Start.X, Window.Y}, FLinearColor::Black);
	DrawHelper->DrawFilledRect(FVector2D(), {Window.X, Start.Y}, FLinearColor::Black);
	DrawHelper->DrawFilledRect({0.0f, End.Y}, {Window.X, Start.Y}, FLinearColor::Black);
}

void ATWHUD::DrawObject(
	UTWHUDObject& Object, const FVector2D& ParentPosition, float ParentAlpha, const FClipRect& ParentClip)
{
	constexpr float LockedAlpha = 0.35f;
	const FVector2D DrawPosition = ParentPosition + Object.Position;
	const float Light = Object.bTouchable && TouchRouter.IsLocked(&Object) ? LockedAlpha : 1.0f;
	const float DrawAlpha = ParentAlpha * Object.Alpha * Light;
	const FClipRect Place{DrawPosition, DrawPosition + Object.Size};
	const FClipRect Clip = Object.bClipChildren ? ParentClip.Intersect(Place) : ParentClip;
	Object.bOnScreen = !Clip.IsEmpty() && FClipRect{FVector2D(), GetScreenSize()}.Touches(Place);
	if (!Object.bOnScreen)
		return;

	const FObjectTransform Transform(*DrawHelper, Object, DrawPosition);
	DrawHelper->SetClipRect(Clip.Min, Clip.Max - Clip.Min);
	DrawSelf(Object, DrawPosition, DrawAlpha);
	for (int32 Index = 0; Index < Object.Children.Num(); ++Index)
	{
		UTWHUDObject* Child = Object.Children[Index];
		if (IsValid(Child) && Child->bVisible)
			DrawObject(*Child, DrawPosition, DrawAlpha, Clip);
	}
	if (Object.IsInRenderTexture())
		return;
	DrawHelper->SetClipRect(Clip.Min, Clip.Max - Clip.Min);
	Object.DrawAfterChildren(*DrawHelper, DrawPosition, DrawAlpha);
}

void ATWHUD::DrawSelf(UTWHUDObject& Object, const FVector2D& DrawPosition, float DrawAlpha)
{
	if (!Object.IsInRenderTexture())
		Object.Draw(*DrawHelper, DrawPosition, DrawAlpha);
	else if (Object.RenderTargetTexture)
		DrawHelper->DrawImage(Object.RenderTargetTexture, DrawPosition, Object.Size, FVector2D(), Object.Size,
			FVector2D(), FLinearColor::White.CopyWithNewOpacity(DrawAlpha));
}
