#include "UI/Widgets/WidgetPainter.h"

#include "Core/Transform2D.h"
#include "Platform/FontFace.h"
#include "UI/Canvas/CanvasPaint.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Canvas/Texture.h"
#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/SlateFontInfo.h"
#include "UI/Widgets/SlateTextureAtlasInterface.h"
#include "UI/Widgets/Widget.h"

void FWidgetPainter::PaintWidget(const UWidget& Widget)
{
	if (!Widget.IsVisible() || Widget.GetRenderOpacity() <= 0.0f)
		return;
	const FGeometry OuterGeometry = Geometry;
	const FLinearColor OuterTint = Tint;
	const bool bOuterEnabled = bEnabled;

	Geometry = Widget.GetGeometryIn(Geometry);
	Tint.A *= FMath::Min(Widget.GetRenderOpacity(), 1.0f);
	bEnabled &= Widget.GetIsEnabled();
	Widget.Paint(*this);

	Geometry = OuterGeometry;
	Tint = OuterTint;
	bEnabled = bOuterEnabled;
}

void FWidgetPainter::PaintShown(const UWidget& Parent)
{
	for (int32 Index = 0; Index < Parent.GetShownCount(); ++Index)
		PaintWidget(*Parent.GetShown(Index));
}

void FWidgetPainter::PaintTinted(const UWidget& Parent, const FLinearColor& Color)
{
	const FLinearColor Outer = Tint;
	Tint = Tint * Color;
	PaintShown(Parent);
	Tint = Outer;
}

void FWidgetPainter::Scale(float Factor, TFunctionRef<void()> Paint)
{
	const FTransform2D Outer = Geometry.ToScreen;
	Geometry.ToScreen = FTransform2D::Scale(FVector2D(Factor)).About(Geometry.Size * 0.5f) * Outer;
	Paint();
	Geometry.ToScreen = Outer;
}

void FWidgetPainter::Clip(TFunctionRef<void()> Paint, float Inset)
{
	const FIntRect Outer = Canvas.GetScissor();
	Canvas.SetScissor(Outer.Intersect(GetPixelBounds({Inset, 0.0f}, Geometry.Size - FVector2D(Inset, 0.0f))));
	if (Screen.IsEmpty())
		Screen = Canvas.GetScissor();
	if (!Canvas.GetScissor().IsEmpty())
		Paint();
	Canvas.SetScissor(Outer);
}

FIntRect FWidgetPainter::GetPixelBounds(const FVector2D& Start, const FVector2D& End) const
{
	const FVector2D A = Geometry.LocalToAbsolute(Start), B = Geometry.LocalToAbsolute(End);
	return {FMath::RoundToInt(FMath::Min(A.X, B.X)), FMath::RoundToInt(FMath::Min(A.Y, B.Y)),
		FMath::RoundToInt(FMath::Max(A.X, B.X)), FMath::RoundToInt(FMath::Max(A.Y, B.Y))};
}

FTransform2D FWidgetPainter::GetGrowth() const
{
	const FVector2D Window(Canvas.GetSize().X, Canvas.GetSize().Y);
	return FTransform2D::Scale(FVector2D(Window.Y / Screen.Height())).About(Window * 0.5f);
}

static FCanvasPaint GetPaint(const FSlateBrush& Brush)
{
	const ISlateTextureAtlasInterface* Atlas = Cast<ISlateTextureAtlasInterface>(Brush.ResourceObject);
	if (!Atlas)
		return FCanvasPaint::From(Brush.ResourceObject);
	const FSlateAtlasData Data = Atlas->GetSlateAtlasData();
	FCanvasPaint Paint = FCanvasPaint::From(Data.AtlasTexture);
	Paint.UV = Data.StartUV;
	Paint.UVSize = Data.SizeUV;
	return Paint;
}

void FWidgetPainter::DrawBrush(
	const FSlateBrush& Brush, const FVector2D& Position, const FVector2D& Size, const FLinearColor& Color, bool bGrey)
{
	if (Brush.DrawAs == ESlateBrushDrawType::NoDrawType)
		return;
	FCanvasPaint Paint = GetPaint(Brush);
	Paint.Color = Paint.Color * Tint * Color * Brush.TintColor;
	Paint.UV += Brush.UVStart * Paint.UVSize;
	Paint.UVSize *= Brush.UVSize;

	const ESimpleElementBlendMode Blend = bGrey ? SE_BLEND_Grey : SE_BLEND_Translucent;
	const FIntRect Clip = Canvas.GetScissor();
	// Grounds that fill the screen go on to the edges of a window that is taller.
	const bool bGround = Clip == Screen && GetPixelBounds(Position, Position + Size).Intersect(Screen) == Screen;
	if (bGround)
		Canvas.ClearScissor();
	Canvas.PushAbsoluteTransform(bGround ? Geometry.ToScreen * GetGrowth() : Geometry.ToScreen);
	if (Brush.DrawAs == ESlateBrushDrawType::Box && Paint.Texture)
		DrawBox(Paint, Brush.Margin, Position, Size, Blend);
	else
		Canvas.DrawTile(Paint.Texture, Position, Size, Paint.UV, Paint.UV + Paint.UVSize, Paint.Color, Blend);
	Canvas.PopTransform();
	Canvas.SetScissor(Clip);
}

void FWidgetPainter::DrawBox(const FCanvasPaint& Paint, const FMargin& Margin, const FVector2D& Position,
	const FVector2D& Size, ESimpleElementBlendMode Blend)
{
	// Three columns and three rows; the outer ones keep the size that they have in the picture.
	const FIntPoint& Texels = Paint.Texture->GetSize();
	const FVector2D Picture = FVector2D(static_cast<float>(Texels.X), static_cast<float>(Texels.Y)) * Paint.UVSize;
	const float U[] = {0.0f, Margin.Left, 1.0f - Margin.Right, 1.0f};
	const float V[] = {0.0f, Margin.Top, 1.0f - Margin.Bottom, 1.0f};
	const float X[] = {0.0f, Margin.Left * Picture.X, Size.X - Margin.Right * Picture.X, Size.X};
	const float Y[] = {0.0f, Margin.Top * Picture.Y, Size.Y - Margin.Bottom * Picture.Y, Size.Y};
	for (int32 Row = 0; Row < 3; ++Row)
	{
		for (int32 Column = 0; Column < 3; ++Column)
		{
			const FVector2D Start(X[Column], Y[Row]);
			const FVector2D Part = FVector2D(X[Column + 1], Y[Row + 1]) - Start;
			if (Part.X > 0.0f && Part.Y > 0.0f)
				Canvas.DrawTile(Paint.Texture, Position + Start, Part,
					Paint.UV + FVector2D(U[Column], V[Row]) * Paint.UVSize,
					Paint.UV + FVector2D(U[Column + 1], V[Row + 1]) * Paint.UVSize, Paint.Color, Blend);
		}
	}
}

void FWidgetPainter::DrawLine(
	const FString& Text, const FSlateFontInfo& Font, const FVector2D& Position, float Anchor, const FColorFade& Color)
{
	const FColorFade Ink = Color * Tint;
	if (Text.IsEmpty() || FMath::Max(Ink.Top.A, Ink.Bottom.A) <= 0.0f)
		return;

	// Letters are drawn in the size in which they are seen, and on whole pixels, so that they are sharp.
	FFontFace& Face = Font.GetFace();
	const int32 PixelSize = FMath::Max(FMath::RoundToInt(Font.GetUnits() * Geometry.Scale), 1);
	// Small letters are wider than they were measured, so they move together where the place was made for less.
	const float DrawnWidth = Face.GetWidth(Text, PixelSize);
	const float Spacing = FMath::Min(Font.GetWidth(Text) * Geometry.Scale / FMath::Max(DrawnWidth, 1.0f), 1.0f);
	FTransform2D ToScreen =
		FTransform2D::Scale(FVector2D(1.0f / Geometry.Scale)) * FTransform2D::Translation(Position) * Geometry.ToScreen;
	ToScreen = FTransform2D::Translation({-Anchor * DrawnWidth * Spacing, 0.0f}) * ToScreen;
	if (ToScreen.TransformVector(FVector2D::UnitVector).Equals(FVector2D::UnitVector))
	{
		const FVector2D Start = ToScreen.TransformPoint(FVector2D::ZeroVector);
		ToScreen = FTransform2D::Translation({FMath::RoundToFloat(Start.X), FMath::RoundToFloat(Start.Y)});
	}

	Canvas.PushAbsoluteTransform(ToScreen);
	const float Outline = static_cast<float>(Font.OutlineSettings.OutlineSize) * Geometry.Scale;
	if (Outline > 0.0f)
	{
		static constexpr FVector2D Directions[] = {
			{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};
		for (const FVector2D& Direction : Directions)
			Canvas.DrawText(Face, PixelSize, Text, Direction * Outline, Tint * Font.OutlineSettings.OutlineColor,
				FVector2D::UnitVector, Spacing);
	}
	Canvas.DrawText(Face, PixelSize, Text, FVector2D::ZeroVector, Ink, FVector2D::UnitVector, Spacing);
	Canvas.PopTransform();
}
