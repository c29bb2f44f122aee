#include "UI/Canvas/Canvas.h"

#include "Object/NewObject.h"
#include "UI/Canvas/CanvasItem.h"
#include "UI/Canvas/Font.h"
#include "UI/Canvas/TriangleCanvas.h"
#include "UI/Canvas/Texture2D.h"

void UCanvas::Draw(FDrawList& List, const FIntPoint& Size, TFunctionRef<void(UCanvas*)> DrawStep)
{
	if (!DefaultTexture)
		DefaultTexture = UTexture2D::CreateTransient(FPicture({1, 1}, FColor::White));
	SizeX = Size.X;
	SizeY = Size.Y;
	DrawColor = FColor::White;

	FTriangleCanvas Drawn(List, Size);
	Triangles = &Drawn;
	DrawStep(this);
	Triangles = nullptr;
}

void UCanvas::DrawItem(FCanvasItem& Item)
{
	if (Triangles && Triangles->IsSeen())
		Item.Draw(*Triangles);
}

void UCanvas::DrawItem(FCanvasItem& Item, const FVector2D& Position)
{
	Item.Position = Position;
	DrawItem(Item);
}

void UCanvas::DrawTile(UTexture* Texture, float X, float Y, float XL, float YL, float U, float V, float UL, float VL,
	ESimpleElementBlendMode BlendMode)
{
	if (!Triangles || !Texture || !Texture->Resource)
		return;
	const FVector2D Texels(FMath::Max(Texture->GetSurfaceWidth(), 1.0f), FMath::Max(Texture->GetSurfaceHeight(), 1.0f));
	Triangles->DrawTile(Texture->Resource, {X, Y}, {XL, YL}, FVector2D(U, V) / Texels,
		FVector2D(U + UL, V + VL) / Texels, FLinearColor(DrawColor), BlendMode);
}

float UCanvas::DrawText(const UFont* Font, const FString& Text, float X, float Y, float XScale, float YScale)
{
	FCanvasTextItem Item({X, Y}, FText::FromString(Text), Font, DrawColor);
	Item.Scale = {XScale, YScale};
	DrawItem(Item);
	return (Font ? Font : UFont::GetMediumFont())->GetMaxCharHeight() * YScale;
}

void UCanvas::TextSize(const UFont* Font, const FString& Text, float& XL, float& YL, float ScaleX, float ScaleY) const
{
	const UFont* Used = Font ? Font : UFont::GetMediumFont();
	XL = Used->GetStringSize(Text) * ScaleX;
	YL = Used->GetMaxCharHeight() * ScaleY;
}

void UCanvas::K2_DrawTexture(UTexture* Texture, const FVector2D& Position, const FVector2D& Size,
	const FVector2D& CoordinatePosition, const FVector2D& CoordinateSize, const FLinearColor& Color,
	ESimpleElementBlendMode BlendMode, float Rotation, const FVector2D& Pivot)
{
	FCanvasTileItem Item(Position, Texture ? Texture->Resource : nullptr, Size, CoordinatePosition,
		CoordinatePosition + CoordinateSize, Color);
	Item.BlendMode = BlendMode;
	Item.Rotation.Yaw = Rotation;
	Item.PivotPoint = Pivot;
	DrawItem(Item);
}

void UCanvas::K2_DrawMaterial(UMaterialInterface* Material, const FVector2D& Position, const FVector2D& Size,
	const FVector2D& CoordinatePosition, const FVector2D& CoordinateSize, float Rotation, const FVector2D& Pivot)
{
	if (!Material)
		return;
	FCanvasTileItem Item(Position, Material, Size);
	Item.UV0 = CoordinatePosition;
	Item.UV1 = CoordinatePosition + CoordinateSize;
	Item.Rotation.Yaw = Rotation;
	Item.PivotPoint = Pivot;
	DrawItem(Item);
}

void UCanvas::K2_DrawLine(const FVector2D& A, const FVector2D& B, float Thickness, const FLinearColor& Color)
{
	FCanvasLineItem Item(A, B);
	Item.LineThickness = Thickness;
	Item.SetColor(Color);
	DrawItem(Item);
}

void UCanvas::K2_DrawBox(const FVector2D& Position, const FVector2D& Size, float Thickness, const FLinearColor& Color)
{
	FCanvasBoxItem Item(Position, Size);
	Item.LineThickness = Thickness;
	Item.SetColor(Color);
	DrawItem(Item);
}
