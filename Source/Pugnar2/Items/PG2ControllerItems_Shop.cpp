#include "Items/PG2ControllerItems.h"

#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Store/PG2ControllerShopInventory.h"
#include "Store/PG2ControllerStore.h"

void UPG2ControllerItems::FillMissingPrices()
{
	const UPG2ControllerShopInventory* Shop =
		GetGameInstance() ? GetGameInstance()->GetControllerShopInventory() : nullptr;
	// Both arms have the same list; its items have their prices when its second turn comes.
	for (int32 Place = 0; Shop && Place < static_cast<int32>(ECustomizableAppearanceType::ECAT_Max); ++Place)
	{
		for (FCustomizable& Item : GetListToFill(static_cast<ECustomizableAppearanceType>(Place)))
		{
			if (!Item.Price.IsEmpty() && Item.Price[0] != 0)
				continue;
			const int16 Value = static_cast<int16>(FMath::Clamp<int32>(Shop->GetItemCountValue(Item), 0, UINT16_MAX));
			if (Item.Price.IsEmpty())
				Item.Price.Add(Value);
			else
				Item.Price[0] = Value;
			if (Item.Currency.IsEmpty())
				Item.Currency.Add(ECurrencyType::ECT_Coins);
		}
	}
}

bool UPG2ControllerItems::IsGrantedBySubscription(const FString& ItemUID) const
{
	const UPG2ControllerStore* Store = GetGameInstance() ? GetGameInstance()->GetControllerStore() : nullptr;
	const FCustomizable* Item = Store ? FindItem(ItemUID) : nullptr;
	return Item
		&& Store->GetClubBoxers().ContainsByPredicate(
			[&](const FCustomizable* Boxer) { return Item != Boxer && GetWithClothes(*Boxer).Contains(Item); });
}

bool UPG2ControllerItems::IsSubscriptionLocked(const FCustomizable& Item) const
{
	const UPG2ControllerStore* Store = GetGameInstance() ? GetGameInstance()->GetControllerStore() : nullptr;
	const EStoreSubscriptionType Group = PG2StoreSubscriptions::GetGroup(Item.OnlyAvailableWithSubscriptionType);
	if (!Store || Group == StoreSubscription_None || Store->IsSubscriptionActive(Group))
		return false;
	return Group == StoreSubscription_A || Store->IsSubscriptionActive(StoreSubscription_Any);
}

const FCustomizable* UPG2ControllerItems::GetSpecialOfferCandidate(bool bUseCached)
{
	if (bUseCached && SpecialOfferCandidate)
		return SpecialOfferCandidate;
	UPG2FighterProfile* Fighter = GetFighter();
	FItemList Candidates;
	for (const TArray<FCustomizable>* List : {&Gloves, &Pants, &Boots})
	{
		for (const FCustomizable& Item : *List)
		{
			const FFighterInventoryItem* Entry = Fighter ? Fighter->FindInventoryItem(&Item) : nullptr;
			const bool bSpecial = !Item.BoostUID.IsEmpty() || Item.Price.Num() > 1 || Item.OwningSet;
			if (Entry && Item.ShowNotification && bSpecial && !Entry->bPremiumLocked && !Entry->IsOwned()
				&& Entry->bMarked && Fighter->IsItemAvailable(Item.Category, Item.ItemUID))
				Candidates.Add(&Item);
		}
	}
	if (!Candidates.IsEmpty())
		return SpecialOfferCandidate = Candidates[FMath::RandHelper(Candidates.Num())];
	const FString Awarded = Fighter ? Fighter->Inventory.LastAwardedItemUID : FString();
	return SpecialOfferCandidate = FindItem(Awarded.IsEmpty() ? CustomizationApperance.ClothesItemUID : Awarded);
}
