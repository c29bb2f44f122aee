#include "Items/PG2ControllerItems.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{

constexpr int32 CategoryCount = static_cast<int32>(ECustomizableAppearanceType::ECAT_Max);

/** By ECustomizableAppearanceType. */
constexpr TArray<FCustomizable> UPG2ControllerItems::*Lists[CategoryCount] = {&UPG2ControllerItems::Hairs,
	&UPG2ControllerItems::Beards, &UPG2ControllerItems::Moustaches, &UPG2ControllerItems::Gloves,
	&UPG2ControllerItems::Pants, &UPG2ControllerItems::Boots, &UPG2ControllerItems::ChestTattoos,
	&UPG2ControllerItems::BackTattoos, &UPG2ControllerItems::ArmTattoos, &UPG2ControllerItems::ArmTattoos,
	&UPG2ControllerItems::Bodies, &UPG2ControllerItems::Cloaks};

TWeakObjectPtr<UPG2ControllerItems> Current;

}

UPG2ControllerItems* UPG2ControllerItems::Get()
{
	return Current.Get();
}

void UPG2ControllerItems::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Current = this;
	if (const UPG2ControllerOnlineSettings* Settings = GetOnlineSettings())
		ReadCatalogue(*Settings, InGameInstance->IsShopInventoryEnabled());
}

const UPG2ControllerOnlineSettings* UPG2ControllerItems::GetOnlineSettings() const
{
	return GetGameInstance() ? GetGameInstance()->GetControllerOnlineSettings() : nullptr;
}

UPG2FighterProfile* UPG2ControllerItems::GetFighter() const
{
	const UPG2PlayerProfile* Profile = GetGameInstance() ? GetGameInstance()->GetPlayerProfile() : nullptr;
	return Profile ? Profile->GetCurrentFighter() : nullptr;
}

const TArray<FCustomizable>* UPG2ControllerItems::GetList(ECustomizableAppearanceType Category) const
{
	const int32 Index = static_cast<int32>(Category);
	return Index < CategoryCount ? &(this->*Lists[Index]) : nullptr;
}

TArray<FString> UPG2ControllerItems::GetItemsOfCategory(ECustomizableAppearanceType Category) const
{
	TArray<FString> UIDs;
	const auto AddFrom = [&UIDs](const TArray<FCustomizable>& List)
	{
		for (const FCustomizable& Item : List)
			UIDs.Add(Item.ItemUID);
	};
	if (const TArray<FCustomizable>* List = GetList(Category))
		AddFrom(*List);
	for (int32 Index = 0; Category == ECustomizableAppearanceType::ECAT_Max && Index < CategoryCount; ++Index)
	{
		// Both arms have the same list.
		if (static_cast<ECustomizableAppearanceType>(Index) != ECustomizableAppearanceType::ECAT_LeftTattoo)
			AddFrom(this->*Lists[Index]);
	}
	return UIDs;
}

const FCustomizable* UPG2ControllerItems::FindItemInCategory(
	ECustomizableAppearanceType Category, const FString& ItemUID) const
{
	const TArray<FCustomizable>* List = GetList(Category);
	return List ? List->FindByPredicate([&](const FCustomizable& Item) { return Item.ItemUID == ItemUID; }) : nullptr;
}

const FCustomizable* UPG2ControllerItems::FindItemInCategoryByName(
	ECustomizableAppearanceType Category, const FString& Name) const
{
	const TArray<FCustomizable>* List = GetList(Category);
	return List ? List->FindByPredicate([&](const FCustomizable& Item) { return Item.Name == Name; }) : nullptr;
}

const FCustomizable* UPG2ControllerItems::FindItem(const FString& ItemUID) const
{
	for (int32 Category = 0; Category < CategoryCount; ++Category)
	{
		if (const FCustomizable* Item = FindItemInCategory(static_cast<ECustomizableAppearanceType>(Category), ItemUID))
			return Item;
	}
	return nullptr;
}

const FCustomizable* UPG2ControllerItems::FindItemAnyCategory(const FString& Name) const
{
	for (int32 Category = 0; Category < CategoryCount; ++Category)
	{
		const auto Place = static_cast<ECustomizableAppearanceType>(Category);
		if (const FCustomizable* Item = FindItemInCategoryByName(Place, Name))
			return Item;
	}
	return nullptr;
}

TArray<FString> UPG2ControllerItems::GetBoostList(bool bWithoutThoseOfItems) const
{
	TArray<FString> UIDs;
	for (const FBoost& Boost : BoostsData)
	{
		if (!bWithoutThoseOfItems || !Boost.OnlyForItems)
			UIDs.Add(Boost.BoostUID);
	}
	return UIDs;
}

const FBoost* UPG2ControllerItems::FindBoostByUID(const FString& BoostUID) const
{
	return BoostsData.FindByPredicate([&](const FBoost& Boost) { return Boost.BoostUID.Equals(BoostUID); });
}

TArray<FString> UPG2ControllerItems::GetSpecialMoveList() const
{
	TArray<FString> UIDs;
	for (const FSpecialMove& Move : SpecialMoves)
		UIDs.Add(Move.SpecialMoveUID);
	return UIDs;
}

const FSpecialMove* UPG2ControllerItems::FindSpecialMove(const FString& SpecialMoveUID) const
{
	return SpecialMoves.FindByPredicate(
		[&](const FSpecialMove& Move) { return Move.SpecialMoveUID.Equals(SpecialMoveUID); });
}

const FPerk* UPG2ControllerItems::FindPerk(const FString& PerkUID) const
{
	return Perks.FindByPredicate([&](const FPerk& Perk) { return Perk.PerkUID.Equals(PerkUID); });
}

// --- Sets and outfits

const FCustomizableSet* UPG2ControllerItems::FindCustomizableSet(const FString& Key) const
{
	return ItemSets.FindByPredicate(
		[&](const FCustomizableSet& Set) { return Set.ItemSetUID.Equals(Key) || Set.Name.Equals(Key); });
}

const FCustomizableSet* UPG2ControllerItems::FindItemSetOfItem(const FString& Key) const
{
	return ItemSets.FindByPredicate([&](const FCustomizableSet& Set) { return Set.HasItem(Key); });
}

UPG2ControllerItems::FItemList UPG2ControllerItems::GetOutfitItems(const FCustomizable* Item) const
{
	FItemList Outfit;
	for (const TCHAR* Prefix : {TEXT("glo"), TEXT("pan"), TEXT("sho")})
	{
		if (const FCustomizable* Part = Item ? FindItemAnyCategory(Prefix + Item->ItemUID.RightChop(3)) : nullptr)
			Outfit.Add(Part);
	}
	return Outfit;
}

UPG2ControllerItems::FItemList UPG2ControllerItems::GetWithClothes(const FCustomizable& Item) const
{
	FItemList Items = {&Item};
	const bool bBoxer = Item.Category == ECustomizableAppearanceType::ECAT_Body && !Item.SetUID.IsEmpty();
	const FCustomizableSet* Clothes = bBoxer ? FindCustomizableSet(Item.SetUID[0]) : nullptr;
	for (int32 Index = 0; Clothes && Index < FCustomizableSet::ItemCount; ++Index)
	{
		if (Clothes->Items[Index])
			Items.Add(Clothes->Items[Index]);
	}
	return Items;
}

bool UPG2ControllerItems::IsItemSetOwned(const FCustomizableSet& Set) const
{
	UPG2FighterProfile* Fighter = GetFighter();
	return Fighter
		&& std::all_of(std::begin(Set.Items), std::end(Set.Items),
			[&](const FCustomizable* Item)
			{
				const FFighterInventoryItem* Entry = Fighter->FindInventoryItem(Item);
				return Entry && Entry->IsOwned();
			});
}

int32 UPG2ControllerItems::CountOwnedOutfitItems(const FItemList& Items) const
{
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter || Items.Num() < 2)
		return 0;
	return static_cast<int32>(std::count_if(Items.begin(), Items.end(),
		[&](const FCustomizable* Item)
		{
			// What the inventory doesn't know can't be bought either.
			const FFighterInventoryItem* Entry = Fighter->FindInventoryItem(Item);
			return !Entry || Entry->IsOwned();
		}));
}

void UPG2ControllerItems::LinkRecords()
{
	for (TArray<FCustomizable> UPG2ControllerItems::*List : Lists)
	{
		for (FCustomizable& Item : this->*List)
		{
			// Cloaks only look good.
			if (!Item.BoostUID.IsEmpty() && Item.Category != ECustomizableAppearanceType::ECAT_Cloak)
				Item.ResolvedBoost = FindBoostByUID(Item.BoostUID);
		}
	}

	for (FCustomizableSet& Set : ItemSets)
	{
		FCustomizable* Members[] = {
			FindItemToLink(Set.Item1UID), FindItemToLink(Set.Item2UID), FindItemToLink(Set.Item3UID)};
		if (!Members[0] || !Members[1] || !Members[2])
			continue;
		for (int32 Index = 0; Index < FCustomizableSet::ItemCount; ++Index)
		{
			Members[Index]->OwningSet = &Set;
			Set.Items[Index] = Members[Index];
		}
	}
}
