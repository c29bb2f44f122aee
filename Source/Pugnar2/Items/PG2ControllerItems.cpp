#include "Items/PG2ControllerItems.h"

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

const FCustomizable* UPG2ControllerItems::FindItem(const FString& ItemUID) const
{
	for (int32 Category = 0; Category < CategoryCount; ++Category)
	{
		if (const FCustomizable* Item = FindItemInCategory(static_cast<ECustomizableAppearanceType>(Category), ItemUID))
			return Item;
	}
	return nullptr;
}

const FBoost* UPG2ControllerItems::FindBoostByUID(const FString& BoostUID) const
{
	return BoostsData.FindByPredicate([&](const FBoost& Boost) { return Boost.BoostUID.Equals(BoostUID); });
}

const FSpecialMove* UPG2ControllerItems::FindSpecialMove(const FString& SpecialMoveUID) const
{
	return SpecialMoves.FindByPredicate(
		[&](const FSpecialMove& Move) { return Move.SpecialMoveUID.Equals(SpecialMoveUID); });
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
