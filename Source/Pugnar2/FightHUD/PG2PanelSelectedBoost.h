#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelSelectedBoost.generated.h"

class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;

/** Shows for some seconds which boosts the boxers bring into the ring. */
UCLASS()
class UPG2PanelSelectedBoost : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

	/** Nothing appears when nobody has a boost. */
	void ShowSelectedBoosts(float Seconds);

private:
	/** The player's, then the opponent's. */
	UPROPERTY()
	TArray<UPG2ControlRectangle*> Strips;
	UPROPERTY()
	TArray<UTWHUDImage*> Icons;
	UPROPERTY()
	TArray<UTWHUDTextBox*> Texts;

	float TimeLeft = 0.0f;
	float TimeShown = 0.0f;
	/** When they are open. */
	float Widths[2] = {};

	bool FillStrip(int32 Side, const APG2BoxerFight& Boxer);
	/** It slides open from the edge of the screen. */
	void PlaceStrip(int32 Side, float Opened);
};
