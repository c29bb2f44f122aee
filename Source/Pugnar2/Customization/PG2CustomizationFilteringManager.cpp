#include "Customization/PG2CustomizationFilteringManager.h"

#include "Fighter/PG2FighterProfile.h"

static constexpr int32 RarityCount = 4;

bool UPG2CustomizationFilterByStats::Passes(const FCustomizable& Item) const
{
	const EItemRarity Rarity = ItemOffer::GetRarity(Item);
	if (!bEnabled)
		return false;
	if (Rarity == EItemRarity::Normal || Rarity == EItemRarity::Rare || Item.GetStatBonusAtLevel(Stat, 0) > 0)
		return true;
	return Rarity == EItemRarity::Unique && Fighter && Fighter->HasItem(Item.Category, Item.ItemUID)
		&& Item.GetStatBonusAtLevel(Stat, Fighter->GetInventoryItemLevel(Item.Category, Item.ItemUID)) > 0;
}

void UPG2CustomizationFilteringManager::Initialize(UPG2FighterProfile* Fighter)
{
	Filters.Empty();
	for (int32 Index = 0; Index < RarityCount; ++Index)
	{
		UPG2CustomizationFilterByCategory* Filter = NewObject<UPG2CustomizationFilterByCategory>(this);
		Filter->Rarity = static_cast<EItemRarity>(Index);
		Filters.Add(Filter);
	}
	for (const EFighterStat Stat :
		{EFighterStat::EFS_Strength, EFighterStat::EFS_Stamina, EFighterStat::EFS_Speed, EFighterStat::EFS_Health})
	{
		UPG2CustomizationFilterByStats* Filter = NewObject<UPG2CustomizationFilterByStats>(this);
		Filter->Stat = Stat;
		Filter->Fighter = Fighter;
		Filters.Add(Filter);
	}
	for (int32 Index = 0; Index < FilterCount; ++Index)
		SetEnabled(Index, UsualStates[Index]);
}

bool UPG2CustomizationFilteringManager::Passes(const FCustomizable& Item) const
{
	if (!bFilteringActive)
		return true;
	const auto PassesOne = [&](int32 First, int32 End)
	{
		for (int32 Index = First; Index < End; ++Index)
		{
			if (Filters[Index]->Passes(Item))
				return true;
		}
		return false;
	};
	return PassesOne(0, RarityCount) && PassesOne(RarityCount, FilterCount);
}
