#include "Store/ItemTrial.h"

#include "Fighter/PG2FighterProfile.h"
#include "Items/PG2ControllerItems.h"
#include "Store/PG2ControllerShopInventory.h"

namespace
{
/** Also the boxer of the menu does. */
void Wear(UPG2FighterProfile& Fighter, ECustomizableAppearanceType Category, const FString& ItemUID)
{
	Fighter.SetEquippedItem(Category, ItemUID);
	Fighter.Inventory.RaiseItemChanged(EProfileChangeType::EPCT_AppearanceSlotChanged, Category, ItemUID);
}

/** Whoever has bought the item meanwhile keeps it on, and so does who has changed his clothes. */
void End(UPG2FighterProfile& Fighter)
{
	FFighterInventory& Inventory = Fighter.Inventory;
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const FCustomizable* Item = Items ? Items->FindItem(Inventory.SpecialOfferPromotionItemUID) : nullptr;
	if (Item && Inventory.SpecialOfferNumberOfUsesAvailable > 0 && !Fighter.HasItem(Item->Category, Item->ItemUID)
		&& Fighter.IsItemEquipped(Item->Category, Item->ItemUID))
	{
		// He may have sold the old thing.
		const FString& Old = Inventory.SpecialOfferStashCustomizableUID;
		Wear(Fighter, Item->Category,
			Fighter.HasItem(Item->Category, Old) ? Old : UPG2ControllerShopInventory::GetDefaultItem(Item->Category));
	}
	Inventory.SpecialOfferNumberOfUsesAvailable = 0;
	Inventory.SpecialOfferStashCustomizableUID.Empty();
}
}

bool ItemTrial::CanStart(const UPG2FighterProfile& Fighter, const FCustomizable& Item)
{
	if (Fighter.HasItem(Item.Category, Item.ItemUID))
		return false;
	// Who has put on something else in the meantime may go on with it.
	return Fighter.Inventory.SpecialOfferPromotionItemUID != Item.ItemUID
		|| (GetFightsLeft(Fighter, Item) > 0 && !Fighter.IsItemEquipped(Item.Category, Item.ItemUID));
}

void ItemTrial::Start(UPG2FighterProfile& Fighter, const FCustomizable& Item, int32 Fights)
{
	if (Fights < 1 || !CanStart(Fighter, Item))
		return;
	const int32 Left = GetFightsLeft(Fighter, Item);
	End(Fighter);
	Fighter.Inventory.SpecialOfferPromotionItemUID = Item.ItemUID;
	Fighter.Inventory.SpecialOfferNumberOfUsesAvailable = Left > 0 ? Left : Fights;
	Fighter.Inventory.SpecialOfferStashCustomizableUID = Fighter.GetEquippedItemUID(Item.Category);
	Wear(Fighter, Item.Category, Item.ItemUID);
}

int32 ItemTrial::GetFightsLeft(const UPG2FighterProfile& Fighter, const FCustomizable& Item)
{
	const bool bTried = Fighter.Inventory.SpecialOfferPromotionItemUID == Item.ItemUID;
	return bTried ? Fighter.Inventory.SpecialOfferNumberOfUsesAvailable : 0;
}

void ItemTrial::CountFight(UPG2FighterProfile& Fighter)
{
	int32& Left = Fighter.Inventory.SpecialOfferNumberOfUsesAvailable;
	if (Left > 1)
		--Left;
	else if (Left == 1)
		End(Fighter);
}
