#pragma once

#include "CoreMinimal.h"
#include "PG2FighterCreatorSettings.generated.h"

/**
 * A row of "FighterCreatorStatisticConfig". Statistics are four numbers with commas between them, items likewise their
 * UIDs.
 */
USTRUCT()
struct FFighterCreatorSettings
{
	GENERATED_BODY()

	UPROPERTY()
	FString PowerHouseStartStats = TEXT("66,66,66,66");
	UPROPERTY()
	FString PowerHouseEndStats = TEXT("160,160,160,160");
	UPROPERTY()
	FString EnduranceStartStats = TEXT("66,66,66,66");
	UPROPERTY()
	FString EnduranceEndStats = TEXT("160,160,160,160");
	UPROPERTY()
	FString WhirlwindStartStats = TEXT("66,66,66,66");
	UPROPERTY()
	FString WhirlwindEndStats = TEXT("160,160,160,160");
	UPROPERTY()
	FString SteelSkinStartStats = TEXT("66,66,66,66");
	UPROPERTY()
	FString SteelSkinEndStats = TEXT("160,160,160,160");

	UPROPERTY()
	FString PowerhousePerk = TEXT("perk_sila");
	UPROPERTY()
	FString EndurancePerk = TEXT("perk_stamina");
	UPROPERTY()
	FString WhirlwindPerk = TEXT("perk_speed");
	UPROPERTY()
	FString SteelSkinPerk = TEXT("perk_health");
	UPROPERTY()
	FString PowerhouseSpecialMove = TEXT("SpecialMove_05");
	UPROPERTY()
	FString EnduranceSpecialMove = TEXT("SpecialMove_04");
	UPROPERTY()
	FString WhirlwindSpecialMove = TEXT("SpecialMove_03");
	UPROPERTY()
	FString SteelSkinSpecialMove = TEXT("SpecialMove_06");

	UPROPERTY()
	FString Caucasian = TEXT("hair_1");
	UPROPERTY()
	FString Afroamerican = TEXT("hair_1");
	UPROPERTY()
	FString Asian = TEXT("hair_1");
	UPROPERTY()
	FString Latino = TEXT("hair_1");
	UPROPERTY()
	uint8 CaucasianEyeColor = 0;
	UPROPERTY()
	uint8 AfroEyeColor = 0;
	UPROPERTY()
	uint8 AsianEyeColor = 0;
	UPROPERTY()
	uint8 LatinoEyeColor = 0;

	UPROPERTY()
	FString DefaultItems = TEXT("hair_1");
	UPROPERTY()
	FString DefaultAppearance =
		TEXT("3a08c27f3a817d4c7d7f5cc993a6e3f776e533eb39d9b52ba90e1c0000008181818184001381ff5e820000017f00");
	/** For going through the whole creator. */
	UPROPERTY()
	int32 InitialCoins = 0;
	UPROPERTY()
	int32 InitialGems = 0;
	UPROPERTY()
	int32 InitialConditionRefills = 0;

	/** The first prize comes with a second button. */
	UPROPERTY()
	bool EnableAd = false;
};

/** A row of "SurgeonConfig": what it costs to change a fighter's looks later. */
USTRUCT()
struct FSurgeonSettings
{
	GENERATED_BODY()

	UPROPERTY()
	int32 ChangeBodyPrice = 0;
	UPROPERTY()
	int32 ChangeRacePrice = 0;
	UPROPERTY()
	int32 ChangeFacePrice = 0;
};
