#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterFocus.generated.h"

/** Decides when to use a full focus. */
UCLASS()
class UPG2AIFighterFocus : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	bool Evaluate() const;
};
