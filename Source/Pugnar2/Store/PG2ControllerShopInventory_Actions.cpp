#include "Store/PG2ControllerShopInventory.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/PG2Constants.h"
#include "Store/ItemTrade.h"

// Buying, wearing, upgrading and selling.

namespace
{
using EPlace = ECustomizableAppearanceType;
}

FString UPG2ControllerShopInventory::GetDefaultItem(EPlace Category)
{
	if (Category == EPlace::ECAT_Gloves)
		return DefaultOutfitGloves;
	if (Category == EPlace::ECAT_Pants)
		return DefaultOutfitPants;
	if (Category == EPlace::ECAT_Boots)
		return DefaultOutfitShoes;
	return TEXT("");
}

bool UPG2ControllerShopInventory::BuyItem(const FCustomizable* Item, const FCustomizable::FPrice* GivenPrice)
{
	if (!Item || !GetFighter())
		return false;
	const FShopInventoryItem Shown = GetItemShopInfo(Item->ItemUID, GetItemPromotion(Item->ItemUID));
	const bool bGiven = GivenPrice && GivenPrice->Amount >= 1
		&& (GivenPrice->Currency == ECurrencyType::ECT_Coins || GivenPrice->Currency == ECurrencyType::ECT_Gems);
	FPurchaseTerms Terms;
	AddOfferParameters(Terms.Parameters, Shown);
	AddInventoryCountParameters(Terms.Parameters);
	if (Item->Category == EPlace::ECAT_Body && !bGiven)
		return ItemTrade::Buy(*GetPurse(), *Item, Terms);
	Terms.bTakesDiscountToken = true;
	// Whoever stands in the shop pays what its cards say, also while nobody else asks for its prices.
	return ItemTrade::BuyFor(
		bGiven ? *GivenPrice : FCustomizable::FPrice{Shown.Price, Shown.Currency}, *GetPurse(), {Item}, Terms);
}

bool UPG2ControllerShopInventory::UpgradeItem(const FCustomizable* Item)
{
	if (!Item || !GetFighter() || !ItemTrade::Upgrade(*GetPurse(), *Item))
		return false;
	ReportItem(TEXT("store_inventory_upgrade"), *Item, true);
	return true;
}

void UPG2ControllerShopInventory::ReportItem(const TCHAR* Event, const FCustomizable& Item, bool bBodyIsGear)
{
	const bool bGear = !GetDefaultItem(Item.Category).IsEmpty() || (bBodyIsGear && Item.Category == EPlace::ECAT_Body);
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("itemId"), Item.ItemUID);
	Parameters.Texts.Add(TEXT("where"), bGear ? TEXT("equipment") : TEXT("appearance"));
	if (!bBodyIsGear)
		AddInventoryCountParameters(Parameters);
	OnReport.Broadcast(Event, Parameters);
}

bool UPG2ControllerShopInventory::IsItemWorn(const FCustomizable& Item) const
{
	return !GetPlacesOnFighter(Item).IsEmpty();
}

bool UPG2ControllerShopInventory::CanBeTakenOff(const FCustomizable& Item)
{
	return GetDefaultItem(Item.Category) != Item.ItemUID;
}

TArray<EPlace> UPG2ControllerShopInventory::GetPlacesOnFighter(const FCustomizable& Item) const
{
	TArray<EPlace> Places = {Item.Category};
	// An arm may have the picture alone.
	if (Item.Category == EPlace::ECAT_RightTattoo)
		Places.Add(EPlace::ECAT_LeftTattoo);
	return Places.FilterByPredicate(
		[&](EPlace Place) { return GetFighter() && GetFighter()->IsItemEquipped(Place, Item.ItemUID); });
}

bool UPG2ControllerShopInventory::EquipItem(const FCustomizable* Item)
{
	if (!Item || !GetFighter())
		return false;
	GetFighter()->SetEquippedItem(Item->Category, Item->ItemUID);
	// Both arms have the same picture.
	if (Item->Category == EPlace::ECAT_RightTattoo)
		GetFighter()->SetEquippedItem(EPlace::ECAT_LeftTattoo, Item->ItemUID);
	GetProfile()->Save();
	GetFighter()->Inventory.RaiseItemChanged(
		EProfileChangeType::EPCT_AppearanceSlotChanged, Item->Category, Item->ItemUID);
	ReportItem(TEXT("store_inventory_equip"), *Item, false);
	return true;
}

bool UPG2ControllerShopInventory::UnequipItem(const FCustomizable* Item, bool bEquipDefault)
{
	if (!Item || !GetFighter())
		return false;
	for (const EPlace Place : GetPlacesOnFighter(*Item))
		GetFighter()->SetEquippedItem(Place, bEquipDefault ? GetDefaultItem(Place) : FString());
	GetProfile()->Save();
	return true;
}

bool UPG2ControllerShopInventory::SellItem(const FCustomizable* Item)
{
	UPG2FighterProfile* Fighter = GetFighter();
	const int32 Value = IsItemOwned(Item) ? GetItemShopInfo(Item->ItemUID).SellValue : 0;
	if (Value < 1)
		return false;
	FPG2EventParameters Parameters;
	Parameters.Texts.Add(TEXT("itemSold"), Item->ItemUID);
	AddInventoryCountParameters(Parameters);
	// Nobody keeps on what he has sold.
	UnequipItem(Item, true);
	Fighter->RemoveInventoryItem(Item->Category, Item->ItemUID);
	if (Item->Category == EPlace::ECAT_RightTattoo)
		Fighter->RemoveInventoryItem(EPlace::ECAT_LeftTattoo, Item->ItemUID);
	GetPurse()->AddCurrency(
		Value, ECurrencyType::ECT_Coins, true, TEXT("CustomizationV2 Sell"), Item->ItemUID, false, Parameters);
	constexpr int32 Coins = 1;
	if (UPG2ControllerAnalytics* Analytics = GameInstance->GetControllerAnalytics())
		Analytics->LogCurrencyGiven(Coins, Value, TEXT("ShopItem Sell"), Item->ItemUID);

	const UPG2ControllerOffers* Offers = GameInstance->GetControllerOffers();
	if (Offers && Offers->GetOfferItemIds().Contains(Item->ItemUID) && IsItemNotExcluded(Item->ItemUID))
	{
		NoLongerOfferedItems.Add(Item->ItemUID);
		SaveProfileState();
	}
	return true;
}
