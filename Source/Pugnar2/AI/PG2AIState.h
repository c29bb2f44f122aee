#pragma once

#include "AI/PG2AIAggroTrigger.h"

/** What a computer-controlled boxer keeps in mind from one decision to the next, and what his profile says of him. */
struct FPG2AIState
{
	/** Seconds until the next decision, and since the last one. */
	float DecisionTimer = 0.0f;
	float Elapsed = 0.0f;
	/** From -1, he attacks, to 1, he defends himself. */
	float Stance = 0.0f;
	/** Below 0 right after an attack; then it runs from 1 to 0. */
	float AttackCooldown = 0.0f;
	/** Seconds until he may raise his guard again. */
	float BlockTimer = 0.0f;
	/** Taps of the clinch that he owes. */
	float ClinchTaps = 0.0f;
	bool bReactedToSpecialMove = false;

	float DodgeAsDashChance = 0.0f;
	float SpecialMoveEvadeChance = 0.0f;
	/** Thirds of its charge at which he may use the special move: for each round one of these. */
	TArray<int32> SpecialMoveActivations;
	int32 SpecialMoveActivationLevel = 1;
	/** He stays down after one more knockdown than one of these. */
	TArray<int32> KDUps;
	FPG2AIAggroTrigger AggroTrigger;
	/** Easier or harder than usual, by how the player's last fights went. */
	FString ProfileModificator;
	/** Ghosts have several profiles; their temper belongs to the same one. */
	int32 GhostProfileVariant = INDEX_NONE;
};
