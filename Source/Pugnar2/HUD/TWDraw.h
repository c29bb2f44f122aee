#pragma once

#include "Core/Transform2D.h"
#include "CoreMinimal.h"
#include "UI/Canvas/CanvasUVTri.h"
#include "TWDraw.generated.h"

class FCanvasItem;
class FTriangleCanvas;
class UCanvas;
class UFont;
class UMaterialInterface;
class UTWHUDObject;
class UTWTaggedText;
class UTexture;

/** How a picture lies on its place. */
struct FTWDrawFlags
{
	bool bFlipX = false;
	bool bFlipY = false;
	/** An `ESimpleElementBlendMode`. */
	uint8 BlendMode = 2;
};

/** How HUD objects draw. Everything stays inside the clip rectangle; without a canvas nothing happens. */
UCLASS()
class UTWDraw : public UObject
{
	GENERATED_BODY()

public:
	/** Draws texts with icons and colours in them. */
	UPROPERTY()
	UTWTaggedText* TaggedText;

	void Init();

	void SetCanvas(UCanvas* NewCanvas) { Canvas = NewCanvas; }
	/** Draws something on another canvas, then goes on with its own. */
	void DrawInto(UCanvas* OtherCanvas, TFunctionRef<void(UTWDraw&)> DrawStep);

	/** False in frames that nobody will look at. */
	bool IsSeen() const;
	/** Where the HUD lies on the canvas: the clip rectangle follows it. */
	FTransform2D ClipPlace;
	/** Pixels of the HUD, whatever the transforms. Without a size it is the whole canvas. */
	void SetClipRect(const FVector2D& Position, const FVector2D& Size);

	/** Shear, angle and scale about the object's pivot, then its offset. */
	static FTransform2D ComputeTransform(const UTWHUDObject& Object, const FVector2D& DrawPosition);
	void PushTransform(const FTransform2D& Transform);
	void PopTransform();

	void DrawLine(const FLinearColor& Color, float X1, float Y1, float X2, float Y2, float Thickness);
	void DrawBox(const FVector2D& Position, const FVector2D& Size, const FLinearColor& Color, float Thickness);
	void DrawFilledRect(
		const FVector2D& Position, const FVector2D& Size, const FLinearColor& Color, uint8 BlendMode = 2);
	void DrawCircle(const FVector2D& Center, const FLinearColor& Color, int32 Segments, float Radius, float Thickness);
	void DrawFilledCircle(const FVector2D& Center, const FLinearColor& Color, int32 Segments, float Radius);

	/** UV and its size are in texels, the pivot is the point of the picture that lies on the position. */
	void DrawImage(UTexture* Texture, const FVector2D& Position, const FVector2D& Size, const FVector2D& UV,
		const FVector2D& UVSize, const FVector2D& Pivot, const FLinearColor& Color, const FTWDrawFlags& Flags = {});
	/** Stands for a picture that the content doesn't have. */
	void DrawMissing(const FString& Name, const FVector2D& Position, const FVector2D& Size, float Alpha);
	/** Materials know their part of the texture themselves. */
	void DrawMaterial(UMaterialInterface* Material, const FVector2D& Position, const FVector2D& Size,
		const FVector2D& Pivot, const FTWDrawFlags& Flags = {});
	/** Takes the triangles out of the list. */
	void DrawTriangles(UTexture* Texture, TArray<FCanvasUVTri>& Triangles, uint8 BlendMode = 2);
	void DrawText(const UFont* Font, const FString& Text, const FVector2D& Position, const FLinearColor& Color,
		const FVector2D& Scale = FVector2D::UnitVector);
	void DrawItem(FCanvasItem& Item);

private:
	friend class FObjectShade;

	UPROPERTY()
	UCanvas* Canvas;
};

/** As long as it lives, everything is drawn through the object's transform, if it uses one. */
class FObjectTransform : FNoncopyable
{
public:
	FObjectTransform(UTWDraw& Drawer, const UTWHUDObject& Object, const FVector2D& DrawPosition);
	~FObjectTransform();

private:
	/** Null without a transform. */
	UTWDraw* PushedOn = nullptr;
};

/** As long as it lives, everything is drawn darker, by this share of its light. */
class FObjectShade : FNoncopyable
{
public:
	FObjectShade(UTWDraw& Drawer, float Share);
	~FObjectShade();

private:
	/** Null without a canvas. */
	FTriangleCanvas* const Triangles;
	const float LightBefore;
};
