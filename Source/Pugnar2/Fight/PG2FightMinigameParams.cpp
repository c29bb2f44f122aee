#include "Fight/PG2FightMinigameParams.h"

FFightMinigameKdParams::FDifficulty FFightMinigameKdParams::GetDifficulty(int32 Level) const
{
	const FDifficulty Difficulties[DifficultyCount] = {
		{Difficulty0Correct, Difficulty0Speed, Difficulty0MaxPoints, Difficulty0BarReductionPerTap},
		{Difficulty1Correct, Difficulty1Speed, Difficulty1MaxPoints, Difficulty1BarReductionPerTap},
		{Difficulty2Correct, Difficulty2Speed, Difficulty2MaxPoints, Difficulty2BarReductionPerTap},
		{Difficulty3Correct, Difficulty3Speed, Difficulty3MaxPoints, Difficulty3BarReductionPerTap},
		{Difficulty4Correct, Difficulty4Speed, Difficulty4MaxPoints, Difficulty4BarReductionPerTap},
	};
	return Difficulties[FMath::Clamp(Level, 0, DifficultyCount - 1)];
}

float FFightMinigameKdParams::GetMinimalHealth(int32 KnockdownCount) const
{
	return KnockdownCount == 1 ? Minimal_HP_After_1stKD : KnockdownCount == 2 ? Minimal_HP_After_2ndKD : 0.0f;
}
