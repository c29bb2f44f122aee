#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2ControlAnalogCounter.generated.h"

class UFont;
class UTWHUDImage;

/** A number whose digits roll like those of a mileage counter. It stands at the right of its place. */
UCLASS()
class UPG2ControlAnalogCounter : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** An icon, if any, stands before the number. The height becomes that of the font. */
	static UPG2ControlAnalogCounter* Create(UTWHUDObject* Parent, const FName& LayoutName, int32 FontIndex,
		int32 Value = 0, bool bThousandsSeparators = false, int32 IconImageIndex = INDEX_NONE,
		const FLinearColor& TextColor = FLinearColor::White, float RollDuration = 1.0f)
	{
		return Make<UPG2ControlAnalogCounter>(
			Parent, LayoutName, FontIndex, Value, bThousandsSeparators, IconImageIndex, TextColor, RollDuration);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 NewFontIndex, int32 Value,
		bool bNewThousandsSeparators, int32 IconImageIndex, const FLinearColor& NewTextColor, float NewRollDuration);

	static constexpr int32 MaxValue = 99999999;
	/** Rolls there, unless it should be there at once. */
	void SetValue(int32 Value, bool bInstant = false);
	void AddValue(int32 Delta) { SetValue(FMath::Clamp(Delta, -MaxValue, MaxValue) + TargetValue); }
	int32 GetValue() const { return TargetValue; }

	void SetTextColor(const FLinearColor& Color) { TextColor = Color; }
	/** 0 for the right edge, 1 for the left one. */
	void SetAlignment(float NewAlignment) { Alignment = NewAlignment; }

	virtual void Tick(float DeltaSeconds) override;
	virtual void Arrange() override;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	static constexpr int32 WheelCount = 8;

	UPROPERTY()
	UFont* Font;
	UPROPERTY()
	UTWHUDImage* Icon;
	float FontScale = 1.0f;
	/** Of the widest digit. */
	FVector2D DigitSize;
	float SeparatorWidth = 0.0f;
	/** Long numbers are smaller, so that none loses its first digits. */
	float Fit = 1.0f;
	FLinearColor TextColor = FLinearColor::White;
	float Alignment = 0.0f;
	float RollDuration = 1.0f;

	int32 TargetValue = 0;
	float RemainingTime = 0.0f;
	/** Each has the number that the digits from its own upwards make; the fraction is the roll to the next. */
	double Wheels[WheelCount] = {};

	void MeasureFont(int32 FontIndex, bool bThousandsSeparators);
	int32 GetVisibleDigits() const;
	/** From the right edge to the right edge of a digit. */
	float GetDigitEnd(int32 Digit) const;
	float GetWidth() const { return GetDigitEnd(GetVisibleDigits() - 1) + Fit * DigitSize.X; }
	float GetRight() const { return Size.X - Alignment * (Size.X - GetWidth()); }
	void DrawWheel(UTWDraw& Drawer, int32 Wheel, float Right, float Top, const FLinearColor& Color) const;
};
