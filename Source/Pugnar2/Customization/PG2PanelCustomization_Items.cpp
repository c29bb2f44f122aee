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
#include "Store/ItemTrade.h"

namespace
{
/** Nobody has to wear a beard. */
bool CanBeTakenOff(ECustomizableAppearanceType Category)
{
	return !IsClothing(Category);
}
}

void UPG2PanelCustomization::TryOn(UPG2FrameCustomization* Tile)
{
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	if (!Boxer || AskToSee(Tile->GetItem()))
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
	if (!ItemTrade::IsForSale(Tile->GetItem()) || AskToSee(Tile->GetItem())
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
	if (AskToSee(Tile->GetItem()))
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
	const ECustomizableAppearanceType Category = GetSectionCategory();
	if (AskToSee(*GetFighter()->GetEquippedItem(Category)))
		return;
	SectionsPanel->SetActive(false);
	ColorPicker->Open(Category);
}

// --- Somebody else's body

bool UPG2PanelCustomization::AskToSee(const FCustomizable& Item)
{
	const auto ShowOwnBody = [this, UID = Item.ItemUID]
	{
		FinishChange();
		ShowItemCategory(UID);
	};
	return CanBeTakenOff(Item.Category) && AskForOwnBody(FSimpleDelegate::CreateWeakLambda(this, ShowOwnBody));
}
