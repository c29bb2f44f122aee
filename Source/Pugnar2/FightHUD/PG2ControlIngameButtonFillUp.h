#pragma once

#include "HUD/TWHUDButton.h"
#include "PG2ControlIngameButtonFillUp.generated.h"

class UTWHUDFillImage;
class UTWHUDImage;

/** A round button whose ring fills until it can be used. */
UCLASS()
class UPG2ControlIngameButtonFillUp : public UTWHUDButton
{
	GENERATED_BODY()

public:
	/** Also of whatever else has to do with focus. */
	static constexpr FLinearColor FocusColor{0.4392f, 0.7412f, 1.0f, 1.0f};

	/** The ring is an area of its own, around that of the icon. */
	static UPG2ControlIngameButtonFillUp* Create(
		UTWHUDObject* Parent, const FName& RingArea, const FName& IconArea, const FLinearColor& FillColor);

	/** From 0 to 1. */
	void SetState(bool bAvailable, float Fill);
	/** A dot on the ring for each third that is full. */
	void ShowLevels();

	void OnTouchEnded(const FFocusHandle& Touch) override;

private:
	UPROPERTY()
	UTWHUDImage* Icon;
	UPROPERTY()
	UTWHUDFillImage* Ring;
	/** Grows out of the button, once for each part that is full. */
	UPROPERTY()
	UTWHUDImage* PulseImage;
	UPROPERTY()
	TArray<UTWHUDImage*> LevelDots;
	static constexpr int32 LevelCount = 3;
	int32 ShownLevel = 0;

	void StartPulse(int32 Count);
};
