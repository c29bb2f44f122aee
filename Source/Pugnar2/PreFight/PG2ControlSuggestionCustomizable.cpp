#include "PreFight/PG2ControlSuggestionCustomizable.h"

#include "Controls/RewardLook.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/ItemTrade.h"

bool UPG2ControlSuggestionCustomizable::IsOwned() const
{
	return GetFighter()->HasItem(Proposal.Item->Category, Proposal.Item->ItemUID);
}

bool UPG2ControlSuggestionCustomizable::IsEquipped() const
{
	return GetFighter()->IsItemEquipped(Proposal.Item->Category, Proposal.Item->ItemUID);
}

int32 UPG2ControlSuggestionCustomizable::GetLevel() const
{
	return IsOwned() ? GetFighter()->GetInventoryItemLevel(Proposal.Item->Category, Proposal.Item->ItemUID) : 0;
}

FCustomizable::FPrice UPG2ControlSuggestionCustomizable::GetPrice() const
{
	if (IsOwned())
		return ItemTrade::GetUpgradePrice(*GetFighter(), *Proposal.Item);
	if (!Proposal.Offer)
		return ItemTrade::GetPrice(*Proposal.Item);
	return Proposal.Offer->PriceSoft > 0 ? FCustomizable::FPrice{Proposal.Offer->PriceSoft, ECurrencyType::ECT_Coins}
										 : FCustomizable::FPrice{Proposal.Offer->PriceHard, ECurrencyType::ECT_Gems};
}

FString UPG2ControlSuggestionCustomizable::GetActionText() const
{
	return FString::Printf(TEXT("%s level %d"), *Proposal.Item->ItemUID, GetLevel() + 1);
}

void UPG2ControlSuggestionCustomizable::Fill()
{
	const FCustomizable& Item = *Proposal.Item;
	const FRewardLook Look = FRewardLook::Find(TEXT("Item ") + Item.ItemUID, nullptr);
	SetPicture(*Look.SmallIcon);
	const FString Level =
		IsEquipped() ? FString::Printf(TEXT("  %d > %d"), GetLevel() + 1, GetLevel() + 2) : FString();
	SetDescription(Look.Title + Level);
	if (CompletesSet())
		ShowSet();
	else if (!ShowChanges())
		SetDescription(Look.Title + TEXT("\n") + Look.Description);
	if (IsOwned() && !IsEquipped())
		return SetButton(GetText(TEXT("CUSTOMIZATION"), TEXT("EQUIP")), PaletteRed);
	const FCustomizable::FPrice Price = GetPrice();
	SetPriceButton(Price.Amount, Price.Currency);
}

bool UPG2ControlSuggestionCustomizable::ShowChanges()
{
	const FCustomizable* Worn = GetFighter()->GetEquippedItem(Proposal.Item->Category);
	const int32 WornLevel = Worn ? GetFighter()->GetInventoryItemLevel(Worn->Category, Worn->ItemUID) : 0;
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
	const UPG2HUDAssets& Assets = *UPG2HUDAssets::Get();
	const FCustomizableSet& Set = *Proposal.Item->OwningSet;
	UPG2ControllerItems::FItemList Parts;
	for (int32 Index = 0; Index < FCustomizableSet::ItemCount; ++Index)
	{
		const FCustomizable* Part = Set.Items[Index];
		if (!Part)
			continue;
		Parts.Add(Part);
		UTWHUDImage* Icon =
			UTWHUDImage::Create(this, *FString::Printf(TEXT("area_set_item_icon_%d"), Index + 1), INDEX_NONE, EHOAP_LEFT);
		Icon->SetImageIndex(
			Assets.GetImageId(*FRewardLook::Find(TEXT("Item ") + Part->ItemUID, nullptr).SmallIcon), false, true);
		if (GetFighter()->IsItemEquipped(Part->Category, Part->ItemUID))
			UTWHUDImage::Create(this, *FString::Printf(TEXT("icon_checked_stroked_%d"), Index + 1), INDEX_NONE, EHOAP_LEFT);
	}
	UTWHUDImage::Create(this, TEXT("icon_result_arrow"), INDEX_NONE, EHOAP_LEFT);
	UTWHUDImage* Bonus = UTWHUDImage::Create(this, TEXT("area_icon_stats_set"), INDEX_NONE, EHOAP_LEFT);
	Bonus->SetImageIndex(Assets.GetImageId(GetStatIconName(UPG2ControllerItems::GetSetBonusStat(Parts))), false, true);
	UTWHUDTextBox::Create(this, TEXT("area_text_stats_bnous_set"),
		FString::Printf(TEXT("+%d"), UPG2ControllerItems::GetSetBonusValue(Parts)), Assets.FontHandle52, false,
		TBA_Left | TBA_Middle, PaletteLime, true, EHOAP_LEFT);
}

bool UPG2ControlSuggestionCustomizable::Act()
{
	const FCustomizable& Item = *Proposal.Item;
	UPG2PlayerProfileManager& Purse = *GetHUD()->GetPlayerProfileManager();
	const bool bTrade = !IsOwned() || IsEquipped();
	if (bTrade && !HasMoney(GetPrice()))
		return false;
	if (!IsOwned() ? !ItemTrade::Buy(Purse, {&Item}, GetPrice()) : IsEquipped() && !ItemTrade::Upgrade(Purse, Item))
		return false;
	GetFighter()->EquipItem(Item.Category, Item.ItemUID);
	ShowFighter();
	return true;
}
