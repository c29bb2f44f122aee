/*
 * A bar that shows a share of a whole, with one brush for all of it and one for the filled part.
 * The setters just store their value, which Paint reads when it runs. The wanted size is the same
 * for every value, so none of them needs a new layout.
 */
#pragma once

#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/Widget.h"
#include "ProgressBar.generated.h"

USTRUCT()
struct FProgressBarStyle
{
	GENERATED_BODY()

	UPROPERTY()
	FSlateBrush BackgroundImage{FLinearColor(0.0f, 0.0f, 0.0f, 0.5f)};
	UPROPERTY()
	FSlateBrush FillImage;
};

UCLASS()
class UProgressBar : public UWidget
{
	GENERATED_BODY()

public:
	UProgressBar() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	UPROPERTY()
	FProgressBarStyle WidgetStyle;
	/** From 0 to 1. */
	UPROPERTY()
	float Percent;
	UPROPERTY()
	FLinearColor FillColorAndOpacity{0.95f, 0.65f, 0.1f};

	UFUNCTION()
	void SetPercent(float InPercent) { Percent = InPercent; }
	UFUNCTION()
	void SetFillColorAndOpacity(FLinearColor InColor) { FillColorAndOpacity = InColor; }
	/* Colours the fill alone; the background keeps the look of its style. */
	virtual void SetTint(const FLinearColor& Color) override { FillColorAndOpacity = Color; }

protected:
	virtual FVector2D ComputeDesiredSize() override { return {200.0f, 20.0f}; }
	virtual void Paint(FWidgetPainter& Painter) const override;
};
