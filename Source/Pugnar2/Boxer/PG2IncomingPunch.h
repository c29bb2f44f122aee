#pragma once

#include "Boxer/PG2BoxerTypes.h"
#include "Core/Vector.h"
#include "Game/PG2Sounds.h"

class APG2BoxerFight;

/** A punch on its way through its receiver, and what becomes of it. */
struct FPG2IncomingPunch
{
	APG2BoxerFight& Attacker;
	FVector Location;
	int32 Surface;
	EActionType Attack;
	const FAttackDetail& Detail;
	float HaymakerTime;
	bool bHaymaker;

	/** The change of the receiver's health, so below 0. */
	float Damage = 0.0f;
	bool bWrongSide = false;
	ESounds Sound = ESounds::None;

	FPG2IncomingPunch(APG2BoxerFight& InAttacker, const FVector& InLocation, int32 InSurface, EActionType InAttack,
		const FAttackDetail& InDetail, float InHaymakerTime);

	/** With the attacker's boosts. */
	float GetBoostedDamage() const;
};
