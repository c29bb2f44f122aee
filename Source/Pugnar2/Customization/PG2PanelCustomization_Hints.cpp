#include "Customization/PG2PanelCustomization.h"

#include "Controls/PG2ControlTutorialText.h"
#include "Customization/ItemOffer.h"
#include "Customization/PG2FrameCustomization.h"
#include "Customization/PG2PanelCustomizationSections.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "Marketing/PG2ControllerAnalytics.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Shared/PayingTap.h"
#include "Training/PG2ControllerMenuTutorial.h"

namespace
{
/** The trainer explains each kind of clothes once. */
struct FHint
{
	EPlayerStep Step;
	EItemRarity Rarity;
	const TCHAR* Table;
	const TCHAR* TextKey;
	const TCHAR* Event;
	bool UPG2ControllerMenuTutorial::*Enabled;
};
constexpr FHint Hints[] = {
	{EPlayerStep::PremiumClothesHint, EItemRarity::Premium, TEXT("TUTORIAL"), TEXT("TUTORIAL_MENU_14"),
		TEXT("[Tutorial menu] Customization Premium"), &UPG2ControllerMenuTutorial::PremiumItemSegment},
	{EPlayerStep::UniqueClothesHint, EItemRarity::Unique, TEXT("ONBOARDING 1.3"), TEXT("TUTORIAL_MENU_16_1_3"),
		TEXT("[Tutorial menu] Customization Unique"), &UPG2ControllerMenuTutorial::UniqueItemSegment},
	{EPlayerStep::RareClothesHint, EItemRarity::Rare, TEXT("TUTORIAL"), TEXT("TUTORIAL_MENU_15"),
		TEXT("[Tutorial menu] Customization Rare"), &UPG2ControllerMenuTutorial::RareItemSegment},
};
}

UPG2FrameCustomization* UPG2PanelCustomization::FindHintTile(EItemRarity Rarity) const
{
	for (UPG2FrameCustomization* Tile : SectionsPanel->GetTiles())
	{
		const FFighterInventoryItem* Record = GetFighter()->FindInventoryItem(&Tile->GetItem());
		if (Record && Record->bMarked && ItemOffer::GetRarity(Tile->GetItem()) == Rarity)
			return Tile;
	}
	return nullptr;
}

void UPG2PanelCustomization::ShowHint()
{
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
	for (const FHint& Hint : Hints)
	{
		UPG2FrameCustomization* Tile =
			Lessons && Lessons->*Hint.Enabled && GetPlayerProfile()->GetServerValue(Hint.Step) == 0
			? FindHintTile(Hint.Rarity)
			: nullptr;
		if (!Tile)
			continue;
		SectionsPanel->ScrollToItem(Tile->GetItemUID());
		HintTile = Tile;
		HintTile->ShowButtons(false);
		HintText->ShowAt(GetText(Hint.Table, Hint.TextKey), {0.24f, 0.62f}, {0.16f, 0.3f});
		HintText->SetTapHintVisible(true);
		Owner->RemoveRootFromNavigation();
		Owner->AddToNavigation(HintText);
		Owner->AddToNavigation(HintTile);
		Owner->RestrictNavigation(this);
		GetGameInstance()->GetControllerAnalytics()->LogDesignEvent(Hint.Event);
		GetPlayerProfile()->SetServerValue(Hint.Step, 1);
		return;
	}
}

void UPG2PanelCustomization::CloseHint()
{
	if (!HintTile)
		return;
	Owner->RemoveRootFromNavigation();
	Owner->FreeNavigation(this);
	HintTile->ShowButtons(true);
	HintTile = nullptr;
	HintText->SetActive(false);
	// What was dim has a price.
	FPayingTap::Note();
}
