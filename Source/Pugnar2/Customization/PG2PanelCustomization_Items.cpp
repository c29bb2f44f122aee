#include "Customization/PG2PanelCustomization.h"

#include "Appearance/PG2CustomizationComponent.h"
#include "Customization/PG2ControlItemLevel.h"
#include "Customization/PG2FrameCustomization.h"
#include "Customization/PG2PanelCustomizationColorPicker.h"
#include "Customization/PG2PanelCustomizationSections.h"
#include "Fighter/PG2FighterProfile.h"
#include "Items/ItemKinds.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2MenuBoxerReaction.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "Shared/GameText.h"
#include "Store/ItemTrade.h"

namespace
{
/** Nobody has to wear a beard. */
bool CanBeTakenOff(ECustomizableAppearanceType Category)
{
	return !IsClothing(Category);
}

FString GetPopupText(const TCHAR* Key)
{
	return GetText(TEXT("POPUPS"), Key);
}
}

void UPG2PanelCustomization::TryOn(UPG2FrameCustomization* Tile)
{
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	if (!Boxer || AskForOwnBody(Tile->GetItem()))
		return;
	for (const FCustomizable* Item : Tile->GetItems())
	{
		if (FFighterInventoryItem* Record = GetFighter()->FindInventoryItem(Item))
			Record->bIsNew = false;
		Boxer->CustomizationComponent->EquipItemInSlot(Item, Tile->GetSlot(*Item), true);
	}
	FMenuBoxerReactionKey::Play(&Tile->GetItem(), false);
	Tile->Refresh();
	UpdateNewBadges();
}

void UPG2PanelCustomization::Buy(UPG2FrameCustomization* Tile)
{
	// Who can't pay is told what is missing.
	if (!ItemTrade::IsForSale(Tile->GetItem()) || AskForOwnBody(Tile->GetItem())
		|| !Tile->Buy(*GetHUD()->GetPlayerProfileManager()))
		return;
	// An arm that was chosen gets its picture alone.
	for (const FCustomizable* Item : Tile->GetItems())
		GetFighter()->SetEquippedItem(Tile->GetSlot(*Item), Item->ItemUID);
	FinishChange();
	FMenuBoxerReactionKey::Play(&Tile->GetItem(), true);
}

void UPG2PanelCustomization::Equip(UPG2FrameCustomization* Tile)
{
	if (AskForOwnBody(Tile->GetItem()))
		return;
	const bool bTakeOff = Tile->UpdateEquipped() && CanBeTakenOff(Tile->GetItem().Category);
	for (const FCustomizable* Item : Tile->GetItems())
		GetFighter()->SetEquippedItem(Tile->GetSlot(*Item), bTakeOff ? FString() : Item->ItemUID);
	FinishChange();
}

void UPG2PanelCustomization::Upgrade(UPG2FrameCustomization* Tile)
{
	if (!ItemTrade::Upgrade(*GetHUD()->GetPlayerProfileManager(), Tile->GetItem()))
		return;
	UPG2ControlItemLevel::PlaySound(GetFighter()->GetInventoryItemLevel(Tile->GetItem().Category, Tile->GetItemUID()));
	FinishChange();
}

void UPG2PanelCustomization::FinishChange()
{
	SectionsPanel->SetActive(true);
	GetPlayerProfile()->Save();
	DressBoxer();
	RefreshTiles();
}

void UPG2PanelCustomization::RefreshTiles()
{
	for (UPG2FrameCustomization* Tile : SectionsPanel->GetTiles())
		Tile->Refresh();
	UpdateButtons();
	UpdateNewBadges();
}

void UPG2PanelCustomization::OpenColorPicker()
{
	SectionsPanel->SetActive(false);
	ColorPicker->Open(GetSectionCategory());
}

// --- Somebody else's body

bool UPG2PanelCustomization::AskForOwnBody(const FCustomizable& Item)
{
	if (!CanBeTakenOff(Item.Category) || !GetFighter()->GetEquippedItem(ECustomizableAppearanceType::ECAT_Body))
		return false;
	const auto TakeOff = [this, UID = Item.ItemUID]
	{
		GetFighter()->SetEquippedItem(ECustomizableAppearanceType::ECAT_Body, FString());
		FinishChange();
		DressBoxer(true);
		ShowItemCategory(UID);
	};
	GetHUD()->ShowMessagePopup(false,
		{{SMK_Title, GetPopupText(TEXT("BOXERS_APPERANCE_NOW_HEADER"))},
			{SMK_Message, GetPopupText(TEXT("BOXERS_APPERANCE_NOW"))},
			{SMK_RightButton, GetPopupText(TEXT("UNEQUIP_SKIN_POPUP")),
				FSimpleDelegate::CreateWeakLambda(this, TakeOff)},
			{SMK_LeftButton, GetPopupText(TEXT("NO_THANKS_POPUP"))}});
	return true;
}
