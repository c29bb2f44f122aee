#pragma once

#include "HUD/TWHUDImage.h"
#include "UI/Canvas/CanvasUVTri.h"
#include "TWHUDRhomboid.generated.h"

UENUM()
enum class ERhomboidGradientStyle : uint8
{
	/** From the top down. */
	Vertical,
	/** From left to right. */
	Horizontal
};

/**
 * A band with slanted ends, filled with a picture and two colours. Every row of it is as wide as the object; the slant
 * at its start sticks out. A change of the looks counts once `bDirty` is set.
 */
UCLASS()
class UTWHUDRhomboid : public UTWHUDImage
{
	GENERATED_BODY()

public:
	/** How far each corner is cut in, in pixels of the picture. */
	struct FSlants
	{
		int32 LeftTop = 0;
		int32 LeftBottom = 0;
		int32 RightTop = 0;
		int32 RightBottom = 0;
	};
	FSlants Slants;
	/** The picture's height in the design; the slants grow with the object. 0 leaves them as they are. */
	float ReferenceHeight = 0.0f;

	FLinearColor StartColor = FLinearColor::White;
	FLinearColor EndColor = FLinearColor::White;
	ERhomboidGradientStyle GradientStyle = ERhomboidGradientStyle::Vertical;
	bool bMirrorX = false;
	bool bMirrorY = false;
	FVector2D ShadowOffset;
	bool bDirty = true;

	void SetShadow(bool bNewShadow) { bShadow = bNewShadow; }

	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

protected:
	/** Of each row. */
	virtual float GetRowWidth() const { return Size.X; }
	float GetSlantScale() const { return ReferenceHeight > 0.0f ? Size.Y / ReferenceHeight : 1.0f; }

private:
	/** All that the triangles depend on, apart from what `bDirty` tells. */
	struct FLook
	{
		FVector2D Position;
		FVector2D Size;
		FLinearColor StartColor;
		FLinearColor EndColor;
		float Alpha = 0.0f;

		bool operator==(const FLook&) const = default;
	};
	FLook BuiltLook;
	TArray<FCanvasUVTri> Triangles;

	void Build();
	void DrawShadow(UTWDraw& Drawer, float DrawAlpha);
};
