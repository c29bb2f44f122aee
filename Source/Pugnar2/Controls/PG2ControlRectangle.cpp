#include "Controls/PG2ControlRectangle.h"

#include "HUD/TWDraw.h"

UPG2ControlRectangle* UPG2ControlRectangle::Create(
	UTWHUDObject* Parent, const FName& LayoutName, const FLinearColor& Color)
{
	UPG2ControlRectangle* Rectangle = Make<UPG2ControlRectangle>(Parent, LayoutName);
	Rectangle->SetColor(Color);
	return Rectangle;
}

void UPG2ControlRectangle::SetColor(const FLinearColor& NewColor)
{
	Color = LeftColor = RightColor = TopColor = BottomColor = NewColor;
	bHorizontalGradient = bVerticalGradient = false;
}

void UPG2ControlRectangle::SetHorizontalGradient(const FLinearColor& Left, const FLinearColor& Right)
{
	LeftColor = Left;
	RightColor = Right;
	bHorizontalGradient = true;
}

void UPG2ControlRectangle::SetVerticalGradient(const FLinearColor& Top, const FLinearColor& Bottom)
{
	Color = TopColor = Top;
	BottomColor = Bottom;
	bVerticalGradient = true;
}

void UPG2ControlRectangle::SetVerticalShade(const FLinearColor& NewColor, float Factor)
{
	SetVerticalGradient((NewColor * Factor).CopyWithNewOpacity(NewColor.A), NewColor);
	Color = NewColor;
}

FLinearColor UPG2ControlRectangle::GetVertexColor(const FVector2D& Point, float DrawAlpha) const
{
	const FLinearColor Across = FMath::Lerp(LeftColor, RightColor, Point.X);
	const FLinearColor Down = FMath::Lerp(TopColor, BottomColor, Point.Y);
	FLinearColor Result = Color;
	if (bHorizontalGradient && bVerticalGradient)
		Result = (Across + Down) * 0.5f;
	else if (bHorizontalGradient || bVerticalGradient)
		Result = bHorizontalGradient ? Across : Down;
	Result.A *= DrawAlpha;
	return Result;
}

void UPG2ControlRectangle::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	const FVector2D Start(FMath::CeilToFloat(DrawPosition.X), DrawPosition.Y);
	if (OutlineThickness > 0.0f)
	{
		const FLinearColor Outline = Color.CopyWithNewOpacity(Color.A * DrawAlpha);
		if (Outline.A >= 0.9f)
			Drawer.DrawBox(Start, Size, Outline, OutlineThickness);
		return;
	}

	const auto GetPlace = [&](float X, float Y) { return Start + Size * FVector2D(X, Y); };
	const auto GetColor = [&](float X, float Y) { return GetVertexColor({X, Y}, DrawAlpha); };
	TArray<FCanvasUVTri> Triangles;
	for (const FVector2D& Corner : {FVector2D(0.0f, 1.0f), FVector2D(1.0f, 0.0f)})
		Triangles.Add({GetPlace(0.0f, 0.0f), {}, GetColor(0.0f, 0.0f), GetPlace(Corner.X, Corner.Y), Corner,
			GetColor(Corner.X, Corner.Y), GetPlace(1.0f, 1.0f), {1.0f, 1.0f}, GetColor(1.0f, 1.0f)});
	Drawer.DrawTriangles(nullptr, Triangles);
}
