#pragma once

#include "CoreMinimal.h"
#include "PG2AINeuralNetworkInterface.generated.h"

class APG2BoxerFight;

/** What the opponent throws at this moment; all 0 while nothing comes. */
struct FAIPunchInSight
{
	/** -1 for the left hand, 1 for the right. */
	float Side = 0.0f;
	/** 1 to the head, -1 to the body. */
	float Height = 0.0f;
	/** -1 for a jab, 1 for an uppercut. */
	float Kind = 0.0f;
	/** Seconds. */
	float Time = 0.0f;
};

/**
 * One part of a computer-controlled boxer's mind. It looks at the fight, weighs
 * what it sees by the levels of the boxer's personality, and adds some chance.
 * The boxer that it thinks for is its outer.
 */
UCLASS()
class UPG2AINeuralNetworkInterface : public UObject
{
	GENERATED_BODY()

public:
	/** From 0 to 0.95: how good the boxer is at this. */
	float Level = 0.0f;

	virtual void ResetLevels() { Level = 0.0f; }

	// How the boxer stands against his opponent: from -1 to 1, and better above
	// 0.

	/** Who attacks more. */
	float GetPressureBalance() const;
	/** Who is dazed, tired, or in focus. */
	float GetConditionBalance() const;
	/** Who is better guarded. */
	float GetGuardBalance() const;
	float GetHealthBalance() const;

	/** Grows to 1 while he doesn't attack; below 0 he does. */
	static float GetPassivity(const APG2BoxerFight& Boxer);

protected:
	APG2BoxerFight& GetBoxer() const;
	/** Null before the fight. */
	APG2BoxerFight* GetOpponent() const;

	/** 0 next to the opponent, 1 out of reach. */
	float GetDistance() const;
	FAIPunchInSight LookAtPunch() const;
	static bool IsMoving(const APG2BoxerFight& Boxer);
};
