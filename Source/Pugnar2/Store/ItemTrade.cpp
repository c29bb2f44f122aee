#include "Store/ItemTrade.h"

#include "Customization/ItemOffer.h"
#include "Events/Deeds.h"
#include "Events/PG2ControllerTimeGates.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Offers/PG2ControllerDoubleOffer.h"
#include "Popups/PG2PopupRateUs.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Store/PG2ControllerShopInventory.h"

using FPrice = FCustomizable::FPrice;

namespace
{
bool IsBoxer(const FCustomizable& Thing)
{
	return Thing.Category == ECustomizableAppearanceType::ECAT_Body;
}

/** Null outside the game. */
UPG2GameInstance* GetGame(const UPG2PlayerProfileManager& Purse)
{
	return Purse.GetPlayerProfile()->GetTypedOuter<UPG2GameInstance>();
}

const UPG2ControllerShopInventory* GetOpenShop()
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const UPG2GameInstance* Game = Items ? Items->GetGameInstance() : nullptr;
	const UPG2ControllerShopInventory* Shop = Game ? Game->GetControllerShopInventory() : nullptr;
	return Shop && Shop->IsFeatureEnabled() ? Shop : nullptr;
}

void TellPurchase(const UPG2GameInstance& Game, const FCustomizable& Thing, ECurrencyType Currency)
{
	// A boxer is counted whoever sells him.
	if (!IsBoxer(Thing))
		Deeds::Tell(
			&Game, Currency == ECurrencyType::ECT_Coins ? EDeed::ItemBoughtForCoins : EDeed::ItemBoughtForDiamonds);
}

void Wear(UPG2FighterProfile& Fighter, const FCustomizable& Thing)
{
	Fighter.EquipItem(Thing.Category, Thing.ItemUID);
	// Both arms have the same picture.
	if (Thing.Category == ECustomizableAppearanceType::ECAT_RightTattoo)
		Fighter.SetEquippedItem(ECustomizableAppearanceType::ECAT_LeftTattoo, Thing.ItemUID);
}
}

// --- Buying

bool ItemTrade::IsForSale(const FCustomizable& Thing)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	return !Thing.OnlyAvailableInLottery && Thing.UnlockCondition.IsEmpty()
		&& !(Items && Items->IsSubscriptionLocked(Thing));
}

FPrice ItemTrade::GetPrice(const FCustomizable& Thing)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	const int32 Contracts = Items && IsBoxer(Thing) ? Items->GetBoxerContractPrice(Thing) : 0;
	if (Contracts > 0)
		return {Contracts, ECurrencyType::ECT_BoxerContract};
	const UPG2ControllerShopInventory* Shop = IsBoxer(Thing) ? nullptr : GetOpenShop();
	if (!Shop)
		return ItemOffer::GetItemPrice(Thing);
	const FShopInventoryItem Shown = Shop->GetItemShopInfo(Thing.ItemUID, Shop->GetItemPromotion(Thing.ItemUID));
	return {Shown.Price, Shown.Currency};
}

bool ItemTrade::Buy(UPG2PlayerProfileManager& Purse, const FCustomizable& Thing, FPurchaseTerms Terms)
{
	Terms.bTakesDiscountToken = !IsBoxer(Thing) && GetOpenShop();
	return BuyFor(GetPrice(Thing), Purse, {&Thing}, Terms);
}

bool ItemTrade::BuyFor(const FPrice& Price, UPG2PlayerProfileManager& Purse, const TArray<const FCustomizable*>& Things,
	const FPurchaseTerms& Terms)
{
	UPG2PlayerProfile& Profile = *Purse.GetPlayerProfile();
	const UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	const TArray<const FCustomizable*> New = Things.FilterByPredicate([Fighter](const FCustomizable* Thing)
		{ return Thing && Fighter && !Fighter->HasItem(Thing->Category, Thing->ItemUID); });
	if (New.IsEmpty() || Price.Amount < 1)
		return false;
	const int32 LevelBefore = Fighter->GetLevel();
	const FString Name = Terms.Name.IsEmpty() ? New[0]->ItemUID : Terms.Name;
	if (!Purse.SpendCurrencyWithEvent(Price.Amount, Price.Currency, Name, 1, Terms.Parameters))
		return false;
	if (Terms.bTakesDiscountToken && Profile.GetDiscountTokens() > 0)
		Purse.SpendCurrencyWithEvent(1, ECurrencyType::ECT_DiscountTokens, Name, 1, Terms.Parameters);
	for (const FCustomizable* Thing : New)
	{
		ItemTrade::Give(Purse, *Thing, {.bWear = Terms.bWear, .bPaid = true});
		if (const UPG2GameInstance* Game = GetGame(Purse))
			TellPurchase(*Game, *Thing, Price.Currency);
	}
	UPG2PopupRateUs::RequestAfterPurchase(Profile, LevelBefore);
	return true;
}

TArray<const FCustomizable*> ItemTrade::GetPutOnWith(const UPG2FighterProfile& Fighter, const FCustomizable& Thing)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	if (!Items || Fighter.HasItem(Thing.Category, Thing.ItemUID))
		return {&Thing};
	return Items->GetWithClothes(Thing);
}

void ItemTrade::Give(UPG2PlayerProfileManager& Purse, const FCustomizable& Thing, const FGift& Gift)
{
	UPG2FighterProfile* Fighter = Purse.GetPlayerProfile()->GetCurrentFighter();
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	if (!Fighter || !Items)
		return;
	const bool bNewBoxer = IsBoxer(Thing) && !Fighter->HasItem(Thing.Category, Thing.ItemUID);
	for (const FCustomizable* Each : Items->GetWithClothes(Thing))
	{
		const bool bNew = !Fighter->HasItem(Each->Category, Each->ItemUID);
		if (bNew)
			Fighter->AddInventoryItem(Each->Category, Each->ItemUID);
		// Only at home, and it is open in front: who has his first robe shows it.
		const bool bFirstRobe = bNew && Each->Category == ECustomizableAppearanceType::ECAT_Cloak
			&& !Fighter->GetEquippedItem(Each->Category);
		if (Gift.bWear || bNewBoxer || bFirstRobe)
			Wear(*Fighter, *Each);
		if (const FCustomizableSet* Set = Items->FindItemSetOfItem(Each->ItemUID); Set && Items->IsItemSetOwned(*Set))
			Fighter->UnlockSetItems(Set->Name);
		if (bNew && Gift.bPaid && Each->ExperienceOnPurchase > 0)
			Purse.AddExperience(Each->ExperienceOnPurchase);
	}
	Purse.GetPlayerProfile()->Save();
	const UPG2GameInstance* Game = GetGame(Purse);
	if (!bNewBoxer || !Game)
		return;
	if (Gift.bPaid)
		Deeds::Tell(Game, EDeed::BoxerBought, 1, {{.Name = TEXT("Type of bought skin"), .StringValue = Thing.Name}});
	if (UPG2ControllerDoubleOffer* DoubleOffer = Game->GetControllerDoubleOffer())
		DoubleOffer->OnSkinAcquired(Thing.ItemUID);
}

void ItemTrade::GiveRewardsOfSets(UPG2FighterProfile& Fighter)
{
	const UPG2ControllerItems* Items = UPG2ControllerItems::Get();
	for (const FCustomizableSet& Set : Items ? Items->ItemSets : TArray<FCustomizableSet>())
	{
		if (Items->IsItemSetOwned(Set))
			Fighter.UnlockSetItems(Set.Name);
	}
}

// --- Improving

FPrice ItemTrade::GetUpgradePrice(const UPG2FighterProfile& Fighter, const FCustomizable& Thing)
{
	constexpr int32 LastLevel = 7;
	if (!Fighter.HasItem(Thing.Category, Thing.ItemUID))
		return {};
	const int32 Level = Fighter.GetInventoryItemLevel(Thing.Category, Thing.ItemUID) + 1;
	return Level <= LastLevel ? Thing.GetPriceAtLevel(Level) : FPrice();
}

bool ItemTrade::Upgrade(UPG2PlayerProfileManager& Purse, const FCustomizable& Thing)
{
	UPG2FighterProfile* Fighter = Purse.GetPlayerProfile()->GetCurrentFighter();
	const FPrice Price = Fighter ? GetUpgradePrice(*Fighter, Thing) : FPrice();
	if (Price.Amount < 1)
		return false;
	const int32 Level = Fighter->GetInventoryItemLevel(Thing.Category, Thing.ItemUID) + 1;
	const FString Name = FString::Printf(TEXT("%s level %d"), *Thing.ItemUID, Level);
	if (!Purse.SpendCurrencyWithEvent(Price.Amount, Price.Currency, Name))
		return false;
	Fighter->RaiseItemLevel(Thing.Category, Thing.ItemUID);
	Deeds::Tell(GetGame(Purse), EDeed::ItemImproved);
	Purse.GetPlayerProfile()->Save();
	return true;
}

FPrice ItemTrade::GetUpgradePrice(const UPG2FighterProfile& Fighter, const FSpecialMove& Move)
{
	const int32 Next = Fighter.GetSpecialMoveLevel(Move.SpecialMoveUID) - 1;
	const bool bLearning = Next + 1 < Fighter.GetSpecialMoveLevel(Move.SpecialMoveUID, true);
	return !bLearning && Move.UpgradeCosts.IsValidIndex(Next) && Move.UpgradeCurrency.IsValidIndex(Next)
		? FPrice{Move.UpgradeCosts[Next], Move.UpgradeCurrency[Next]}
		: FPrice();
}

bool ItemTrade::Upgrade(UPG2PlayerProfileManager& Purse, const FSpecialMove& Move, const TCHAR* Place)
{
	UPG2FighterProfile* Fighter = Purse.GetPlayerProfile()->GetCurrentFighter();
	const FPrice Price = Fighter ? GetUpgradePrice(*Fighter, Move) : FPrice();
	const FString& UID = Move.SpecialMoveUID;
	if (Price.Amount < 1 || !Purse.SpendCurrencyWithEvent(Price.Amount, Price.Currency, UID))
		return false;
	Fighter->RaiseSpecialMoveLevel(UID);
	if (const UPG2GameInstance* Game = GetGame(Purse))
	{
		// Until the training is over, he has the move as it was.
		if (UPG2ControllerTimeGates* Gates = Game->GetControllerTimeGates())
			Gates->StartSpecialMoveGate(UID);
		Game->GetControllerAnalytics()->LogEvent(TEXT("profile.upgradeSpecialMove"),
			{.Texts = {{TEXT("name"), UID}, {TEXT("where"), FString(Place)}},
				.Integers = {{TEXT("specialMoveLevel"), Fighter->GetSpecialMoveLevel(UID)}}});
		Deeds::Tell(Game, EDeed::SpecialMoveTrained);
	}
	Purse.GetPlayerProfile()->Save();
	return true;
}
