#pragma once

#include "Economy/PG2RangeTable.h"
#include "Fighter/PG2FighterTypes.h"
#include "PG2ControllerRangeValues.generated.h"

/** Single numbers of the economy. */
struct FPG2RangeScalars
{
	static constexpr int32 ChapterCount = 5;

	float StatUpgradeSecCost = 0.0f;
	float ConditionSlotZeroRefillTime = 0.0f;
	float StatUpgradeTimeCostParam1 = 0.0f;
	float StatUpgradeTimeCostParam2 = 0.0f;
	float ConditionSlotOneRefillTime = 0.0f;
	float ConditionSlotGrowRate = 0.0f;
	float ConditionFullRefillParam1 = 0.0f;
	float ConditionFullRefillParam2 = 0.0f;
	float ConditionSingleSlotRefillParam1 = 0.0f;
	float ConditionSingleSlotRefillParam2 = 0.0f;
	int32 ChapterMinigameCosts[ChapterCount] = {};
};

/** What the experience section says beside its curves. */
struct FPG2XPSettings
{
	int32 CoolDownXPOffset = 0;
	float CooldownTimeMultiplier = 1.0f;
	float MaxCooldown = 2000.0f;
	int32 CooldownSecondsPerHC = 30;
	float HCUpgradeCostMult = 0.02f;
	int32 HCUpgradeMaxLevel = 300;
	int32 DebugForcePlayerLevel = -1;
	TArray<int32> DebugForceStatLevels;
};

/**
 * The curves of the economy: what levels and statistics take, how long training and recovering last, and what it costs
 * to skip the wait. Each curve has two tables, 0 from pieces and 1 from formulas; the configuration says which is in
 * use.
 */
UCLASS()
class UPG2ControllerRangeValues : public UObject
{
	GENERATED_BODY()

public:
	/** The one that was initialised last; null before. */
	static UPG2ControllerRangeValues* Get();

	bool IsXPConfigEnabled() const { return bXPConfigEnabled; }
	int32 GetTable() const { return bXPConfigEnabled ? 1 : 0; }
	const FPG2XPSettings& GetXPSettings() const { return XPSettings; }

	/** Levels count from 0. */
	int32 GetLevel(int64 Experience) const { return GetLevelIn(Experience, GetTable()); }
	int32 GetLevelIn(int64 Experience, int32 Table) const { return Level.GetSteps(Table).GetLevel(Experience); }
	int64 GetLevelSpan(int64 Experience) const { return Level.GetSteps(GetTable()).GetSpan(Experience); }
	int64 GetLevelProgress(int64 Experience) const { return Level.GetSteps(GetTable()).GetProgress(Experience); }
	int64 GetLevelValueAt(int32 Index, int32 Table) const { return Level.GetSteps(Table).GetValueAt(Index); }

	/** Of the guards, which nobody trains, all of these are 0. */
	int32 GetStatLevel(EFighterStat Stat, int64 Points) const { return GetStatLevelIn(Stat, Points, GetTable()); }
	int32 GetStatLevelIn(EFighterStat Stat, int64 Points, int32 Table) const
	{
		return GetStatSteps(Stat, Table).GetLevel(Points);
	}
	int64 GetStatSpan(EFighterStat Stat, int64 Points) const { return GetStatSteps(Stat, GetTable()).GetSpan(Points); }
	int64 GetStatProgress(EFighterStat Stat, int64 Points) const
	{
		return GetStatSteps(Stat, GetTable()).GetProgress(Points);
	}
	int64 GetStatValueAt(EFighterStat Stat, int32 Index, int32 Table) const
	{
		return GetStatSteps(Stat, Table).GetValueAt(Index);
	}

	/** Seconds that a statistic needs after it was raised to this level. */
	int32 GetStatUpgradeTime(int32 StatLevel) const;
	/** In gems. */
	int32 GetStatUpgradeSkipPrice(int32 TotalSeconds, int32 SecondsLeft) const;
	int32 GetMinigameCost(int32 Chapter) const;

private:
	FPG2RangeScalars Scalars;
	FPG2RangeTable Level;
	FPG2RangeTable Stats[TrainedStatCount];
	FPG2RangeTable StatUpgradeTime;
	FPG2RangeTable MinigamesCost;
	FPG2RangeTable MinigamesRestoreTime;
	FPG2RangeTable ConditionRestoreTime;
	bool bXPConfigEnabled = false;
	FPG2XPSettings XPSettings;

	const FPG2LevelSteps& GetStatSteps(EFighterStat Stat, int32 Table) const;
};
