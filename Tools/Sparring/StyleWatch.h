#pragma once

#include "Boxer/PG2BoxerTypes.h"

class APG2BoxerFight;

/** How somebody boxes. */
struct FBoxingStyle
{
	float Seconds = 0.0f;
	float GuardSeconds = 0.0f;
	int32 Punches = 0;
	/** Those that aren't jabs. */
	int32 HeavyPunches = 0;
	int32 BodyPunches = 0;
	int32 Haymakers = 0;
	/** With the head, and with the feet. */
	int32 Dodges = 0;
	int32 Steps = 0;
	int32 Clinches = 0;
	int32 SpecialMoves = 0;
	/** Times that something changed his temper. */
	int32 Outbursts = 0;

	void Add(const FBoxingStyle& Other);
};

/** Counts what a boxer does while he is fresh, while he is badly hurt, and by the mood he has in a round. */
class FStyleWatch
{
public:
	FBoxingStyle Fresh;
	FBoxingStyle Hurt;
	/** Of each fight the round in which he lost his temper least, and that in which he lost it most. */
	FBoxingStyle Calm;
	FBoxingStyle Wild;

	/** Every frame. */
	void Look(const APG2BoxerFight& Boxer, int32 Round, float DeltaSeconds);
	/** One or more fights of the same boxer, which are over. */
	void Add(const FStyleWatch& Other);

private:
	static constexpr int32 RoundCount = 3;

	FBoxingStyle Rounds[RoundCount];
	EActionType LastAction = EActionType::AT_ActionNone;
	EMovementType LastMovement = EMovementType::MT_MovementNone;
	float LastClock = 0.0f;
	bool bWasAngry = false;
	bool bWasCharging = false;
	bool bWasDodging = false;
};
