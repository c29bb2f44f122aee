#pragma once

#include "SeasonThemes/PG2SeasonThemeOverlayWidget.h"
#include "PG2SeasonThemeChristmasWidget.generated.h"

class UCanvasPanel;
class UPG2SeasonThemeChristmasLightBulb;

/** Snow, and a chain of coloured lights that blink in turn. */
UCLASS()
class UPG2SeasonThemeChristmasWidget : public UPG2SeasonThemeOverlayWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	/** What hangs in the panel when the widget is made, and what is added before. */
	UPROPERTY() TArray<UPG2SeasonThemeChristmasLightBulb*> AllLights;
	UPROPERTY() UCanvasPanel* LightBulbsCanvasPanelRef;
	// clang-format on

	UFUNCTION(BlueprintCallable)
	void AddLightToArray(UPG2SeasonThemeChristmasLightBulb* LightBulb) { AllLights.Add(LightBulb); }

protected:
	virtual void NativeOnInitialized() override;
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	virtual UWidget* GetTop() const override;

private:
	float LightsTime = 0.0f;

	void ColorLights();
};
