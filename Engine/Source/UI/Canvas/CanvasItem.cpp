#include "UI/Canvas/CanvasItem.h"

#include "Core/Transform2D.h"
#include "Platform/FontFace.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/MaterialInterface.h"
#include "UI/Canvas/TriangleCanvas.h"

FCanvasTileItem::FCanvasTileItem(const FVector2D& InPosition, const FVector2D& InSize, const FLinearColor& InColor)
	: FCanvasItem(InPosition), Size(InSize)
{
	Color = InColor;
}

FCanvasTileItem::FCanvasTileItem(
	const FVector2D& InPosition, const FTextureRef& InTexture, const FVector2D& InSize, const FLinearColor& InColor)
	: FCanvasTileItem(InPosition, InSize, InColor)
{
	Texture = InTexture;
}

FCanvasTileItem::FCanvasTileItem(const FVector2D& InPosition, const FTextureRef& InTexture, const FVector2D& InSize,
	const FVector2D& InUV0, const FVector2D& InUV1, const FLinearColor& InColor)
	: FCanvasTileItem(InPosition, InTexture, InSize, InColor)
{
	UV0 = InUV0;
	UV1 = InUV1;
}

FCanvasTileItem::FCanvasTileItem(
	const FVector2D& InPosition, const UMaterialInterface* InMaterial, const FVector2D& InSize)
	: FCanvasTileItem(InPosition, InSize, FLinearColor::White)
{
	Material = InMaterial;
}

void FCanvasTileItem::Draw(FTriangleCanvas& Canvas)
{
	FCanvasPaint Paint;
	Paint.Texture = Texture;
	if (Material)
		Paint = Material->GetPaint();

	const bool bTurned = Rotation.Yaw != 0.0f;
	if (bTurned)
		Canvas.PushRelativeTransform(FTransform2D::Rotation(Rotation.Yaw).About(Position + Size * PivotPoint));
	Canvas.DrawTile(Paint.Texture, Position, Size, Paint.UV + UV0 * Paint.UVSize, Paint.UV + UV1 * Paint.UVSize,
		Color * Paint.Color, BlendMode);
	if (bTurned)
		Canvas.PopTransform();
}

FCanvasTextItem::FCanvasTextItem(
	const FVector2D& InPosition, const FText& InText, const UFont* InFont, const FLinearColor& InColor)
	: FCanvasItem(InPosition), Text(InText), Font(InFont)
{
	Color = InColor;
}

void FCanvasTextItem::EnableShadow(const FLinearColor& InColor, const FVector2D& InOffset)
{
	ShadowColor = InColor;
	ShadowOffset = InOffset;
}

void FCanvasTextItem::Draw(FTriangleCanvas& Canvas)
{
	const UFont* Used = Font ? Font : UFont::GetMediumFont();
	FFontFace& Face = Used->GetFace();
	const FString& Letters = Text.ToString();
	// Letters are drawn in their final height, so that they stay sharp; only a different width stretches them.
	const int32 PixelSize = Used->GetPixelSize(Scale.Y);
	const FVector2D Stretch(Scale.Y == 0.0f ? 1.0f : Scale.X / Scale.Y, 1.0f);

	FVector2D Start = Position;
	if (bCentreX)
		Start.X -= Face.GetWidth(Letters, PixelSize) * Stretch.X / 2.0f;
	if (bCentreY)
		Start.Y -= Face.GetLineHeight(PixelSize) / 2.0f;
	if (ShadowColor.A > 0.0f)
		Canvas.DrawText(Face, PixelSize, Letters, Start + ShadowOffset, ShadowColor, Stretch);
	if (bOutlined)
	{
		for (const FVector2D& Side : {FVector2D(-1, -1), FVector2D(1, -1), FVector2D(-1, 1), FVector2D(1, 1)})
			Canvas.DrawText(Face, PixelSize, Letters, Start + Side, OutlineColor, Stretch);
	}
	Canvas.DrawText(Face, PixelSize, Letters, Start, Color, Stretch);
}

void FCanvasLineItem::Draw(FTriangleCanvas& Canvas)
{
	Canvas.DrawLine(Position, End, Color, LineThickness);
}

void FCanvasBoxItem::Draw(FTriangleCanvas& Canvas)
{
	const FVector2D Corners[] = {
		Position, {Position.X + Size.X, Position.Y}, Position + Size, {Position.X, Position.Y + Size.Y}};
	for (int32 Index = 0; Index < 4; ++Index)
		Canvas.DrawLine(Corners[Index], Corners[(Index + 1) % 4], Color, LineThickness);
}

void FCanvasTriangleItem::Draw(FTriangleCanvas& Canvas)
{
	TArray<FDrawVertex> Corners;
	Corners.Reserve(TriangleList.Num() * 3);
	for (const FCanvasUVTri& Triangle : TriangleList)
	{
		Corners.Add({Triangle.V0_Pos, Triangle.V0_UV, Triangle.V0_Color});
		Corners.Add({Triangle.V1_Pos, Triangle.V1_UV, Triangle.V1_Color});
		Corners.Add({Triangle.V2_Pos, Triangle.V2_UV, Triangle.V2_Color});
	}
	Canvas.DrawTriangles(Texture, Corners.GetData(), Corners.Num(), BlendMode);
}
