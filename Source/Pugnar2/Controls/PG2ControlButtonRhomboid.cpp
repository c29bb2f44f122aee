/*
 * Keeps a slanted background and a caption at the size of the button and recolours both together.
 * The full colours are stored, and UpdateColors derives the shown ones from them and from
 * bDisabled, so enabling the button brings them back.
 */
#include "Controls/PG2ControlButtonRhomboid.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlRhomboid.h"
#include "HUD/TWHUDTextBox.h"

void UPG2ControlButtonRhomboid::Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText)
{
	Super::Init(NewParent, LayoutName);
	Background = UPG2ControlRhomboid::Create(this, NAME_None);
	Caption = UTWHUDTextBox::Create(this, NAME_None, CaptionText,
		{.Font = ControlAssets::GetMenuFont(), .bWraps = true, .Alignment = TBA_Centered});
	// SetSize passes nothing on while there is no caption, so the parts get their first size here.
	Background->SetSize(Size);
	Caption->SetSize(Size);
}

void UPG2ControlButtonRhomboid::SetSize(const FVector2D& NewSize)
{
	Super::SetSize(NewSize);
	if (!Caption)
		return;
	Background->SetSize(NewSize);
	Caption->SetSize(NewSize);
}

void UPG2ControlButtonRhomboid::SetColor(const FLinearColor& NewColor)
{
	Color = NewColor;
	UpdateColors();
}

void UPG2ControlButtonRhomboid::SetCaption(const FString& Text)
{
	Caption->SetText(Text);
}

void UPG2ControlButtonRhomboid::SetCaptionColor(const FLinearColor& NewColor)
{
	CaptionColor = NewColor;
	UpdateColors();
}

void UPG2ControlButtonRhomboid::Disable()
{
	Super::Disable();
	UpdateColors();
}

void UPG2ControlButtonRhomboid::Enable()
{
	Super::Enable();
	UpdateColors();
}

void UPG2ControlButtonRhomboid::UpdateColors()
{
	constexpr float DisabledFactor = 2.0f;
	const float Factor = bDisabled ? DisabledFactor : 1.0f;
	// Only the colour is divided, the opacity stays. When disabled, a background channel of 0.8
	// becomes 0.4, while the caption, divided by the root of 2, goes from 1 to about 0.71 and
	// stays easier to read.
	const auto Darken = [](const FLinearColor& Full, float By)
	{ return (Full * (1.0f / By)).CopyWithNewOpacity(Full.A); };
	Background->SetColors(true, Darken(Color, Factor));
	Caption->SetTextColor(Darken(CaptionColor, FMath::Sqrt(Factor)));
}
