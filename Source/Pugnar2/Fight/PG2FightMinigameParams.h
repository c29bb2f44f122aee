#pragma once

#include "CoreMinimal.h"
#include "PG2FightMinigameParams.generated.h"

/** How hard it is to get up after a knockdown, and what state that leaves the boxer in. */
USTRUCT()
struct FFightMinigameKdParams
{
	GENERATED_BODY()

	static constexpr int32 DifficultyCount = 5;

	struct FDifficulty
	{
		/** The part of the bar in which a tap counts. */
		float Correct;
		/** Lengths of the bar in ten seconds. */
		float Speed;
		/** Taps that it takes. */
		float MaxPoints;
		/** What each of them takes away from the part that counts. */
		float BarReductionPerTap;
	};

	/** Seconds in which the indicator stands still after a tap. */
	UPROPERTY()
	float FreezeTime = 0.5f;

	// clang-format off
	UPROPERTY() float Difficulty0Correct = 0.35f;
	UPROPERTY() float Difficulty0Speed = 10.0f;
	UPROPERTY() float Difficulty0MaxPoints = 2.0f;
	UPROPERTY() float Difficulty0BarReductionPerTap = 0.0f;
	UPROPERTY() float Difficulty1Correct = 0.35f;
	UPROPERTY() float Difficulty1Speed = 15.0f;
	UPROPERTY() float Difficulty1MaxPoints = 2.0f;
	UPROPERTY() float Difficulty1BarReductionPerTap = 0.0f;
	UPROPERTY() float Difficulty2Correct = 0.35f;
	UPROPERTY() float Difficulty2Speed = 20.0f;
	UPROPERTY() float Difficulty2MaxPoints = 3.0f;
	UPROPERTY() float Difficulty2BarReductionPerTap = 0.0f;
	UPROPERTY() float Difficulty3Correct = 0.35f;
	UPROPERTY() float Difficulty3Speed = 20.0f;
	UPROPERTY() float Difficulty3MaxPoints = 4.0f;
	UPROPERTY() float Difficulty3BarReductionPerTap = 0.0f;
	UPROPERTY() float Difficulty4Correct = 0.35f;
	UPROPERTY() float Difficulty4Speed = 25.0f;
	UPROPERTY() float Difficulty4MaxPoints = 5.0f;
	UPROPERTY() float Difficulty4BarReductionPerTap = 0.0f;
	// clang-format on

	/** Of the full health. */
	UPROPERTY()
	float Minimal_HP_After_1stKD = 0.4f;
	UPROPERTY()
	float Minimal_HP_After_2ndKD = 0.4f;

	// A boxer in this condition, from 1 when fresh to 0, gets up no harder than that.
	UPROPERTY()
	float Difficulty1Thereshold = 0.8f;
	UPROPERTY()
	float Difficulty2Thereshold = 0.4f;
	UPROPERTY()
	float Difficulty3Thereshold = 0.2f;
	UPROPERTY()
	float Difficulty4Thereshold = 0.1f;

	/** What stamina counts for in the condition; health has the rest. */
	UPROPERTY()
	float ConscStaminaWeight = 1.0f;
	/** Stamina and health below these count as none. */
	UPROPERTY()
	float ConscStaminaCut = 0.5f;
	UPROPERTY()
	float ConscHealthCut = 0.5f;
	UPROPERTY()
	float DifficultyRoundInfluence = 1.0f;
	UPROPERTY()
	float HEALTH_STAT_ADD_KD_PERCENT = 0.0f;

	FDifficulty GetDifficulty(int32 Level) const;
	/** Counts from 1. Nothing is said of later knockdowns than the second. */
	float GetMinimalHealth(int32 KnockdownCount) const;
};

/** What a clinch does for both sides. A is the boxer who began it, D the one who is held. */
USTRUCT()
struct FFightMinigameClinchParams
{
	GENERATED_BODY()

	/** Taps in super focus count so much more. */
	UPROPERTY()
	float FocusMultiplier = 2.0f;
	/** A punch costs this part of the full health. */
	UPROPERTY()
	float PunchDamageTotalHealth = 0.05f;
	/** Seconds. */
	UPROPERTY()
	float ClinchDuration = 7.0f;
	/** The part of the full health that comes back in a clinch of full length with the whole bar. */
	UPROPERTY()
	float HealPowerA = 0.5f;
	UPROPERTY()
	float HealPowerD = 0.05f;
	UPROPERTY()
	float TapMultiplierA = 1.0f;
	UPROPERTY()
	float TapMultiplierD = 1.0f;
	/** How far a tap moves the balance. */
	UPROPERTY()
	float TapStrength = 0.02f;
	UPROPERTY()
	float MaxHealthRestoreMultiplier = 0.0f;
	/** With exactly 1, health may rise above what was lost for good. */
	UPROPERTY()
	float OverrideMaxHealth = 1.0f;
	/** Who has less of the bar than this taps harder, up to the greatest power with nothing left. */
	UPROPERTY()
	float LooserBalanceThereshold = 0.2f;
	UPROPERTY()
	float LooserBalanceMaxPower = 2.0f;
	/** Seconds from one clinch to the next. */
	UPROPERTY()
	float MinimumClinchDelay = 5.0f;
	UPROPERTY()
	float MaxHealthDamageScale = 0.5f;
	/** The same after a clinch that was lost. */
	UPROPERTY()
	float FailClinchDelay = 5.0f;
	/** Whether the clinch ends as soon as it has healed everything. */
	UPROPERTY()
	int32 EndIfFull = 1;
};
