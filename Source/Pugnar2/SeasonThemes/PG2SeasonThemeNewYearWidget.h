#pragma once

#include "SeasonThemes/PG2SeasonThemeChristmasWidget.h"
#include "PG2SeasonThemeNewYearWidget.generated.h"

class UImage;

/** One that bursts again and again, each time elsewhere. */
USTRUCT()
struct FFireworkObject
{
	GENERATED_BODY()

	UPROPERTY()
	UImage* FireworkImageRef = nullptr;
	/** Seconds until it bursts. */
	float Delay = 1.0f;
	float Duration = 2.0f;
	/** How much of the burst is over. */
	float Phase = 0.0f;
	/** Of the screen. */
	FVector2D AnchorSpan;

	void Launch();
	void Update(float DeltaSeconds);
};

/** Fireworks behind the lights of Christmas. */
UCLASS()
class UPG2SeasonThemeNewYearWidget : public UPG2SeasonThemeChristmasWidget
{
	GENERATED_BODY()

public:
	// clang-format off
	UPROPERTY() TArray<FFireworkObject> FireworksPool;
	UPROPERTY() TArray<UImage*> FireworkImages;
	UPROPERTY() UCanvasPanel* FireworksCanvasPanelRef;
	// clang-format on

	virtual void SetUp(bool ParticlesEnabled, int32 ParticlesCount) override;
	UFUNCTION(BlueprintCallable)
	void AddFireworkImageToPool(UImage* FireworkImage);

protected:
	virtual void NativeTick(const FGeometry& MyGeometry, float InDeltaTime) override;
	virtual void ReleaseSlateResources(bool bReleaseChildren) override;

private:
	bool bNeedsFireworksSetup = true;

	void SetupFireworks();
};
