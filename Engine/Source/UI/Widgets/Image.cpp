#include "UI/Widgets/Image.h"

#include "UI/Canvas/Texture2D.h"
#include "UI/Widgets/DynamicMaterial.h"
#include "UI/Widgets/WidgetPainter.h"

void UImage::SetBrush(const FSlateBrush& InBrush)
{
	const bool bSameSize = Brush.ImageSize == InBrush.ImageSize;
	Brush = InBrush;
	if (!bSameSize)
		InvalidateLayoutAndVolatility();
}

void UImage::SetBrushFromTexture(UTexture2D* Texture, bool bMatchSize)
{
	Brush.ResourceObject = Texture;
	// What it has shown before may have been a part of a larger picture.
	Brush.UVStart = FVector2D();
	Brush.UVSize = FVector2D(1.0f, 1.0f);
	if (Texture && bMatchSize)
		SetBrushSize({Texture->GetSurfaceWidth(), Texture->GetSurfaceHeight()});
}

void UImage::SetBrushFromMaterial(UMaterialInterface* Material)
{
	Brush.ResourceObject = Material;
}

UMaterialInstanceDynamic* UImage::GetDynamicMaterial()
{
	return MakeDynamic(Brush.ResourceObject, this);
}

void UImage::SetBrushSize(FVector2D DesiredSize)
{
	Brush.ImageSize = DesiredSize;
	InvalidateLayoutAndVolatility();
}

void UImage::Paint(FWidgetPainter& Painter) const
{
	Painter.DrawBrush(Brush, FVector2D::ZeroVector, Painter.GetSize(), ColorAndOpacity, bGrey);
}
