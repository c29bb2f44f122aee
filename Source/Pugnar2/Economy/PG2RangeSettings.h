#pragma once

#include "CoreMinimal.h"
#include "PG2RangeSettings.generated.h"

/** Single numbers of the economy, of the section that also holds its curves. Times are in seconds. */
USTRUCT()
struct FPG2RangeScalars
{
	GENERATED_BODY()

	UPROPERTY()
	float ConditionSlotZeroRefillTime = 0.0f;
	UPROPERTY()
	float StatUpgradeTimeCostParam1 = 0.0f;
	UPROPERTY()
	float StatUpgradeTimeCostParam2 = 0.0f;
	UPROPERTY()
	float ConditionSlotOneRefillTime = 0.0f;
	UPROPERTY()
	float ConditionSlotGrowRate = 0.0f;
	UPROPERTY()
	float ConditionFullRefillParam1 = 0.0f;
	UPROPERTY()
	float ConditionFullRefillParam2 = 0.0f;
	UPROPERTY()
	float ConditionSingleSlotRefillParam1 = 0.0f;
	UPROPERTY()
	float ConditionSingleSlotRefillParam2 = 0.0f;
	UPROPERTY()
	int32 Chapter1MinigameCost = 0;
	UPROPERTY()
	int32 Chapter2MinigameCost = 0;
	UPROPERTY()
	int32 Chapter3MinigameCost = 0;
	UPROPERTY()
	int32 Chapter4MinigameCost = 0;
	UPROPERTY()
	int32 Chapter5MinigameCost = 0;
};

/** What "XPConfig" says beside its formulas. */
USTRUCT()
struct FPG2XPSettings
{
	GENERATED_BODY()

	UPROPERTY()
	bool Enabled = false;
	UPROPERTY()
	bool RoundUpValues = false;
	UPROPERTY()
	int32 CoolDownXPOffset = 0;
	UPROPERTY()
	float CooldownTimeMultiplier = 1.0f;
	UPROPERTY()
	float MaxCooldown = 5000.0f;
	UPROPERTY()
	int32 CooldownSecondsPerHC = 30;
	UPROPERTY()
	float HCUpgradeCostMult = 0.02f;
	UPROPERTY()
	int32 HCUpgradeMaxLevel = 300;
};
