#pragma once

#include "Core/Rotator.h"
#include "Core/Text.h"
#include "Platform/DrawList.h"
#include "UI/Canvas/CanvasUVTri.h"

class FTriangleCanvas;
class UFont;
class UMaterialInterface;

/** Something prepared, to be drawn by `UCanvas::DrawItem`, once or often. */
class FCanvasItem
{
public:
	FVector2D Position;
	FLinearColor Color = FLinearColor::White;
	ESimpleElementBlendMode BlendMode = SE_BLEND_Translucent;

	explicit FCanvasItem(const FVector2D& InPosition) : Position(InPosition) {}
	virtual ~FCanvasItem() = default;

	void SetColor(const FLinearColor& InColor) { Color = InColor; }
	virtual void Draw(FTriangleCanvas& Canvas) = 0;
};

class FCanvasTileItem : public FCanvasItem
{
public:
	/** Without a texture the tile is flat. */
	FTextureRef Texture;
	/** Takes the place of the texture. */
	const UMaterialInterface* Material = nullptr;
	/** Negative for a mirrored picture. */
	FVector2D Size;
	FVector2D UV0;
	FVector2D UV1{1.0f, 1.0f};
	/** Only the yaw turns a picture, clockwise, about the pivot: a fraction of the size. */
	FRotator Rotation;
	FVector2D PivotPoint;

	FCanvasTileItem(const FVector2D& InPosition, const FVector2D& InSize, const FLinearColor& InColor);
	FCanvasTileItem(const FVector2D& InPosition, const FTextureRef& InTexture, const FVector2D& InSize,
		const FLinearColor& InColor);
	FCanvasTileItem(const FVector2D& InPosition, const FTextureRef& InTexture, const FVector2D& InSize,
		const FVector2D& InUV0, const FVector2D& InUV1, const FLinearColor& InColor);
	FCanvasTileItem(const FVector2D& InPosition, const UMaterialInterface* InMaterial, const FVector2D& InSize);

	virtual void Draw(FTriangleCanvas& Canvas) override;
};

class FCanvasTextItem : public FCanvasItem
{
public:
	FText Text;
	const UFont* Font;
	FVector2D Scale{1.0f, 1.0f};
	bool bCentreX = false;
	bool bCentreY = false;
	/** Drawn below the text when its colour isn't transparent. */
	FLinearColor ShadowColor = FLinearColor::Transparent;
	FVector2D ShadowOffset;
	bool bOutlined = false;
	FLinearColor OutlineColor = FLinearColor::Black;

	FCanvasTextItem(const FVector2D& InPosition, const FText& InText, const UFont* InFont, const FLinearColor& InColor);

	void EnableShadow(const FLinearColor& InColor, const FVector2D& InOffset = FVector2D(1.0f, 1.0f));
	virtual void Draw(FTriangleCanvas& Canvas) override;
};

class FCanvasLineItem : public FCanvasItem
{
public:
	FVector2D End;
	/** 0 is the thinnest line. */
	float LineThickness = 0.0f;

	FCanvasLineItem(const FVector2D& Start, const FVector2D& InEnd) : FCanvasItem(Start), End(InEnd) {}
	virtual void Draw(FTriangleCanvas& Canvas) override;
};

class FCanvasBoxItem : public FCanvasItem
{
public:
	FVector2D Size;
	float LineThickness = 0.0f;

	FCanvasBoxItem(const FVector2D& InPosition, const FVector2D& InSize) : FCanvasItem(InPosition), Size(InSize) {}
	virtual void Draw(FTriangleCanvas& Canvas) override;
};

class FCanvasTriangleItem : public FCanvasItem
{
public:
	FTextureRef Texture;
	TArray<FCanvasUVTri> TriangleList;

	FCanvasTriangleItem(TArray<FCanvasUVTri> InList, const FTextureRef& InTexture)
		: FCanvasItem({}), Texture(InTexture), TriangleList(MoveTemp(InList))
	{
	}
	virtual void Draw(FTriangleCanvas& Canvas) override;
};
