#include "Store/PG2ControllerShopInventory.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/ItemTrade.h"

// Buying, wearing, upgrading and selling.

namespace
{
using EPlace = ECustomizableAppearanceType;

/** What a boxer has on who hasn't anything else. Other places may be empty. */
FString GetDefaultItem(EPlace Category)
{
	return Category == EPlace::ECAT_Gloves ? TEXT("normal_gloves_5")
		: Category == EPlace::ECAT_Pants   ? TEXT("normal_pants_5")
		: Category == EPlace::ECAT_Boots   ? TEXT("normal_shoes_5")
										   : TEXT("");
}
}

bool UPG2ControllerShopInventory::BuyItem(const FCustomizable* Item, const FCustomizable::FPrice* GivenPrice)
{
	if (!Item || !GetFighter())
		return false;
	FShopInventoryItem Shown = GetItemShopInfo(Item->ItemUID, GetItemPromotion(Item->ItemUID));
	const bool bGiven = GivenPrice && GivenPrice->Amount >= 1
		&& (GivenPrice->Currency == ECurrencyType::ECT_Coins || GivenPrice->Currency == ECurrencyType::ECT_Gems);
	if (bGiven)
	{
		Shown.Price = GivenPrice->Amount;
		Shown.Currency = GivenPrice->Currency;
	}
	FPurchaseTerms Terms;
	AddOfferParameters(Terms.Parameters, Shown);
	AddInventoryCountParameters(Terms.Parameters);
	return bGiven ? ItemTrade::BuyFor(*GivenPrice, *GetPurse(), {Item}, Terms)
				  : ItemTrade::Buy(*GetPurse(), *Item, Terms);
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

void UPG2ControllerShopInventory::WearItem(const FCustomizable& Item, const FString& ItemUID)
{
	UPG2FighterProfile* Fighter = GetFighter();
	Fighter->SetEquippedItem(Item.Category, ItemUID);
	// Both arms have the same picture.
	if (Item.Category == EPlace::ECAT_RightTattoo)
		Fighter->SetEquippedItem(EPlace::ECAT_LeftTattoo, ItemUID);
	GetProfile()->Save();
}

bool UPG2ControllerShopInventory::EquipItem(const FCustomizable* Item)
{
	if (!Item || !GetFighter())
		return false;
	WearItem(*Item, Item->ItemUID);
	GetFighter()->Inventory.RaiseItemChanged(
		EProfileChangeType::EPCT_AppearanceSlotChanged, Item->Category, Item->ItemUID);
	ReportItem(TEXT("store_inventory_equip"), *Item, false);
	return true;
}

bool UPG2ControllerShopInventory::UnequipItem(const FCustomizable* Item, bool bEquipDefault)
{
	if (!Item || !GetFighter())
		return false;
	WearItem(*Item, bEquipDefault ? GetDefaultItem(Item->Category) : FString());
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
	if (Fighter->IsItemEquipped(Item->Category, Item->ItemUID))
		UnequipItem(Item, true);
	Fighter->RemoveInventoryItem(Item->Category, Item->ItemUID);
	if (Item->Category == EPlace::ECAT_RightTattoo)
		Fighter->RemoveInventoryItem(EPlace::ECAT_LeftTattoo, Item->ItemUID);
	GetPurse()->AddCurrency(
		Value, ECurrencyType::ECT_Coins, true, TEXT("CustomizationV2 Sell"), Item->ItemUID, false, Parameters);
	GetProfile()->Save();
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
