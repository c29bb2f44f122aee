#pragma once

#include "UI/Widgets/ContentWidget.h"
#include "BackgroundBlur.generated.h"

/** Makes what is behind it step back. Its content stays clear. */
UCLASS()
class UBackgroundBlur : public UContentWidget
{
	GENERATED_BODY()

public:
	/** From 0 for no change to 100. */
	UPROPERTY()
	float BlurStrength;

	UFUNCTION()
	void SetBlurStrength(float InStrength) { BlurStrength = InStrength; }

protected:
	virtual void Paint(FWidgetPainter& Painter) const override;
};
