#pragma once

#include "CoreMinimal.h"
#include "PG2TrainingMinigameParams.generated.h"

/** What the gym's three minigames have in common. Seconds, unless said otherwise; probabilities from 0 to 1. */
USTRUCT()
struct FMinigameBaseParams
{
	GENERATED_BODY()

	// clang-format off
	/** The length of a run. */
	UPROPERTY() float ExperienceGainDuration = 20.0f;
	UPROPERTY() float DifficultyGrowDuration = 60.0f;

	UPROPERTY() float TimeBonusDelayAtMinimalStat = 4.0f;
	UPROPERTY() float TimeBonusDelayAtMaximalStat = 2.0f;
	UPROPERTY() float TimeBonusValueOffset = 5.0f;
	UPROPERTY() float TimeBonusValueRange = 3.0f;
	UPROPERTY() float TimeBonusProbability = 0.1f;
	UPROPERTY() float TimeBonusMaxCumulative = 15.0f;

	UPROPERTY() float MultiplierBonusDelayAtMinimalStat = 4.0f;
	UPROPERTY() float MultiplierBonusDelayAtMaximalStat = 2.0f;
	UPROPERTY() float MultiplierBonusMaxValue = 5.0f;
	UPROPERTY() float MultiplierBonusProbability = 0.1f;

	UPROPERTY() float SlomoBonusDelayAtMinimalStat = 4.0f;
	UPROPERTY() float SlomoBonusDelayAtMaximalStat = 2.0f;
	UPROPERTY() float SlomoBonusValueOffset = 3.0f;
	UPROPERTY() float SlomoBonusValueRange = 1.0f;
	UPROPERTY() float SlomoBonusProbability = 0.1f;

	/** What a hit adds to the focus, which holds 100, and to the score. */
	UPROPERTY() float HitPerfectSlomoBonus = 8.0f;
	UPROPERTY() float HitGoodSlomoBonus = 5.0f;
	UPROPERTY() float HitAlmostSlomoBonus = 3.0f;
	UPROPERTY() float HitWrongSlomoBonus = 1.0f;
	UPROPERTY() int8 HitPerfectPoints = 5;
	UPROPERTY() int8 HitGoodPoints = 3;
	UPROPERTY() int8 HitAlmostPoints = 2;
	UPROPERTY() int8 HitWrongPoints = 1;

	/** The speed of the world in slow motion. */
	UPROPERTY() float SlomoValue = 0.4f;
	UPROPERTY() float SlomoDuration = 3.0f;
	/** How much of the usual gain focus has while it is used. */
	UPROPERTY() float FocusFillDuringFocusActive = 0.0f;
	// clang-format on
};

/** In percent, how many circles are on either side; all others are on both. */
USTRUCT()
struct FMinigameJumpingropeParams : public FMinigameBaseParams
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() float LeftPropabilityMin = 40.0f;
	UPROPERTY() float LeftPropabilityMax = 30.0f;
	UPROPERTY() float RightPropabilityMin = 40.0f;
	UPROPERTY() float RightPropabilityMax = 30.0f;
	UPROPERTY() float BothPropabilityMin = 20.0f;
	UPROPERTY() float BothPropabilityMax = 40.0f;
	UPROPERTY() float ArcsPerSecondMin = 0.5f;
	UPROPERTY() float ArcsPerSecondMax = 2.0f;
	UPROPERTY() float TotalDuration = 0.0f;
	// clang-format on
};

/** Sequences of two to six punches. */
USTRUCT()
struct FMinigameHeavybagParams : public FMinigameBaseParams
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() float BeginSpeedRatio = 1.0f;
	UPROPERTY() float BeginTimePerTile = 1.25f;
	UPROPERTY() float BeginTimeBetweenSequences = 1.0f;
	UPROPERTY() float BeginBodyHitProbability = 0.0f;
	UPROPERTY() float BeginCombo2ProbabilityWeight = 60.0f;
	UPROPERTY() float BeginCombo3ProbabilityWeight = 40.0f;
	UPROPERTY() float BeginCombo4ProbabilityWeight = 0.0f;
	UPROPERTY() float BeginCombo5ProbabilityWeight = 0.0f;
	UPROPERTY() float BeginCombo6ProbabilityWeight = 0.0f;
	UPROPERTY() float EndSpeedRatio = 1.0f;
	UPROPERTY() float EndTimePerTile = 0.6f;
	UPROPERTY() float EndTimeBetweenSequences = 0.3f;
	UPROPERTY() float EndBodyHitProbability = 0.3f;
	UPROPERTY() float EndCombo2ProbabilityWeight = 10.0f;
	UPROPERTY() float EndCombo3ProbabilityWeight = 20.0f;
	UPROPERTY() float EndCombo4ProbabilityWeight = 30.0f;
	UPROPERTY() float EndCombo5ProbabilityWeight = 20.0f;
	UPROPERTY() float EndCombo6ProbabilityWeight = 20.0f;
	/** From when on there are sequences of that length. */
	UPROPERTY() float Begin2TileSpawn = 0.0f;
	UPROPERTY() float Begin3TileSpawn = 0.0f;
	UPROPERTY() float Begin4TileSpawn = 0.0f;
	UPROPERTY() float Begin5TileSpawn = 0.0f;
	UPROPERTY() float Begin6TileSpawn = 0.0f;
	/** The part of its time in which a sequence has to be done for that grade. */
	UPROPERTY() float ActionPerfectGate = 0.5f;
	UPROPERTY() float ActionGreatGate = 0.75f;
	// clang-format on
};

/** Targets on a grid of lines and columns. */
USTRUCT()
struct FMinigameSpeedbagParams : public FMinigameBaseParams
{
	GENERATED_BODY()

	// clang-format off
	UPROPERTY() float TimeBetweenGrowDuration = 40.0f;
	UPROPERTY() float MediumDifficultyStartTime = 10.0f;
	UPROPERTY() float HardDifficultyStartTime = 20.0f;
	UPROPERTY() float DifficultyGrowStart = 2.0f;
	UPROPERTY() float CircleLifeTimeBegin = 2.2f;
	UPROPERTY() float CircleLifeTimeEnd = 1.1f;
	UPROPERTY() float BeginTimeBetweenCircles = 1.0f;
	UPROPERTY() float EndTimeBetweenCircles = 0.45f;
	UPROPERTY() float FailCircleProbabilityBegin = 0.05f;
	UPROPERTY() float FailCircleProbabilityEnd = 0.25f;
	UPROPERTY() float MultiplierBonusProbabilityBegin = 0.05f;
	UPROPERTY() float MultiplierBonusProbabilityEnd = 0.1f;
	UPROPERTY() float FocusBonusProbabilityBegin = 0.05f;
	UPROPERTY() float FocusBonusProbabilityEnd = 0.1f;
	UPROPERTY() float TimeBonusProbabilityBegin = 0.05f;
	UPROPERTY() float TimeBonusProbabilityEnd = 0.1f;
	/** Numbers from 0 with "," between them. */
	UPROPERTY() FString DisabledLines;
	UPROPERTY() FString DisabledColumns;
	// clang-format on
};
