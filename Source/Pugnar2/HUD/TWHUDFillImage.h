#pragma once

#include "HUD/TWHUDObject.h"
#include "UI/Canvas/CanvasUVTri.h"
#include "TWHUDFillImage.generated.h"

class UTWHUDImage;

/** Shows a value by a picture in front of another: it rises from the bottom, or turns like a clock. */
UCLASS()
class UTWHUDFillImage : public UTWHUDObject
{
	GENERATED_BODY()

public:
	static UTWHUDFillImage* Create(UTWHUDObject* Parent, const FName& LayoutName, int32 ForegroundIndex,
		int32 BackgroundIndex, bool bRadialFill = false, float MinValue = 0.0f, float MaxValue = 1.0f)
	{
		return Make<UTWHUDFillImage>(
			Parent, LayoutName, ForegroundIndex, BackgroundIndex, bRadialFill, MinValue, MaxValue);
	}
	void Init(UTWHUDObject* NewParent, const FName& LayoutName, int32 ForegroundIndex, int32 BackgroundIndex,
		bool bNewRadialFill = false, float NewMinValue = 0.0f, float NewMaxValue = 1.0f);

	/** A tween may change it, too. */
	float Value = 0.0f;

	void SetValue(float NewValue);
	void SetColors(const FLinearColor& ForegroundColor, const FLinearColor& BackgroundColor);

	virtual void AlignToParent(const FVector2D& OtherAnchor, const FVector2D& SelfAnchor) override;
	virtual void Arrange() override;
	virtual void DrawAfterChildren(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha) override;

private:
	UPROPERTY()
	UTWHUDImage* Foreground;
	UPROPERTY()
	UTWHUDImage* Background;
	float MinValue = 0.0f;
	float MaxValue = 1.0f;
	float AppliedValue = 0.0f;
	bool bRadialFill = false;
	/** The whole foreground, in texels. */
	FVector2D WholeUV;
	FVector2D WholeSize;
	TArray<FCanvasUVTri> Pie;

	void UpdateFill();
	/** From 0 to 1. */
	float GetFraction() const;
	void BuildRadialFill(const FVector2D& DrawPosition, const FLinearColor& Color);
};
