#include "Profile/PG2PlayerProfile.h"

#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Economy/PG2ControllerRangeValues.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"

namespace
{
using FRanges = UPG2ControllerRangeValues;

/** No table has more levels. */
constexpr int32 LastLevel = 349;
/** Nobody earns that much; it came from tables that were wrong for a while. */
constexpr int32 CrazyExperience = 100'000'000;

/** The level that the player had counts, unless there was none. */
int32 PickLevel(int32 Stored, int32 Computed)
{
	return FMath::Min(Stored < 1 ? Computed : Stored, LastLevel);
}

/** Fighters from before levels were stored get them from the table that was in use then. */
bool FillMissingLevels(FFighterStats& Stats, const FRanges& Ranges)
{
	bool bChanged = false;
	// Beginners have none to miss.
	if (Stats.ExperienceLevel == 0 && Ranges.GetLevel(Stats.GetTotalExperience()) > 0)
	{
		Stats.ExperienceLevel = Ranges.GetLevelIn(Stats.GetTotalExperience(), 0);
		bChanged = true;
	}
	for (int32 Index = 0; Index < TrainedStatCount; ++Index)
	{
		if (Stats.StatLevels[Index] != 0)
			continue;
		Stats.StatLevels[Index] = Ranges.GetStatLevelIn(static_cast<EFighterStat>(Index), Stats.StatPoints[Index], 0);
		bChanged = true;
	}
	return bChanged;
}

bool KeepExperienceLevel(FFighterStats& Stats, const FRanges& Ranges)
{
	const int32 Computed = Ranges.GetLevel(Stats.GetTotalExperience());
	if (Stats.ExperienceLevel == Computed)
		return false;
	const int32 Kept = PickLevel(Stats.ExperienceLevel, Computed);
	Stats.SetExperience(Ranges.GetLevelValueAt(Kept, Ranges.GetTable()));
	Stats.ExperienceLevel = Kept;
	return true;
}

bool KeepStatLevel(FFighterStats& Stats, EFighterStat Stat, int32 Maximum, const FRanges& Ranges)
{
	int32& Stored = Stats.StatLevels[static_cast<int32>(Stat)];
	const int32 Computed = Ranges.GetStatLevel(Stat, Stats.StatPoints[static_cast<int32>(Stat)]);
	if (Stored == Computed)
		return false;
	const int32 Kept = FMath::Min(PickLevel(Stored, Computed), Maximum);
	Stats.SetStatPoints(Stat, Ranges.GetStatValueAt(Stat, Kept, Ranges.GetTable()));
	Stored = Kept;
	return true;
}
}

void UPG2PlayerProfile::ApplyRangeValues()
{
	const UPG2GameInstance* GameInstance = GetGameInstance();
	const UPG2FighterCreatorStatsManager* Creator =
		GameInstance ? GameInstance->GetFighterCreatorStatsManager() : nullptr;
	const FRanges* Ranges = FRanges::Get();
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!bRangeMigrationPending || !Creator || !Ranges || !Fighter || Ranges->IsMigrationDisabled())
		return;
	// Empty tables would take everything away.
	if (Ranges->GetLevelValueAt(LastLevel, 0) <= 0 || Ranges->GetLevelValueAt(LastLevel, Ranges->GetTable()) <= 0)
		return;

	FFighterStats& Stats = Fighter->BasicInfo.Stats;
	const int32 Unspent = Fighter->GetModePoints();
	if (FillMissingLevels(Stats, *Ranges))
		Save(true);

	bool bChanged = KeepExperienceLevel(Stats, *Ranges);
	Fighter->SetModePoints(Unspent);
	for (int32 Index = 0; Index < TrainedStatCount; ++Index)
		bChanged |= KeepStatLevel(Stats, static_cast<EFighterStat>(Index), Creator->GetStatMaximum(Index), *Ranges);
	if (bChanged)
	{
		Data.bRangeModeApplied = Ranges->GetTable() != 0;
		Save(true);
	}
	bRangeMigrationPending = false;
}

bool UPG2PlayerProfile::ApplyStatLevelCap()
{
	const UPG2GameInstance* GameInstance = GetGameInstance();
	const UPG2FighterCreatorStatsManager* Creator =
		GameInstance ? GameInstance->GetFighterCreatorStatsManager() : nullptr;
	const FRanges* Ranges = FRanges::Get();
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Creator || !Ranges || !Fighter || !Ranges->IsMaxCapEnabled())
		return false;

	bool bChanged = false;
	for (int32 Index = 0; Index < TrainedStatCount; ++Index)
	{
		const EFighterStat Stat = static_cast<EFighterStat>(Index);
		const int32 Maximum = Creator->GetStatMaximum(Index);
		if (Ranges->GetStatLevel(Stat, Fighter->BasicInfo.Stats.StatPoints[Index]) <= Maximum)
			continue;
		Fighter->SetStat(Stat, Maximum);
		bChanged = true;
	}
	return bChanged;
}

bool UPG2PlayerProfile::ApplyExperienceCap()
{
	const FRanges* Ranges = FRanges::Get();
	UPG2FighterProfile* Fighter = GetCurrentFighter();
	if (!Ranges || !Fighter || Fighter->GetModePoints() < CrazyExperience || !Ranges->IsCrazyXPCapEnabled())
		return false;
	Fighter->SetModePoints(Ranges->GetCrazyXPCapTargetValue());
	return true;
}
