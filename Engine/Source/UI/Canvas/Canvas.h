#pragma once

#include "Core/Function.h"
#include "Object/Object.h"
#include "Platform/DrawList.h"
#include "Canvas.generated.h"

class FTriangleCanvas;
class FCanvasItem;
class UFont;
class UMaterialInterface;
class UTexture;

/**
 * What the HUD draws on. Positions are pixels from the top left. Outside the draw step there is nothing to draw on, and
 * every call does nothing.
 */
UCLASS()
class UCanvas : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	int32 SizeX;
	UPROPERTY()
	int32 SizeY;
	/** For DrawTile and DrawText. Shown by the sRGB curve, unlike the linear colours of the other calls. */
	UPROPERTY()
	FColor DrawColor = FColor::White;
	/** Plain white. */
	UPROPERTY()
	UTexture* DefaultTexture;

	/** Transforms and scissor. Null outside the draw step. */
	FTriangleCanvas* Triangles;

	/** The draw step: whatever is drawn meanwhile goes into the list. */
	void Draw(FDrawList& List, const FIntPoint& Size, TFunctionRef<void(UCanvas*)> DrawStep);

	void SetDrawColor(const FColor& Color) { DrawColor = Color; }
	void SetDrawColor(uint8 R, uint8 G, uint8 B, uint8 A = 255) { DrawColor = FColor(R, G, B, A); }

	void DrawItem(FCanvasItem& Item);
	void DrawItem(FCanvasItem& Item, const FVector2D& Position);
	/** U, V, UL and VL are in texels; a negative UL or VL mirrors the picture. */
	void DrawTile(UTexture* Texture, float X, float Y, float XL, float YL, float U, float V, float UL, float VL,
		ESimpleElementBlendMode BlendMode = SE_BLEND_Translucent);
	/** Returns the height of a line. */
	float DrawText(const UFont* Font, const FString& Text, float X, float Y, float XScale = 1.0f, float YScale = 1.0f);
	/** Works at any time. */
	void TextSize(
		const UFont* Font, const FString& Text, float& XL, float& YL, float ScaleX = 1.0f, float ScaleY = 1.0f) const;

	/** Coordinates are fractions of the texture. Clockwise, about a pivot that is a fraction of the size. */
	void K2_DrawTexture(UTexture* Texture, const FVector2D& Position, const FVector2D& Size,
		const FVector2D& CoordinatePosition, const FVector2D& CoordinateSize = FVector2D::UnitVector,
		const FLinearColor& Color = FLinearColor::White, ESimpleElementBlendMode BlendMode = SE_BLEND_Translucent,
		float Rotation = 0.0f, const FVector2D& Pivot = FVector2D(0.5f, 0.5f));
	void K2_DrawMaterial(UMaterialInterface* Material, const FVector2D& Position, const FVector2D& Size,
		const FVector2D& CoordinatePosition, const FVector2D& CoordinateSize = FVector2D::UnitVector,
		float Rotation = 0.0f, const FVector2D& Pivot = FVector2D(0.5f, 0.5f));
	void K2_DrawLine(const FVector2D& A, const FVector2D& B, float Thickness = 1.0f,
		const FLinearColor& Color = FLinearColor::White);
	void K2_DrawBox(const FVector2D& Position, const FVector2D& Size, float Thickness = 1.0f,
		const FLinearColor& Color = FLinearColor::White);
};
