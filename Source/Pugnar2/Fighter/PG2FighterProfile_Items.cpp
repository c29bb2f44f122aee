#include "Fighter/PG2FighterProfile.h"

#include "FirebaseKit.h"

void UPG2FighterProfile::SetEquippedItem(ECustomizableAppearanceType Slot, const FString& ItemUID)
{
	Appearance.SetItem(Slot, ItemUID);
	if (FFighterInventoryItem* Item = Inventory.FindItem(Slot, ItemUID))
		Item->bIsNew = false;
	FFirebaseKitCore::Get().Log(TEXT("Equipped item:") + ItemUID);
}

void UPG2FighterProfile::EquipItem(ECustomizableAppearanceType Category, const FString& ItemUID)
{
	AddInventoryItem(Category, ItemUID);
	SetEquippedItem(Category, ItemUID);
	Inventory.RaiseItemChanged(EProfileChangeType::EPCT_AppearanceSlotChanged, Category, ItemUID);
}

bool UPG2FighterProfile::HasItem(ECustomizableAppearanceType Category, const FString& ItemUID) const
{
	const FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	return Item && Item->IsOwned();
}

uint8 UPG2FighterProfile::GetInventoryItemLevel(ECustomizableAppearanceType Category, const FString& ItemUID) const
{
	constexpr uint8 NotOwned = 255;
	const FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	return Item ? static_cast<uint8>(Item->Level) : NotOwned;
}

void UPG2FighterProfile::AddInventoryItem(ECustomizableAppearanceType Category, const FString& ItemUID)
{
	TArray<FFighterInventoryItem>* Items = Inventory.GetItems(Category);
	if (!Items || ItemUID.IsEmpty())
		return;
	FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	if (!Item)
		Item = &Items->Emplace_GetRef(ItemUID);
	if (!Item->Acquire())
		return;
	Item->bIsNew = true;
	Inventory.RaiseItemChanged(EProfileChangeType::EPCT_InventoryItemUnlocked, Category, ItemUID);
}

void UPG2FighterProfile::RemoveInventoryItem(ECustomizableAppearanceType Category, const FString& ItemUID)
{
	FFighterInventoryItem* Item = Inventory.FindItem(Category, ItemUID);
	if (!Item || !Item->IsOwned())
		return;
	Item->ResetOwnership();
	Inventory.RaiseItemChanged(EProfileChangeType::EPCT_InventoryItemLocked, Category, ItemUID);
}

// --- Special moves

int32 UPG2FighterProfile::GetSpecialMoveLevel(const FString& UID, bool bCountGated) const
{
	const FFighterSpecialMove* Move = Inventory.FindSpecialMove(UID);
	if (!Move)
		return 0;
	return Move->bGated && !bCountGated ? Move->Level - 1 : Move->Level;
}

void UPG2FighterProfile::AddSpecialMove(const FString& UID)
{
	if (UID.IsEmpty() || HasSpecialMove(UID))
		return;
	Inventory.SpecialMoves.Add({UID});
	RaiseSpecialMoveChanged(EProfileChangeType::EPCT_InventoryItemUnlocked, UID);
}

void UPG2FighterProfile::RaiseSpecialMoveLevel(const FString& UID)
{
	FFighterSpecialMove* Move = Inventory.FindSpecialMove(UID);
	if (!Move || Move->Level == INT8_MAX)
		return;
	++Move->Level;
	RaiseSpecialMoveChanged(EProfileChangeType::EPCT_InventoryItemLevelChanged, UID);
}

void UPG2FighterProfile::SetSpecialMoveGated(const FString& UID, bool bGated)
{
	FFighterSpecialMove* Move = Inventory.FindSpecialMove(UID);
	if (!Move)
		return;
	Move->bGated = bGated;
	RaiseSpecialMoveChanged(EProfileChangeType::EPCT_InventoryItemLevelChanged, UID);
}

bool UPG2FighterProfile::EquipSpecialMove(const FString& UID)
{
	if (GetSpecialMoveLevel(UID, true) == 0)
		return false;
	Appearance.EquippedSpecialItem = UID;
	return true;
}

void UPG2FighterProfile::RaiseSpecialMoveChanged(EProfileChangeType ChangeType, const FString& UID)
{
	Inventory.OnChanged.Raise(ChangeType, TEXT("SpecialMove=") + UID);
}
