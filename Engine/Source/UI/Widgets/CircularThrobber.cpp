#include "UI/Widgets/CircularThrobber.h"

#include "UI/Widgets/WidgetPainter.h"

void UCircularThrobber::Tick(const FGeometry& Geometry, float DeltaTime)
{
	constexpr float TurnsPerSecond = 1.2f;
	Phase = FMath::Frac(Phase + DeltaTime * TurnsPerSecond);
}

void UCircularThrobber::Paint(FWidgetPainter& Painter) const
{
	constexpr int32 DotCount = 8;
	const FVector2D Middle = Painter.GetSize() * 0.5f;
	for (int32 Index = 0; Index < DotCount; ++Index)
	{
		const float Behind = static_cast<float>(Index) / DotCount;
		const float Angle = (Phase - Behind) * 2.0f * PI;
		const FVector2D Size(Radius * 0.35f * (1.0f - 0.5f * Behind));
		const FVector2D Place = Middle + FVector2D(FMath::Cos(Angle), FMath::Sin(Angle)) * Radius * 0.8f;
		Painter.DrawBrush(Image, Place - Size * 0.5f, Size, {1.0f, 1.0f, 1.0f, 1.0f - Behind});
	}
}
