#pragma once

#include "Controllers/PG2Controller.h"
#include "Economy/PG2RangeSettings.h"
#include "Economy/PG2RangeTable.h"
#include "Fighter/PG2FighterTypes.h"
#include "PG2ControllerRangeValues.generated.h"

class UPG2ControllerOnlineSettings;

/**
 * The curves of the economy: what levels and statistics take, how long training and recovering last, and what it costs
 * to skip the wait. Each curve has two tables, 0 from pieces and 1 from formulas; the configuration says which is in
 * use. Without a configuration every answer is 0.
 */
UCLASS()
class UPG2ControllerRangeValues : public UObject, public IPG2Controller
{
	GENERATED_BODY()

public:
	/** The one that read its configuration last; null before. */
	static UPG2ControllerRangeValues* Get();

	virtual void ReadConfig(const UPG2ControllerOnlineSettings& Settings) override;

	bool IsXPConfigEnabled() const { return bXPConfigEnabled; }
	/** The table in use. */
	int32 GetTable() const { return bXPConfigEnabled ? 1 : 0; }
	static const TCHAR* GetXPConfigSection() { return TEXT("XPConfig"); }
	const FPG2XPSettings& GetXPSettings() const { return XPSettings; }

	// Levels count from 0, and statistics have levels, too. Those of the guards, which nobody trains, are always 0.

	int32 GetLevel(int64 Experience) const { return GetLevelIn(Experience, GetTable()); }
	int32 GetLevelIn(int64 Experience, int32 Table) const { return Level.GetSteps(Table).GetLevel(Experience); }
	int64 GetLevelSpan(int64 Experience) const { return Level.GetSteps(GetTable()).GetSpan(Experience); }
	int64 GetLevelProgress(int64 Experience) const { return Level.GetSteps(GetTable()).GetProgress(Experience); }
	int64 GetLevelValueAt(int32 Index, int32 Table) const { return Level.GetSteps(Table).GetValueAt(Index); }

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

	/** Seconds until a statistic of this level may be trained further. */
	int32 GetStatUpgradeTime(int32 StatLevel) const;
	/** In gems. */
	int32 GetStatUpgradeSkipPrice(int32 TotalSeconds, int32 SecondsLeft) const;
	/** In coins. */
	int32 GetMinigameCost(int32 Chapter) const;

	/** Seconds that this slot of the fighter's condition takes to fill; the later slots take longer. */
	int32 GetEnergyRefillTime(int32 Slot) const;
	int32 GetTotalRefillTime(int32 Count) const;
	/** In gems. */
	int32 GetSingleRefillPrice(int32 Slot) const;
	int32 GetFullRefillPrice(int32 From, int32 To) const;
	/** In gems, of a price such as "2 HC" or "300 SC". The default stands in for a text that isn't one. */
	static int32 ReadPrice(const FString& Text, int32 Default);

	// Limits that the player profile sets to fighters who have more than they should

	bool IsMigrationDisabled() const { return IsLimitEnabled(TEXT("DISABLE_MIGRATION_CODE")); }
	bool IsMaxCapEnabled() const { return IsLimitEnabled(TEXT("MAX_CAP_ENABLED")); }
	bool IsCrazyXPCapEnabled() const { return IsLimitEnabled(TEXT("CRAZY_XP_CAP_ENABLED")); }
	int32 GetCrazyXPCapTargetValue() const;

private:
	FPG2RangeScalars Scalars;
	FPG2RangeTable Level;
	FPG2RangeTable Stats[TrainedStatCount];
	FPG2RangeTable StatUpgradeTime;
	bool bXPConfigEnabled = false;
	FPG2XPSettings XPSettings;

	void ReadRangeValues(const UPG2ControllerOnlineSettings& Settings, const FString& Section);
	void ReadXPConfig(const UPG2ControllerOnlineSettings& Settings);
	const UPG2ControllerOnlineSettings* GetOnlineSettings() const;
	const FPG2LevelSteps& GetStatSteps(EFighterStat Stat, int32 Table) const;
	bool IsNewEnergySystem() const;
	/** Seconds that any slot takes there. */
	int32 GetEnergyRecovery() const;
	bool IsLimitEnabled(const TCHAR* Key) const;
};
