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

protected:
	/** Of a whole sequence. */
	virtual void ShowGrade(EMinigameInput Grade) override;
	virtual void OnMinigameFound() override;

private:
	// clang-format off
	UPROPERTY() UTWHUDObject* Row;
	UPROPERTY() TArray<UTWHUDImage*> Moves;
	UPROPERTY() TArray<UTWHUDTextBox*> Bonuses;
	UPROPERTY() UPG2ControlRectangle* TimeBar;
	UPROPERTY() UTWHUDTextBox* InfoText;
	UPROPERTY() UTWHUDTextBox* PointsText;
	// clang-format on
	float TimeBarWidth = 0.0f;

	void ShowPoints(int32 Points, bool bLeft, EMinigameInput Grade);
	void ShowSequence(const APG2MinigameHeavybag& Minigame);
};
