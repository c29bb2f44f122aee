#include "Store/PG2ControllerShopInventory.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Profile/PG2PlayerProfile.h"
#include "Store/ItemTrade.h"

// What an item is to this player: how good, how dear, his own or not.

namespace
{
using EPlace = ECustomizableAppearanceType;

constexpr int32 MostBands = 12;

/** Hair and ink are worth diamonds to everybody. */
bool IsAppearance(EPlace Category)
{
	return IsHair(Category) || IsTattoo(Category);
}

bool IsDiamonds(ECurrencyType Currency)
{
	return Currency == ECurrencyType::ECT_Gems || Currency == ECurrencyType::ECT_Hard;
}

int32 TakeOff(int32 Amount, int32 Percent)
{
	if (Percent < 1)
		return Amount;
	const int64 Cut = static_cast<int64>(Amount) * FMath::Min(Percent, 100) / 100;
	// Even of a small price something goes, but never all of it.
	return FMath::Max(Amount - static_cast<int32>(FMath::Max<int64>(Cut, 1)), FMath::Min(Amount, 1));
}
}

int32 UPG2ControllerShopInventory::GetItemStatBand(const FCustomizable* Item) const
{
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Item || !Fighter)
		return 0;
	const FFighterInventoryItem* Entry = Fighter->FindInventoryItem(Item);
	const int32 Value = Entry ? Item->GetTotalStatAtLevel(FMath::Max<int32>(Entry->Level, 0)) : 0;
	const TArray<int32>& Ranges = Config.ItemsRarityCategoryRange;
	const int32 Bands = Ranges.Num() / 2;
	int32 Band = 0;
	while (Band < Bands && (Value < Ranges[2 * Band] || Value > Ranges[2 * Band + 1]))
		++Band;
	return Band < MostBands ? Band : 0;
}

bool UPG2ControllerShopInventory::IsItemOwned(const FCustomizable* Item) const
{
	const UPG2FighterProfile* Fighter = GetFighter();
	return Item && Fighter && Fighter->HasItem(Item->Category, Item->ItemUID);
}

int32 UPG2ControllerShopInventory::GetItemPromotion(const FString& ItemUID) const
{
	if (const int32 Promotion = GetActiveDiscountTokenPromo(); Promotion > 0)
		return Promotion;
	int32 Promotion = 0;
	for (const FShelf& Shelf : Shelves)
	{
		for (int32 Index = 0; Index < FMath::Min(Shelf.ItemUIDs.Num(), Shelf.Promotions.Num()); ++Index)
			Promotion = Shelf.ItemUIDs[Index].Equals(ItemUID) ? Shelf.Promotions[Index] : Promotion;
	}
	return Promotion;
}

FShopInventoryItem UPG2ControllerShopInventory::GetItemShopInfo(const FString& ItemUID, int32 Promotion) const
{
	FShopInventoryItem Shown;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const FCustomizable* Item = Items ? Items->FindItem(ItemUID) : nullptr;
	if (!Item)
		return Shown;
	const int32 Chapter = GetChapter();
	Shown.ItemUID = Item->ItemUID;
	Shown.DisplayName = Items->GetItemDisplayName(*Item);
	Shown.Item = Item;
	Shown.StatBand = static_cast<uint8>(GetItemStatBand(Item));
	Shown.MaxStatBand =
		Config.ItemsMaxRarityOnChapter.IsValidIndex(Chapter) ? Config.ItemsMaxRarityOnChapter[Chapter] : 0;
	Shown.TierPosition = static_cast<int16>(Shown.StatBand % FShopInventoryItem::BandsPerTier + 1);
	Shown.VisStyle = Item->VisStyle;
	Shown.bOwned = IsItemOwned(Item);
	Shown.OwnedLevel = Shown.bOwned ? GetFighter()->GetInventoryItemLevel(Item->Category, ItemUID) : 0;
	Shown.bV2 = Item->V2;
	Shown.bInItemSet = Item->OwningSet != nullptr;
	Shown.bSubscriptionItem = Items->IsGrantedBySubscription(ItemUID);

	FCustomizable::FPrice Price = Item->GetPriceAtLevel(0);
	// Boxers cost the same everywhere, and never less.
	if (Item->Category == EPlace::ECAT_Body)
	{
		Price = ItemTrade::GetPrice(*Item);
		Promotion = 0;
	}
	else if (!IsAppearance(Item->Category) && Shown.StatBand <= Shown.MaxStatBand && IsDiamonds(Price.Currency))
		Price = {Price.Amount * Config.SellHcSc, ECurrencyType::ECT_Coins};
	Shown.BasePrice = Price.Amount;
	Shown.Currency = Price.Currency;
	Shown.Promotion = static_cast<int16>(Promotion);
	Shown.Price = TakeOff(Price.Amount, Promotion);
	// What membership brings comes again and again.
	const bool bSellable = !Shown.bSubscriptionItem && !Item->Unsellable && !Item->FighterCreator
		&& (Item->VisStyle == 0 || Item->VisStyle == 3)
		&& (IsDiamonds(Price.Currency) || Price.Currency == ECurrencyType::ECT_Coins);
	const int32 Worth = Price.Amount * (IsDiamonds(Price.Currency) && Config.SellHcSc != 0 ? Config.SellHcSc : 1);
	Shown.SellValue = bSellable ? Worth / (Config.SellDiv != 0 ? Config.SellDiv : 4) : 0;
	return Shown;
}

int32 UPG2ControllerShopInventory::GetItemCountValue(const FCustomizable& Item) const
{
	constexpr int32 Usual = 10;
	UPG2FighterProfile* Fighter = GetFighter();
	if (!Fighter)
		return Usual;
	const FFighterInventoryItem* Entry = Fighter->FindInventoryItem(&Item);
	const int32 Total = Entry ? Item.GetTotalStatAtLevel(FMath::Max<int32>(Entry->Level, 0)) : 0;
	const TArray<int32>& Data = Config.ItemsCountData;
	for (int32 Index = 0; Index + 2 < Data.Num(); Index += 3)
	{
		if (Total >= Data[Index] && Total <= Data[Index + 1])
			return Data[Index + 2];
	}
	return Usual;
}

// --- What the player has

TArray<FString> UPG2ControllerShopInventory::GetOwnedItemUIDs(const TArray<EPlace>& Categories) const
{
	TArray<FString> Owned;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	const UPG2FighterProfile* Fighter = GetFighter();
	for (const EPlace Category : Items&& Fighter ? Categories : TArray<EPlace>())
	{
		for (const FString& UID : Items->GetItemsOfCategory(Category))
		{
			const FCustomizable* Item = Items->FindItemInCategory(Category, UID);
			// What every new boxer wears is only worth a look while it is worn.
			const bool bListed =
				!IsClothing(Category) || !Item->FighterCreator || Fighter->GetEquippedItemUID(Category).Equals(UID);
			if (bListed && Fighter->HasItem(Category, UID))
				Owned.Add(UID);
		}
	}
	return Owned;
}

TArray<FShopInventoryItem> UPG2ControllerShopInventory::GetOwnedItemsPage(
	const TArray<EPlace>& Categories, int32 First, int32 Count) const
{
	TArray<FShopInventoryItem> Owned;
	for (const FString& UID : GetOwnedItemUIDs(Categories))
		Owned.Add(GetItemShopInfo(UID));
	Owned.Sort([](const FShopInventoryItem& A, const FShopInventoryItem& B) { return A.StatBand > B.StatBand; });
	// The last of those that he wears leads.
	for (int32 Index = 1; Index < Owned.Num(); ++Index)
	{
		if (IsItemWorn(*Owned[Index].Item))
			std::rotate(Owned.begin(), Owned.begin() + Index, Owned.begin() + Index + 1);
	}

	First = FMath::Max(First, 0);
	const int32 End = Count < 1 ? Owned.Num() : FMath::Min(First + Count, Owned.Num());
	TArray<FShopInventoryItem> Page;
	for (int32 Index = First; Index < End; ++Index)
		Page.Add(Owned[Index]);
	return Page;
}

// --- What services that count want to know

void UPG2ControllerShopInventory::AddOfferedItems(FPG2EventParameters& Parameters, const TCHAR* PromotionMark) const
{
	int32 Number = 0;
	const UPG2ControllerItems* Items = GameInstance->GetControllerItems();
	for (const FShelf& Shelf : Shelves)
	{
		for (int32 Index = 0; Index < Shelf.ItemUIDs.Num(); ++Index, ++Number)
		{
			const FString& UID = Shelf.ItemUIDs[Index];
			FString Text =
				FString::Printf(TEXT("%s_%d"), *UID, GetItemStatBand(Items ? Items->FindItem(UID) : nullptr));
			if (Shelf.Promotions.IsValidIndex(Index) && Shelf.Promotions[Index] > 0)
				Text += PromotionMark + FString::FromInt(Shelf.Promotions[Index]);
			Parameters.Texts.Add(TEXT("itemsList") + FString::FromInt(Number), Text);
		}
	}
}

void UPG2ControllerShopInventory::AddOfferParameters(
	FPG2EventParameters& Parameters, const FShopInventoryItem& Item) const
{
	AddOfferedItems(Parameters, TEXT("_P"));
	Parameters.Integers.Add(TEXT("discount"), Item.Promotion);
	if (!Item.bV2)
		return;
	constexpr int32 PrefixLength = 4;
	int32 Pieces = 1;
	for (const FString& UID : GetOwnedItemUIDs({EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots}))
		Pieces += UID.RightChop(PrefixLength).Equals(Item.ItemUID.RightChop(PrefixLength));
	Parameters.Integers.Add(TEXT("setCompleted"), Pieces);
}

void UPG2ControllerShopInventory::AddInventoryCountParameters(FPG2EventParameters& Parameters) const
{
	const auto Count = [this](std::initializer_list<EPlace> Categories)
	{
		TArray<FString> Counts;
		for (const EPlace Category : Categories)
			Counts.Add(FString::FromInt(CountOwnedItems({Category})));
		return FString::Join(Counts, TEXT(";"));
	};
	Parameters.Texts.Add(TEXT("gearCountGPS"), Count({EPlace::ECAT_Gloves, EPlace::ECAT_Pants, EPlace::ECAT_Boots}));
	Parameters.Texts.Add(TEXT("hairCountHMB"), Count({EPlace::ECAT_Hair, EPlace::ECAT_Moustache, EPlace::ECAT_Beard}));
	Parameters.Texts.Add(TEXT("tattooCountCBLR"),
		Count({EPlace::ECAT_ChestTattoo, EPlace::ECAT_BackTattoo, EPlace::ECAT_LeftTattoo, EPlace::ECAT_RightTattoo}));
	Parameters.Integers.Add(TEXT("skinsCount"), CountOwnedItems({EPlace::ECAT_Body}));
}
