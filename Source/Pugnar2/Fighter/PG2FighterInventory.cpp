#include "Fighter/PG2FighterInventory.h"

#include "Core/Set.h"
#include "Fighter/PG2RecordJson.h"
#include "Items/PG2ControllerItems.h"

namespace
{

struct FInventoryCategory
{
	TArray<FFighterInventoryItem> FFighterInventory::*Items;
	const TCHAR* Name;
};

/** By ECustomizableAppearanceType. */
constexpr FInventoryCategory Categories[] = {
	{&FFighterInventory::Hairs, TEXT("Hairs=")},
	{&FFighterInventory::Beards, TEXT("Beards=")},
	{&FFighterInventory::Moustaches, TEXT("Moustaches=")},
	{&FFighterInventory::Gloves, TEXT("Gloves=")},
	{&FFighterInventory::Pants, TEXT("Pants=")},
	{&FFighterInventory::Boots, TEXT("Boots=")},
	{&FFighterInventory::ChestTattoos, TEXT("ChestTattoos=")},
	{&FFighterInventory::BackTattoos, TEXT("BackTattoos=")},
	{&FFighterInventory::ArmTattoos, TEXT("ArmTattoos=")},
	{&FFighterInventory::ArmTattoos, TEXT("ArmTattoos=")},
	{&FFighterInventory::Bodies, TEXT("Bodies=")},
	{&FFighterInventory::Cloaks, TEXT("Cloaks=")},
};
static_assert(GetArrayCount(Categories) == static_cast<int32>(ECustomizableAppearanceType::ECAT_Max));

const FInventoryCategory* FindCategory(ECustomizableAppearanceType Category)
{
	return Category < ECustomizableAppearanceType::ECAT_Max ? &Categories[static_cast<int32>(Category)] : nullptr;
}

/** "SpecialMove_04:2:true:false" */
FString WriteSpecialMove(const FFighterSpecialMove& Move)
{
	return FString::Printf(
		TEXT("%s:%d:%s:%s"), *Move.UID, Move.Level, *LexToString(Move.bGated), *LexToString(Move.bSeen));
}

TArray<FFighterSpecialMove> ReadSpecialMoves(const TArray<FString>& Texts)
{
	TArray<FFighterSpecialMove> Moves;
	for (const FString& Text : Texts)
	{
		TArray<FString> Parts;
		if (Text.ParseIntoArray(Parts, TEXT(":"), false) != 4)
			continue;
		const int8 Level = static_cast<int8>(FCString::Atoi(*Parts[1]));
		Moves.Add({Parts[0], Level, Parts[2] == TEXT("true"), Parts[3] == TEXT("true")});
	}
	return Moves;
}

}

const TArray<FFighterInventoryItem>* FFighterInventory::GetItems(ECustomizableAppearanceType Category) const
{
	const FInventoryCategory* Found = FindCategory(Category);
	return Found ? &(this->*Found->Items) : nullptr;
}

TArray<FFighterInventoryItem>* FFighterInventory::GetItems(ECustomizableAppearanceType Category)
{
	return const_cast<TArray<FFighterInventoryItem>*>(std::as_const(*this).GetItems(Category));
}

const FFighterInventoryItem* FFighterInventory::FindItem(
	ECustomizableAppearanceType Category, const FString& ItemUID) const
{
	const TArray<FFighterInventoryItem>* Items = GetItems(Category);
	return Items ? Items->FindByPredicate([&](const FFighterInventoryItem& Item) { return Item.ItemUID == ItemUID; })
				 : nullptr;
}

FFighterInventoryItem* FFighterInventory::FindItem(ECustomizableAppearanceType Category, const FString& ItemUID)
{
	return const_cast<FFighterInventoryItem*>(std::as_const(*this).FindItem(Category, ItemUID));
}

const FFighterSpecialMove* FFighterInventory::FindSpecialMove(const FString& UID) const
{
	return SpecialMoves.FindByPredicate([&](const FFighterSpecialMove& Move) { return Move.UID == UID; });
}

FFighterSpecialMove* FFighterInventory::FindSpecialMove(const FString& UID)
{
	return const_cast<FFighterSpecialMove*>(std::as_const(*this).FindSpecialMove(UID));
}

bool FFighterInventory::SyncCategoryWithCatalogue(ECustomizableAppearanceType Category)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	TArray<FFighterInventoryItem>* Items = GetItems(Category);
	if (!Catalogue || !Items)
		return false;
	const TArray<FString> Catalogued = Catalogue->GetItemsOfCategory(Category);
	TSet<FString> Missing(Catalogued);
	// Of an item that is listed twice, the second entry goes as well. What the player owns stays, also while nobody
	// offers it.
	Items->RemoveAll([&](const FFighterInventoryItem& Item)
		{ return Missing.Remove(Item.ItemUID) == 0 && (!Item.IsOwned() || Catalogued.Contains(Item.ItemUID)); });

	const int32 Before = Items->Num();
	for (const FString& ItemUID : Catalogued)
	{
		if (Missing.Remove(ItemUID) > 0)
			Items->Emplace(ItemUID);
	}
	return Items->Num() > Before;
}

void FFighterInventory::RaiseItemChanged(
	EProfileChangeType ChangeType, ECustomizableAppearanceType Category, const FString& ItemUID)
{
	if (const FInventoryCategory* Found = FindCategory(Category))
		OnChanged.Raise(ChangeType, Found->Name + ItemUID);
}

void FFighterInventory::MapJson(FRecordJson& Json)
{
	Json.Map(TEXT("H"), Hairs);
	Json.Map(TEXT("U"), Beards);
	Json.Map(TEXT("M"), Moustaches);
	Json.Map(TEXT("G"), Gloves);
	Json.Map(TEXT("P"), Pants);
	Json.Map(TEXT("B"), Boots);
	Json.Map(TEXT("C"), ChestTattoos);
	Json.Map(TEXT("T"), BackTattoos);
	Json.Map(TEXT("A"), ArmTattoos);
	Json.Map(TEXT("D"), Bodies);
	Json.Map(TEXT("F"), Cloaks);
	Json.Map(TEXT("O"), Boosts);

	TArray<FString> Moves;
	for (const FFighterSpecialMove& Move : SpecialMoves)
		Moves.Add(WriteSpecialMove(Move));
	Json.Map(TEXT("S"), Moves);
	if (Json.IsReading())
		SpecialMoves = ReadSpecialMoves(Moves);

	Json.Map(TEXT("E"), Perks);
	Json.Map(TEXT("J"), AvailablePowerups);
	Json.Map(TEXT("W"), LastAwardedSpecialItemUID);
	Json.Map(TEXT("X"), LastAwardedItemUID);
	Json.Map(TEXT("Y"), LastAwardedHairnessUID);
	Json.Map(TEXT("Z"), LastAwardedTattooUID);
	Json.Map(TEXT("L"), LastAwardedCustomizableUID);
	Json.Map(TEXT("Q"), SpecialOfferStashCustomizableUID);
	Json.Map(TEXT("K"), SpecialOfferNumberOfUsesAvailable);
	Json.Map(TEXT("V"), SpecialOfferPromotionItemUID);
}

TSharedPtr<FJsonObject> FFighterInventory::ToJson() const
{
	return FRecordJson::Write(*this);
}

FFighterInventory FFighterInventory::FromJson(const TSharedPtr<FJsonObject>& Object)
{
	FFighterInventory Inventory;
	FRecordJson::Read(Object, Inventory);
	return Inventory;
}
