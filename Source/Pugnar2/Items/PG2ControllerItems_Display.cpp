#include "Items/PG2ControllerItems.h"

#include "Fighter/PG2FighterProfile.h"
#include "Items/BoostText.h"
#include "Items/ItemKinds.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

#include <numeric>

namespace
{

const TCHAR* const ContractsSection = TEXT("BoxersContracts");

const FCustomizable* FindFirst(ECustomizableAppearanceType Category, const UPG2ControllerItems::FItemList& Items)
{
	const FCustomizable* const* Found =
		Items.FindByPredicate([&](const FCustomizable* Item) { return Item && Item->Category == Category; });
	return Found ? *Found : nullptr;
}

const FCustomizableSet* FindFirstSet(const UPG2ControllerItems::FItemList& Items)
{
	const FCustomizable* const* Found = Items.FindByPredicate([](const FCustomizable* Item)
		{ return Item && Item->Category != ECustomizableAppearanceType::ECAT_Body && Item->OwningSet; });
	return Found ? (*Found)->OwningSet : nullptr;
}

}

FString FillIn(const FString& Text, const FBoost& Boost)
{
	if (Boost.Effects.IsEmpty())
		return Text;
	const float Value = FMath::Abs(Boost.Effects[0]->Value);
	// Of 0.53, a float has a little less than 53 hundredths.
	const int32 Shown = FMath::TruncToInt(Value < 1.0f ? Value * 100.0f + 0.001f : Value);
	const FString Described = Text.Replace(TEXT("<X>"), *FString::FromInt(Shown));
	const float Time = FMath::Abs(Boost.Effects[0]->Time);
	return Time == 0.0f ? Described : Described.Replace(TEXT("<T>"), *FString::FromInt(FMath::TruncToInt(Time)));
}

FString DescribeBoost(const FBoost& Boost, const UPG2ControllerOnlineSettings& Settings)
{
	return FillIn(Settings.GetGlossetText(TEXT("BOOSTS"), Boost.Description), Boost);
}

// --- Boxers, who cost contracts

int32 UPG2ControllerItems::GetBoxerContractPrice(const FCustomizable& Boxer) const
{
	struct FBoxerCategory
	{
		const TCHAR* Key;
		int32 UsualPrice;
	};
	static constexpr FBoxerCategory Categories[] = {
		{TEXT("OldBoxers"), 2}, {TEXT("ClassicBoxers"), 4}, {TEXT("NewBoxers"), 6}};

	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	int32 Price = 0;
	for (int32 Index = 0; Settings && Index < GetArrayCount(Categories); ++Index)
	{
		const FBoxerCategory& Category = Categories[Index];
		if (Settings->GetStringArray(Category.Key, ContractsSection).Contains(Boxer.ItemUID))
			Price = Settings->GetIntFromList(TEXT("CategoriesPrices"), ContractsSection, Index, Category.UsualPrice);
	}
	return Price;
}

const FCustomizable* UPG2ControllerItems::GetNextBoxerToUnlock() const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Settings || !Fighter)
		return nullptr;

	const FCustomizable* Boxer = nullptr;
	for (const TCHAR* Key : {TEXT("OldBoxers"), TEXT("NewBoxers"), TEXT("ClassicBoxers")})
	{
		for (const FString& Name : Settings->GetStringArray(Key, ContractsSection))
		{
			Boxer = FindItemAnyCategory(Name);
			const FFighterInventoryItem* Entry = Fighter->FindInventoryItem(Boxer);
			if (Entry && !Entry->bPremiumLocked && !Entry->IsOwned())
				return Boxer;
		}
	}
	return Boxer;
}

// --- Texts

const TCHAR* UPG2ControllerItems::GetItemCategoryName(const FCustomizable& Item)
{
	if (IsHair(Item.Category))
		return TEXT("HAIRNESS");
	if (IsTattoo(Item.Category))
		return TEXT("TATTOOS");
	if (Item.Category == ECustomizableAppearanceType::ECAT_Body)
		return TEXT("SKINS");
	if (Item.V2)
		return TEXT("NORMALCLOTHES");
	if (!Item.BoostUID.IsEmpty())
		return TEXT("RARECLOTHES");
	if (Item.GetLevelCount() > 1)
		return TEXT("UNIQUECLOTHES");
	return Item.OwningSet ? TEXT("PREMIUMCLOTHES") : TEXT("NORMALCLOTHES");
}

FString UPG2ControllerItems::GetItemDisplayName(const FCustomizable& Item) const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	return Settings ? Settings->GetGlossetText(GetItemCategoryName(Item), Item.Name) : FString();
}

FString UPG2ControllerItems::GetSetDisplayName(const FCustomizableSet& Set) const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	const bool bHair = IsHair(Set.Items[0]->Category);
	return Settings ? Settings->GetGlossetText(bHair ? TEXT("HAIRSETS") : TEXT("PREMIUMCLOTHES"), Set.Name) : FString();
}

FString UPG2ControllerItems::GetBoostDisplayName(const FBoost& Boost) const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	return Settings ? Settings->GetGlossetText(TEXT("BOOSTS"), Boost.Name) : FString();
}

FString UPG2ControllerItems::GetSpecialMoveDisplayName(const FSpecialMove& Move) const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	return Settings ? Settings->GetGlossetText(TEXT("SPECIALMOVES"), Move.Name) : FString();
}

FString UPG2ControllerItems::GetItemDescription(const FCustomizable& Item) const
{
	const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings();
	if (!Settings)
		return FString();
	const FString Text = Settings->GetGlossetText(TEXT("RARECLOTHES"), Item.Description);
	const FBoost* Boost = FindBoostByUID(Item.BoostUID);
	if (!Boost || (Text != TEXT("NONE") && Text != TEXT("<NONE>")))
		return Text;
	const FString Described = DescribeBoost(*Boost, *Settings);
	return Boost->Effects.IsEmpty() ? Described : Described.Replace(TEXT("<T>"), TEXT("0"));
}

// --- What to show of a list

EFighterStat UPG2ControllerItems::GetBonusStat(ECustomizableAppearanceType Category, const FItemList& Items)
{
	const FCustomizable* Item = FindFirst(Category, Items);
	return Item ? Item->GetMainStat() : EFighterStat::EFS_Max;
}

int32 UPG2ControllerItems::GetStatBonusValue(
	ECustomizableAppearanceType Category, EFighterStat Stat, const FItemList& Items)
{
	const FCustomizable* Item = FindFirst(Category, Items);
	return Item ? Item->GetStatBonusAtLevel(Stat, 0) : 0;
}

int32 UPG2ControllerItems::GetTotalBonus(EFighterStat Stat, const FItemList& Items)
{
	// Of things for the same place, and of whole sets, a boxer can only wear one.
	int32 Bonuses[static_cast<int32>(ECustomizableAppearanceType::ECAT_Max) + 1] = {}, SetBonus = 0;
	for (const FCustomizable* Item : Items)
	{
		int32& Bonus = Bonuses[static_cast<int32>(Item->Category)];
		Bonus = FMath::Max(Bonus, Item->GetStatBonusAtLevel(Stat, 0));
		if (Item->OwningSet && Item->OwningSet->BonusType == Stat)
			SetBonus = FMath::Max<int32>(SetBonus, Item->OwningSet->BonusValue);
	}
	return std::accumulate(std::begin(Bonuses), std::end(Bonuses), SetBonus);
}

EFighterStat UPG2ControllerItems::GetSetBonusStat(const FItemList& Items)
{
	const FCustomizableSet* Set = FindFirstSet(Items);
	return Set ? Set->BonusType : EFighterStat::EFS_Max;
}

int32 UPG2ControllerItems::GetSetBonusValue(const FItemList& Items)
{
	const FCustomizableSet* Set = FindFirstSet(Items);
	return Set ? Set->BonusValue : 0;
}
