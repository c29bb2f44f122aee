/*
 * Declares a button that passes its size and colours on to a background and a caption, both open
 * to other code for finer changes.
 */
#pragma once

#include "HUD/TWHUDButton.h"
#include "Shared/PG2Palette.h"
#include "PG2ControlButtonRhomboid.generated.h"

class UPG2ControlRhomboid;
class UTWHUDTextBox;

/** The button of most screens: a slanted bar with a caption. */
UCLASS()
class UPG2ControlButtonRhomboid : public UTWHUDButton
{
	GENERATED_BODY()

public:
	static UPG2ControlButtonRhomboid* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& CaptionText)
	{
		return Make<UPG2ControlButtonRhomboid>(Parent, LayoutName, CaptionText);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, const FString& CaptionText);

	/* Colours set directly on this or on the caption last only until the next UpdateColors;
	   SetColor and SetCaptionColor keep them. */
	UPROPERTY()
	UPG2ControlRhomboid* Background;
	UPROPERTY()
	UTWHUDTextBox* Caption;

	void SetColor(const FLinearColor& NewColor);
	void SetCaption(const FString& Text);
	void SetCaptionColor(const FLinearColor& NewColor);

	virtual void SetSize(const FVector2D& NewSize) override;
	/** Darker as well. */
	virtual void Disable() override;
	virtual void Enable() override;

private:
	/* Both are the colours of the enabled button; the darkened ones aren't stored. */
	FLinearColor Color = PaletteGreen;
	FLinearColor CaptionColor = PaletteWhite;

	void UpdateColors();
};
