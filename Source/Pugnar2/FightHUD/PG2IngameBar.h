#pragma once

#include "HUD/TWHUDObject.h"
#include "PG2IngameBar.generated.h"

class UPG2ControlRectangle;

/** What a boxer has now and, darker, what he can recover to. What he has just lost fades away. */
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
	float GetFill() const { return ShownNow; }

	virtual void Tick(float DeltaSeconds) override;

private:
	UPROPERTY()
	UPG2ControlRectangle* PossiblePart;
	UPROPERTY()
	UPG2ControlRectangle* LostPart;
	UPROPERTY()
	UPG2ControlRectangle* NowPart;

	bool bMirrored = false;
	float ShownNow = 0.0f;
	/** Where the lost part ends, and how well it can still be seen. */
	float LostFrom = 0.0f;
	float LostAlpha = 0.0f;

	void PlacePart(UPG2ControlRectangle* Part, float From, float To) const;
};
