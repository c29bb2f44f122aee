#pragma once

#include "UI/Widgets/SlateBrush.h"
#include "UI/Widgets/Widget.h"
#include "CircularThrobber.generated.h"

/** Dots that run in a circle while something loads. */
UCLASS()
class UCircularThrobber : public UWidget
{
	GENERATED_BODY()

public:
	UCircularThrobber() { Visibility = ESlateVisibility::SelfHitTestInvisible; }

	UPROPERTY()
	float Radius = 24.0f;
	UPROPERTY()
	FSlateBrush Image;

protected:
	virtual FVector2D ComputeDesiredSize() override { return FVector2D(Radius * 2.0f); }
	virtual void Paint(FWidgetPainter& Painter) const override;
	virtual bool WantsTick() const override { return true; }
	virtual void Tick(const FGeometry& Geometry, float DeltaTime) override;

private:
	/** Where the first dot is, in turns. */
	float Phase;
};
