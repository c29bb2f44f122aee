#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterClinchMinigame.generated.h"

struct FAIClinchMove
{
	/** In a thousandth of a second. */
	float TapRate = 0.0f;
	bool bPunch = false;
};

/** Taps and hits in the clinch. */
UCLASS()
class UPG2AIFighterClinchMinigame : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	FAIClinchMove Evaluate() const;
};
