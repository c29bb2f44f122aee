#pragma once

#include "Profile/PG2CurrencyTypes.h"
#include "PG2SpecialMove.generated.h"

class FPG2ConfigRow;

/** A move that a fighter learns, trains and equips. */
USTRUCT(BlueprintType)
struct FSpecialMove
{
	GENERATED_BODY()

	UPROPERTY()
	FString SpecialMoveUID;
	UPROPERTY()
	FString Name;
	UPROPERTY()
	FString Description;
	UPROPERTY()
	FString IconID;
	/** Goes into the description, level by level. */
	UPROPERTY()
	FString ForEachLvlDescValues;
	/** Every fighter has it from the start. */
	bool Unlocked = false;
	UPROPERTY()
	int32 PrizeValue = 0;
	ECurrencyType PrizeCurrency = ECurrencyType::ECT_None;
	TArray<int32> UpgradeCosts;
	TArray<ECurrencyType> UpgradeCurrency;
	TArray<int32> CooldownCost;
	TArray<int32> CooldownTimes;

	/** By strike: those of the first level, then those that each further one adds. */
	TArray<int16> Damage;
	TArray<int16> DamagePercent;
	/** How many strikes each level adds. */
	TArray<int16> NumberOfStrikes;
	UPROPERTY()
	float StrengthDamageCoefficient = 0.0f;
	UPROPERTY()
	float StaminaDamageCoefficient = 0.0f;
	UPROPERTY()
	float SpeedDamageCoefficient = 0.0f;
	UPROPERTY()
	float HealthDamageCoefficient = 0.0f;
	UPROPERTY()
	float MaxHealthDamageScale = 0.0f;
	UPROPERTY()
	uint8 SpecialMoveIndex = 0;

	UPROPERTY()
	FString BoostUID;
	bool BoostForOpponent = true;

	FSpecialMove() = default;
	/** From one row of the configuration. */
	explicit FSpecialMove(const FPG2ConfigRow& Row);

	/** How much more damage the next level does, as a part of this one's; 0 when there is no next. */
	float GetDamageGain(int32 Level) const;
	/** Among the upgrades' currencies. */
	static bool IsCoins(const FString& Currency) { return Currency == TEXT("c") || Currency == TEXT("coins"); }
};
