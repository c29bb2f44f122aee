#include "PreFight/PG2ControlSuggestionCustomizable.h"

#include "Controls/PG2ControlImage3d.h"
#include "Controls/RewardLook.h"
#include "Customization/PG2ControlItemLevel.h"
#include "Customization/PG2ControlItemSet.h"
#include "Customization/PG2PanelCustomization.h"
#include "Events/Deeds.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "Items/ItemKinds.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PayingTap.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Menu/PG2MenuBoxerReaction.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/ItemTrade.h"

bool UPG2ControlSuggestionCustomizable::IsOwned() const
{
	return GetFighter()->HasItem(Proposal.Item->Category, Proposal.Item->ItemUID);
}

bool UPG2ControlSuggestionCustomizable::IsEquipped() const
{
	return IsOwned() && GetFighter()->IsItemEquipped(Proposal.Item->Category, Proposal.Item->ItemUID);
}

int32 UPG2ControlSuggestionCustomizable::GetLevel() const
{
	return IsOwned() ? GetFighter()->GetInventoryItemLevel(Proposal.Item->Category, Proposal.Item->ItemUID) : 0;
}

const FSpecialOfferConfig* UPG2ControlSuggestionCustomizable::FindOffer() const
{
	const FSpecialOfferConfig* Offer =
		Proposal.bSpecialOffer ? GetGameInstance()->GetControllerSpecialOffer()->GetActiveOffer() : nullptr;
	return Offer && Offer->ItemUID == Proposal.Item->ItemUID ? Offer : nullptr;
}

FCustomizable::FPrice UPG2ControlSuggestionCustomizable::GetPrice() const
{
	if (IsOwned())
		return ItemTrade::GetUpgradePrice(*GetFighter(), *Proposal.Item);
	const FSpecialOfferConfig* Offer = FindOffer();
	if (!Offer)
		return ItemTrade::GetPrice(*Proposal.Item);
	return Offer->PriceSoft > 0 ? FCustomizable::FPrice{Offer->PriceSoft, ECurrencyType::ECT_Coins}
								: FCustomizable::FPrice{Offer->PriceHard, ECurrencyType::ECT_Gems};
}

FString UPG2ControlSuggestionCustomizable::GetActionText() const
{
	return FString::Printf(TEXT("%s level %d"), *Proposal.Item->ItemUID, GetLevel() + 1);
}

void UPG2ControlSuggestionCustomizable::Fill()
{
	const FCustomizable& Item = *Proposal.Item;
	bUpgrade = IsEquipped();
	const FRewardLook Look = FRewardLook::Find(TEXT("Item ") + Item.ItemUID);
	// The thing itself, in its colours.
	UPG2ControlImage3d* View = UPG2ControlImage3d::Create(this);
	View->SetSize(Picture->GetSize());
	View->AlignTo(Picture, {0.5f, 0.5f}, {0.5f, 0.5f});
	View->SetItem(&Item);
	Picture->SetActive(false);
	ShowLevel();
	const FString Level = IsEquipped() ? FString::Printf(TEXT("  %d > %d"), GetLevel() + 1, GetLevel() + 2) : FString();
	SetDescription(Look.Title + Level);
	if (CompletesSet())
		ShowSet();
	else if (!ShowChanges())
		SetDescription(Look.Title + TEXT("\n") + Look.Description);
	else if (Item.ResolvedBoost)
		AddNote(UPG2ControllerItems::Get()->GetItemDescription(Item));
	if (IsOwned() && !IsEquipped())
		return SetButton(GetText(TEXT("CUSTOMIZATION"), TEXT("EQUIP")), PaletteMidGrey);
	ShowPrice();
}

void UPG2ControlSuggestionCustomizable::ShowPrice()
{
	ShownPrice = GetPrice();
	SetPriceButton(ShownPrice.Amount, ShownPrice.Currency);
}

bool UPG2ControlSuggestionCustomizable::ShowChanges()
{
	const FCustomizable* Worn = GetFighter()->GetEquippedItem(Proposal.Item->Category);
	// Who only tries it on sees all that it does.
	if (Worn == Proposal.Item && !IsOwned())
		Worn = nullptr;
	const bool bWornOwned = Worn && GetFighter()->HasItem(Worn->Category, Worn->ItemUID);
	const int32 WornLevel = bWornOwned ? GetFighter()->GetInventoryItemLevel(Worn->Category, Worn->ItemUID) : 0;
	const int32 NewLevel = IsEquipped() ? GetLevel() + 1 : GetLevel();
	bool bAny = false;
	for (const EFighterStat Stat :
		{EFighterStat::EFS_Stamina, EFighterStat::EFS_Strength, EFighterStat::EFS_Speed, EFighterStat::EFS_Health})
	{
		const int32 Change = Proposal.Item->GetStatBonusAtLevel(Stat, NewLevel)
			- (Worn ? Worn->GetStatBonusAtLevel(Stat, WornLevel) : 0);
		if (Change != 0)
			AddStatChange(Stat, Change);
		bAny |= Change != 0;
	}
	return bAny;
}

bool UPG2ControlSuggestionCustomizable::CompletesSet() const
{
	const FCustomizableSet* Set = Proposal.Item->OwningSet;
	if (!Set || IsEquipped())
		return false;
	int32 Worn = 0;
	for (const FCustomizable* Part : Set->Items)
		Worn += Part && GetFighter()->IsItemEquipped(Part->Category, Part->ItemUID);
	return Worn == FCustomizableSet::ItemCount - 1;
}

void UPG2ControlSuggestionCustomizable::ShowSet()
{
	SetRow = UPG2ControlItemSet::Create(this, *Proposal.Item->OwningSet, 60.0f * Owner->UIScale);
	const UTWHUDObject* Place = UTWHUDObject::Create(this, TEXT("area_set_item_icon_1"));
	SetRow->SetPosition(Place->GetPosition());
	SetRow->BonusMark = TEXT(" <arrow_green_up>");
	SetRow->Refresh(*GetFighter());
}

void UPG2ControlSuggestionCustomizable::ShowLevel()
{
	if (Proposal.Item->GetLevelCount() <= 1)
		return;
	if (!LevelMarks)
	{
		LevelMarks = UPG2ControlItemLevel::Create(this, FVector2D(240.0f, 36.0f) * Owner->UIScale);
		LevelMarks->AlignTo(Picture, {0.5f, 1.02f}, {0.5f, 0.0f});
	}
	LevelMarks->ShowLevel(IsOwned() ? GetLevel() + 1 : 0);
}

void UPG2ControlSuggestionCustomizable::Celebrate(bool bBought) const
{
	const FCustomizable& Item = *Proposal.Item;
	FMenuBoxerReactionKey::Play(&Item, !bUpgrade);
	if (bUpgrade)
		UPG2ControlItemLevel::PlaySound(GetLevel());
	else if (!bBought)
		Deeds::Tell(GetGameInstance(), EDeed::AdvisedItemWorn);
	// Purchases are reported where they are paid.
	if (!bBought)
		GetGameInstance()->GetControllerAnalytics()->LogEvent(
			bUpgrade ? TEXT("customization.upgrade") : TEXT("customization.equip"),
			{.Texts = {{TEXT("name"), Item.ItemUID}, {TEXT("where"), TEXT("PreFight")}}});
}

bool UPG2ControlSuggestionCustomizable::AskToSee() const
{
	// An offer may be about hair or a tattoo, which aren't seen on somebody else's body.
	const ECustomizableAppearanceType Category = Proposal.Item->Category;
	return !IsClothing(Category) && Category != ECustomizableAppearanceType::ECAT_Body
		&& GetHUD()->GetNavigation()->FindPanel<UPG2PanelCustomization>()->AskForOwnBody({});
}

bool UPG2ControlSuggestionCustomizable::Pay() const
{
	const FCustomizable& Item = *Proposal.Item;
	UPG2PlayerProfileManager& Purse = *GetHUD()->GetPlayerProfileManager();
	if (!HasMoney(ShownPrice))
		return false;
	if (IsOwned())
		return ItemTrade::Upgrade(Purse, Item);
	return FindOffer() ? ItemTrade::BuyFor(ShownPrice, Purse, {&Item}) : ItemTrade::Buy(Purse, Item);
}

bool UPG2ControlSuggestionCustomizable::Act()
{
	const FCustomizable& Item = *Proposal.Item;
	if (AskToSee())
		return false;
	const bool bBuys = !IsOwned();
	if (bBuys || bUpgrade)
	{
		// An offer may have ended while he thought about it. He sees what it costs now before he pays.
		const FCustomizable::FPrice Price = GetPrice();
		if (Price.Amount != ShownPrice.Amount || Price.Currency != ShownPrice.Currency)
		{
			ShowPrice();
			FPayingTap::Note();
			return false;
		}
		if (!Pay())
			return false;
	}
	// Another piece of advice may have put on something better meanwhile.
	if (!bUpgrade)
		GetFighter()->EquipItem(Item.Category, Item.ItemUID);
	ShowFighter();
	ShowLevel();
	if (SetRow)
		SetRow->Refresh(*GetFighter());
	Celebrate(bBuys);
	return true;
}
