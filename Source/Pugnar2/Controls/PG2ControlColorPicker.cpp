#include "Controls/PG2ControlColorPicker.h"

#include "Controls/PG2ControlSlider.h"
#include "HUD/TWHUDImage.h"

/** Where the strongest colours are, as a part of the wheel's size. */
static constexpr float RimRadius = 0.45f;

void UPG2ControlColorPicker::Init(
	UTWHUDObject* NewParent, const FName& LayoutName, int32 WheelImageIndex, int32 KnobImageIndex)
{
	Super::Init(NewParent, LayoutName);
	Slider = UPG2ControlSlider::Create(this, NAME_None,
		{.BackgroundImageIndex = WheelImageIndex,
			.ThumbImageIndex = KnobImageIndex,
			.Minimum = {-1.0f, -1.0f},
			.Maximum = {1.0f, 1.0f}});
	Slider->SetAxisModes(false, false, true);
	Slider->SetSize(Size);
	Slider->OnValueChanged.AddUObject(this, &UPG2ControlColorPicker::HandleSliderMoved);
	UpdateColor();
}

void UPG2ControlColorPicker::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (Slider)
		Slider->SetSize(NewSize);
}

void UPG2ControlColorPicker::SetColor(const FLinearColor& Color)
{
	const FLinearColor Parts = Color.LinearRGBToHSV();
	Hue = Parts.R;
	Saturation = Parts.G;
	Value = Parts.B;
	Opacity = Color.A;
	UpdateKnobPosition();
	UpdateColor();
}

FLinearColor UPG2ControlColorPicker::GetColor() const
{
	return FLinearColor(Hue, Saturation, Value).HSVToLinearRGB().CopyWithNewOpacity(Opacity);
}

void UPG2ControlColorPicker::SetBrightness(float NewValue)
{
	Value = FMath::Clamp(NewValue, 0.0f, 1.0f);
	UpdateColor();
}

void UPG2ControlColorPicker::HandleSliderMoved(UPG2ControlSlider* Moved, float X, float Y)
{
	const FVector2D Knob(X, Y);
	Saturation = FMath::Min(Knob.Size() * 0.5f / RimRadius, 1.0f);
	const float Angle = FMath::RadiansToDegrees(FMath::Atan2(-Y, X));
	Hue = Angle < 0.0f ? Angle + 360.0f : Angle;
	UpdateColor();
}

void UPG2ControlColorPicker::UpdateKnobPosition()
{
	const float Angle = FMath::DegreesToRadians(-Hue);
	Slider->SetValue(FVector2D(FMath::Cos(Angle), FMath::Sin(Angle)) * (Saturation * RimRadius * 2.0f));
}

void UPG2ControlColorPicker::UpdateColor()
{
	Slider->Background->SetColor({Value, Value, Value});
	OnColorChanged.ExecuteIfBound(GetColor());
}
