#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterClinch.generated.h"

/** Decides when to hold the opponent. */
UCLASS()
class UPG2AIFighterClinch : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	bool Evaluate() const;
};
