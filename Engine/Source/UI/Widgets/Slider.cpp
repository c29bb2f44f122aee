#include "UI/Widgets/Slider.h"

#include "UI/Widgets/PointerEvent.h"
#include "UI/Widgets/WidgetPainter.h"

float USlider::GetNormalizedValue() const
{
	return MaxValue > MinValue ? FMath::Clamp((Value - MinValue) / (MaxValue - MinValue), 0.0f, 1.0f) : 0.0f;
}

FVector2D USlider::ComputeDesiredSize()
{
	const FAxis Axis{Orientation};
	constexpr float UsualLength = 200.0f;
	return Axis.Make(UsualLength, Axis.Across(WidgetStyle.ThumbImage.ImageSize));
}

void USlider::Paint(FWidgetPainter& Painter) const
{
	const FAxis Axis{Orientation};
	const float Length = Axis.Along(Painter.GetSize());
	const float Middle = Axis.Across(Painter.GetSize()) * 0.5f;
	Painter.DrawBrush(WidgetStyle.BarImage, Axis.Make(0.0f, Middle - WidgetStyle.BarThickness * 0.5f),
		Axis.Make(Length, WidgetStyle.BarThickness), SliderBarColor);

	const FVector2D& Handle = WidgetStyle.ThumbImage.ImageSize;
	const float Start = GetNormalizedValue() * (Length - Axis.Along(Handle));
	Painter.DrawBrush(
		WidgetStyle.ThumbImage, Axis.Make(Start, Middle - Axis.Across(Handle) * 0.5f), Handle, SliderHandleColor);
}

bool USlider::OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event)
{
	OnMouseCaptureBegin.Broadcast();
	OnPointerMoved(Geometry, Event);
	return true;
}

void USlider::OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event)
{
	// The middle of the handle follows the finger.
	const FAxis Axis{Orientation};
	const float Handle = Axis.Along(WidgetStyle.ThumbImage.ImageSize);
	const float Way = FMath::Max(Axis.Along(Geometry.Size) - Handle, 1.0f);
	const float Fraction = FMath::Clamp(
		(Axis.Along(Geometry.AbsoluteToLocal(Event.ScreenSpacePosition)) - Handle * 0.5f) / Way, 0.0f, 1.0f);

	float Wanted = MinValue + (MaxValue - MinValue) * Fraction;
	if (StepSize > 0.0f)
		Wanted = MinValue + FMath::RoundToFloat((Wanted - MinValue) / StepSize) * StepSize;
	const float Before = Value;
	SetValue(Wanted);
	if (Value != Before)
		OnValueChanged.Broadcast(Value);
}
