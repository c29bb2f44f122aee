#pragma once

#include "Core/IntRect.h"
#include "Core/Transform2D.h"
#include "Platform/DrawList.h"
#include "UI/Canvas/ColorFade.h"

class FFontFace;

/** Turns texts, pictures and lines into triangles. Positions are pixels from the top left, before the transforms. */
class FTriangleCanvas
{
public:
	/** Draws into the list, which must outlive the canvas. */
	FTriangleCanvas(FDrawList& InList, const FIntPoint& InSize) : List(InList), Size(InSize), Scissor({}, InSize) {}

	/** False where nobody will see what is drawn, so that it needn't be prepared either. */
	bool IsSeen() const { return !List.IsIgnored(); }
	const FIntPoint& GetSize() const { return Size; }

	/** Happens before the transforms that are already there. */
	void PushRelativeTransform(const FTransform2D& Transform) { Transforms.Push(Transform * GetTransform()); }
	/** Replaces the transforms that are already there until it is popped. */
	void PushAbsoluteTransform(const FTransform2D& Transform) { Transforms.Push(Transform); }
	void PopTransform();
	const FTransform2D& GetTransform() const;

	/** How bright later drawing is. 1 leaves its colours alone; whatever it covers stays covered. */
	void SetLight(float NewLight) { Light = NewLight; }
	float GetLight() const { return Light; }

	/** Later drawing stays inside. The rectangle is in pixels of the screen, whatever the transforms. */
	void SetScissor(const FIntRect& Rectangle) { Scissor = Rectangle.Intersect({{}, Size}); }
	void ClearScissor() { Scissor = {{}, Size}; }
	const FIntRect& GetScissor() const { return Scissor; }

	/** Three vertices a triangle. Without a texture it is drawn in its colours alone. */
	void DrawTriangles(const FTextureRef& Texture, const FDrawVertex* Corners, int32 Count,
		ESimpleElementBlendMode Blend = SE_BLEND_Translucent);
	/** A negative size or a UV1 before UV0 mirrors the picture. */
	void DrawTile(const FTextureRef& Texture, const FVector2D& Position, const FVector2D& TileSize, FVector2D UV0,
		FVector2D UV1, const FColorFade& Color, ESimpleElementBlendMode Blend = SE_BLEND_Translucent);
	void DrawRect(const FVector2D& Position, const FVector2D& RectSize, const FLinearColor& Color);
	/** A thickness below one pixel gives the thinnest line. */
	void DrawLine(const FVector2D& Start, const FVector2D& End, const FLinearColor& Color, float Thickness = 0.0f);
	/**
	 * The position is the top left corner of the first line. A line break begins a new line. With a spacing below 1
	 * the letters stand closer together than usual, still on whole pixels.
	 */
	void DrawText(FFontFace& Face, int32 PixelSize, const FString& Text, const FVector2D& Position,
		const FColorFade& Color, const FVector2D& Scale = FVector2D::UnitVector, float Spacing = 1.0f);

private:
	FDrawList& List;
	FIntPoint Size;
	FIntRect Scissor;
	TArray<FTransform2D> Transforms;
	float Light = 1.0f;

	void DrawMissing(const FString& Name, const FVector2D& Position, const FVector2D& TileSize, float Opacity);
};
