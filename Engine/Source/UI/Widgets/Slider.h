#pragma once

#include "UI/Widgets/Axis.h"
#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/Widget.h"
#include "Slider.generated.h"

DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnMouseCaptureBeginEvent);
DECLARE_DYNAMIC_MULTICAST_DELEGATE(FOnMouseCaptureEndEvent);
DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FOnFloatValueChangedEvent, float, Value);

USTRUCT()
struct FSliderStyle
{
	GENERATED_BODY()

	UPROPERTY()
	FSlateBrush BarImage{FLinearColor(0.4f, 0.4f, 0.4f)};
	/** Its size is that of the handle. */
	UPROPERTY()
	FSlateBrush ThumbImage;
	UPROPERTY()
	float BarThickness = 6.0f;
};

/** A handle on a bar, which stands for a number. */
UCLASS()
class USlider : public UWidget
{
	GENERATED_BODY()

public:
	UPROPERTY()
	FSliderStyle WidgetStyle;
	UPROPERTY()
	EOrientation Orientation = Orient_Horizontal;
	UPROPERTY()
	float Value;
	UPROPERTY()
	float MinValue;
	UPROPERTY()
	float MaxValue = 1.0f;
	/** The value is a multiple of this when it isn't 0. */
	UPROPERTY()
	float StepSize;
	UPROPERTY()
	FLinearColor SliderBarColor = FLinearColor::White;
	UPROPERTY()
	FLinearColor SliderHandleColor = FLinearColor::White;

	UPROPERTY()
	FOnMouseCaptureBeginEvent OnMouseCaptureBegin;
	UPROPERTY()
	FOnMouseCaptureEndEvent OnMouseCaptureEnd;
	/** Only changes that the player makes. */
	UPROPERTY()
	FOnFloatValueChangedEvent OnValueChanged;

	UFUNCTION()
	float GetValue() const { return Value; }
	/** From 0 to 1, whatever the limits. */
	UFUNCTION()
	float GetNormalizedValue() const;
	UFUNCTION()
	void SetValue(float InValue) { Value = FMath::Clamp(InValue, MinValue, MaxValue); }
	UFUNCTION()
	void SetMinValue(float InValue) { MinValue = InValue; }
	UFUNCTION()
	void SetMaxValue(float InValue) { MaxValue = InValue; }

protected:
	virtual FVector2D ComputeDesiredSize() override;
	virtual void Paint(FWidgetPainter& Painter) const override;

	virtual bool OnPointerPressed(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerMoved(const FGeometry& Geometry, const FPointerEvent& Event) override;
	virtual void OnPointerReleased(const FGeometry& Geometry, const FPointerEvent& Event) override
	{
		OnMouseCaptureEnd.Broadcast();
	}
	virtual void OnPointerLost() override { OnMouseCaptureEnd.Broadcast(); }
	virtual bool YieldsToDrag(const FVector2D& Travelled) const override { return false; }
};
