#include "PreFight/PG2ControlSuggestionCustomizable.h"

#include "Controls/RewardLook.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "Offers/PG2ControllerSpecialOffer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "MenuHUD/PG2HUD.h"
#include "Store/ItemTrade.h"

namespace
{
constexpr struct
{
	EFighterStat Stat;
	const TCHAR* Name;
} Stats[] = {
	{EFighterStat::EFS_Stamina, TEXT("STAMINA")},
	{EFighterStat::EFS_Strength, TEXT("STRENGTH")},
	{EFighterStat::EFS_Speed, TEXT("SPEED")},
	{EFighterStat::EFS_Health, TEXT("HEALTH")},
};
}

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
	SetDescription(Look.Title + TEXT("\n") + DescribeChange()
		+ (Look.Description.IsEmpty() ? FString() : TEXT("\n") + Look.Description));
	if (IsOwned() && !IsEquipped())
		return SetButton(GetText(TEXT("CUSTOMIZATION"), TEXT("EQUIP")), PaletteRed);
	const FCustomizable::FPrice Price = GetPrice();
	SetPriceButton(Price.Amount, Price.Currency);
}

FString UPG2ControlSuggestionCustomizable::DescribeChange() const
{
	const FCustomizable* Worn = GetFighter()->GetEquippedItem(Proposal.Item->Category);
	const int32 WornLevel = Worn ? GetFighter()->GetInventoryItemLevel(Worn->Category, Worn->ItemUID) : 0;
	const int32 NewLevel = IsEquipped() ? GetLevel() + 1 : GetLevel();
	TArray<FString> Changes;
	for (const auto& Row : Stats)
	{
		const int32 Change = Proposal.Item->GetStatBonusAtLevel(Row.Stat, NewLevel)
			- (Worn ? Worn->GetStatBonusAtLevel(Row.Stat, WornLevel) : 0);
		if (Change != 0)
			Changes.Add(FString::Printf(TEXT("%s %+d"), *GetText(TEXT("CAREER"), Row.Name), Change));
	}
	return FString::Join(Changes, TEXT("   "));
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
