#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterMovement.generated.h"

/** Both from -1 to 1. */
struct FAIStep
{
	/** Above 0 to the opponent. */
	float Dash = 0.0f;
	/** Above 0 to the right. */
	float Side = 0.0f;
};

/** Moves in and out, and out of the way. Its level is that of dashes. */
UCLASS()
class UPG2AIFighterMovement : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	float SideChance = 0.0f;

	virtual void ResetLevels() override;
	FAIStep Evaluate() const;

private:
	float ChooseSideStep() const;
	float ChooseDash() const;
};
