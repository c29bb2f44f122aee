/*
 * Draws the background over the whole widget and the fill from the left: at 0.25, a bar 200 wide
 * is filled for 50.
 */
#include "UI/Widgets/ProgressBar.h"

#include "UI/Widgets/WidgetPainter.h"

void UProgressBar::Paint(FWidgetPainter& Painter) const
{
	const FVector2D& Size = Painter.GetSize();
	Painter.DrawBrush(WidgetStyle.BackgroundImage, FVector2D::ZeroVector, Size);
	// Percent itself keeps what was set, even beyond its range.
	const float Filled = FMath::Clamp(Percent, 0.0f, 1.0f);
	if (Filled > 0.0f)
		Painter.DrawBrush(WidgetStyle.FillImage, FVector2D::ZeroVector, {Size.X * Filled, Size.Y}, FillColorAndOpacity);
}
