#pragma once

#include "AI/PG2AINeuralNetworkInterface.h"
#include "PG2AIFighterDefense.generated.h"

struct FAIDefence
{
	bool bDodge = false;
	bool bBlock = false;
	/** -1 parries to the left, 1 to the right, 0 not at all. */
	float ParrySide = 0.0f;
};

/** Sees punches come, and blocks, parries or dodges them. Its level is that of
 * the guard. */
UCLASS()
class UPG2AIFighterDefense : public UPG2AINeuralNetworkInterface
{
	GENERATED_BODY()

public:
	float ParryChance = 0.0f;
	/** To parry to the right side. */
	float PerfectParryChance = 0.0f;
	float DodgeChance = 0.0f;
	float PerfectDodgeChance = 0.0f;

	virtual void ResetLevels() override;
	FAIDefence Evaluate() const;

private:
	/** How well he reacts, from 0 to 1: lower is better. Who is worse off is more
	 * careful. */
	float Draw() const;
	FAIPunchInSight LookAtPunchOrCharge() const;
	/** These tell whether the decision is final. */
	bool TryParry(const FAIPunchInSight& Punch, FAIDefence& Defence) const;
	bool TryBlock(FAIDefence& Defence) const;
	bool WantsDodge(const FAIPunchInSight& Punch) const;
	float ChooseParrySide(const FAIPunchInSight& Punch) const;
};
