#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterKOMinigame.generated.h"

/** Decides whether to get up again. */
UCLASS()
class UPG2AIFighterKOMinigame : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	bool Evaluate() const { return Level > FMath::FRand(); }
};
