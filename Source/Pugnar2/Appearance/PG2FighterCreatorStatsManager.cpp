#include "Appearance/PG2FighterCreatorStatsManager.h"

#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

void UPG2FighterCreatorStatsManager::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	if (const UPG2ControllerOnlineSettings* Online = InGameInstance->GetControllerOnlineSettings())
	{
		LoadConfig(*Online);
		LoadSurgeonConfig(*Online);
	}
}

namespace
{

/** The last row wins; what it doesn't say is as usual. */
template <typename T>
void ReadLastRow(const UPG2ControllerOnlineSettings& Online, const TCHAR* Table, T& Settings)
{
	for (const FPG2ConfigRow& Row : Online.GetRows(Table))
	{
		Settings = T();
		Row.ReadRecord(Settings);
	}
}

struct FClassSettings
{
	using FText = FString FFighterCreatorSettings::*;

	FText StartStats;
	FText EndStats;
	FText Perk;
	FText SpecialMove;
};

/** By EFighterStatsType. */
constexpr FClassSettings Classes[] = {
	{&FFighterCreatorSettings::PowerHouseStartStats, &FFighterCreatorSettings::PowerHouseEndStats,
		&FFighterCreatorSettings::PowerhousePerk, &FFighterCreatorSettings::PowerhouseSpecialMove},
	{&FFighterCreatorSettings::WhirlwindStartStats, &FFighterCreatorSettings::WhirlwindEndStats,
		&FFighterCreatorSettings::WhirlwindPerk, &FFighterCreatorSettings::WhirlwindSpecialMove},
	{&FFighterCreatorSettings::EnduranceStartStats, &FFighterCreatorSettings::EnduranceEndStats,
		&FFighterCreatorSettings::EndurancePerk, &FFighterCreatorSettings::EnduranceSpecialMove},
	{&FFighterCreatorSettings::SteelSkinStartStats, &FFighterCreatorSettings::SteelSkinEndStats,
		&FFighterCreatorSettings::SteelSkinPerk, &FFighterCreatorSettings::SteelSkinSpecialMove},
};

const FClassSettings& GetClassSettings(EFighterStatsType Type)
{
	const int32 Index = static_cast<int32>(Type);
	return Classes[Index < GetArrayCount(Classes) ? Index : 0];
}

struct FRaceSettings
{
	FString FFighterCreatorSettings::*Items;
	uint8 FFighterCreatorSettings::*EyeColor;
};

const FRaceSettings* FindRace(EFighterRace Race)
{
	static constexpr FRaceSettings Caucasian = {
		&FFighterCreatorSettings::Caucasian, &FFighterCreatorSettings::CaucasianEyeColor};
	static constexpr FRaceSettings Asian = {&FFighterCreatorSettings::Asian, &FFighterCreatorSettings::AsianEyeColor};
	static constexpr FRaceSettings Afro = {
		&FFighterCreatorSettings::Afroamerican, &FFighterCreatorSettings::AfroEyeColor};
	static constexpr FRaceSettings Latino = {
		&FFighterCreatorSettings::Latino, &FFighterCreatorSettings::LatinoEyeColor};
	switch (Race)
	{
	case EFighterRace::EFR_White:
		return &Caucasian;
	case EFighterRace::EFR_Asian:
		return &Asian;
	case EFighterRace::EFR_Black:
		return &Afro;
	case EFighterRace::EFR_Indian:
		return &Latino;
	default:
		return nullptr;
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
	ReadLastRow(Online, TEXT("FighterCreatorStatisticConfig"), Settings);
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
	const FString FFighterCreatorSettings::*Text =
		bStart ? GetClassSettings(Type).StartStats : GetClassSettings(Type).EndStats;
	const FFighterCreatorSettings Usual;
	// A text with too few numbers goes on with the usual ones.
	TArray<FString> Pieces = Split(Settings.*Text);
	const TArray<FString> UsualPieces = Split(Usual.*Text);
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

FString UPG2FighterCreatorStatsManager::GetPerk(EFighterStatsType Type) const
{
	return Settings.*GetClassSettings(Type).Perk;
}

FString UPG2FighterCreatorStatsManager::GetSpecialMove(EFighterStatsType Type) const
{
	return Settings.*GetClassSettings(Type).SpecialMove;
}

TArray<FString> UPG2FighterCreatorStatsManager::GetDefaultItems() const
{
	return Split(Settings.DefaultItems);
}

TArray<const FCustomizable*> UPG2FighterCreatorStatsManager::GetRaceItems(EFighterRace Race) const
{
	TArray<const FCustomizable*> Items;
	const FRaceSettings* Found = FindRace(Race);
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!Found || !Catalogue)
		return Items;
	for (const FString& ItemUID : Split(Settings.*Found->Items))
	{
		if (const FCustomizable* Item = Catalogue->FindItem(ItemUID))
			Items.Add(Item);
	}
	return Items;
}

uint8 UPG2FighterCreatorStatsManager::GetRaceEyeColor(EFighterRace Race) const
{
	const FRaceSettings* Found = FindRace(Race);
	return Found ? Settings.*Found->EyeColor : 0;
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
