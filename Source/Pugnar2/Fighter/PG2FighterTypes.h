#pragma once

#include "CoreMinimal.h"
#include "PG2FighterTypes.generated.h"

UENUM(BlueprintType)
enum class EProfileChangeType : uint8
{
	EPCT_FightRecordChanged,
	EPCT_PlayerStatsChanged,
	EPCT_BasicInfoChanged,
	EPCT_AppearanceRaceChanged,
	EPCT_AppearanceSkinToneChanged,
	EPCT_AppearanceEyesColorChanged,
	EPCT_AppearanceMorphsChanged,
	EPCT_AppearanceSlotChanged,
	EPCT_InventoryItemUnlocked,
	EPCT_InventoryItemColorChanged,
	EPCT_InventoryItemLevelChanged,
	EPCT_InventoryPowerupCountChanged,
	EPCT_InventoryPowerupUsed,
	EPCT_AccomplishmentsChanged,
	EPCT_InventoryItemLocked,
	EPCT_Max
};

UENUM(BlueprintType)
enum class EFighterStat : uint8
{
	EFS_Strength,
	EFS_Stamina,
	EFS_Speed,
	EFS_Health,
	EFS_FullGuard,
	EFS_LeakyGuard,
	EFS_Max
};

/** The statistics that a fighter trains; the two guards behind them are only set. */
inline constexpr int32 TrainedStatCount = 4;

UENUM(BlueprintType)
enum class EFighterRace : uint8
{
	EFR_None,
	EFR_White,
	EFR_Asian,
	EFR_Black,
	EFR_Indian,
	EFR_Max
};

/** A fighter's class as its profile keeps it. EFighterStatsType names the same classes in another order. */
UENUM(BlueprintType)
enum class EFighterSpecialization : uint8
{
	EFS_None,
	EFS_Powerhouse,
	EFS_Endurance,
	EFS_Whilwind,
	EFS_SteelSkin,
	EFS_MovieStar,
	EFS_Max
};

/** What a fighter wears, by place. The category of a catalogue item is one of these, too. */
UENUM(BlueprintType)
enum class ECustomizableAppearanceType : uint8
{
	ECAT_Hair,
	ECAT_Beard,
	ECAT_Moustache,
	ECAT_Gloves,
	ECAT_Pants,
	ECAT_Boots,
	ECAT_ChestTattoo,
	ECAT_BackTattoo,
	ECAT_RightTattoo,
	ECAT_LeftTattoo,
	ECAT_Body,
	ECAT_Cloak,
	ECAT_Max
};

UENUM(BlueprintType)
enum class EBoostsType : uint8
{
	EBT_None,
	EBT_EnergyDrink,
	EBT_HealthPack,
	EBT_SpecialUp,
	EBT_Focused,
	EBT_LongerStun,
	EBT_NoNeedToRun,
	EBT_Wallbreaker,
	EBT_Adrenaline,
	EBT_Vampirism,
	EBT_BodyDodge,
	EBT_HugsNHooks,
	EBT_FireStarter,
	EBT_NewBoost1,
	EBT_NewBoost2,
	EBT_NewBoost3,
	EBT_NewBoost4,
	EBT_NewBoost5,
	EBT_NewBoost6,
	EBT_NewBoost7,
	EBT_NewBoost8,
	EBT_Max
};

UENUM(BlueprintType)
enum class EPerksType : uint8
{
	EPT_None,
	EPT_Perk_Discount,
	EPT_Perk_Xp,
	EPT_Perk_Coin,
	EPT_Perk_Condition,
	EPT_Perk_X,
	EPT_Perk_Timer,
	EPT_Perk_Sila,
	EPT_Perk_Stamina,
	EPT_Perk_Speed,
	EPT_Perk_Health,
	EPT_New_Perk_1,
	EPT_New_Perk_2,
	EPT_New_Perk_3,
	EPT_New_Perk_4,
	EPT_New_Perk_5,
	EPT_New_Perk_6,
	EPT_New_Perk_7,
	EPT_New_Perk_8,
	EPT_Max
};

UENUM(BlueprintType)
enum class EPowerupType : uint8
{
	EPT_Beer,
	EPT_Cocaine,
	EPT_Max
};
