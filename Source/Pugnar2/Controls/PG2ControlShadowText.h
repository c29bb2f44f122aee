#pragma once

#include "HUD/TWHUDTextBox.h"
#include "PG2ControlShadowText.generated.h"

/** A text with a shadow. It can be read over ring ropes, brick walls and boxers. */
UCLASS()
class UPG2ControlShadowText : public UTWHUDTextBox
{
	GENERATED_BODY()

public:
	static UPG2ControlShadowText* Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& Text,
		int32 FontIndex, int32 Alignment = TBA_FromLayout, const FLinearColor& Color = FLinearColor::White)
	{
		return Make<UPG2ControlShadowText>(
			Parent, LayoutName, Text, FTextBoxLook{.Font = FontIndex, .Alignment = Alignment, .Color = Color});
	}

	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
};
