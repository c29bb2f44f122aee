#include "Items/PG2Customizable.h"

namespace
{

using FBonusList = TArray<int16> FCustomizable::*;

/** By EFighterStat. */
constexpr FBonusList BonusLists[] = {
	&FCustomizable::StrBonus, &FCustomizable::StmBonus, &FCustomizable::SpdBonus, &FCustomizable::HpBonus};
static_assert(std::size(BonusLists) == TrainedStatCount);

}

void FCustomizable::SetCategory(ECustomizableAppearanceType NewCategory)
{
	Category = NewCategory;
	FixAssetPath();
}

void FCustomizable::FixAssetPath()
{
	TArray<FString> Folders;
	if (!Asset.Contains(TEXT(".")) && Asset.ParseIntoArray(Folders, TEXT("/")) > 0)
		Asset += TEXT(".") + Folders.Last();
}

FCustomizable::FPrice FCustomizable::GetPriceAtLevel(int32 Level) const
{
	if (!Price.IsValidIndex(Level) || !Currency.IsValidIndex(Level))
		return {};
	// Dear things need all of the bits.
	return {static_cast<uint16>(Price[Level]), Currency[Level]};
}

int32 FCustomizable::GetStatBonusAtLevel(EFighterStat Stat, int32 Level) const
{
	const int32 Index = static_cast<int32>(Stat);
	if (Index >= TrainedStatCount)
		return 0;
	const TArray<int16>& Bonuses = this->*BonusLists[Index];
	return Bonuses.IsValidIndex(Level) ? Bonuses[Level] : 0;
}

int32 FCustomizable::GetTotalStatAtLevel(int32 Level) const
{
	int32 Sum = 0;
	for (int32 Stat = 0; Stat < TrainedStatCount; ++Stat)
		Sum += GetStatBonusAtLevel(static_cast<EFighterStat>(Stat), Level);
	return Sum;
}

EFighterStat FCustomizable::GetMainStat() const
{
	for (EFighterStat Stat :
		{EFighterStat::EFS_Speed, EFighterStat::EFS_Health, EFighterStat::EFS_Stamina, EFighterStat::EFS_Strength})
	{
		if (GetStatBonusAtLevel(Stat, 0) > 0)
			return Stat;
	}
	return EFighterStat::EFS_Max;
}

FString GetStatIconName(EFighterStat Stat)
{
	static const TCHAR* const Names[] = {TEXT("IT_icon_stats_strength"), TEXT("IT_icon_stats_stamina"),
		TEXT("IT_icon_stats_speed"), TEXT("IT_icon_stats_health")};
	static_assert(std::size(Names) == TrainedStatCount);
	const int32 Index = static_cast<int32>(Stat);
	return Index < TrainedStatCount ? Names[Index] : TEXT("");
}

FColor GetStatColor(EFighterStat Stat)
{
	static const FColor Colours[] = {
		FColor(214, 58, 42), FColor(240, 170, 40), FColor(58, 150, 222), FColor(88, 176, 66)};
	static_assert(std::size(Colours) == TrainedStatCount);
	const int32 Index = static_cast<int32>(Stat);
	return Index < TrainedStatCount ? Colours[Index] : FColor::White;
}

bool FCustomizableSet::HasItem(const FString& NameOrUID) const
{
	return std::any_of(std::begin(Items), std::end(Items),
		[&](const FCustomizable* Item) { return Item && (Item->Name == NameOrUID || Item->ItemUID == NameOrUID); });
}
