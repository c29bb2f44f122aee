/*
 * Shows a number on eight wheels, each of which moves evenly towards its own share of the target.
 * SetValue sets only the target and the time left; Tick turns the wheels, Arrange shrinks the
 * number to the width there is, and Draw paints each wheel as one digit or as two that pass each
 * other. MeasureFont has to run before anything is laid out, as all widths come from it.
 */
#include "Controls/PG2ControlAnalogCounter.h"

#include "HUD/TWDraw.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "UI/Canvas/Font.h"

void UPG2ControlAnalogCounter::Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 NewFontIndex, int32 Value,
	bool bNewThousandsSeparators, int32 IconImageIndex, const FLinearColor& NewTextColor, float NewRollDuration)
{
	Super::Init(NewParent, LayoutName);
	bWantsTick = true;
	// Digits are seen only as far as they have rolled in.
	bClipChildren = true;
	TextColor = NewTextColor;
	RollDuration = NewRollDuration;
	MeasureFont(NewFontIndex, bNewThousandsSeparators);
	SetSize({Size.X, DigitSize.Y});
	if (IconImageIndex > 0)
		Icon = UTWHUDImage::Create(this, NAME_None, IconImageIndex);
	SetValue(Value, true);
}

void UPG2ControlAnalogCounter::MeasureFont(int32 FontIndex, bool bThousandsSeparators)
{
	UTWHUDAssets* Assets = Owner ? Owner->Images : nullptr;
	Font = Assets ? Assets->GetFont(FontIndex) : nullptr;
	if (!Font)
		Font = UFont::GetMediumFont();
	// The factor that brings the font from its own size to the size the assets ask for; without
	// assets it stays as it is.
	FontScale = Assets ? Assets->GetFontSize(FontIndex) / static_cast<float>(Font->LegacyFontSize) : 1.0f;
	DigitSize = {0.0f, Font->GetMaxCharHeight(FontScale)};
	for (int32 Digit = 0; Digit <= 9; ++Digit)
		DigitSize.X = FMath::Max(DigitSize.X, Font->GetStringSize(FString::FromInt(Digit), FontScale));
	SeparatorWidth = bThousandsSeparators ? Font->GetStringSize(TEXT(","), FontScale) : 0.0f;
}

void UPG2ControlAnalogCounter::SetValue(int32 Value, bool bInstant)
{
	TargetValue = FMath::Clamp(Value, 0, MaxValue);
	RemainingTime = bInstant ? 0.0f : RollDuration;
	// A part of 1 in Tick puts the wheels at the target without waiting for a frame.
	if (bInstant)
		Tick(0.0f);
}

void UPG2ControlAnalogCounter::Tick(float DeltaSeconds)
{
	// Dividing by the time that is left keeps the speed even: with 1 s left, a step of 0.25 s
	// covers a quarter of the way, and the next one covers 0.25 / 0.75, a third of the remaining
	// three quarters.
	const float Part = RemainingTime > DeltaSeconds ? DeltaSeconds / RemainingTime : 1.0f;
	int32 Rest = TargetValue;
	for (double& Wheel : Wheels)
	{
		Wheel += Part * (Rest - Wheel);
		// For a target of 472 the wheels head for 472, 47, 4 and then 0.
		Rest /= 10;
	}
	RemainingTime = FMath::Max(RemainingTime - DeltaSeconds, 0.0f);
}

int32 UPG2ControlAnalogCounter::GetVisibleDigits() const
{
	int32 Count = WheelCount;
	// A wheel counts as soon as it has begun to leave 0, and the first one stays, so that 0 is
	// still shown.
	while (Count > 1 && Wheels[Count - 1] <= 0.0)
		--Count;
	return Count;
}

float UPG2ControlAnalogCounter::GetDigitEnd(int32 Digit) const
{
	// The separator's room comes in with every third digit: digit 2 ends after two digit widths,
	// digit 3 after three and one separator.
	return Fit * (DigitSize.X * static_cast<float>(Digit) + SeparatorWidth * static_cast<float>(Digit / 3));
}

void UPG2ControlAnalogCounter::Arrange()
{
	// GetWidth multiplies by Fit, so it is reset first to get the natural width. A natural width
	// of 250 in a place of 200 gives 0.8; short numbers aren't enlarged.
	Fit = 1.0f;
	Fit = FMath::Min(Size.X / (GetWidth() + (Icon ? DigitSize.Y : 0.0f)), 1.0f);
	if (!Icon)
		return;
	Icon->SetSize(FVector2D(0.8f * Fit * DigitSize.Y));
	Icon->SetPosition({GetRight() - GetWidth() - Fit * DigitSize.Y, (Size.Y - Icon->GetSize().Y) * 0.5f});
}

void UPG2ControlAnalogCounter::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	const float Right = DrawPosition.X + GetRight();
	const float Top = DrawPosition.Y + (Size.Y - Fit * DigitSize.Y) * 0.5f;
	const FLinearColor Color = TextColor.CopyWithNewOpacity(TextColor.A * DrawAlpha);
	for (int32 Wheel = 0; Wheel < GetVisibleDigits(); ++Wheel)
	{
		const float DigitRight = Right - GetDigitEnd(Wheel);
		DrawWheel(Drawer, Wheel, DigitRight, Top, Color);
		// The gap that GetDigitEnd leaves lies to the right of this digit, so the separator starts
		// at the digit's right edge.
		if (SeparatorWidth > 0.0f && Wheel > 0 && Wheel % 3 == 0)
			Drawer.DrawText(Font, TEXT(","), {DigitRight, Top}, Color, FVector2D(Fit * FontScale));
	}
}

void UPG2ControlAnalogCounter::DrawWheel(
	UTWDraw& Drawer, int32 Wheel, float Right, float Top, const FLinearColor& Color) const
{
	const int32 Whole = static_cast<int32>(Wheels[Wheel]);
	const float Rolled = static_cast<float>(Wheels[Wheel] - Whole);
	const auto DrawDigit = [&](int32 Number, float Shift)
	{
		const FString Digit = FString::FromInt(Number % 10);
		// Centres narrow digits within the width of the widest one.
		const FVector2D Offset((DigitSize.X + Font->GetStringSize(Digit, FontScale)) * -0.5f, Shift * DigitSize.Y);
		Drawer.DrawText(Font, Digit, FVector2D(Right, Top) + Fit * Offset, Color, FVector2D(Fit * FontScale));
	};
	// A wheel at 47.25 draws 7 a quarter of the height upwards and 8 three quarters below. An
	// upper wheel between 0 and 1 draws only the 1, so no zero stands before the number.
	const bool bLeadingZero = Wheel > 0 && Whole == 0;
	if (!bLeadingZero)
		DrawDigit(Whole, -Rolled);
	if (Rolled > 0.0f)
		DrawDigit(Whole + 1, 1.0f - Rolled);
}
