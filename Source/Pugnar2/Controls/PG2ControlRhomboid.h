#pragma once

#include "HUD/TWHUDRhomboid.h"
#include "Shared/PG2Palette.h"
#include "PG2ControlRhomboid.generated.h"

/** The game's slanted bar. It covers its rectangle; the slants stick out at both ends. */
UCLASS()
class UPG2ControlRhomboid : public UTWHUDRhomboid
{
	GENERATED_BODY()

public:
	static UPG2ControlRhomboid* Create(
		UTWHUDObject* Parent, const FName& LayoutName, const FLinearColor& Color = PaletteGreen);

	/** From the full colour to half of it, or the other way round. */
	void SetColors(bool bStartsFull, const FLinearColor& Color);
	/** How far each end sticks out. */
	float GetSlantWidth() const { return static_cast<float>(Slants.LeftTop); }

	virtual void SetSize(const FVector2D& NewSize) override;

protected:
	virtual float GetRowWidth() const override { return Size.X + GetSlantWidth(); }

private:
	FLinearColor BaseColor;

	void UpdateLook();
};
