#include "Fighter/PG2FighterProfile.h"

#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"

namespace
{

const FCustomizable* FindCatalogueItem(const FString& ItemUID)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	return Catalogue && !ItemUID.IsEmpty() ? Catalogue->FindItem(ItemUID) : nullptr;
}

}

const FCustomizable* UPG2FighterProfile::GetEquippedItem(ECustomizableAppearanceType Slot) const
{
	return FindCatalogueItem(Appearance.GetItem(Slot));
}

FString UPG2FighterProfile::GetEquippedItemUID(ECustomizableAppearanceType Slot) const
{
	const FCustomizable* Item = GetEquippedItem(Slot);
	return Item ? Item->ItemUID : FString();
}

bool UPG2FighterProfile::IsItemEquipped(ECustomizableAppearanceType Slot, const FString& ItemUID) const
{
	const FCustomizable* Item = GetEquippedItem(Slot);
	return Item && Item->ItemUID == ItemUID;
}

bool UPG2FighterProfile::HasInventoryItem(const FString& ItemUID) const
{
	const FCustomizable* Item = FindCatalogueItem(ItemUID);
	return Item && Inventory.FindItem(Item->Category, ItemUID);
}

bool UPG2FighterProfile::IsItemAvailable(ECustomizableAppearanceType Category, const FString& ItemUID) const
{
	const FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	return Item && Item->bHasOverride && Item->bOverrideValue && FindCatalogueItem(ItemUID);
}

FFighterInventoryItem* UPG2FighterProfile::FindInventoryItem(const FCustomizable* Item)
{
	return Item ? Inventory.FindItem(Item->Category, Item->ItemUID) : nullptr;
}

void UPG2FighterProfile::RaiseItemLevel(ECustomizableAppearanceType Category, const FString& ItemUID)
{
	FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	const FCustomizable* Definition = FindCatalogueItem(ItemUID);
	if (!Item || !Item->IsOwned() || !Definition || Item->Level >= FMath::Min(Definition->Price.Num(), INT8_MAX))
		return;
	++Item->Level;
	Inventory.RaiseItemChanged(EProfileChangeType::EPCT_InventoryItemLevelChanged, Category, ItemUID);
}

void UPG2FighterProfile::RecordItemAward(const FString& ItemUID)
{
	const FCustomizable* Item = FindCatalogueItem(ItemUID);
	if (!Item)
		return;
	Inventory.LastAwardedCustomizableUID = ItemUID;
	FString& LastOfKind = IsHair(Item->Category) ? Inventory.LastAwardedHairnessUID
		: IsTattoo(Item->Category)				 ? Inventory.LastAwardedTattooUID
		: IsClothing(Item->Category)			 ? Inventory.LastAwardedItemUID
												 : Inventory.LastAwardedSpecialItemUID;
	LastOfKind = ItemUID;
}

UPG2FighterProfile::FItemColors UPG2FighterProfile::GetItemColors(
	ECustomizableAppearanceType Category, const FString& ItemUID) const
{
	FItemColors Colors;
	if (const FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID))
		Colors = {Item->PrimaryColor, Item->SecondaryColor};
	if (const FCustomizable* Definition = FindCatalogueItem(ItemUID))
	{
		if (Colors.Primary.A == 0)
			Colors.Primary = Definition->PrimaryColor;
		if (Colors.Secondary.A == 0)
			Colors.Secondary = Definition->SecondaryColor;
	}
	return Colors;
}

FFighterInventoryItem* UPG2FighterProfile::SetItemPrimaryColor(
	ECustomizableAppearanceType Category, const FString& ItemUID, FColor Color)
{
	FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	if (Item)
		Item->PrimaryColor = Color;
	return Item;
}

FFighterInventoryItem* UPG2FighterProfile::SetItemSecondaryColor(
	ECustomizableAppearanceType Category, const FString& ItemUID, FColor Color)
{
	FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	if (Item)
		Item->SecondaryColor = Color;
	return Item;
}

// --- All items of the catalogue

bool UPG2FighterProfile::ValidateInventory()
{
	bool bAdded = false;
	for (int32 Category = 0; Category < AppearanceSlotCount; ++Category)
		bAdded |= Inventory.SyncCategoryWithCatalogue(static_cast<ECustomizableAppearanceType>(Category));
	if (bAdded)
		RefreshPremiumLocks();
	return bAdded;
}

template <typename Visitor>
void UPG2FighterProfile::VisitCatalogue(const Visitor& Visit)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	if (!Catalogue)
		return;
	for (const FString& ItemUID : Catalogue->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max))
	{
		const FCustomizable* Definition = Catalogue->FindItem(ItemUID);
		if (FFighterInventoryItem* Item = FindInventoryItem(Definition))
			Visit(*Definition, *Item);
	}
}

void UPG2FighterProfile::RefreshPremiumLocks()
{
	VisitCatalogue([](const FCustomizable& Definition, FFighterInventoryItem& Item)
		{ Item.bPremiumLocked = !Item.IsOwned() && !Definition.UnlockCondition.IsEmpty(); });
}

void UPG2FighterProfile::UnlockSetItems(const FString& SetName)
{
	if (SetName.IsEmpty())
		return;
	VisitCatalogue(
		[&](const FCustomizable& Definition, FFighterInventoryItem& Item)
		{
			if (Definition.UnlockCondition != SetName || !Item.Acquire())
				return;
			Item.bPremiumLocked = false;
			Item.SetMark(true, FString(), FString());
			Item.bIsNew = true;
		});
}

void UPG2FighterProfile::RefreshVipItems(bool bIsVip)
{
	const FString VipOnly = NSLOCTEXT("VIP", "YOU NEED TO BE VIP", "YOU NEED TO BE VIP").ToString();
	VisitCatalogue(
		[&](const FCustomizable& Definition, FFighterInventoryItem& Item)
		{
			if (!Definition.IsForVips())
				return;
			Item.bPremiumLocked = false;
			if (bIsVip)
			{
				Item.Acquire();
				Item.SetMark(true, FString(), FString());
				return;
			}
			Item.SetMark(false, VipOnly, FString());
			Item.MarkExtra.Empty();
		});
}

const FSpecialMove* UPG2FighterProfile::GetEquippedSpecialMove() const
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	const FString& UID = LentSpecialMove.IsEmpty() ? Appearance.EquippedSpecialItem : LentSpecialMove;
	return Catalogue ? Catalogue->FindSpecialMove(UID) : nullptr;
}
