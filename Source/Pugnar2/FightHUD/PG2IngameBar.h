#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2IngameBar.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;

/** What a boxer has now and, darker, what he can recover to. What he has just lost or won at once lights up. */
UCLASS()
class UPG2IngameBar : public UTWHUDObject
{
	GENERATED_BODY()

public:
	/** The opponent's is seen in a mirror. */
	static UPG2IngameBar* Create(UTWHUDObject* Parent, const FName& LayoutName, bool bMirrored);

	/** Both from 0 to 1. */
	void SetFill(float Now, float Possible);
	void SetColors(const FLinearColor& Now, const FLinearColor& Possible);
	/** At the end of what he has now: something is wrong with it. */
	void SetGlow(const FLinearColor& Color);
	float GetFill() const { return FMath::Max(ShownNow, 0.0f); }

	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UPG2ControlRectangle* PossiblePart;
	UPROPERTY()
	UPG2ControlRectangle* ChangedPart;
	UPROPERTY()
	UPG2ControlRectangle* NowPart;
	UPROPERTY()
	UTWHUDImage* Glow;

	bool bMirrored = false;
	/** Nothing yet. */
	float ShownNow = -1.0f;
	/** What there was before it changed, and how well the difference can still be seen. */
	float ChangedFrom = 0.0f;
	float ChangedAlpha = 0.0f;

	void PlacePart(UPG2ControlRectangle* Part, float From, float To) const;
};
