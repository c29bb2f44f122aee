#pragma once

#include "Boxer/PG2Boxer.h"
#include "PG2BoxerMinigame.generated.h"

class APG2MinigameTraining;

/** The player's fighter in the gym. What the player does goes to the minigame that he trains with. */
UCLASS()
class APG2BoxerMinigame : public APG2Boxer
{
	GENERATED_BODY()

public:
	UPROPERTY()
	APG2MinigameTraining* Minigame;
	/** The last punch has landed, so the next one may come. */
	UPROPERTY(BlueprintReadWrite)
	bool CanHit = true;
	UPROPERTY(BlueprintReadOnly)
	float LastAnimPlaySpeedRatio = 1.0f;

	/** In place of what he does now. Returns its length, or 0. */
	float PlayMove(UAnimMontage* Move, float Speed = 1.0f);

	/** For developers: he trains by himself. */
	UFUNCTION(Exec)
	void SetAutoInput(bool Enable);

	virtual UInputComponent* CreatePlayerInputComponent() override;
	virtual void SetupPlayerInputComponent(UInputComponent* Input) override;
};
