#include "UI/Widgets/BackgroundBlur.h"

#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/WidgetPainter.h"

void UBackgroundBlur::Paint(FWidgetPainter& Painter) const
{
	// The canvas can't read what it has drawn. A veil serves the same end: the eye goes to the content.
	constexpr float FullStrength = 10.0f;
	const float Opacity = 0.6f * FMath::Clamp(BlurStrength / FullStrength, 0.0f, 1.0f);
	if (Opacity > 0.0f)
		Painter.DrawBrush(FSlateBrush(), FVector2D::ZeroVector, Painter.GetSize(), {0.0f, 0.0f, 0.0f, Opacity});
	Super::Paint(Painter);
}
