#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlColorPicker.generated.h"

class UPG2ControlSlider;

DECLARE_DELEGATE_OneParam(FColorPickerChanged, const FLinearColor&);

/** A wheel of colours. Around it the hue changes, towards its rim the colours grow stronger. */
UCLASS()
class UPG2ControlColorPicker : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UPG2ControlColorPicker* Create(
		UTWHUDObject* Parent, const FName& LayoutName, int32 WheelImageIndex, int32 KnobImageIndex)
	{
		return Make<UPG2ControlColorPicker>(Parent, LayoutName, WheelImageIndex, KnobImageIndex);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 WheelImageIndex, int32 KnobImageIndex);

	/** Whether the player or `SetColor` has changed it. */
	FColorPickerChanged OnColorChanged;

	virtual void SetColor(const FLinearColor& Color);
	virtual FLinearColor GetColor() const;
	/** How bright the colours are, which the wheel itself can't change. */
	void SetBrightness(float NewValue);

	virtual void SetSize(const FVector2D& NewSize) override;

private:
	UPROPERTY()
	UPG2ControlSlider* Slider;
	/** Degrees, against the clock, from red at the right. */
	float Hue = 0.0f;
	float Saturation = 0.0f;
	float Value = 1.0f;
	float Opacity = 1.0f;

	void HandleSliderMoved(UPG2ControlSlider* Moved, float X, float Y);
	virtual void UpdateKnobPosition();
	virtual void UpdateColor();
};
