#pragma once

#include "Gym/PG2PanelTrainingMinigameHUD.h"
#include "PG2PanelTrainingMinigameHeavyBagHUD.generated.h"

class APG2MinigameHeavybag;
class UPG2ControlRectangle;
class UTWHUDImage;
class UTWHUDTextBox;

/** The punches to throw, in a row, above the time that is left for them. */
UCLASS()
class UPG2PanelTrainingMinigameHeavyBagHUD : public UPG2PanelTrainingMinigameHUD
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	virtual void Tick(float DeltaSeconds) override;

private:
	// clang-format off
	UPROPERTY() UTWHUDObject* Row;
	UPROPERTY() TArray<UTWHUDImage*> Moves;
	UPROPERTY() TArray<UTWHUDTextBox*> Bonuses;
	UPROPERTY() UPG2ControlRectangle* TimeBar;
	// clang-format on
	float TimeBarWidth = 0.0f;

	void ShowSequence(const APG2MinigameHeavybag& Minigame);
};
