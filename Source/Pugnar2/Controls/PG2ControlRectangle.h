#pragma once

#include "HUD/TWHUDImage.h"
#include "PG2ControlRectangle.generated.h"

/** A rectangle in one colour, in gradients, or as an outline. */
UCLASS()
class UPG2ControlRectangle : public UTWHUDImage
{
	GENERATED_BODY()

public:
	static UPG2ControlRectangle* Create(UTWHUDObject* Parent, const FName& LayoutName, const FLinearColor& Color);

	FLinearColor LeftColor;
	FLinearColor RightColor;
	FLinearColor TopColor;
	FLinearColor BottomColor;
	/** Otherwise only `Color` counts. With both, the colours are mixed. */
	bool bHorizontalGradient = false;
	bool bVerticalGradient = false;
	/** Above 0 there is nothing but the outline, which isn't drawn while the rectangle fades. */
	float OutlineThickness = 0.0f;

	/** Ends the gradients. */
	void SetColor(const FLinearColor& NewColor);
	void SetHorizontalGradient(const FLinearColor& Left, const FLinearColor& Right);
	void SetVerticalGradient(const FLinearColor& Top, const FLinearColor& Bottom);
	/** From the colour times the factor, at the top, to the colour itself. */
	void SetVerticalShade(const FLinearColor& NewColor, float Factor);

	/** The point is a fraction of the size. */
	FLinearColor GetVertexColor(const FVector2D& Point, float DrawAlpha) const;
	virtual void Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;
};
