#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterSpecialMove.generated.h"

/** Decides when the special move is worth its charge. */
UCLASS()
class UPG2AIFighterSpecialMove : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	bool Evaluate() const;
};
