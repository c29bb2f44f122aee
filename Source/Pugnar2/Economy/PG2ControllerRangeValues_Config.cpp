#include "Economy/PG2ControllerRangeValues.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{

TWeakObjectPtr<UPG2ControllerRangeValues> Current;

}

UPG2ControllerRangeValues* UPG2ControllerRangeValues::Get()
{
	return Current.Get();
}

const UPG2ControllerOnlineSettings* UPG2ControllerRangeValues::GetOnlineSettings() const
{
	return GameInstance.IsValid() ? GameInstance->GetControllerOnlineSettings() : nullptr;
}

void UPG2ControllerRangeValues::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	Current = this;
	const TArray<FString> Sections = Settings.GetResourceUIDs(TEXT("ProfileRangeValues"));
	if (!Sections.IsEmpty())
		ReadRangeValues(Settings, Sections[0]);
	ReadXPConfig(Settings);
}

void UPG2ControllerRangeValues::ReadRangeValues(const UPG2ControllerOnlineSettings& Settings, const FString& Section)
{
	Scalars = FPG2RangeScalars();
	Settings.GetRow(Section).ReadRecord(Scalars);

	const auto ReadTable = [&](const FString& Curve)
	{
		FPG2RangeTable Table;
		Table.Thresholds.Append(Settings.GetIntArray(Curve + TEXT("Thresholds"), Section));
		Table.Values.Append(Settings.GetIntArray(Curve + TEXT("Values"), Section));
		for (int32 Difference : Settings.GetIntArray(Curve + TEXT("Differences"), Section))
			Table.Differences.Add(Difference);
		return Table;
	};

	// The first statistic is misspelt in the configuration, too.
	const TPair<const TCHAR*, FPG2RangeTable*> Growing[] = {{TEXT("Level"), &Level}, {TEXT("Strenght"), &Stats[0]},
		{TEXT("Stamina"), &Stats[1]}, {TEXT("Speed"), &Stats[2]}, {TEXT("Health"), &Stats[3]}};
	for (const auto& [Curve, Table] : Growing)
	{
		*Table = ReadTable(Curve);
		Table->BuildGrowthSteps();
	}

	StatUpgradeTime = ReadTable(TEXT("StatUpgradeTime"));
	StatUpgradeTime.BuildSteps();
}

namespace
{

/** Reads "power,A,B,C" from this piece on. */
bool ReadFormula(const TArray<FString>& Pieces, int32 First, FPG2XPFormula& Formula)
{
	if (Pieces.Num() < First + 4)
		return false;
	const auto ReadNumber = [&](int32 Index) { return FCString::Atof(*Pieces[First + Index]); };
	Formula = {ReadNumber(1), ReadNumber(2), ReadNumber(3), Pieces[First] == TEXT("power")};
	return true;
}

}

void UPG2ControllerRangeValues::ReadXPConfig(const UPG2ControllerOnlineSettings& Settings)
{
	const FString Section = GetXPConfigSection();
	XPSettings = FPG2XPSettings();
	Settings.GetRow(Section).ReadRecord(XPSettings);

	FPG2XPFormula Default;
	bXPConfigEnabled = XPSettings.Enabled && ReadFormula(Settings.GetStringArray(TEXT("Default"), Section), 0, Default);
	if (!bXPConfigEnabled)
		return;

	// "From,To,power,A,B,C" in up to as many keys as there are levels.
	TArray<FPG2XPFormulaRange> Ranges;
	for (int32 Index = 1; Index <= FPG2RangeTable::MaxLevel; ++Index)
	{
		const TArray<FString> Pieces = Settings.GetStringArray(TEXT("Range") + FString::FromInt(Index), Section);
		FPG2XPFormula Formula;
		if (ReadFormula(Pieces, 2, Formula))
			Ranges.Emplace(FCString::Atoi(*Pieces[0]), FCString::Atoi(*Pieces[1]), Formula);
	}
	FPG2XPFormulaRange::Complete(Ranges, Default, FPG2RangeTable::MaxLevel);

	for (FPG2RangeTable* Table : {&Level, &Stats[0], &Stats[1], &Stats[2], &Stats[3], &StatUpgradeTime})
		Table->BuildFormulaSteps(Ranges, Default, XPSettings.RoundUpValues);
	StatUpgradeTime.BuildCooldowns(
		XPSettings.CoolDownXPOffset, XPSettings.CooldownTimeMultiplier, XPSettings.MaxCooldown);
}

bool UPG2ControllerRangeValues::IsLimitEnabled(const TCHAR* Key) const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	return Settings && Settings->GetBool(Key, GetXPConfigSection());
}

int32 UPG2ControllerRangeValues::GetCrazyXPCapTargetValue() const
{
	constexpr int32 Usual = 10000;
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	return Settings ? Settings->GetInt(TEXT("CRAZY_XP_CAP_TARGET_VALUE"), GetXPConfigSection(), Usual) : Usual;
}
