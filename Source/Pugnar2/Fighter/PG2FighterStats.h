#pragma once

#include "Fighter/PG2ProfileChange.h"

class FRecordJson;

/**
 * What a fighter has earned and trained. Levels follow from points by the economy's range values; the levels kept here
 * are those of the last change, so that a fighter doesn't lose any when the range values change.
 */
struct FFighterStats
{
	static constexpr int32 TrainingCount = 3;

	/** All that was ever earned; the fighter's level comes from it. */
	int64 Experience = 0;
	int64 StatPoints[TrainedStatCount] = {};
	int32 ExperienceLevel = 0;
	int32 StatLevels[TrainedStatCount] = {};

	/** Experience that waits to be spent on training. The player profile says which of the two is in use. */
	int32 ModePoints = 0;
	int32 AlternativeModePoints = 0;
	int64 TrainedPoints = 0;
	uint64 CoinsEarned = 0;

	/** 0 to 100. */
	int32 StatsPercent = 0;
	/** Of the two guards only the low ten bits count. */
	int32 FullGuard = 0;
	int32 LeakyGuard = 0;
	/** How often strength, stamina and speed may still be trained in their minigames. */
	int32 TrainingSlots[TrainingCount] = {3, 3, 3};

	FProfileChangedEvent OnChanged;

	int64 GetTotalExperience() const { return Experience; }
	void SetExperience(int64 Total);
	/** Counts from 0. */
	int32 GetLevel() const;

	/** The level of a trained statistic, or the value of a guard. */
	int32 GetStat(EFighterStat Stat) const;
	/** Gives the statistic the points with which this level begins. */
	void SetStat(EFighterStat Stat, int32 Level);
	void SetStatPoints(EFighterStat Stat, int64 Points);
	void AddStatPoints(EFighterStat Stat, int64 Points);
	/** The level that this many further points would reach. */
	int32 GetStatAfter(EFighterStat Stat, int64 FurtherPoints) const;
	int64 GetStatProgress(EFighterStat Stat) const;
	int64 GetStatSpan(EFighterStat Stat) const;

	void MapJson(FRecordJson& Json);

	static bool IsTrained(EFighterStat Stat) { return static_cast<int32>(Stat) < TrainedStatCount; }

private:
	void RaiseStatChanged(EFighterStat Stat);
};
