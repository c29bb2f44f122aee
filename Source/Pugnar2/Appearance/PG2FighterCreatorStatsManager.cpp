#include "Appearance/PG2FighterCreatorStatsManager.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{

/** The last row wins; what it doesn't say is as usual. */
template <typename T>
FPG2ConfigRow ReadLastRow(const UPG2ControllerOnlineSettings& Online, const TCHAR* Table, T& Settings)
{
	const TArray<FPG2ConfigRow> Rows = Online.GetRows(Table);
	if (Rows.IsEmpty())
		return {};
	Settings = T();
	Rows.Last().ReadRecord(Settings);
	return Rows.Last();
}

struct FClassSettings
{
	const FString& StartStats;
	const FString& EndStats;
	const FString& Perk;
	const FString& SpecialMove;
};

FClassSettings GetClassSettings(const FFighterCreatorSettings& Settings, EFighterStatsType Type)
{
	switch (Type)
	{
	case EFighterStatsType::FighterStatsType_Whirlwind:
		return {Settings.WhirlwindStartStats, Settings.WhirlwindEndStats, Settings.WhirlwindPerk,
			Settings.WhirlwindSpecialMove};
	case EFighterStatsType::FighterStatsType_Endurance:
		return {Settings.EnduranceStartStats, Settings.EnduranceEndStats, Settings.EndurancePerk,
			Settings.EnduranceSpecialMove};
	case EFighterStatsType::FighterStatsType_SteelSkin:
		return {Settings.SteelSkinStartStats, Settings.SteelSkinEndStats, Settings.SteelSkinPerk,
			Settings.SteelSkinSpecialMove};
	default:
		return {Settings.PowerHouseStartStats, Settings.PowerHouseEndStats, Settings.PowerhousePerk,
			Settings.PowerhouseSpecialMove};
	}
}

const FString& GetStatsText(const FFighterCreatorSettings& Settings, bool bStart, EFighterStatsType Type)
{
	const FClassSettings Class = GetClassSettings(Settings, Type);
	return bStart ? Class.StartStats : Class.EndStats;
}

struct FRaceSettings
{
	FString Items;
	uint8 EyeColor = 0;
};

FRaceSettings GetRaceSettings(const FFighterCreatorSettings& Settings, EFighterRace Race)
{
	switch (Race)
	{
	case EFighterRace::EFR_White:
		return {Settings.Caucasian, Settings.CaucasianEyeColor};
	case EFighterRace::EFR_Asian:
		return {Settings.Asian, Settings.AsianEyeColor};
	case EFighterRace::EFR_Black:
		return {Settings.Afroamerican, Settings.AfroEyeColor};
	case EFighterRace::EFR_Indian:
		return {Settings.Latino, Settings.LatinoEyeColor};
	default:
		return {};
	}
}

TArray<FString> Split(const FString& Text)
{
	TArray<FString> Pieces;
	Text.ParseIntoArray(Pieces, TEXT(","));
	return Pieces;
}

}

void UPG2FighterCreatorStatsManager::LoadConfig(const UPG2ControllerOnlineSettings& Online)
{
	const FPG2ConfigRow Row = ReadLastRow(Online, TEXT("FighterCreatorStatisticConfig"), Settings);
	// Other switches know only "true".
	Settings.EnableAd = Row.Get(TEXT("EnableAd")).ToBool();
}

void UPG2FighterCreatorStatsManager::LoadSurgeonConfig(const UPG2ControllerOnlineSettings& Online)
{
	ReadLastRow(Online, TEXT("SurgeonConfig"), SurgeonSettings);
}

EFighterStatsType UPG2FighterCreatorStatsManager::GetStatsType(EFighterSpecialization Specialization)
{
	switch (Specialization)
	{
	case EFighterSpecialization::EFS_Endurance:
		return EFighterStatsType::FighterStatsType_Endurance;
	case EFighterSpecialization::EFS_Whilwind:
		return EFighterStatsType::FighterStatsType_Whirlwind;
	case EFighterSpecialization::EFS_SteelSkin:
		return EFighterStatsType::FighterStatsType_SteelSkin;
	default:
		return EFighterStatsType::FighterStatsType_Powerhouse;
	}
}

TArray<int32> UPG2FighterCreatorStatsManager::GetStats(bool bStart, EFighterStatsType Type) const
{
	// A text with too few numbers goes on with the usual ones.
	TArray<FString> Pieces = Split(GetStatsText(Settings, bStart, Type));
	const TArray<FString> UsualPieces = Split(GetStatsText(FFighterCreatorSettings(), bStart, Type));
	for (int32 Stat = Pieces.Num(); Stat < TrainedStatCount; ++Stat)
		Pieces.Add(UsualPieces[Stat]);

	TArray<int32> Stats;
	for (const FString& Piece : Pieces)
		Stats.Add(FCString::Atoi(*Piece));
	return Stats;
}

int32 UPG2FighterCreatorStatsManager::GetStatMaximum(int32 StatIndex) const
{
	const TArray<int32> Stats = GetStats(false, EFighterStatsType::FighterStatsType_Powerhouse);
	return Stats.IsValidIndex(StatIndex) ? Stats[StatIndex] : 0;
}

int32 UPG2FighterCreatorStatsManager::GetBarScale(const UPG2GameInstance& Game)
{
	constexpr int32 Usual = 100;
	const UPG2FighterCreatorStatsManager* Creator = Game.GetFighterCreatorStatsManager();
	return Creator ? FMath::Max(Creator->GetStatMaximum(0), Usual) : Usual;
}

FString UPG2FighterCreatorStatsManager::GetPerk(EFighterStatsType Type) const
{
	return GetClassSettings(Settings, Type).Perk;
}

void UPG2FighterCreatorStatsManager::GrantPerk(UPG2FighterProfile& Fighter) const
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const FPerk* Perk = Catalogue ? Catalogue->FindPerk(GetPerk(GetStatsType(Fighter.GetSpecialization()))) : nullptr;
	if (!Perk)
		return;
	uint8& Level = Fighter.Inventory.Perks[static_cast<int32>(Perk->PerkType)];
	Level = FMath::Max<uint8>(Level, 1);
}

FString UPG2FighterCreatorStatsManager::GetSpecialMove(EFighterStatsType Type) const
{
	return GetClassSettings(Settings, Type).SpecialMove;
}

TArray<FString> UPG2FighterCreatorStatsManager::GetDefaultItems() const
{
	return Split(Settings.DefaultItems);
}

TArray<const FCustomizable*> UPG2FighterCreatorStatsManager::GetRaceItems(EFighterRace Race) const
{
	TArray<const FCustomizable*> Items;
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!Catalogue)
		return Items;
	for (const FString& ItemUID : Split(GetRaceSettings(Settings, Race).Items))
	{
		if (const FCustomizable* Item = Catalogue->FindItem(ItemUID))
			Items.Add(Item);
	}
	return Items;
}

uint8 UPG2FighterCreatorStatsManager::GetRaceEyeColor(EFighterRace Race) const
{
	return GetRaceSettings(Settings, Race).EyeColor;
}

FString UPG2FighterCreatorStatsManager::GetItemIcon(const FString& IconName)
{
	static const TCHAR* const Icons[] = {TEXT("IT_special_move_minigun"), TEXT("IT_special_move_berserk"),
		TEXT("IT_special_move_stoner"), TEXT("IT_special_move_lighting"), TEXT("IT_special_move_stamina_eater"),
		TEXT("IT_special_move_corner_evader"), TEXT("IT_special_move_boost_crasher"), TEXT("IT_special_move_clinch"),
		TEXT("IT_perk_discount"), TEXT("IT_perk_xp"), TEXT("IT_perk_coin"), TEXT("IT_perk_condition"),
		TEXT("IT_perk_x"), TEXT("IT_perk_timer"), TEXT("IT_perk_sila"), TEXT("IT_perk_stamina"), TEXT("IT_perk_speed"),
		TEXT("IT_perk_health")};
	const bool bKnown =
		std::any_of(std::begin(Icons), std::end(Icons), [&](const TCHAR* Icon) { return IconName.Equals(Icon); });
	return bKnown ? IconName : FString(Icons[0]);
}
