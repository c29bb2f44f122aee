#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "Boxer/PG2BoxerTypes.h"
#include "PG2AIFighterAttack.generated.h"

struct FAIAttack
{
	/** AT_ActionNone: he throws nothing now. */
	EActionType Punch = EActionType::AT_ActionNone;
	/** He holds the punch back and charges it. */
	bool bHaymaker = false;
};

/** Chooses the punches. */
UCLASS()
class UPG2AIFighterAttack : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	float HaymakerChance = 0.0f;

	virtual void ResetLevels() override;
	FAIAttack Evaluate() const;

private:
	float GetChargeLevel() const;
	bool WantsHaymaker(float Condition) const;
	bool ChooseLeftHand(float Care) const;
};
