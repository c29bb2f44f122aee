#include "Store/PG2ControllerShopInventory.h"

#include "Events/Deeds.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Offers/PG2ControllerOffers.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"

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
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Item || !Fighter || IsItemOwned(Item))
		return false;
	FShopInventoryItem Shown = GetItemShopInfo(Item->ItemUID, GetItemPromotion(Item->ItemUID));
	const bool bGiven = GivenPrice && GivenPrice->Amount >= 1
		&& (GivenPrice->Currency == ECurrencyType::ECT_Coins || GivenPrice->Currency == ECurrencyType::ECT_Gems);
	if (bGiven)
	{
		Shown.Price = GivenPrice->Amount;
		Shown.Currency = GivenPrice->Currency;
	}
	FPG2EventParameters Parameters;
	AddOfferParameters(Parameters, Shown);
	AddInventoryCountParameters(Parameters);
	UPG2PlayerProfileManager* Purse = GetPurse();
	if (Shown.Price < 1 || !Purse->SpendCurrencyWithEvent(Shown.Price, Shown.Currency, Item->ItemUID, 1, Parameters))
		return false;
	Fighter->AddInventoryItem(Item->Category, Item->ItemUID);
	// Whoever has discount tokens gives one away with each purchase.
	if (GetProfile()->GetDiscountTokens() > 0)
		Purse->SpendCurrencyWithEvent(1, ECurrencyType::ECT_DiscountTokens, Item->ItemUID, 1, Parameters);
	Deeds::Tell(GameInstance.Get(),
		Shown.Currency == ECurrencyType::ECT_Coins ? EDeed::ItemBoughtForCoins : EDeed::ItemBoughtForDiamonds);
	GetProfile()->Save();
	return true;
}

bool UPG2ControllerShopInventory::UpgradeItem(const FCustomizable* Item)
{
	constexpr int32 LastLevel = 7;
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Item || !IsItemOwned(Item))
		return false;
	const int32 Level = Fighter->GetInventoryItemLevel(Item->Category, Item->ItemUID) + 1;
	const FCustomizable::FPrice Price = Item->GetPriceAtLevel(Level);
	const FString Reason = FString::Printf(TEXT("%s level %d"), *Item->ItemUID, Level);
	if (Level > LastLevel || Price.Amount < 1
		|| !GetPurse()->SpendCurrencyWithEvent(Price.Amount, Price.Currency, Reason))
		return false;
	Fighter->RaiseItemLevel(Item->Category, Item->ItemUID);
	Deeds::Tell(GameInstance.Get(), EDeed::ItemImproved);
	GetProfile()->Save();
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
	GetPurse()->AddCurrency(
		Value, ECurrencyType::ECT_Coins, true, TEXT("CustomizationV2 Sell"), Item->ItemUID, false, Parameters);
	GetProfile()->Save();

	const UPG2ControllerOffers* Offers = GameInstance->GetControllerOffers();
	if (Offers && Offers->GetOfferItemIds().Contains(Item->ItemUID) && IsItemNotExcluded(Item->ItemUID))
	{
		NoLongerOfferedItems.Add(Item->ItemUID);
		SaveProfileState();
	}
	return true;
}
