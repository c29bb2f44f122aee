#pragma once

#include "Boxer/FightFixture.h"
#include "Fight/PG2FightClinchMinigame.h"
#include "Fight/PG2FightKDMinigame.h"
#include "Fighter/PG2FighterProfile.h"
#include "FightTuning/FightTuning.h"

/** Two boxers of 100 health, and what goes on between them. */
struct FRingFixture : FFightFixture
{
	APG2FightKDMinigame* Knockdown;
	APG2FightClinchMinigame* Clinch;
	APG2BoxerFight* A;
	APG2BoxerFight* B;

	FRingFixture() : A(Boxer), B(Opponent)
	{
		// A game that was here before has left those that ship.
		ResetFightTuningConstants();
		Fight->Knockdown = Knockdown = GetWorld()->SpawnActor<APG2FightKDMinigame>();
		Fight->Clinch = Clinch = GetWorld()->SpawnActor<APG2FightClinchMinigame>();
		for (APG2BoxerFight* Each : {A, B})
			Each->Health = Each->MaxHealth = Each->TotalHealth = 100.0f;
	}
};
