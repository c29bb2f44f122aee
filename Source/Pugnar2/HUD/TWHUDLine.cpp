#include "HUD/TWHUDLine.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUDImage.h"
#include "UI/Canvas/Texture2D.h"

void UTWHUDLine::Init(UTWHUDObject* NewParent, const FName& LayoutName)
{
	Super::Init(NewParent, LayoutName);
	for (UTWHUDImage** Image : {&StartCap, &Middle, &EndCap})
	{
		*Image = UTWHUDImage::Create(this, NAME_None);
		(*Image)->bVisible = false;
	}
}

void UTWHUDLine::SetLine(const FVector2D& NewStart, const FVector2D& NewEnd, int32 ImageIndex, float NewThickness,
	const FLinearColor& NewColor, const FVector2D& NewShadowOffset)
{
	Start = NewStart;
	End = NewEnd;
	Thickness = NewThickness;
	Color = NewColor;
	ShadowOffset = NewShadowOffset;
	SetImages(INDEX_NONE, ImageIndex, INDEX_NONE);
}

void UTWHUDLine::SetImages(int32 StartCapIndex, int32 MiddleIndex, int32 EndCapIndex, float NewCapLength)
{
	const TPair<UTWHUDImage*, int32> Pictures[] = {
		{StartCap, StartCapIndex}, {Middle, MiddleIndex}, {EndCap, EndCapIndex}};
	for (const auto& [Image, Index] : Pictures)
	{
		if (Index != Image->GetImageIndex())
			Image->SetImageIndex(Index, true);
	}
	if (NewCapLength >= 0.0f)
		CapLength = NewCapLength;
}

void UTWHUDLine::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	const FLinearColor LineColor = Color.CopyWithNewOpacity(Color.A * DrawAlpha);
	if (LineColor.A == 0.0f || !Middle->GetTexture())
		return;
	const FVector2D From = DrawPosition + Start, To = DrawPosition + End;
	if (DashLength > 0.0f)
		DrawDashes(Drawer, From, To, LineColor);
	else
		DrawWithShadow(Drawer, From, To, LineColor);
}

void UTWHUDLine::DrawDashes(UTWDraw& Drawer, const FVector2D& From, const FVector2D& To, const FLinearColor& LineColor)
{
	const float Length = (To - From).Size();
	const FVector2D Along = (To - From).GetSafeNormal();
	for (float Covered = 0.0f; Covered < Length - DashLength / 2.0f; Covered += 2.0f * DashLength)
		DrawWithShadow(Drawer, From + Along * Covered, From + Along * (Covered + DashLength), LineColor);
}

void UTWHUDLine::DrawWithShadow(
	UTWDraw& Drawer, const FVector2D& From, const FVector2D& To, const FLinearColor& LineColor)
{
	if (ShadowOffset.GetMin() > 0.0f)
		DrawSegment(Drawer, Middle, From + ShadowOffset, To + ShadowOffset, {0.0f, 0.0f, 0.0f, LineColor.A / 2.0f});

	const bool bCaps = DashLength <= 0.0f && CapLength > 0.0f && StartCap->GetTexture() && EndCap->GetTexture();
	if (!bCaps)
		return DrawSegment(Drawer, Middle, From, To, LineColor);
	const FVector2D Cap = (To - From).GetSafeNormal() * CapLength;
	DrawSegment(Drawer, StartCap, From, From + Cap, LineColor);
	DrawSegment(Drawer, Middle, From + Cap, To - Cap, LineColor);
	DrawSegment(Drawer, EndCap, To - Cap, To, LineColor);
}

void UTWHUDLine::DrawSegment(
	UTWDraw& Drawer, UTWHUDImage* Image, const FVector2D& From, const FVector2D& To, const FLinearColor& SegmentColor)
{
	UTexture2D* Texture = Image->GetTexture();
	const FVector2D Along = (To - From).GetSafeNormal();
	const FVector2D Side = FVector2D(-Along.Y, Along.X) * (Thickness / 2.0f);
	const FVector2D Texels(Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight());
	const FVector2D UV0 = Image->SourceUV / Texels, UV1 = (Image->SourceUV + Image->SourceSize) / Texels;
	TArray<FCanvasUVTri> Quad{
		{From - Side, UV0, SegmentColor, To - Side, {UV1.X, UV0.Y}, SegmentColor, To + Side, UV1, SegmentColor},
		{From - Side, UV0, SegmentColor, To + Side, UV1, SegmentColor, From + Side, {UV0.X, UV1.Y}, SegmentColor}};
	Drawer.DrawTriangles(Texture, Quad);
}
