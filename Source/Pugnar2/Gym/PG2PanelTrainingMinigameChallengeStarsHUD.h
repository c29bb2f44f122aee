#pragma once

#include "FightHUD/PG2FightDisplay.h"
#include "PG2PanelTrainingMinigameChallengeStarsHUD.generated.h"

class APG2MinigameTraining;
class UPG2ControlFillBar;
class UPG2ControlRectangle;
class UPG2TrainingMinigameChallenge;
class UTWHUDImage;
class UTWHUDTextBox;

/** Below the score of an exercise: how far it is to the prize, and the stars that come with it. */
UCLASS()
class UPG2PanelTrainingMinigameChallengeStarsHUD : public UPG2FightDisplay
{
	GENERATED_BODY()

public:
	virtual void Build() override;
	/** Nothing is seen without a challenge. */
	void Show(const APG2MinigameTraining& Minigame);

private:
	// clang-format off
	/** Some exercises have bright windows there. */
	UPROPERTY() UPG2ControlRectangle* Ground;
	UPROPERTY() TArray<UTWHUDImage*> FullStars;
	UPROPERTY() UPG2ControlFillBar* ProgressBar;
	UPROPERTY() UTWHUDTextBox* PrizeText;
	// clang-format on
	bool bCelebrated = false;
	int32 ShownScore = INDEX_NONE;

	void ShowScore(const UPG2TrainingMinigameChallenge& Challenge, int32 Score);
	void Celebrate() const;
};
