#include "HUD/TWHUD.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDObject.h"
#include "HUD/TWHUDTextBox.h"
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
	bool Shows(const FClipRect& Other) const
	{
		return Other.IsEmpty()
			? Other.Max.X >= Min.X && Other.Max.Y >= Min.Y && Other.Min.X <= Max.X && Other.Min.Y <= Max.Y
			: !Intersect(Other).IsEmpty();
	}
};

void ATWHUD::DrawHUD()
{
	Super::DrawHUD();
	if (!bFirstDrawDone)
	{
		bFirstDrawDone = true;
		InitHUD();
	}
	DrawHelper->SetCanvas(Canvas);
	DrawTree(*RootObject);
}

void ATWHUD::DrawTree(UTWHUDObject& Top)
{
	const FTransform2D Place = GetPlaceInWindow();
	Margin = -Place.Inverse().TransformPoint(FVector2D());
	DrawHelper->ClipPlace = Place;
	DrawHelper->PushTransform(Place);
	if (Top.bVisible)
		DrawObject(Top, Top.GetAbsolutePosition() - Top.Position, 1.0f, {-Margin, GetScreenSize() + Margin});
	DrawHelper->SetClipRect(FVector2D(), FVector2D());
	DrawHelper->PopTransform();
}

/** Grounds and lines that go through the whole HUD go on to the edges of the window. */
FTransform2D ATWHUD::ReachEdges(const UTWHUDObject& Object, const FVector2D& DrawPosition) const
{
	if (Margin.IsZero() || !Object.bReachesEdges || !Object.Children.IsEmpty() || Object.IsA<UTWHUDTextBox>()
		|| Object.Size.GetMin() <= 0.0f)
		return {};
	constexpr float Rounding = 1.0f;
	const FVector2D Screen = GetScreenSize();
	FVector2D Start = DrawPosition, End = DrawPosition + Object.Size;
	int32 AxesThrough = 0;
	for (float FVector2D::*Axis : {&FVector2D::X, &FVector2D::Y})
	{
		const bool bFromEdge = Start.*Axis <= Rounding, bToEdge = End.*Axis >= Screen.*Axis - Rounding;
		AxesThrough += bFromEdge && bToEdge;
		if (bFromEdge)
			Start.*Axis = FMath::Min(Start.*Axis, -Margin.*Axis);
		if (bToEdge)
			End.*Axis = FMath::Max(End.*Axis, Screen.*Axis + Margin.*Axis);
	}
	if (AxesThrough == 0)
		return {};
	// A picture behind everything keeps its proportions.
	FVector2D Growth = (End - Start) / Object.Size;
	if (AxesThrough == 2)
		Growth = FVector2D(Growth.GetMax());
	const FVector2D OldCentre = DrawPosition + Object.Size * 0.5f;
	return FTransform2D::Scale(Growth) * FTransform2D::Translation((Start + End) * 0.5f - OldCentre * Growth);
}

void ATWHUD::DrawObject(
	UTWHUDObject& Object, const FVector2D& ParentPosition, float ParentAlpha, const FClipRect& ParentClip)
{
	constexpr float LockedLight = 0.35f;
	const FVector2D DrawPosition = ParentPosition + Object.Position;
	const float DrawAlpha = ParentAlpha * Object.Alpha;
	const FClipRect Place{DrawPosition, DrawPosition + Object.Size};
	const FClipRect Clip = Object.bClipChildren ? ParentClip.Intersect(Place) : ParentClip;
	Object.bOnScreen = !Clip.IsEmpty() && FClipRect{FVector2D(), GetScreenSize()}.Shows(Place);
	if (!Object.bOnScreen)
		return;

	if (!Object.IsInRenderTexture())
		Object.Arrange();
	if (!DrawHelper->IsSeen())
		return DrawChildren(Object, DrawPosition, DrawAlpha, Clip);

	const FObjectTransform Transform(*DrawHelper, Object, DrawPosition);
	const FObjectShade Shade(*DrawHelper, Object.bTouchable && TouchRouter.IsLocked(&Object) ? LockedLight : 1.0f);
	DrawHelper->SetClipRect(Clip.Min, Clip.Max - Clip.Min);
	DrawHelper->PushTransform(ReachEdges(Object, DrawPosition));
	DrawSelf(Object, DrawPosition, DrawAlpha);
	DrawHelper->PopTransform();
	DrawChildren(Object, DrawPosition, DrawAlpha, Clip);
	if (Object.IsInRenderTexture())
		return;
	DrawHelper->SetClipRect(Clip.Min, Clip.Max - Clip.Min);
	Object.DrawAfterChildren(*DrawHelper, DrawPosition, DrawAlpha);
}

void ATWHUD::DrawChildren(UTWHUDObject& Object, const FVector2D& DrawPosition, float DrawAlpha, const FClipRect& Clip)
{
	for (int32 Index = 0; Index < Object.Children.Num(); ++Index)
	{
		UTWHUDObject* Child = Object.Children[Index];
		if (IsValid(Child) && Child->bVisible)
			DrawObject(*Child, DrawPosition, DrawAlpha, Clip);
	}
}

void ATWHUD::DrawSelf(UTWHUDObject& Object, const FVector2D& DrawPosition, float DrawAlpha)
{
	if (!Object.IsInRenderTexture())
		Object.Draw(*DrawHelper, DrawPosition, DrawAlpha);
	else if (Object.RenderTargetTexture)
		DrawHelper->DrawImage(Object.RenderTargetTexture, DrawPosition, Object.Size, FVector2D(), Object.Size,
			FVector2D(), FLinearColor::White.CopyWithNewOpacity(DrawAlpha));
}
