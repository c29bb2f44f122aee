#include "Customization/ItemOffer.h"

#include "Fighter/PG2FighterProfile.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"

static int32 TakeOff(int32 Price, EPromotionType Promotion)
{
	return Price * (100 - ItemOffer::GetDiscountPercent(Promotion)) / 100;
}

EItemRarity ItemOffer::GetRarity(const FCustomizable& Item)
{
	if (!IsClothing(Item.Category))
		return EItemRarity::Normal;
	if (!Item.BoostUID.IsEmpty())
		return EItemRarity::Rare;
	if (Item.GetLevelCount() > 1)
		return EItemRarity::Unique;
	return Item.OwningSet ? EItemRarity::Premium : EItemRarity::Normal;
}

int32 ItemOffer::GetDiscountPercent(EPromotionType Promotion)
{
	return Promotion == EPromotionType::EPT_High ? 40 : Promotion == EPromotionType::EPT_Low ? 20 : 0;
}

FCustomizable::FPrice ItemOffer::GetItemPrice(const FCustomizable& Item)
{
	FCustomizable::FPrice Price = Item.GetPriceAtLevel(0);
	Price.Amount = TakeOff(Price.Amount, Item.Promotion);
	return Price;
}

bool ItemOffer::IsNew(const FCustomizable& Item, UPG2FighterProfile& Fighter)
{
	const FFighterInventoryItem* Record = Fighter.FindInventoryItem(&Item);
	return Record && Record->bIsNew && Item.ShowNotification
		&& Item.Category != ECustomizableAppearanceType::ECAT_RightTattoo;
}

bool ItemOffer::HasNewItems(UPG2FighterProfile& Fighter)
{
	const UPG2ControllerItems* Catalogue = UPG2ControllerItems::Get();
	return Catalogue
		&& Catalogue->GetItemsOfCategory(ECustomizableAppearanceType::ECAT_Max)
			   .ContainsByPredicate(
				   [&](const FString& ItemUID)
				   {
					   const FCustomizable* Item = Catalogue->FindItem(ItemUID);
					   return Item && IsNew(*Item, Fighter);
				   });
}

FCustomizable::FPrice ItemOffer::GetSetPrice(const FCustomizableSet& Set, const UPG2FighterProfile& Fighter)
{
	int32 Total = 0, Missing = 0;
	for (const FCustomizable* Item : Set.Items)
	{
		const int32 Single = Item ? Item->GetPriceAtLevel(0).Amount : 0;
		Total += Single;
		if (Item && !Fighter.HasItem(Item->Category, Item->ItemUID))
			Missing += Single;
	}
	FCustomizable::FPrice Price = Set.Items[0] ? Set.Items[0]->GetPriceAtLevel(0) : FCustomizable::FPrice();
	Price.Amount = Total > 0 ? static_cast<int32>(static_cast<int64>(Missing) * Set.SetPrice / Total) : 0;
	// All three follow the first.
	if (Set.Items[0])
		Price.Amount = TakeOff(Price.Amount, Set.Items[0]->Promotion);
	return Price;
}
