#pragma once

#include "Platform/DrawList.h"
#include "UI/Canvas/ColorFade.h"
#include "UI/Widgets/Geometry.h"

class FTriangleCanvas;
class UWidget;
struct FCanvasPaint;
struct FMargin;
struct FSlateBrush;
struct FSlateFontInfo;

/** Draws widgets on a canvas. A widget draws in its own units; the painter knows where that is and how it is coloured.
 */
class FWidgetPainter : FNoncopyable
{
public:
	explicit FWidgetPainter(FTriangleCanvas& InCanvas) : Canvas(InCanvas) {}

	void PaintWidget(const UWidget& Widget);
	/** What is in the widget, from back to front. */
	void PaintShown(const UWidget& Parent);
	void PaintTinted(const UWidget& Parent, const FLinearColor& Color);
	/** Around the middle of the widget, which can be touched where it could be before. */
	void Scale(float Factor, TFunctionRef<void()> Paint);
	/** Leaves out what hangs over the edges of the widget, or over lines that far inside of its left and right one. */
	void Clip(TFunctionRef<void()> Paint, float Inset = 0.0f);

	const FVector2D& GetSize() const { return Geometry.Size; }
	/** Whether the widget and all around it are. */
	bool IsEnabled() const { return bEnabled; }

	void DrawBrush(const FSlateBrush& Brush, const FVector2D& Position, const FVector2D& Size,
		const FLinearColor& Color = FLinearColor::White, bool bGrey = false);
	/** One line. The anchor tells which part of it stands left of the position: 0.5 centres it. */
	void DrawLine(const FString& Text, const FSlateFontInfo& Font, const FVector2D& Position, float Anchor,
		const FColorFade& Color);

private:
	FTriangleCanvas& Canvas;
	FGeometry Geometry;
	FLinearColor Tint = FLinearColor::White;
	bool bEnabled = true;
	/** Where the screen is, if the window is larger. */
	FIntRect Screen;

	FIntRect GetPixelBounds(const FVector2D& Start, const FVector2D& End) const;
	/** From the screen to the whole window. */
	FTransform2D GetGrowth() const;
	void DrawBox(const FCanvasPaint& Paint, const FMargin& Margin, const FVector2D& Position, const FVector2D& Size,
		ESimpleElementBlendMode Blend);
};
