#include "HUD/TWHUDRhomboid.h"

#include "HUD/TWDraw.h"
#include "UI/Canvas/Texture2D.h"

void UTWHUDRhomboid::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	UTexture2D* Texture = GetTexture();
	if (GetAtlasItem() && !Texture)
		return;
	const FLook Look{DrawPosition, Size, StartColor, EndColor, DrawAlpha};
	if (bDirty || !(BuiltLook == Look))
	{
		BuiltLook = Look;
		bDirty = false;
		Build();
	}
	if (bShadow)
		DrawShadow(Drawer, DrawAlpha);
	TArray<FCanvasUVTri> Drawn = Triangles;
	Drawer.DrawTriangles(Texture, Drawn);
}

void UTWHUDRhomboid::DrawShadow(UTWDraw& Drawer, float DrawAlpha)
{
	TArray<FCanvasUVTri> Shadow = Triangles;
	for (FCanvasUVTri& Triangle : Shadow)
	{
		Triangle.V0_Color = Triangle.V1_Color = Triangle.V2_Color = FLinearColor::Black.CopyWithNewOpacity(DrawAlpha);
		for (FVector2D* Corner : {&Triangle.V0_Pos, &Triangle.V1_Pos, &Triangle.V2_Pos})
			*Corner += ShadowOffset;
	}
	Drawer.DrawTriangles(GetTexture(), Shadow);
}

void UTWHUDRhomboid::Build()
{
	const auto GetCut = [this](int32 Slant) { return FMath::CeilToFloat(static_cast<float>(Slant) * GetSlantScale()); };
	const float LeftTop = GetCut(Slants.LeftTop), LeftBottom = GetCut(Slants.LeftBottom);
	const float RightTop = GetCut(Slants.RightTop), RightBottom = GetCut(Slants.RightBottom);
	const float Width = GetRowWidth() + (LeftTop + LeftBottom + RightTop + RightBottom) / 2.0f;
	const float SlantBefore = bMirrorX ? RightTop + RightBottom : LeftTop + LeftBottom;
	const FVector2D Start(FMath::CeilToFloat(BuiltLook.Position.X) - SlantBefore, BuiltLook.Position.Y);

	// Texture and colours follow the place in the band.
	const FVector2D Extent(FMath::Max(Width, 1.0f), FMath::Max(Size.Y, 1.0f));
	const UTexture2D* Texture = GetTexture();
	const FVector2D Texels(Texture ? FMath::Max(Texture->GetSurfaceWidth(), 1.0f) : 1.0f,
		Texture ? FMath::Max(Texture->GetSurfaceHeight(), 1.0f) : 1.0f);
	struct FCorner
	{
		FVector2D Position;
		FVector2D UV;
		FLinearColor Color;
	};
	const auto MakeCorner = [&](float X, float Y)
	{
		const FVector2D Part = FVector2D(X, Y) / Extent;
		const float ColorPart = GradientStyle == ERhomboidGradientStyle::Vertical ? Part.Y : Part.X;
		FLinearColor Corner = FMath::Lerp(StartColor, EndColor, ColorPart);
		Corner.A *= BuiltLook.Alpha;
		const FVector2D Place(bMirrorX ? Width - X : X, bMirrorY ? Size.Y - Y : Y);
		return FCorner{Start + Place, (SourceUV + SourceSize * Part) / Texels, Corner};
	};
	const FCorner TopLeft = MakeCorner(LeftTop, 0.0f), TopRight = MakeCorner(Width - RightTop, 0.0f);
	const FCorner BottomLeft = MakeCorner(LeftBottom, Size.Y), BottomRight = MakeCorner(Width - RightBottom, Size.Y);
	const auto MakeTriangle = [](const FCorner& A, const FCorner& B, const FCorner& C) {
		return FCanvasUVTri{A.Position, A.UV, A.Color, B.Position, B.UV, B.Color, C.Position, C.UV, C.Color};
	};
	Triangles = {MakeTriangle(TopLeft, BottomLeft, BottomRight), MakeTriangle(TopLeft, TopRight, BottomRight)};
}
